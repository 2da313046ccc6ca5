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

    /// <summary>Degrees from its flight: many drawings point down.</summary>
    public float Turn;

    /// <summary>Light around it, as wide as this many pictures; 0 for none.</summary>
    public float Halo;
    public Color Light = Color.Hex("#FF2A80");

    public bool Freezes;

    /// <summary>A puff of this does not kill.</summary>
    public ElementType Element;

    /// <summary>What it does to the ship's temperature.</summary>
    public float Heat;
    public bool PiercesShields;
    public bool ResistsDestroyers;

    internal int Index { get; set; }
    Sprite? sprite;

    internal BulletLook Copy(string name)
    {
        BulletLook copy = (BulletLook)MemberwiseClone();
        (copy.Name, copy.sprite) = (name, null);
        return copy;
    }

    /// <summary>A gun that will fire it is there: the picture is made before the first bullet flies.</summary>
    internal void Expect() => _ = (Picture, Halo > 0 ? Engine.Sprite.Load("effects/glow") : null);

    /// <summary>Loaded when it is first asked for.</summary>
    internal Sprite Picture => sprite ??= Engine.Sprite.Load(Sprite, Palette == "" ? null : Palette);
}
