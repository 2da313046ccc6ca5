namespace Vantorix.Game;

/// <summary>The appearance of a pattern bullet, its hit radius, and what it resists.</summary>
public sealed class BulletLook
{
    public string Name = "";
    public string Sprite = "bullets/enemy-orb-m";
    public string Palette = "";

    /// <summary>Hit radius in world units; the sprite is larger.</summary>
    public float Radius = 0.08f;
    public float Scale = 1;

    /// <summary>Degrees per second that the sprite turns by itself.</summary>
    public float SpriteSpin;

    /// <summary>Rotation of the sprite relative to the flight direction, in degrees. Many sprites point down.</summary>
    public float SpriteRotation;

    /// <summary>Width of the glow as a multiple of the sprite's width; 0 means no glow.</summary>
    public float HaloWidth;

    /// <summary>Colour of the glow and of the muzzle flash.</summary>
    public Color Light = Color.FromHex("#FF2A80");

    public bool CanFreezeShip;

    /// <summary>If set, a hit applies this element to the ship instead of destroying it.</summary>
    public ElementType Element;

    /// <summary>Change in the ship's temperature on a hit.</summary>
    public float TemperatureChange;
    public bool CanPierceShield;
    public bool CanResistClearers;

    Sprite? sprite;

    /// <summary>Index in <see cref="BulletLooks.All"/>.</summary>
    internal int Index { get; set; }

    internal Sprite LoadedSprite => sprite ??= Engine.Sprite.Load(Sprite, Palette == "" ? null : Palette);

    internal BulletLook Copy(string name)
    {
        BulletLook copy = (BulletLook)MemberwiseClone();
        copy.Name = name;
        copy.sprite = null;
        return copy;
    }

    /// <summary>
    /// Loads the sprites in advance, when a gun that uses them is created, instead of when the first bullet is fired.
    /// </summary>
    internal void Preload()
    {
        _ = LoadedSprite;
        if (HaloWidth > 0)
            Engine.Sprite.Load("effects/glow");
    }
}
