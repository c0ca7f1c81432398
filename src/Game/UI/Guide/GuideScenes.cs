namespace Drovnik;

/// <summary>The pages of the guide, in reading order; a line or two for each chapter.</summary>
public static class GuideScenes
{
    public static void AddAll(List<GuideScene> pages) => pages.AddRange(
    [
        new SameNetworkScene(), new OpenMultiplayerScene(), new HostOpensRoomScene(), new FriendsJoinScene(), new TypeAddressScene(),
        new HostPicksMapScene(), new PickSideScene(), new ReadyStartScene(),
        new SelectScene(), new MoveScene(), new AttackScene(), new BoxSelectScene(), new CameraScene(), new HudScene(),
        new ConstructScene(), new PowerScene(), new HarvestScene(), new TechScene(), new DrillScene(),
        new LastStandingScene(), new FogScene(), new NoPauseScene(), new OreMovesScene(), new FinaleScene(),
    ]);
}
