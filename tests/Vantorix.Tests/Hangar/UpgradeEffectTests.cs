/*
 * Measures a battle value with and without one upgrade, and checks the difference against the
 * number that its description shows. The tables link talents, techs, pilot skills and expert items
 * to a function that reads the value they change. Measure builds a new player, applies the
 * upgrade, begins a battle and calls that function; Compare does this for both cases and notes a
 * mismatch. Player and battle are global state, so a measuring function expects a battle that has
 * just begun and may change it.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

/// <summary>
/// Compares the numbers in the descriptions of talents, techs, pilots and expert items with their effect in battle.
/// </summary>
public partial class UpgradeEffectTests : GameTest
{
    static PlayerController Ship => PlayerController.Instance;
    static BattleManager Battle => BattleManager.Instance;

    static float Hit()
    {
        float damage = 100;
        DamageBonuses.AddTalentAndRank(ref damage);
        return HitDamage.ApplyBonuses(damage, DamageType.Projectile);
    }

    static float HitOf(int ship, DamageType kind)
    {
        PlayerShip.Instance.ChangeShip(ship);
        Run(0.5f);
        return HitDamage.ApplyBonuses(100, kind);
    }

    /// <summary>
    /// Counts frames until neither shield nor bomb is active, at 60 frames a second: 300 frames are
    /// 5 seconds. The limit of 3600 frames ends the loop after a minute if the shield never does.
    /// </summary>
    static float Shield()
    {
        BombAndShield.Instance.ActivateShield();
        int frames = 0;
        for (; CurrentBattle.IsShieldOrBombActive && frames < 3600; frames++)
            World.RunFrame();
        return frames / 60f;
    }

    static float Super()
    {
        Ship.SuperMode.UpdateSecondsBeforeClosing();
        return Ship.SuperMode.SecondsBeforeClosing;
    }

    /// <summary>
    /// Reads the lower end of the interval after the cycle has restarted. The talent shortens this
    /// wait, hence its sign of -1 in the table.
    /// </summary>
    static float Evolution()
    {
        BattleEquipment.EvolveStages[1] = 1;
        PlayerShip.Instance.Evolution.RestartCycle();
        return EvolveWait.IntervalWithTalent.Min;
    }

    static DroneController Drone()
    {
        DronePickup.AddDroneBesideShip(1);
        World.RunFrame();
        return GameObject.FindFirst<DroneController>()!;
    }

    /// <summary>
    /// The base speed is the same in both measurements, so their ratio shows what the bonuses do to
    /// the bullets.
    /// </summary>
    static Enemy Enemy()
    {
        Enemy enemy = Pools.Spawn<Enemy>("Enemies/WaveEnemy", new(0, 4));
        World.RunFrame();
        enemy.Fire.BaseBulletSpeed = 5;
        return enemy;
    }

    /// <summary>
    /// The enemy is passed along so that bonuses which depend on the target are included, unlike in
    /// Hit.
    /// </summary>
    static float DamageToCracked()
    {
        Enemy enemy = Enemy();
        enemy.Status.OpenWeakSpot(1);
        return HitDamage.ApplyBonuses(100, DamageType.Projectile, enemy);
    }

    /// <summary>
    /// Adds the chances of waves 1 to 10. The sum is no probability itself, but the ratio of two
    /// sums gives the gain in percent.
    /// </summary>
    static float Stones() =>
        Enumerable.Range(1, 10).Sum(static wave => Battle.Stones.CountRollAndGetChance(Battle.Mode, wave));

    static float ShipDropChance()
    {
        Ship.CurrentShip = 6;
        return Pickup.GetMergedShipChance();
    }

    static float Bombs() => BombAndShield.GetBombDamagePercent(1e6f);

    static float DroneDamage() => Drone().Weapon.Damage;

    static float DroneTime() => Drone().CalculateLifetime();

    static float EnemyShotSpeed() => Enemy().Fire.BulletSpeed;

    /// <summary>
    /// Starts from 1 because Compare divides by the untrained value. If that has no slowdown, a
    /// trained slowdown of 0.2 gives 1.2 / 1, which is 20 percent.
    /// </summary>
    static float JumpTime() => 1 + SlowdownTalents.TotalJumpSlowdown;

    static float QuestItems() => Enemy().Drops.QuestDropChance;

    /// <summary>
    /// How to measure each talent, whether its number is added (1) or subtracted (-1), and whether it is in seconds
    /// instead of percent.
    /// </summary>
    static readonly Dictionary<TalentId, (Func<float> Measure, int Sign, bool IsTime)> Talents = new()
    {
        [TalentId.SuperTime] = (Super, 1, true),
        [TalentId.ShieldTime] = (Shield, 1, true),
        [TalentId.BombDamage] = (Bombs, 1, false),
        [TalentId.Damage] = (Hit, 1, false),
        [TalentId.SlowEnemies] = (JumpTime, 1, false),
        [TalentId.SlowBullets] = (EnemyShotSpeed, -1, false),
        [TalentId.QuestItem] = (QuestItems, 1, false),
        [TalentId.DroneTime] = (DroneTime, 1, true),
        [TalentId.DroneDamage] = (DroneDamage, 1, false),
        [TalentId.EvolveTime] = (Evolution, -1, true),
        [TalentId.StoneDrop] = (Stones, 1, false),
    };

    /// <summary>
    /// These are compared as added percentages, so they need neither a sign nor a unit.
    /// </summary>
    static readonly Dictionary<TechId, Func<float>> Techs = new()
    {
        [TechId.ShipDamage] = Hit,
        [TechId.DroneDamage] = DroneDamage,
        [TechId.CaptainsCall] = ShipDropChance,
        [TechId.CriticalDamage] = DamageToCracked,
    };

    /// <summary>For each item, a ship with a weapon that it strengthens.</summary>
    static readonly Dictionary<ExpertItemId, (int Ship, DamageType Kind)> Items = new()
    {
        [ExpertItemId.Amplifier] = (1, DamageType.Projectile),
        [ExpertItemId.Charger] = (1, DamageType.Projectile),
        [ExpertItemId.FocusedBeam] = (5, DamageType.Laser),
        [ExpertItemId.HeatSeeker] = (4, DamageType.Homing),
    };

    /// <summary>
    /// The unit is missing here because PilotBook.IsInSeconds supplies it.
    /// </summary>
    static readonly Dictionary<PilotSkill, (Func<float> Measure, int Sign)> Skills = new()
    {
        [PilotSkill.DroneDamage] = (DroneDamage, 1),
        [PilotSkill.ShipDamage] = (Hit, 1),
        [PilotSkill.SlowBullets] = (EnemyShotSpeed, -1),
        [PilotSkill.SlowEnemies] = (JumpTime, 1),
        [PilotSkill.BattleGold] = (static () => BattleGold.AddPilotBonus(100_000), 1),
        [PilotSkill.DroneTime] = (DroneTime, 1),
        [PilotSkill.StoneDrop] = (Stones, 1),
        [PilotSkill.ShieldTime] = (Shield, 1),
        [PilotSkill.BombDamage] = (Bombs, 1),
        [PilotSkill.SuperTime] = (Super, 1),
    };

    /// <summary>
    /// Clears talents, captain and pilot bonuses before it trains, because the typical player may
    /// bring some and a later reset would undo the training. The battle begins last, so that it
    /// starts with the upgrade in place.
    /// </summary>
    static float Measure(Action train, Func<float> measure)
    {
        TestProfile.CreatePlayer();
        TypicalPlayers.SetUpPlayer(60);
        foreach (TalentId talent in Enum.GetValues<TalentId>())
            ProtectedData.Set(SaveKeys.TalentLevel + StoredNames.Get(talent), 0);
        BattleEquipment.IsCaptainActive = false;
        PilotManager.ResetSkillBonuses();
        train();
        TestBattle.Begin(58);
        return measure();
    }

    [GeneratedRegex(@"\d+(\.\d+)?")]
    private static partial Regex Number();

    /// <summary>
    /// Takes the first number and ignores any sign before it, so "-12.5% for 3 s" gives 12.5.
    /// Throws if the words contain no number.
    /// </summary>
    static float NumberIn(string words) => float.Parse(Number().Match(words).Value, CultureInfo.InvariantCulture);

    [Fact]
    public void Upgrades_change_battle_values_by_the_numbers_in_their_descriptions()
    {
        List<string> wrong = [];
        Dictionary<Func<float>, float> untrained = [];
        void Compare(string what, Action train, Func<string> words, Func<float> measure, int sign, bool isTime)
        {
            // Delegates to the same static method are equal, so upgrades that share a measuring
            // function also share one untrained value.
            if (!untrained.TryGetValue(measure, out float plain))
                untrained[measure] = plain = Measure(static () => { }, measure);
            float trained = Measure(train, measure);
            float told = NumberIn(words());
            // A drop from 100 to 88 with sign -1 gives 12 percent; a rise from 5 to 6.5 seconds
            // gives 1.5.
            float comes = sign * (isTime ? trained - plain : 100 * (trained / plain - 1));
            // Leaves room for rounding in the words: 0.26 for a told value of 20. The negated
            // comparison also reports NaN, which 0 / 0 would give.
            if (!(MathF.Abs(comes - told) <= 0.06f + 0.01f * told))
                wrong.Add(string.Create(CultureInfo.InvariantCulture, $"{what}: {words()} It is {comes:0.##}."));
        }
        foreach ((TalentId talent, (Func<float> measure, int sign, bool isTime)) in Talents)
        {
            foreach (int level in new[] { 1, 6, 12 })
                Compare(
                    $"{talent} {level}",
                    () => ProtectedData.Set(SaveKeys.TalentLevel + StoredNames.Get(talent), level),
                    () => Talent.Of(talent).DescribeEffect(level),
                    measure,
                    sign,
                    isTime
                );
        }
        foreach ((TechId tech, Func<float> measure) in Techs)
            Compare(
                $"{tech}",
                () => SaveData.SetFloat(SaveKeys.TechStats + StoredNames.Get(tech), TechTree.GetTechInfo(tech).Gain),
                () => Localizer.Localize($"tech_{tech}_about", TechTree.GetTechInfo(tech).Gain),
                measure,
                1,
                false
            );
        // Writes the bonus straight into the manager, so no pilot has to be owned or chosen.
        foreach ((PilotSkill skill, (Func<float> measure, int sign)) in Skills)
        {
            foreach ((int rank, int level) in new[] { (1, 1), (2, 10), (3, 20) })
                Compare(
                    $"{skill} {rank} {level}",
                    () => PilotManager.Instance.SkillBonuses[(int)skill] = PilotBook.GetSkillBonus(skill, rank, level),
                    () => PilotBook.DescribeSkill((skill, rank), level),
                    measure,
                    sign,
                    PilotBook.IsInSeconds(skill)
                );
        }
        foreach ((ExpertItemId item, (int ship, DamageType kind)) in Items)
        {
            // Created once per item, so the four rarities share one untrained value, measured with
            // the ship of this item.
            Func<float> measure = () => HitOf(ship, kind);
            for (int rarity = 0; rarity <= 3; rarity++)
            {
                // The lambdas share the loop variable rarity, so Compare must call them before it
                // returns.
                Compare(
                    $"{item} {rarity}",
                    () => TestBattle.EquipExpertItem(item, rarity, ship),
                    () => ExpertItemCatalog.FindInfo(item)!.GetDescription(rarity),
                    measure,
                    1,
                    false
                );
            }
        }
        // Mismatches are collected first, so one run lists them all.
        Assert.Empty(wrong);
    }
}
