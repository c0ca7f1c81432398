/*
 * Separates scenery, which NavGrid counts as cover, from structures, which Overlaps can skip.
 */
namespace Drovnik;

public enum ObstacleKind
{
    Scenery = 0,
    Structure = 1,
}
