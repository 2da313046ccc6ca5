namespace Vantorix.Game;

/// <summary>
/// The bullet sprites of one weapon. Their colour depends on the skin, and their size on the strength of the shot. In
/// super mode, they have the same colour for all skins. Sprites are loaded when they are first needed.
/// </summary>
/// <param name="drawing">Sprite name without its number. The sprites are numbered from 1 by size.</param>
/// <param name="firstColor">Colour for the ship's first skin. The other skins use the colours that follow it.</param>
public sealed class SkinSprites(string drawing, ShotColor firstColor)
{
    const int StrengthCount = (int)ShotStrength.Super + 1;

    /// <summary>Number of colours that skins use. The colour of super mode is not one of them.</summary>
    const int ColorCount = (int)ShotColor.Super;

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
        ShotColor skinColor = (ShotColor)(((int)firstColor + skin) % ColorCount);
        ShotColor color = strength == ShotStrength.Super ? ShotColor.Super : skinColor;
        int size = Math.Min((int)strength + 1, SizeCount);
        return Sprite.Load($"{drawing}-{size}", "fire-" + color.ToString().ToLowerInvariant());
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
    Cold,
    Super,
}
