namespace Drovnik;

/// <summary>The pages of the guide, in reading order.</summary>
public static class GuideScenes
{
    public static void AddAll(List<GuideScene> pages)
    {
        AddFriends(pages);
        AddControls(pages);
        AddBase(pages);
        AddVictory(pages);
    }

    private static void AddFriends(List<GuideScene> pages)
    {
        pages.Add(new SameNetworkScene());
        pages.Add(new OpenMultiplayerScene());
        pages.Add(new HostOpensRoomScene());
        pages.Add(new FriendsJoinScene());
        pages.Add(new TypeAddressScene());
        pages.Add(new HostPicksMapScene());
        pages.Add(new PickSideScene());
        pages.Add(new ReadyStartScene());
    }

    private static void AddControls(List<GuideScene> pages)
    {
        pages.Add(new SelectScene());
        pages.Add(new MoveScene());
        pages.Add(new AttackScene());
        pages.Add(new BoxSelectScene());
        pages.Add(new CameraScene());
        pages.Add(new HudScene());
    }

    private static void AddBase(List<GuideScene> pages)
    {
        pages.Add(new ConstructScene());
        pages.Add(new PowerScene());
        pages.Add(new HarvestScene());
        pages.Add(new TechScene());
        pages.Add(new DrillScene());
    }

    private static void AddVictory(List<GuideScene> pages)
    {
        pages.Add(new LastStandingScene());
        pages.Add(new FogScene());
        pages.Add(new NoPauseScene());
        pages.Add(new OreMovesScene());
        pages.Add(new FinaleScene());
    }
}
