namespace Vantorix.Game;

/// <summary>
/// What distinguishes one kind of pattern bullet from the others: above all its appearance, but also its hit radius and
/// what a hit does.
/// </summary>
public sealed class BulletLook
{
    public string Name = "";

    // The appearance.
    public string SpriteName = "bullets/enemy-orb-medium";
    public string Palette = "";
    public float Scale = 1;

    /// <summary>Degrees per second that the sprite turns by itself.</summary>
    public float SpriteSpin;

    /// <summary>Rotation of the sprite relative to the flight direction, in degrees. Many sprites point down.</summary>
    public float SpriteRotation;

    /// <summary>Width of the halo as a multiple of the sprite's width; 0 means no halo.</summary>
    public float HaloWidth;

    /// <summary>Colour of the halo and of the muzzle flash.</summary>
    public Color Light = Color.FromHex("#FF2A80");

    // What happens on a hit.

    /// <summary>Hit radius in world units; the sprite is larger.</summary>
    public float Radius = 0.08f;
    public bool CanFreezeShip;

    /// <summary>If set, a hit applies this element to the ship instead of destroying it.</summary>
    public ElementType Element;

    /// <summary>Change in the ship's temperature on a hit.</summary>
    public float TemperatureChange;
    public bool CanPierceShield;
    public bool CanResistClearers;

    Sprite? loadedSprite;

    /// <summary>Index in <see cref="BulletLooks.All"/>.</summary>
    internal int Index { get; set; }

    /// <summary>The sprite in its palette. It is loaded when it is first needed.</summary>
    internal Sprite LoadedSprite => loadedSprite ??= Sprite.Load(SpriteName, Palette == "" ? null : Palette);

    internal BulletLook Copy(string name)
    {
        BulletLook copy = (BulletLook)MemberwiseClone();
        copy.Name = name;
        copy.loadedSprite = null;
        return copy;
    }

    /// <summary>
    /// Loads the sprites in advance, when a gun that uses them is created, instead of when the first bullet is fired.
    /// </summary>
    internal void Preload()
    {
        _ = LoadedSprite;
        if (HaloWidth > 0)
            Sprite.Load("effects/glow");
    }
}
