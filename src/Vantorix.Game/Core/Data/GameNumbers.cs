namespace Vantorix.Game;

/// <summary>
/// Counts and limits of ships, levels, bosses and so on, and balance tables that several features read.
/// </summary>
public static class GameNumbers
{
    public const int MAX_BOSS_RAID_LV = 325;
    public const int REMAIN_BEST_SALE_TODAY = 3;
    public const int SHOP_PACK_ONE_TODAY = 7;
    public const int MAX_COSTUME_SHIP = 3;
    public const int MAX_SHIP = 14;
    public const int MAX_PILOT = 30;
    public const int MAX_PILOT_SQUAD = 20;
    public const int TIME_PILOT_REGEN = 900;
    public const int MAX_EXPERT_RANK = 6;
    public const int MAX_TALENT = 13;
    public const int MAX_VIDEO_INGAME = 6;
    public const int LEVEL_EVENT = 12;
    public const int LEVEL_BOOSTER_SUPPORT = 32;
    public const int MAX_LEVEL = 180;
    public const int MAX_LEVEL_HERO = 30;
    public const int MAX_ACHIEVEMENT = 31;
    public const int TOTAL_ACHIEVEMENT = 186;
    public const int PIECE_UNLOCK_GUN10 = 50;
    public const int TOTAL_BOSS = 45;
    public const int MAX_LEVEL_SPECIAL = 10;
    public const int LIFE_TIME_MINI = 14;
    public const int MAX_WING = 17;
    public const int MAX_DRONE = 10;
    public const int MAX_SKIN = 50;
    public const int LIMIT_POWER = 8;
    public const int POWER = 40;
    public const int PROMOTION_POWER = 30;
    public const int SKIN_POWER = 13;
    public const int DRONE_POWER = 15;
    public const int PROMOTION_SKIN_POWER = 10;
    public const int START_BULLET = 7;
    public const int LEVEL_EVOLVE_OPEN = 6;
    public const int MAX_CARD = 12;
    public const int MAX_SKIN_DRONE = 10;
    public const int MAX_EXPERT_ITEM = 24;
    public const int MAX_SKIN_SHIP = 3;
    public const int MAX_SKIN_SHIP_NEW = 6;
    public const int MAX_GOLDEN_SHIP_LV = 5;
    public const int X_CHAPTER_NUM = 8;
    public const int X_CHAPTER_REWARD_NUM = 8;
    public const int X_TALENT_ID_NUM = 62;
    public const int TECH_ID_NUM = 31;
    public const int TECH_FUNCTION_ID_NUM = 10;
    public const int TECH_SHIP_DAMAGE_ID_NUM = 6;
    public const int TECH_DRONE_DAMAGE_ID_NUM = 4;
    public const int TECH_MAX_ENERGY_ID_NUM = 3;
    public const int TECH_POWER_OF_REVIVAL_ID_NUM = 3;
    public const int TECH_CRIT_RATE_ID_NUM = 3;
    public const int TECH_CRIT_DAMAGE_ID_NUM = 3;
    public const int TECH_REFLECTION_ID_NUM = 3;
    public const int TECH_EXPBUFFER_ID_NUM = 2;
    public const int TECH_CALL_OF_CAPTAIN_ID_NUM = 2;
    public const int TECH_MAINTAIN_ATTACK_ID_NUM = 2;
    public const int TECH_TOTAL_UPGRADE = 175;

    /// <summary>Maximum energy. VIP levels and technology raise it.</summary>
    public static int MAX_ENERGY_TIME = 100;

    /// <summary>Crystals that a boss can drop in total, and the number of successive bosses with that limit.</summary>
    static readonly (int Crystals, int Bosses)[] CrystalCaps =
    [
        (2, 3),
        (3, 5),
        (4, 7),
        (5, 9),
        (6, 11),
        (7, 8),
        (8, 2),
    ];

    /// <summary>The total number of crystals that each boss can drop, starting with boss 1.</summary>
    public static int[] maxValueCr { get; private set; } = RaisedCrystalCaps(0);

    static int[] RaisedCrystalCaps(int bonus) =>
        [.. CrystalCaps.SelectMany(cap => Enumerable.Repeat(cap.Crystals + bonus, cap.Bosses))];

    /// <summary>Sets the crystal limits to <paramref name="bonus"/> above their defaults, for this run.</summary>
    public static void RaiseCrystalCaps(int bonus) => maxValueCr = RaisedCrystalCaps(bonus);

    // Talent values at levels 1 to 12.
    public static readonly float[] VALUE_TALENT_SUPER_TIME =
    [
        0.6f,
        1.3f,
        2,
        2.6f,
        3.3f,
        4,
        4.6f,
        5.3f,
        6,
        6.6f,
        7.3f,
        8,
    ];
    public static readonly float[] VALUE_TALENT_SHIELD_TIME = [.. VALUE_TALENT_SUPER_TIME];
    public static readonly float[] VALUE_TALENT_DRONE_TIME = [.. VALUE_TALENT_SUPER_TIME];
    public static readonly float[] VALUE_TALENT_BOMB_DAMAGE = [2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 25];
    public static readonly float[] VALUE_TALENT_SLOW_ENEMY = [.. VALUE_TALENT_BOMB_DAMAGE];
    public static readonly float[] VALUE_TALENT_SLOW_BULLET = [.. VALUE_TALENT_BOMB_DAMAGE];
    public static readonly float[] VALUE_TALENT_STONE_RATE = [.. VALUE_TALENT_BOMB_DAMAGE];
    public static readonly float[] VALUE_TALENT_DAMAGE =
    [
        1.6f,
        3.3f,
        5,
        6.6f,
        8.3f,
        10,
        11.6f,
        13.3f,
        15,
        16.6f,
        18.3f,
        20,
    ];
    public static readonly float[] VALUE_TALENT_LUCKY_SHIP = [.. VALUE_TALENT_DAMAGE];
    public static readonly float[] VALUE_TALENT_DRONE_DAMAGE = [.. VALUE_TALENT_DAMAGE];
    public static readonly float[] VALUE_TALENT_QUEST_ITEM = [5, 10, 15, 20, 25, 30, 35, 40, 45, 50, 55, 60];
    public static readonly float[] VALUE_TALENT_EVOLVE_TIME =
    [
        0.3f,
        0.6f,
        1,
        1.3f,
        1.6f,
        2,
        2.3f,
        2.6f,
        3,
        3.3f,
        3.6f,
        4,
    ];

    public static readonly int[] VALUE_TALENT_POWER_UP = [2, 3, 4, 5];

    /// <summary>The ship that has twin power in each season of matches.</summary>
    public static readonly int[] TWIN_POWER_SEASON =
    [
        2,
        4,
        7,
        9,
        1,
        3,
        5,
        8,
        10,
        6,
        11,
        2,
        4,
        7,
        9,
        1,
        3,
        5,
        8,
        10,
        6,
        12,
        13,
        2,
        4,
        7,
        9,
        1,
        3,
        5,
        8,
        10,
        6,
        11,
        2,
        4,
        7,
        9,
        1,
        3,
        5,
        8,
        10,
        6,
        12,
        13,
        14,
        2,
        4,
        7,
        9,
        1,
        3,
        5,
        8,
        10,
        6,
        12,
        13,
    ];

    /// <summary>
    /// What each ship adds to the drop rate of merge ships, by ship index. The current ship and all before it count.
    /// </summary>
    public static readonly int[] dropMergeShip = [0, 0, 0, 0, 0, 1, 2, 4, 8, 12, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0];
}
