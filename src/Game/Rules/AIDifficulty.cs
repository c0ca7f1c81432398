/*
 * Numbers the levels 0 to 3, which AIProfile.For uses as columns.
 */
namespace Drovnik;

public enum AIDifficulty
{
    Easy,
    Medium,
    Hard,
    Professional,
}
