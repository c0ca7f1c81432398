/*
 * Grades a VisionField cell: never seen or outside, seen in an earlier pass, seen in this one.
 */
namespace Drovnik;

public enum VisionState
{
    Unknown = 0,
    Explored = 1,
    Visible = 2,
}
