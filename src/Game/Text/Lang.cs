/*
 * Loc saves these numbers in the preferences, so their order must stay.
 */
namespace Drovnik;

public enum Lang
{
    English,
    Arabic,
}
