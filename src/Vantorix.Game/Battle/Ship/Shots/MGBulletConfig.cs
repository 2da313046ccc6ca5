/*
 * Keeps the look and collision data of player bullets in one shared object, which is built on the
 * first read of instance and then handed to each caller. Scales and hit boxes are plain arrays
 * found by position, so reordering their rows changes what an index means. Sprite sets are picked
 * by skin and then by shot strength, as MGBull7Sub does for its orbs. The fields are public and
 * writable, so a change made through instance reaches later readers.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Sprites, glow colours and hit shapes of all player bullets.</summary>
public sealed class MGBulletConfig
{
    /// <summary>
    /// Null until instance is first read. Nothing sets it back to null, so changed field values
    /// outlast a battle.
    /// </summary>
    static MGBulletConfig? _instance;

    public static MGBulletConfig instance => _instance ??= new MGBulletConfig();

    // Glow colours.
    public Color colorBurned = new(1, 0.921569f, 0.0156863f);
    /// <summary>
    /// Full green and blue without red make cyan. Three more colours below have this value, but
    /// each is its own field, so changing one leaves the others alone.
    /// </summary>
    public Color colorChilled = new(0, 1, 1);
    public Color colorToxic = new(0, 1, 0);
    public Color colorEvolveS1 = new(0.75f, 0.25f, 1);
    public Color colorEvolveS2 = new(0, 1, 1);
    public Color colorShip1Skin4 = new(0, 1, 1);
    public Color colorShip3Skin4 = new(0, 1, 1);

    /// <summary>Bullet scales by type. Only row 9 is used, for the main bullets of ship 10.</summary>
    public float[][] typeScale =
    [
        [1],
        [1],
        [1],
        [1],
        [1],
        [1],
        [1],
        [1],
        [1],
        [0.7f, 0.8f, 0.9f, 1, 1.1f],
    ];

    /// <summary>Hit shapes. <see cref="BulletBox"/> names those that weapons use.</summary>
    public Bounds[] hitBoxes =
    [
        Box(0.2f, 0.44f),
        Box(0.18f, 0.5f),
        Box(0.16f, 0.5f),
        Box(0.26f, 0.5f),
        Box(0.3f, 0.3f),
        Box(0.2f, 0.2f),
        Box(0.34f, 0.5f),
        Box(0.3f, 0.62f),
        Box(0.18f, 0.46f),
        Box(0.4f, 0.7f),
        Box(0.3f, 0.3f),
        Box(0.3f, 0.3f),
        Box(0.3f, 0.3f),
        Box(0.44f, 0.6f),
        Box(0.7f, 0.7f),
    ];

    /// <summary>Sprites by image number.</summary>
    public DroneBulletSprites imageBullMini = new();

    // Sprites by skin.
    public SkinSprites ship1_bull_sprites = new("bullets/bolt", ShotColor.Blue);
    public SkinSprites ship2_bull_sprites = new("bullets/twin", ShotColor.Green);
    public SkinSprites ship3_bull_sprites = new("bullets/needle", ShotColor.Blue);
    public SkinSprites ship4_bullMain_sprites = new("bullets/arrow", ShotColor.Teal);
    public SkinSprites ship4_bullSub_sprites = new("bullets/needle", ShotColor.Teal);
    public SkinSprites ship5_bullSub_sprites = new("bullets/spark", ShotColor.Indigo);
    public SkinSprites ship6_bullMain_sprites = new("bullets/plasma", ShotColor.Violet);
    public SkinSprites ship6_bullSub_sprites = new("bullets/bolt", ShotColor.Violet);
    public SkinSprites ship6_bullExp_sprites = new("bullets/ember", ShotColor.Violet);
    public SkinSprites ship7_bullMain_sprites = new("bullets/shard", ShotColor.Violet);
    /// <summary>
    /// MGBull7Sub reads this by skin index at middling strength. It takes the trail's glow from
    /// ShotColor.Violet separately, so another colour here would not change the trail.
    /// </summary>
    public SkinSprites ship7_bullSub_sprites = new("bullets/orb", ShotColor.Violet);
    public SkinSprites ship8_bullMain_sprites = new("bullets/twin", ShotColor.Teal);
    public SkinSprites ship8_bullSub_sprites = new("bullets/needle", ShotColor.Teal);
    public SkinSprites ship9_bullSub_sprites = new("bullets/needle", ShotColor.Cold);
    public SkinSprites ship9_bullHoming_sprites = new("bullets/missile", ShotColor.Cold);
    public SkinSprites ship9_bullShieldWave_sprites = new("bullets/wave", ShotColor.Indigo);
    public SkinSprites ship10_bullMain1_sprites = new("bullets/shell", ShotColor.Blue);
    /// <summary>
    /// The second main set and the second sub set of ship 10 are both green, while the first of
    /// each is blue.
    /// </summary>
    public SkinSprites ship10_bullMain2_sprites = new("bullets/fireball", ShotColor.Green);
    public SkinSprites ship10_bullSub1_sprites = new("bullets/needle", ShotColor.Blue);
    public SkinSprites ship10_bullSub2_sprites = new("bullets/needle", ShotColor.Green);
    public SkinSprites ship10_bullArrow_sprites = new("bullets/arrow", ShotColor.White);
    public SkinSprites ship11_bullMain_sprites = new("bullets/ray", ShotColor.Cold);
    public SkinSprites ship12_bullMain_sprites = new("bullets/twin", ShotColor.Violet);
    public SkinSprites ship13_bullMain_sprites = new("bullets/glaive", ShotColor.Violet);
    public SkinSprites ship13_bullSub_sprites = new("bullets/dart", ShotColor.Violet);
    public SkinSprites ship14_bullSide_sprites = new("bullets/lance", ShotColor.Teal);
    public SkinSprites ship14_bullBeak_sprites = new("bullets/ember", ShotColor.Blue);
    public SkinSprites ship14_missile_sprites = new("bullets/missile", ShotColor.Blue);
    public SkinSprites ship14_slash_sprites = new("bullets/blade", ShotColor.Teal);

    /// <summary>The missile that ship 4 launches with some skins.</summary>
    public Sprite ship4_missile => Sprite.Load("bullets/missile-2");

    /// <summary>
    /// Static because field initialisers such as that of hitBoxes cannot call instance methods. The
    /// box is centred on zero, so it holds no world position. Positions in hitBoxes differ from
    /// BulletHitShape values: index 4 is 0.3 by 0.3 there, but Fragment, with value 4, is 0.2 by
    /// 0.2.
    /// </summary>
    static Bounds Box(float width, float height) => Bounds.Around(Vector2.Zero, new Vector2(width, height));
}
