namespace Vantorix.Game;

/// <summary>
/// The bullet sprites of one weapon. Their colour depends on the skin, and their size on the strength of the shot. In
/// super mode, they have the same colour for all skins. Sprites are loaded when they are first needed.
/// </summary>
/// <param name="sprite">Name of the sprites without their number. They are numbered from 1 by size.</param>
/// <param name="firstColor">Colour for the ship's first skin. The other skins use the colours that follow it.</param>
public sealed class SkinSprites(string sprite, ShotColor firstColor)
{
    const int StrengthCount = (int)ShotStrength.Super + 1;

    /// <summary>Number of sizes that every weapon has. Super mode uses the largest one.</summary>
    const int SizeCount = 3;

    readonly Sprite?[] loadedSprites = new Sprite?[ShipSkinController.SkinCount * StrengthCount];

    public Sprite this[int skin] => this[skin, ShotStrength.Weak];

    public Sprite this[int skin, ShotStrength strength]
    {
        get
        {
            int index = Math.Clamp(skin, 0, ShipSkinController.SkinCount - 1) * StrengthCount + (int)strength;
            return loadedSprites[index] ??= Load(skin, strength);
        }
    }

    Sprite Load(int skin, ShotStrength strength)
    {
        ShotColor color = strength == ShotStrength.Super ? ShotColor.Super : GetSkinColor(firstColor, skin);
        int size = Math.Min((int)strength + 1, SizeCount);
        return Sprite.Load($"{sprite}-{size}", "fire-" + color.ToString().ToLowerInvariant());
    }

    /// <summary>Returns the colour of a skin, counted from that of the first one.</summary>
    internal static ShotColor GetSkinColor(ShotColor firstColor, int skin)
    {
        // The last colour is not used by any skin.
        const int SkinColorCount = (int)ShotColor.Super;
        return (ShotColor)(((int)firstColor + skin) % SkinColorCount);
    }
}

public enum ShotStrength
{
    Weak,
    Medium,
    Strong,
    Super,
}

/// <summary>
/// The colours of the player's bullets. Each is a palette. All are cold colours, because those of enemy bullets are
/// warm.
/// </summary>
public enum ShotColor
{
    Blue,
    Violet,
    Green,
    White,
    Indigo,
    Teal,
    Cyan,

    /// <summary>The colour of super mode, the same for all skins.</summary>
    Super,
}
