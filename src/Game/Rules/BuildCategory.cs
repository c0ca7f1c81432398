/*
 * Groups building kinds; a BuildingProfile is in Command unless set otherwise.
 */
namespace Drovnik;

public enum BuildCategory
{
    Command = 0,
    Infrastructure = 1,
    Production = 2,
    Support = 3,
    Defence = 4,
}
