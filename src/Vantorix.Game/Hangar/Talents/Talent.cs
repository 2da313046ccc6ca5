namespace Vantorix.Game;

/// <summary>A talent, which is a permanent bonus for every battle: its icon, its texts and its values.</summary>
/// <param name="DetailKey">The key of the text that describes the effect.</param>
/// <param name="Values">The bonus at each level, from level 1.</param>
/// <param name="UnitKey">The key of the text that adds the unit. Null if the values are percentages.</param>
public sealed record Talent(
    TalentId Id,
    string Icon,
    string NameKey,
    string DetailKey,
    float[] Values,
    string? UnitKey = null
)
{
    static readonly Talent[] All =
    [
        new(
            TalentId.SuperTime,
            "talent-super",
            "txt_talent_super_time",
            "msg_increase_super_time",
            GameNumbers.SuperTimeTalentValues,
            SecondsKey
        ),
        new(
            TalentId.ShieldTime,
            "talent-shield",
            "txt_talent_shield_time",
            "card_msg_sheildTime",
            GameNumbers.ShieldTimeTalentValues,
            SecondsKey
        ),
        new(
            TalentId.BombDamage,
            "talent-bomb",
            "txt_talent_bomb_damage",
            "card_msg_bombDamage",
            GameNumbers.BombDamageTalentValues
        ),
        new(
            TalentId.Damage,
            "talent-damage",
            "txt_talent_ship_damage",
            "msg_increase_spaceship_damage",
            GameNumbers.DamageTalentValues
        ),
        new(
            TalentId.SlowEnemies,
            "talent-enemy-slow",
            "txt_talent_slow_down",
            "msg_slowdown_speed",
            ToPercent(SlowdownTalents.EnemySlowdowns)
        ),
        new(
            TalentId.SlowBullets,
            "talent-bullet-slow",
            "txt_talent_bullet_slow",
            "msg_slowdown_bullet_speed",
            ToPercent(SlowdownTalents.BulletSlowdowns)
        ),
        new(
            TalentId.QuestItem,
            "talent-quest-item",
            "txt_talent_quest_item",
            "card_msg_quest_drop",
            GameNumbers.QuestItemTalentValues
        ),
        new(
            TalentId.LuckyShip,
            "talent-lucky-ship",
            "txt_talent_lucky_ship",
            "card_msg_lucky_ship",
            GameNumbers.LuckyShipTalentValues
        ),
        new(
            TalentId.DroneTime,
            "talent-drone-time",
            "txt_talent_drone_time",
            "card_msg_drone_time",
            GameNumbers.DroneTimeTalentValues,
            SecondsKey
        ),
        new(
            TalentId.DroneDamage,
            "talent-drone-damage",
            "txt_talent_drone_damage",
            "txt_increase_drone_damage",
            GameNumbers.DroneDamageTalentValues
        ),
        new(
            TalentId.EvolveTime,
            "talent-evolve-time",
            "txt_talent_evolve_time",
            "txt_decrease_time_evolve",
            [.. GameNumbers.EvolveTimeTalentValues.Select(static value => value * EvolveWait.SecondsPerTalent)],
            SecondsKey
        ),
        new(
            TalentId.StoneDrop,
            "talent-stone-drop",
            "txt_talent_stone_drop",
            "card_msg_stone_drop",
            GameNumbers.StoneRateTalentValues
        ),
        new(
            TalentId.PowerUp,
            "talent-power-up",
            "txt_talent_power_up",
            "msg_start_with_spaceship_power",
            [.. GameNumbers.StartPowerTalentValues.Select(static power => (float)power)]
        ),
    ];

    const string SecondsKey = "txt_seconds";

    static float[] ToPercent(float[] shares) => [.. shares.Select(static share => 100 * share)];

    public static Talent Of(TalentId talent) => All[(int)talent];

    public int Level => TalentLevels.Get(Id);

    public int MaxLevel => Values.Length;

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
