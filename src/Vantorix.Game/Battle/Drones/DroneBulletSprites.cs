namespace Vantorix.Game;

/// <summary>What the bullets of a drone look like.</summary>
/// <param name="Color">The colour without a skin. Each skin has another one.</param>
public readonly record struct DroneShot(string Drawing, ShotColor Color);

/// <summary>The sprites of the drones' bullets.</summary>
public sealed class DroneBulletSprites
{
    const int SkinCount = 5;

    static readonly DroneShot Bolt = new("bullets/bolt-1", ShotColor.Cyan);

    readonly Dictionary<(DroneShot Shot, int Skin), Sprite> loadedSprites = [];

    /// <param name="shot">Null stands for bolts.</param>
    public Sprite GetSprite(DroneShot? shot, int skin)
    {
        DroneShot look = shot ?? Bolt;
        skin = Math.Clamp(skin, 0, SkinCount - 1);
        if (!loadedSprites.TryGetValue((look, skin), out Sprite? sprite))
            loadedSprites[(look, skin)] = sprite = Load(look, skin);
        return sprite;
    }

    static Sprite Load(DroneShot shot, int skin)
    {
        ShotColor color = SkinSprites.GetSkinColor(shot.Color, skin);
        return Sprite.Load(shot.Drawing, "fire-" + color.ToString().ToLowerInvariant());
    }
}
