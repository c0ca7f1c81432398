#pragma warning disable CS0067 // The screen raises its requests once it is built.
namespace Drovnik;

/// <summary>Where a skirmish is set up.</summary>
public sealed partial class MatchLobby : ModalScreen
{
    public event Action? DeployRequested;
    public event Action? BackRequested;
    public event Action<AIDifficulty>? DifficultyChosen;
    public event Action<int>? MapChosen;
    public event Action<int>? MapSizeChosen;

    public AIDifficulty Difficulty { get; private set; }
    public int MapIndex { get; private set; }
    public int MapSizeIndex { get; private set; }
    public Army PlayerArmy { get; private set; }
    public int Opponents { get; private set; } = 1;
    public int StartingCredits { get; private set; } = 4000;

    public void Build(GameConfig config) { }
    public void Open(string? result, bool won) => Open();
    public void SetDifficulty(AIDifficulty level) => Difficulty = level;
    public void SetMap(int index) => MapIndex = index;
    public void SetMapSize(int index) => MapSizeIndex = index;
}
