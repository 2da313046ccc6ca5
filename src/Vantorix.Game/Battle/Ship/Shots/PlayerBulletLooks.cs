using System.Numerics;

namespace Vantorix.Game;

/// <summary>Sprites, glow colours and hit shapes of all player bullets.</summary>
public sealed class PlayerBulletLooks
{
    static PlayerBulletLooks? instance;

    public static PlayerBulletLooks Instance => instance ??= new PlayerBulletLooks();

    public Color BurnedGlow = new(1, 0.921569f, 0.0156863f);
    public Color ChilledGlow = new(0, 1, 1);
    public Color ToxicGlow = new(0, 1, 0);
    public Color EvolveStage1Glow = new(0.75f, 0.25f, 1);
    public Color EvolveStage2Glow = new(0, 1, 1);
    public Color Ship1Skin4Glow = new(0, 1, 1);
    public Color Ship3Skin4Glow = new(0, 1, 1);

    /// <summary>Scales of ship 10's shells, by size.</summary>
    public float[] Ship10ShellScales = [0.7f, 0.8f, 0.9f, 1, 1.1f];

    /// <summary>Sizes of the hit shapes. <see cref="BulletHitShape"/> has names for those that weapons use.</summary>
    public Bounds[] HitShapes =
    [
        CreateBox(0.2f, 0.44f),
        CreateBox(0.18f, 0.5f),
        CreateBox(0.16f, 0.5f),
        CreateBox(0.26f, 0.5f),
        CreateBox(0.3f, 0.3f),
        CreateBox(0.2f, 0.2f),
        CreateBox(0.34f, 0.5f),
        CreateBox(0.3f, 0.62f),
        CreateBox(0.18f, 0.46f),
        CreateBox(0.4f, 0.7f),
        CreateBox(0.3f, 0.3f),
        CreateBox(0.3f, 0.3f),
        CreateBox(0.3f, 0.3f),
        CreateBox(0.44f, 0.6f),
        CreateBox(0.7f, 0.7f),
    ];

    public DroneBulletSprites DroneSprites = new();

    // Sprites of the ships' bullets, by skin. Main shots come from the nose of a ship, and side shots from its wings.
    public SkinSprites Ship1Sprites = new("bullets/bolt", ShotColor.Blue);
    public SkinSprites Ship2Sprites = new("bullets/twin", ShotColor.Green);
    public SkinSprites Ship3Sprites = new("bullets/needle", ShotColor.Blue);
    public SkinSprites Ship4MainSprites = new("bullets/arrow", ShotColor.Teal);
    public SkinSprites Ship4SideSprites = new("bullets/needle", ShotColor.Teal);
    public SkinSprites Ship5SideSprites = new("bullets/spark", ShotColor.Indigo);
    public SkinSprites Ship6MainSprites = new("bullets/plasma", ShotColor.Violet);
    public SkinSprites Ship6SideSprites = new("bullets/bolt", ShotColor.Violet);
    public SkinSprites Ship6FragmentSprites = new("bullets/ember", ShotColor.Violet);
    public SkinSprites Ship7MainSprites = new("bullets/shard", ShotColor.Violet);
    public SkinSprites Ship7OrbSprites = new("bullets/orb", ShotColor.Violet);
    public SkinSprites Ship8MainSprites = new("bullets/twin", ShotColor.Teal);
    public SkinSprites Ship8SideSprites = new("bullets/needle", ShotColor.Teal);
    public SkinSprites Ship9SideSprites = new("bullets/needle", ShotColor.Cold);
    public SkinSprites Ship9RocketSprites = new("bullets/missile", ShotColor.Cold);
    public SkinSprites Ship9FireballSprites = new("bullets/wave", ShotColor.Indigo);
    public SkinSprites Ship10MainSprites = new("bullets/shell", ShotColor.Blue);
    public SkinSprites Ship10SecondLifeMainSprites = new("bullets/fireball", ShotColor.Green);
    public SkinSprites Ship10SideSprites = new("bullets/needle", ShotColor.Blue);
    public SkinSprites Ship10SecondLifeSideSprites = new("bullets/needle", ShotColor.Green);
    public SkinSprites Ship10ArrowSprites = new("bullets/arrow", ShotColor.White);
    public SkinSprites Ship11MainSprites = new("bullets/ray", ShotColor.Cold);
    public SkinSprites Ship12MainSprites = new("bullets/twin", ShotColor.Violet);
    public SkinSprites Ship13MainSprites = new("bullets/glaive", ShotColor.Violet);
    public SkinSprites Ship13SideSprites = new("bullets/dart", ShotColor.Violet);
    public SkinSprites Ship14LanceSprites = new("bullets/lance", ShotColor.Teal);
    public SkinSprites Ship14BeakSprites = new("bullets/ember", ShotColor.Blue);
    public SkinSprites Ship14MissileSprites = new("bullets/missile", ShotColor.Blue);
    public SkinSprites Ship14BladeSprites = new("bullets/blade", ShotColor.Teal);

    /// <summary>The missile that ship 4 launches with some skins.</summary>
    public Sprite Ship4MissileSprite => Sprite.Load("bullets/missile-2");

    static Bounds CreateBox(float width, float height) => Bounds.Around(Vector2.Zero, new Vector2(width, height));
}
