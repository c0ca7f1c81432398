namespace Drovnik;

/// <summary>Marks an element that <see cref="RtlFlip"/> leaves alone, with all below it.</summary>
public sealed class RtlKeep : Component
{
    public static T On<T>(T control) where T : Component
    {
        if (control.Owner.Get<RtlKeep>() == null)
            control.Owner.Add<RtlKeep>();
        return control;
    }
}
