namespace Drovnik;

public sealed partial class ModelLibrary
{
    public static bool UseImportedModels { get; set; } = true;

    private void ApplyImportedModels()
    {
    }
}
