/*
 * Lists, as one byte each, the standing orders, zero meaning none.
 */
namespace Drovnik;

public enum StandingOrder : byte
{
    None = 0,
    AttackMove = 1,
    Patrol = 2,
    Guard = 3,
    Path = 4,
}
