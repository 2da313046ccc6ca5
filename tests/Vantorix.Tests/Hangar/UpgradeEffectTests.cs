using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

/// <summary>
/// Compares the numbers in the descriptions of talents, techs, pilots and expert items with their effect in battle.
/// </summary>
public partial class UpgradeEffectTests
{
    static PlayerController Ship => PlayerController.Instance;
    static GameManager Battle => GameManager.Instance;

    static float Hit()
    {
        float damage = 100;
        BulletController.CalculateCardDamage(ref damage);
        return GameManager.ApplyDmgMults(damage, DamageType.Projectile);
    }

    static float HitOf(int ship, DamageType kind)
    {
        Player.Instance.ChangePlayer(ship - 1);
        TestShip.Run(0.5f);
        return GameManager.ApplyDmgMults(100, kind);
    }

    static float Shield()
    {
        ItemInGamePlay.Instance.InviClick();
        int frames = 0;
        for (; ItemManager.isInvi && frames < 3600; frames++)
            World.Tick();
        return frames / 60f;
    }

    static float Super()
    {
        Ship.CheckTimeSuper();
        return Ship.timeSuperFinal;
    }

    static float Evolution()
    {
        ItemManager.evolveLevel[ShipIndex.Ship1] = 1;
        Player.Instance.QueueEvolve(false);
        return Player.Instance.curEvolveIntervalRange[0];
    }

    static MiniShipController Drone()
    {
        BonusMiniController.ShowDrone(0);
        World.Tick();
        return GameObject.FindFirst<MiniShipController>()!;
    }

    static Enemy Enemy()
    {
        Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", new(0, 4));
        World.Tick();
        enemy.speedBullet = 5;
        return enemy;
    }

    static float DamageToCracked()
    {
        Enemy enemy = Enemy();
        enemy.ApplyRuptured(1);
        return GameManager.ApplyDmgMults(100, DamageType.Projectile, enemy);
    }

    static float Stones() => Enumerable.Range(1, 10).Sum(Battle.StoneChance);

    static float ShipDropChance()
    {
        Ship.typeBull = ShipIndex.Ship6;
        return BonusController.GetDropRateMergeShip();
    }

    static float Bombs() => ItemInGamePlay.GetBombDmgPerc(1e6f);

    static float DroneDamage() => Drone().damage;

    static float DroneTime() => Drone().CalculatorDroneTime();

    static float EnemyShotSpeed() => Enemy().BulletSpeed;

    static float QuestItems() => Enemy().dropQuestEnemy;

    /// <summary>
    /// How to measure each talent, whether its number is added (1) or subtracted (-1), and whether it is in seconds
    /// instead of percent.
    /// </summary>
    static readonly Dictionary<TalentID, (Func<float> Measure, int Sign, bool IsTime)> Talents = new()
    {
        [TalentID.SUPER_TIME] = (Super, 1, true),
        [TalentID.SHIELD_TIME] = (Shield, 1, true),
        [TalentID.BOMB_DAMAGE] = (Bombs, 1, false),
        [TalentID.DAMAGE] = (Hit, 1, false),
        [TalentID.SLOW_BULLET] = (EnemyShotSpeed, -1, false),
        [TalentID.QUEST_ITEM] = (QuestItems, 1, false),
        [TalentID.DRONE_TIME] = (DroneTime, 1, true),
        [TalentID.DRONE_DAMAGE] = (DroneDamage, 1, false),
        [TalentID.EVOLVE_TIME] = (Evolution, -1, true),
        [TalentID.STONE_RATE] = (Stones, 1, false),
    };

    static readonly Dictionary<TechID, Func<float>> Techs = new()
    {
        [TechID.SHIP_DAMAGE] = Hit,
        [TechID.DRONE_DAMAGE] = DroneDamage,
        [TechID.CALL_OF_CAPTAIN] = ShipDropChance,
        [TechID.CRITICAL_DAMAGE] = DamageToCracked,
    };

    /// <summary>For each item, a ship with a weapon that it strengthens.</summary>
    static readonly Dictionary<ExpertItemId, (int Ship, DamageType Kind)> Items = new()
    {
        [ExpertItemId.Amplifier] = (1, DamageType.Projectile),
        [ExpertItemId.Charger] = (1, DamageType.Projectile),
        [ExpertItemId.FocusedBeam] = (5, DamageType.Beam),
        [ExpertItemId.HeatSeeker] = (4, DamageType.Homing),
    };

    static readonly Dictionary<PilotSkill, (Func<float> Measure, int Sign)> Skills = new()
    {
        [PilotSkill.INCREASE_DRONE_DAMAGE] = (DroneDamage, 1),
        [PilotSkill.INCREASE_SHIP_DAMAGE] = (Hit, 1),
        [PilotSkill.INCREASE_SLOW_BULLET] = (EnemyShotSpeed, -1),
        [PilotSkill.INCREASE_DRONE_TIME] = (DroneTime, 1),
        [PilotSkill.INCREASE_STONE_DROP] = (Stones, 1),
        [PilotSkill.INCREASE_SHIELD_TIME] = (Shield, 1),
        [PilotSkill.INCREASE_BOMB_DAMAGE] = (Bombs, 1),
        [PilotSkill.INCREASE_SUPER_TIME] = (Super, 1),
    };

    static float Measure(Action train, Func<float> measure)
    {
        TestBattle.Begin(
            58,
            before: () =>
            {
                TypicalPlayers.SetUpPlayer(60);
                foreach (TalentID talent in Enum.GetValues<TalentID>())
                    DecodeData.Set(SaveKeys.TALENT_LEVEL + talent, 0);
                ItemManager.isActivePilot = false;
                PilotManager.ResetPilotIndex();
                train();
            }
        );
        return measure();
    }

    [GeneratedRegex(@"\d+(\.\d+)?")]
    private static partial Regex Number();

    static float NumberIn(string words) => float.Parse(Number().Match(words).Value, CultureInfo.InvariantCulture);

    [Fact]
    public void Upgrades_change_battle_values_by_the_numbers_in_their_descriptions()
    {
        List<string> wrong = [];
        Dictionary<Func<float>, float> untrained = [];
        void Compare(string what, Action train, Func<string> words, Func<float> measure, int sign, bool isTime)
        {
            if (!untrained.TryGetValue(measure, out float plain))
                untrained[measure] = plain = Measure(static () => { }, measure);
            float trained = Measure(train, measure);
            float told = NumberIn(words());
            float comes = sign * (isTime ? trained - plain : 100 * (trained / plain - 1));
            if (!(MathF.Abs(comes - told) <= 0.06f + 0.01f * told))
                wrong.Add(string.Create(CultureInfo.InvariantCulture, $"{what}: {words()} It is {comes:0.##}."));
        }
        foreach ((TalentID talent, (Func<float> measure, int sign, bool isTime)) in Talents)
        {
            foreach (int level in new[] { 1, 6, 12 })
                Compare(
                    $"{talent} {level}",
                    () => DecodeData.Set(SaveKeys.TALENT_LEVEL + talent, level),
                    () => Talent.Of((int)talent).Detail(level),
                    measure,
                    sign,
                    isTime
                );
        }
        foreach ((TechID tech, Func<float> measure) in Techs)
            Compare(
                $"{tech}",
                () => MGEncryptedData.SetFloat(SaveKeys.TECH_STATS + tech, TechTree.Of(tech).Gain),
                () => Localizer.Localize($"tech_{tech}_about", TechTree.Of(tech).Gain),
                measure,
                1,
                false
            );
        foreach ((PilotSkill skill, (Func<float> measure, int sign)) in Skills)
        {
            foreach ((int rank, int level) in new[] { (1, 1), (2, 10), (3, 20) })
                Compare(
                    $"{skill} {rank} {level}",
                    () => PilotManager.Instance.pilotIndex[(int)skill] = PilotBook.SkillBonus(skill, rank, level),
                    () => PilotBook.SkillText((skill, rank), level),
                    measure,
                    sign,
                    PilotBook.IsInSeconds(skill)
                );
        }
        foreach ((ExpertItemId item, (int ship, DamageType kind)) in Items)
        {
            Func<float> measure = () => HitOf(ship, kind);
            for (int rarity = 0; rarity <= 3; rarity++)
            {
                Compare(
                    $"{item} {rarity}",
                    () =>
                        Inventory.AddItem(
                            new ItemExpert
                            {
                                id = (int)item,
                                type = rarity,
                                shipUsing = ship,
                                slotUsing = 1,
                            },
                            ItemSource.NONE,
                            hack: true
                        ),
                    () => MGExpertItemManager.InfoOf(item)!.GetDescription(rarity),
                    measure,
                    1,
                    false
                );
            }
        }
        Assert.Empty(wrong);
    }
}
