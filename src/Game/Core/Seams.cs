namespace Drovnik;

// Stand-ins, so that the game starts already. Whoever lands one of these classes deletes its line here.
public partial class Atmosphere : Component { public SunLight? Sun; public void Initialize(GameConfig a) {} public void BindCamera(Camera c) {} public void SetViewYaw(float y) {} }
public partial class MaterialLibrary { public MaterialLibrary() {} public MaterialLibrary(Color a, Texture b, float c) {} }
public static class TextureFactory { public static Texture VerticalGradient(int a, Color b, Color c, Color d) => null!; }
public static partial class SurfaceTextures { public static Texture Cloud => null!; }
