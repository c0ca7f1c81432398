/*
 * Gathers the members of a pass by batch, so that each batch is drawn with one call from a shared
 * instance buffer. Begin comes first, then Add for each member; DrawDepth writes the records batch
 * by batch, sends them once and draws each batch's range.
 */
namespace Drovnik.Engine;

/// <summary>The batches of one pass, and their instances in the order in which they are drawn.</summary>
internal sealed class BatchPass(Graphics graphics, DrawList list)
{
    /// <summary>
    /// Shared by all passes, so a number left in a batch by another pass doesn't match this one's.
    /// </summary>
    private static int _passes;

    private readonly InstanceBuffer _instances = new(graphics);
    private readonly List<Batch> _batches = [];
    private int _pass;

    public InstanceBuffer Instances => _instances;
    public List<Batch> Batches => _batches;

    public void Begin()
    {
        _pass = ++_passes;
        _batches.Clear();
        _instances.Clear();
    }

    public void Add(int member, Batch batch, float distance)
    {
        // A differing number means that the batch isn't listed yet; without this test it would be
        // listed once per member.
        if (batch.Pass != _pass)
        {
            batch.Begin(_pass);
            _batches.Add(batch);
        }
        batch.Add(member, distance);
    }

    /// <summary>Draws what was added as depth, with the frame block that is bound.</summary>
    public void DrawDepth()
    {
        foreach (Batch batch in _batches)
        {
            // Batches of 3 and 2 members start at 0 and 3.
            batch.First = _instances.Count;
            foreach (int member in batch.Members)
            {
                ref DrawRecord record = ref list.Renderers[member].Record;
                ref Instance instance = ref _instances.Add();
                (instance.Row0, instance.Row1, instance.Row2) = (record.Row0, record.Row1, record.Row2);
            }
            graphics.Counted.ShadowCasters += batch.Count;
        }
        if (_batches.Count == 0)
            return;
        // Sent only after the loop above has filled in every batch's range.
        _instances.Send();
        foreach (Batch batch in _batches)
        {
            GpuMesh mesh = GpuMesh.Of(batch.Mesh, graphics);
            GpuMaterial material = GpuMaterial.Of(batch.Material, graphics);
            graphics.State.Apply(batch.Mirrored ? DrawRules.Solid with { Mirrored = true } : DrawRules.Solid);
            graphics.State.Use(graphics.Programs.Get("shadow", material.ClipsAlpha ? Features.AlphaClip : Features.None));
            if (material.ClipsAlpha)
                material.BindBaseMap();
            _instances.Draw(mesh, batch.First, batch.Count);
        }
    }
}
