/*
 * Makes a card for each chest in MetaCatalog.Chests and, on a fill, passes each the count held
 * under its id; cards and catalogue entries are paired by index, so both must keep the same order.
 */
namespace Drovnik;

/// <summary>The page of the chests that the player holds.</summary>
internal sealed class ChestsPage(ProgressScreen screen) : IProgressPage
{
    private readonly ChestCard[] _chests = new ChestCard[MetaCatalog.Chests.Length];

    public void Build(UiRect page)
    {
        for (int i = 0; i < _chests.Length; i++)
            _chests[i] = new ChestCard(screen, page, i);
    }

    public void Fill(Progression progress)
    {
        for (int i = 0; i < _chests.Length; i++)
            _chests[i].Fill(progress.ChestCount(MetaCatalog.Chests[i].Id));
        Kit.SetKey(screen.Footer, "pg.foot.chests");
    }
}
