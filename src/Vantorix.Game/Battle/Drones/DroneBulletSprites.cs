namespace Vantorix.Game;

/// <summary>
/// The sprites of the drones' bullets. Each kind of shot has a drawing, and each skin another colour.
/// </summary>
public sealed class DroneBulletSprites
{
    /// <summary>Stands for the shots with which drone 6 freezes enemies.</summary>
    public const int FrostShot = 0;

    const int SkinCount = 5;

    /// <summary>
    /// The drawing of each kind of shot, and its colour with skin 0. Shots have the number of their drone, apart from
    /// <see cref="FrostShot"/>.
    /// </summary>
    static readonly Dictionary<int, (string Drawing, ShotColor Color)> Shots = new()
    {
        [DroneKind.Gunner] = ("bullets/bolt-1", ShotColor.Cold),
        [DroneKind.Spreader] = ("bullets/twin-1", ShotColor.Green),
        [DroneKind.Launcher] = ("bullets/missile-1", ShotColor.Cold),
        [DroneKind.Frost] = ("bullets/arrow-1", ShotColor.Violet),
        [FrostShot] = ("bullets/shard-2", ShotColor.Cold),
        [DroneKind.Winged] = ("bullets/orb-3", ShotColor.Teal),
    };

    readonly Dictionary<(int Shot, int Skin), Sprite> loadedSprites = [];

    public Sprite GetSprite(int shot, int skin)
    {
        skin = Math.Clamp(skin, 0, SkinCount - 1);
        if (!loadedSprites.TryGetValue((shot, skin), out Sprite? sprite))
            loadedSprites[(shot, skin)] = sprite = Load(shot, skin);
        return sprite;
    }

    /// <summary>
    /// Returns the sprite of the drone's usual shot. Drones with beams or bombs are shown with the bolts of drone 1.
    /// </summary>
    public Sprite GetMainSprite(int drone, int skin) =>
        GetSprite(Shots.ContainsKey(drone) ? drone : DroneKind.Gunner, skin);

    static Sprite Load(int shot, int skin)
    {
        (string drawing, ShotColor baseColor) = Shots[shot];
        ShotColor color = (ShotColor)(((int)baseColor + skin) % (int)ShotColor.Super);
        return Sprite.Load(drawing, "fire-" + color.ToString().ToLowerInvariant());
    }
}
