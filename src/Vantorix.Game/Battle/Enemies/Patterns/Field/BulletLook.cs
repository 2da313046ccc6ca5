namespace Vantorix.Game;

/// <summary>What a pattern bullet looks like, how large its dangerous middle is, and what it resists.</summary>
public sealed class BulletLook
{
    public string Name = "";
    public string Sprite = "bullets/enemy-orb-m";
    public string Palette = "";

    /// <summary>The dangerous part, in world units; pictures are larger.</summary>
    public float Radius = 0.08f;
    public float Scale = 1;

    /// <summary>Degrees per second that the picture turns by itself.</summary>
    public float Spin;

    /// <summary>Light around it, as wide as this many pictures; 0 for none.</summary>
    public float Halo;
    public Color HaloColor = Color.White;

    public bool Freezes;
    public bool PiercesShields;
    public bool ResistsDestroyers;

    internal int Index;
    Sprite? sprite;

    /// <summary>Loaded when it is first drawn.</summary>
    internal Sprite Picture => sprite ??= Engine.Sprite.Load(Sprite, Palette == "" ? null : Palette);
}
