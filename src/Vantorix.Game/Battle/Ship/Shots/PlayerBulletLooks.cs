/*
 * Holds the drawings, base colours and glows of the player's bullets, so that code which shows a
 * bullet needs no asset path. Callers read the shared object through Instance and pick a sprite
 * from a ship's set, as Ship7OrbLook.SetSkin does with a skin and a strength. Field initialisers
 * fill the object when it is created, and the readonly fields cannot be pointed at anything else
 * afterwards.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Sprites and glow colours of all player bullets.</summary>
public sealed class PlayerBulletLooks
{
    static PlayerBulletLooks? instance;

    /// <summary>
    /// The first read creates the object, and with it the sprite sets below; later reads return the
    /// same one.
    /// </summary>
    public static PlayerBulletLooks Instance => instance ??= new PlayerBulletLooks();

    public readonly Color BurnedGlow = new(1, 0.921569f, 0.0156863f);
    public readonly Color ChilledGlow = new(0, 1, 1);
    public readonly Color ToxicGlow = new(0, 1, 0);
    public readonly Color EvolveStage1Glow = new(0.75f, 0.25f, 1);
    public readonly Color EvolveStage2Glow = new(0, 1, 1);
    /// <summary>
    /// The same cyan as ChilledGlow and EvolveStage2Glow, but in a field of its own, so that one
    /// can change without the others.
    /// </summary>
    public readonly Color Ship1Skin4Glow = new(0, 1, 1);
    public readonly Color Ship3Skin4Glow = new(0, 1, 1);

    /// <summary>Scales of ship 10's shells, by size.</summary>
    public readonly float[] Ship10ShellScales = [0.7f, 0.8f, 0.9f, 1, 1.1f];

    public readonly DroneBulletSprites DroneSprites = new();

    // Sprites of the ships' bullets, by skin. Main shots come from the nose of a ship, and side shots from its wings.
    public readonly SkinSprites Ship1Sprites = new("bullets/bolt", ShotColor.Blue);
    public readonly SkinSprites Ship2Sprites = new("bullets/twin", ShotColor.Green);
    public readonly SkinSprites Ship3Sprites = new("bullets/needle", ShotColor.Blue);
    public readonly SkinSprites Ship4MainSprites = new("bullets/arrow", ShotColor.Teal);
    public readonly SkinSprites Ship4SideSprites = new("bullets/needle", ShotColor.Teal);
    public readonly SkinSprites Ship5SideSprites = new("bullets/spark", ShotColor.Indigo);
    public readonly SkinSprites Ship6MainSprites = new("bullets/plasma", ShotColor.Violet);
    public readonly SkinSprites Ship6SideSprites = new("bullets/bolt", ShotColor.Violet);
    public readonly SkinSprites Ship6FragmentSprites = new("bullets/ember", ShotColor.Violet);
    public readonly SkinSprites Ship7MainSprites = new("bullets/shard", ShotColor.Violet);
    /// <summary>
    /// Ship7OrbLook asks BeamLooks for a Violet trail, so a new colour here needs the same change
    /// there, or sprite and trail no longer match.
    /// </summary>
    public readonly SkinSprites Ship7OrbSprites = new("bullets/orb", ShotColor.Violet);
    public readonly SkinSprites Ship8MainSprites = new("bullets/twin", ShotColor.Teal);
    public readonly SkinSprites Ship8SideSprites = new("bullets/needle", ShotColor.Teal);
    public readonly SkinSprites Ship9SideSprites = new("bullets/needle", ShotColor.Cyan);
    public readonly SkinSprites Ship9RocketSprites = new("bullets/missile", ShotColor.Cyan);
    /// <summary>
    /// Uses the wave drawing; bullets/fireball belongs to ship 10's second life.
    /// </summary>
    public readonly SkinSprites Ship9FireballSprites = new("bullets/wave", ShotColor.Indigo);
    public readonly SkinSprites Ship10MainSprites = new("bullets/shell", ShotColor.Blue);
    /// <summary>
    /// In the second life the main shots change both drawing and colour, from a blue shell to a
    /// green fireball. The side shots keep the needle and only turn green.
    /// </summary>
    public readonly SkinSprites Ship10SecondLifeMainSprites = new("bullets/fireball", ShotColor.Green);
    public readonly SkinSprites Ship10SideSprites = new("bullets/needle", ShotColor.Blue);
    public readonly SkinSprites Ship10SecondLifeSideSprites = new("bullets/needle", ShotColor.Green);
    public readonly SkinSprites Ship10ArrowSprites = new("bullets/arrow", ShotColor.White);
    public readonly SkinSprites Ship11MainSprites = new("bullets/ray", ShotColor.Cyan);
    public readonly SkinSprites Ship12MainSprites = new("bullets/twin", ShotColor.Violet);
    public readonly SkinSprites Ship13MainSprites = new("bullets/glaive", ShotColor.Violet);
    public readonly SkinSprites Ship13SideSprites = new("bullets/dart", ShotColor.Violet);
    /// <summary>
    /// Ship 14 mixes two base colours: teal for lance and blade, blue for beak and missile.
    /// </summary>
    public readonly SkinSprites Ship14LanceSprites = new("bullets/lance", ShotColor.Teal);
    public readonly SkinSprites Ship14BeakSprites = new("bullets/ember", ShotColor.Blue);
    public readonly SkinSprites Ship14MissileSprites = new("bullets/missile", ShotColor.Blue);
    public readonly SkinSprites Ship14BladeSprites = new("bullets/blade", ShotColor.Teal);

    /// <summary>The missile that ship 4 launches with some skins.</summary>
    public Sprite Ship4MissileSprite => Sprite.Load("bullets/missile-2");
}
