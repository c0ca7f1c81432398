namespace Drovnik;

public sealed partial class ModelLibrary
{
    private static Mesh BuildGunTurret(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_GunTurret" + suffix);

    private static Mesh BuildGunTurretWeapon(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_GunTurretWeapon" + suffix);

    private static Mesh BuildAntiTankPost(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_AntiTankPost" + suffix);

    private static Mesh BuildAntiTankWeapon(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_AntiTankWeapon" + suffix);

    private static Mesh BuildMachineGunNest(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_MachineGunNest" + suffix);

    private static Mesh BuildMachineGunWeapon(TeamPalette p, string suffix) => new MeshBuilder().ToMesh("Dvk_MachineGunWeapon" + suffix);
}
