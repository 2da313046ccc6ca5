namespace Vantorix.Game;

/// <summary>
/// A talent, which is a permanent bonus for every battle. To add a talent, add it at the end of <see cref="All"/>.
/// </summary>
/// <param name="Reward">The item that grants levels of the talent.</param>
/// <param name="DetailKey">The key of the text that describes the effect.</param>
/// <param name="Values">The bonus at each level, from level 1.</param>
/// <param name="UnitKey">The key of the text that adds the unit. Null if the values are percentages.</param>
public sealed record Talent(
    TalentId Id,
    RewardType Reward,
    string Icon,
    string NameKey,
    string DetailKey,
    float[] Values,
    string? UnitKey = null
)
{
    /// <summary>In the order of their ids.</summary>
    public static readonly Talent[] All =
    [
        new(
            TalentId.SuperTime,
            RewardType.SuperTimeTalent,
            Icon: "talent-super",
            NameKey: "talent_super_time",
            DetailKey: "msg_increase_super_time",
            Values: [0.6f, 1.3f, 2, 2.6f, 3.3f, 4, 4.6f, 5.3f, 6, 6.6f, 7.3f, 8],
            UnitKey: SecondsKey
        ),
        new(
            TalentId.ShieldTime,
            RewardType.ShieldTimeTalent,
            Icon: "talent-shield",
            NameKey: "talent_shield_time",
            DetailKey: "card_msg_sheildTime",
            Values: [0.6f, 1.3f, 2, 2.6f, 3.3f, 4, 4.6f, 5.3f, 6, 6.6f, 7.3f, 8],
            UnitKey: SecondsKey
        ),
        new(
            TalentId.BombDamage,
            RewardType.BombDamageTalent,
            Icon: "talent-bomb",
            NameKey: "talent_bomb_damage",
            DetailKey: "card_msg_bombDamage",
            Values: [2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 25]
        ),
        new(
            TalentId.Damage,
            RewardType.DamageTalent,
            Icon: "talent-damage",
            NameKey: "talent_ship_damage",
            DetailKey: "msg_increase_spaceship_damage",
            Values: [1.6f, 3.3f, 5, 6.6f, 8.3f, 10, 11.6f, 13.3f, 15, 16.6f, 18.3f, 20]
        ),
        new(
            TalentId.SlowEnemies,
            RewardType.SlowEnemiesTalent,
            Icon: "talent-enemy-slow",
            NameKey: "talent_slow_down",
            DetailKey: "msg_slowdown_speed",
            Values: [2, 4, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15]
        ),
        new(
            TalentId.SlowBullets,
            RewardType.SlowBulletsTalent,
            Icon: "talent-bullet-slow",
            NameKey: "talent_bullet_slow",
            DetailKey: "msg_slowdown_bullet_speed",
            Values: [2, 4, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15]
        ),
        new(
            TalentId.QuestItem,
            RewardType.QuestItemTalent,
            Icon: "talent-quest-item",
            NameKey: "talent_quest_item",
            DetailKey: "talent_quest_item_about",
            Values: [5, 10, 15, 20, 25, 30, 35, 40, 45, 50, 55, 60]
        ),
        new(
            TalentId.LuckyShip,
            RewardType.LuckyShipTalent,
            Icon: "talent-lucky-ship",
            NameKey: "talent_lucky_ship",
            DetailKey: "card_msg_lucky_ship",
            Values: [1.6f, 3.3f, 5, 6.6f, 8.3f, 10, 11.6f, 13.3f, 15, 16.6f, 18.3f, 20]
        ),
        new(
            TalentId.DroneTime,
            RewardType.DroneTimeTalent,
            Icon: "talent-drone-time",
            NameKey: "talent_drone_time",
            DetailKey: "talent_drone_time_about",
            Values: [0.6f, 1.3f, 2, 2.6f, 3.3f, 4, 4.6f, 5.3f, 6, 6.6f, 7.3f, 8],
            UnitKey: SecondsKey
        ),
        new(
            TalentId.DroneDamage,
            RewardType.DroneDamageTalent,
            Icon: "talent-drone-damage",
            NameKey: "talent_drone_damage",
            DetailKey: "talent_drone_damage_about",
            Values: [1.6f, 3.3f, 5, 6.6f, 8.3f, 10, 11.6f, 13.3f, 15, 16.6f, 18.3f, 20]
        ),
        new(
            TalentId.EvolveTime,
            RewardType.EvolveTimeTalent,
            Icon: "talent-evolve-time",
            NameKey: "talent_evolve_time",
            DetailKey: "talent_evolve_time_about",
            Values: [0.15f, 0.3f, 0.5f, 0.65f, 0.8f, 1, 1.15f, 1.3f, 1.5f, 1.65f, 1.8f, 2],
            UnitKey: SecondsKey
        ),
        new(
            TalentId.StoneDrop,
            RewardType.StoneDropTalent,
            Icon: "talent-stone-drop",
            NameKey: "talent_stone_drop",
            DetailKey: "talent_stone_drop_about",
            Values: [2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 25]
        ),
        new(
            TalentId.PowerUp,
            RewardType.PowerUpTalent,
            Icon: "talent-power-up",
            NameKey: "talent_power_up",
            DetailKey: "msg_start_with_spaceship_power",
            Values: [2, 3, 4, 5]
        ),
    ];

    const string SecondsKey = "talent_seconds";

    public static Talent Of(TalentId talent) => All[(int)talent];

    /// <summary>Returns null for all other rewards.</summary>
    public static Talent? Find(RewardType reward) => Array.Find(All, talent => talent.Reward == reward);

    public int Level => TalentLevels.Get(Id);

    public int MaxLevel => Values.Length;

    /// <summary>The bonus at the player's level. 0 without the talent.</summary>
    public float Bonus => GetBonus(Level);

    public float GetBonus(int level) => level > 0 ? Values[Math.Min(level, MaxLevel) - 1] : 0;

    public Sprite LoadIcon() => Sprite.Load($"icons/{Icon}");

    /// <summary>Describes the effect of a level. At level 0, describes level 1.</summary>
    public string DescribeEffect(int level) =>
        Localize(DetailKey, FormatNumber(Values[Math.Clamp(level, 1, MaxLevel) - 1], "0.#"));

    /// <summary>
    /// Returns the value with its unit. The power-up talent starts at 1, the power that every ship has at the start.
    /// </summary>
    public string FormatValue(int level)
    {
        bool isPowerUp = Id == TalentId.PowerUp;
        float initialValue = isPowerUp ? 1 : 0;
        string value = FormatNumber(level > 0 ? Values[level - 1] : initialValue, "0.#");
        if (UnitKey != null)
            return Localize(UnitKey, value);
        return isPowerUp ? value : value + "%";
    }
}
