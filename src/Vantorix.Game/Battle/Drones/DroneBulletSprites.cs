namespace Vantorix.Game;

/// <summary>The thirty sprites of the drones' bullets: six kinds of shots in the colours of five skins.</summary>
public sealed class DroneBulletSprites
{
    static readonly (string Drawing, ShotColor Color)[] Shots =
    [
        ("bullets/bolt-1", ShotColor.Cold),
        ("bullets/twin-1", ShotColor.Green),
        ("bullets/missile-1", ShotColor.Cold),
        ("bullets/arrow-1", ShotColor.Violet),
        ("bullets/shard-2", ShotColor.Cold),
        ("bullets/orb-3", ShotColor.Teal),
    ];

    /// <summary>Kind of shot and skin for each sprite number.</summary>
    static readonly (int Shot, int Skin)[] Variants =
    [
        (0, 0),
        (1, 0),
        (2, 0),
        (3, 0),
        (4, 0),
        (5, 0),
        (0, 1),
        (1, 1),
        (3, 1),
        (4, 1),
        (5, 1),
        (0, 2),
        (1, 2),
        (2, 2),
        (2, 1),
        (3, 2),
        (4, 2),
        (5, 2),
        (0, 3),
        (1, 3),
        (2, 3),
        (4, 3),
        (3, 3),
        (5, 3),
        (0, 4),
        (1, 4),
        (2, 4),
        (4, 4),
        (3, 4),
        (5, 4),
    ];

    readonly Sprite?[] loadedSprites = new Sprite?[Variants.Length];

    public Sprite this[int number] => loadedSprites[number] ??= Load(number);

    static Sprite Load(int number)
    {
        (int shot, int skin) = Variants[number];
        (string drawing, ShotColor baseColor) = Shots[shot];
        ShotColor color = (ShotColor)(((int)baseColor + skin) % (int)ShotColor.Super);
        return Sprite.Load(drawing, "fire-" + color.ToString().ToLowerInvariant());
    }
}
