namespace Drovnik;

public sealed partial class ResourceMap
{
    private readonly List<ResourceField> _fields = [];

    public IReadOnlyList<ResourceField> Fields => _fields;
    public int Count => _fields.Count;
    public float RemainingTotal => 0f;
    public int Reopenings { get; private set; }
    public bool ViewOnly { get; set; }

    public void Initialize(GameConfig config, ModelLibrary models, MaterialLibrary materials, HeightField ground) { }
    public void SetBuildings(BuildingRegistry? registry) { }
    public void Generate(MapGenerator? map) { }
    public void Clear() { }
    public ResourceField? At(int index) => (uint)index < (uint)_fields.Count ? _fields[index] : null;
    public ResourceField? At(Vector3 point) => null;
    public int IndexOf(ResourceField? field) => -1;
    public ResourceField? Nearest(Vector3 from, bool withOreOnly) => null;
    public ResourceField? Best(Vector3 from, ResourceField? avoid) => null;
    public void NetApply(int index, Vector3 centre, float remaining, int total, float regrowIn) { }
    public void ResetForNewRound() { }
}
