namespace Drovnik;

public enum FieldTier
{
    /// <summary>Small, beside a start.</summary>
    Home = 0,

    /// <summary>Richer, in front of a start.</summary>
    Forward = 1,

    /// <summary>Large, around the middle of the map.</summary>
    Contested = 2,
}
