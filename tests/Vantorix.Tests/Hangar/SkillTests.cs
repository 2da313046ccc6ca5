/*
 * Plays short battles, records what happens in them and compares it with the text keys that
 * SkillTexts returns. Watch records the fire of a ship in one skin, and the checks in Extras judge
 * it against skin 1 of the same ship. UseSuperMode records one super mode, and WingExtras turns
 * the record of wing 1 into the one expected for another wing. Two further tests open an attack
 * trial through BeginTrial and press its skill button.
 */
using System.Numerics;

namespace Vantorix.Tests;

/// <summary>
/// Compares the abilities of skins and wings in battle with those that the hangar lists. None may be missing on either
/// side.
/// </summary>
public class SkillTests : GameTest
{
    /// <summary>What a ship fired within six seconds.</summary>
    sealed record Fire(int Angles, float Strongest, HashSet<string> Kinds);

    /// <summary>
    /// Maps a text key to the check that proves its effect. The third part of the key is the ship
    /// number: "skin_extra_8_shield" splits into skin, extra, 8 and shield, so ship 8 has two
    /// checks. Effects that are only more of something, such as damage or angles, need the
    /// comparison with skin 1; the others look for a kind that Watch noted.
    /// </summary>
    static readonly Dictionary<string, Func<Fire, Fire, bool>> Extras = new()
    {
        ["skin_extra_1"] = static (own, plain) => own.Strongest > 1.15f * plain.Strongest,
        ["skin_extra_2"] = MoreAngles,
        ["skin_extra_3"] = MoreAngles,
        ["skin_extra_4"] = static (own, _) => own.Kinds.Contains("Missile"),
        ["skin_extra_5"] = MoreAngles,
        ["skin_extra_6"] = static (own, _) => own.Kinds.Contains("Ship6Razor"),
        ["skin_extra_7"] = static (own, _) => own.Kinds.Contains("Backwards"),
        ["skin_extra_8_shield"] = static (own, _) => own.Kinds.Contains("Shield"),
        ["skin_extra_8_shots"] = MoreAngles,
        ["skin_extra_9"] = static (own, _) => own.Kinds.Contains("BurningZone"),
        ["skin_extra_10"] = static (own, _) => own.Kinds.Contains("ChainBullet"),
    };

    static bool MoreAngles(Fire own, Fire plain) => own.Angles > plain.Angles;

    /// <summary>
    /// Fires at power 6 for 360 frames. The seed is set before the scene loads, so that skins are
    /// compared from the same random state.
    /// </summary>
    static Fire Watch(int ship, int skin)
    {
        TestProfile.CreatePlayer();
        GameRandom.Seed(1);
        Scenes.Load("ShipTest");
        Run(0.5f);
        ShipTestKeys keys = GameObject.FindFirst<ShipTestKeys>()!;
        keys.ChangeShip(ship);
        keys.ChangeSkin(skin);
        keys.SetPower(6);
        HashSet<int> angles = [];
        HashSet<string> kinds = [];
        float strongest = 0;
        for (int tick = 0; tick < 360; tick++)
        {
            World.RunFrame();
            foreach (PlayerBullet bullet in GameObject.FindAll<PlayerBullet>())
            {
                // Rotations are grouped in steps of 4 degrees, so tiny differences do not count as
                // new angles: 7 and 9 degrees both give 2, while 12 gives 3.
                angles.Add((int)MathF.Round(bullet.Transform.Rotation / 4));
                strongest = Math.Max(strongest, bullet.Damage);
                // The remainder brings the rotation into the range from -180 to 180. A bullet at
                // 350 degrees becomes -10 and is not counted, one at 200 becomes -160 and flies
                // backwards.
                if (MathF.Abs(MathF.IEEERemainder(bullet.Transform.Rotation, 360)) > 110)
                    kinds.Add("Backwards");
                if (bullet.Get<SpriteRenderer>()?.Sprite == PlayerBulletLooks.Instance.Ship4MissileSprite)
                    kinds.Add("Missile");
            }
            // These effects are recognised by their object pools. One frame with an object in use
            // is enough, since kinds only grows.
            kinds.UnionWith(
                new[] { "Ship6Razor", "BurningZone", "ChainBullet" }.Where(static kind => Pools.CountInUse(kind) > 0)
            );
            if (PlayerShip.Instance.Shields.Ship8Charge.Animator is { GameObject.IsActive: true })
                kinds.Add("Shield");
        }
        // The damage bonus of the skin is divided out, so that only its extra weapons make shots
        // stronger. With a bonus of 0.2, a strongest hit of 12 counts as 10.
        return new(angles.Count, strongest / (1 + Skins.GetDamageBonus(ship, skin, 0)), kinds);
    }

    [Fact]
    public void Extra_weapons_of_each_skin_match_its_description()
    {
        for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
        {
            Fire plain = Watch(ship, 1);
            for (int skin = 2; skin <= GameNumbers.SkinsPerShip; skin++)
            {
                Fire own = Watch(ship, skin);
                // The ship number is compared as a whole string, so ship 1 does not pick up the
                // key of ship 10.
                string[] seen =
                [
                    .. Extras
                        .Where(extra => extra.Key.Split('_')[2] == ship.ToString() && extra.Value(own, plain))
                        .Select(static extra => extra.Key),
                ];
                // The keys are joined in order, so ship 8 must list its shield before its shots. A
                // skin without keys must show none of the effects checked for its ship.
                Assert.Equal(
                    (ship, skin, string.Join(' ', SkillTexts.GetSkinExtraKeys(ship, skin))),
                    (ship, skin, string.Join(' ', seen))
                );
            }
        }
    }

    /// <summary>Observations of one use of super mode.</summary>
    sealed record Super
    {
        /// <summary>
        /// Read half a second after the start, like Strongest and Seconds. The other values are
        /// read once super mode has ended.
        /// </summary>
        public bool BeginsShielded { get; init; }
        public float Strongest { get; init; }
        public float Seconds { get; init; }
        public int Power { get; init; }
        public bool Froze { get; init; }
        public bool Burns { get; init; }
        public bool Evolves { get; init; }
        public float Damage { get; init; }
        public bool BringsShip { get; init; }
        public bool EndsShielded { get; init; }
        public bool IsGolden { get; init; }
    }

    /// <summary>
    /// Maps a text key to the change it makes to the record of the plain wing. Values that a rule
    /// leaves alone must equal those of the plain wing, so an effect that the text does not mention
    /// fails the test too.
    /// </summary>
    static readonly Dictionary<string, Func<Super, Super>> WingExtras = new()
    {
        ["wings_skill_plain"] = static plain => plain,
        ["wings_skill_damage"] = static plain => plain with { Strongest = 1.2f * plain.Strongest },
        ["wings_skill_time"] = static plain => plain with { Seconds = plain.Seconds + 2 },
        ["wings_skill_shield_first"] = static plain => plain with { BeginsShielded = true },
        ["wings_skill_power"] = static plain => plain with { Power = plain.Power + 2 },
        ["wings_skill_freeze"] = static plain => plain with { Froze = true },
        ["wings_skill_fire"] = static plain => plain with { Burns = true },
        ["wings_skill_fire_ice"] = static plain => plain with { Froze = true, Burns = true },
        ["wings_skill_evolve"] = static plain => plain with { Evolves = true },
        ["wings_skill_phantom"] = static plain => plain with { Damage = 1.2f },
        ["wings_skill_ship"] = static plain => plain with { BringsShip = true },
        ["wings_skill_shield"] = static plain => plain with { EndsShielded = true },
        ["wings_skill_golden"] = static plain => plain with { IsGolden = true },
    };

    /// <summary>
    /// Starts super mode against one enemy and observes it twice, early and after its end. With a
    /// billion health the enemy outlasts the shots, which the check for freezing at the end needs.
    /// </summary>
    static Super UseSuperMode(int wing)
    {
        TestProfile.CreatePlayer();
        EquippedLooks.SetWing(BattleEquipment.Wing = wing);
        PlayerHangar.SetEvolveStage(1, BattleEquipment.EvolveStages[1] = 1);
        TestBattle.Begin();
        LevelManager.Instance.Enabled = false;
        PlayerShip ship = PlayerShip.Instance;
        PlayerController guns = PlayerController.Instance;
        ship.ChangeSkin(3);
        Enemy enemy = TestBattle.AddEnemy(new Vector2(0, 4), 1_000_000_000);
        ship.Controller.SuperMode.Start(0);
        Run(0.5f);
        Super first = new()
        {
            BeginsShielded = ship.Protection.HasTimedShield,
            Strongest = GameObject.FindAll<PlayerBullet>().Max(static bullet => bullet.Damage),
            Seconds = guns.SuperMode.SecondsBeforeClosing,
        };
        ship.Evolution.RestartCycle();
        Run(guns.SuperMode.SecondsBeforeClosing + 1.3f);
        // Read 1.3 seconds after the time before closing has passed, so that Power holds only the
        // levels gained from here to the end.
        int power = guns.Power.Level;
        ship.Evolution.Wait.SecondsLeft = 100;
        RunUntil(() => !guns.SuperMode.IsActive);
        return first with
        {
            Power = guns.Power.Level - power,
            Froze = enemy.Status.IsFrozen,
            Burns = Pools.CountInUse("BurningField") > 0,
            Evolves = guns.IsTransforming,
            Damage = guns.Damage.TeamFactor,
            BringsShip = GameObject.FindAll<Pickup>().Any(static pickup => pickup.Type == Pickup.GetTypeForShip(2)),
            EndsShielded = ship.Protection.HasTimedShield,
            IsGolden = BattleScreen.Instance!.GoldenForm.IsActive,
        };
    }

    [Fact]
    public void Effects_of_each_wing_in_super_mode_match_its_description()
    {
        Super plain = UseSuperMode(1);
        // Wing 1 runs again in the loop, so its record must also be repeatable. A wing without a
        // key is expected to be plain.
        for (int wing = 1; wing <= GameNumbers.WingCount; wing++)
            Assert.Equal(
                (wing, WingExtras[SkillTexts.GetWingExtraKey(wing) ?? "wings_skill_plain"](plain)),
                (wing, UseSuperMode(wing))
            );
    }

    /// <summary>
    /// Stores ship and skin for both the trial and the battle before the battle begins.
    /// </summary>
    static AttackTrial BeginTrial(int ship, int skin)
    {
        BattleEquipment.StartShip = CurrentTrial.Ship = ship;
        CurrentTrial.Skin = skin;
        BattleSkins.SetSkin(ship, skin);
        TestBattle.Begin(0);
        return GameObject.FindFirst<AttackTrial>()!;
    }

    [Fact]
    public void Trial_of_a_skin_shows_its_match_attack_without_killing_the_ship()
    {
        AttackTrial trial = BeginTrial(ship: 4, skin: 5);
        trial.ClickTrySkill();
        Run(1.5f);
        Assert.True(Pools.CountInUse("Attacks/Arrows") > 0);
        // Protection is removed first, so that the ship survives because of the trial and not
        // because of a shield.
        PlayerShip.Instance.Protection.Clear();
        PlayerShip.Instance.Die(false);
        Assert.False(PlayerShip.Instance.IsDead);
        // Within fifteen seconds the skill ends and the ship can die again. The next click must
        // prevent that at once, without a frame in between.
        Run(15);
        Assert.True(PlayerShip.Instance.CanDie);
        trial.ClickTrySkill();
        Assert.False(PlayerShip.Instance.CanDie);
    }

    /// <summary>The skill has no target: it only helps the player who uses it.</summary>
    [Fact]
    public void Trial_of_a_skin_also_offers_skills_that_help_the_player_instead_of_attacking()
    {
        AttackTrial trial = BeginTrial(ship: 10, skin: 5);
        Assert.True(trial.Button.IsActive);
        // Pickups may already be in use, so the count before the click is the base.
        int pickups = Pools.CountInUse("Pickup");
        trial.ClickTrySkill();
        Assert.Equal(pickups + 1, Pools.CountInUse("Pickup"));
    }
}
