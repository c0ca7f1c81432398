namespace Drovnik;

/// <summary>What one tab of the progress screen shows. What its buttons do goes through the screen.</summary>
internal interface IProgressPage
{
    /// <summary>Called once; the page's buttons join the screen's in the order of the tabs.</summary>
    void Build(UiRect page);

    /// <summary>After every change of the profile, the tab, the page within it, or the language.</summary>
    void Fill(Progression progress);
}
