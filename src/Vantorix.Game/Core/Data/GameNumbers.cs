namespace Vantorix.Game;

/// <summary>
/// Counts and limits of ships, levels, bosses and so on, and balance tables that several features read.
/// </summary>
public static class GameNumbers
{
    // Ships. The power level raises the ship's damage. The limit level raises how far its weapon can grow in battle.
    public const int ShipCount = 14;
    public const int MaxShipLimitLevel = 8;
    public const int MaxShipPowerLevel = 40;
    public const int MaxShipPowerLevelBeforePromotion = 30;
    public const int MaxGoldenShipLevel = 5;
    public const int PiecesForShip10 = 50;
    public const int BaseWeaponPowerCap = 7;
    public const int EvolveUnlockLevel = 6;

    // Skins and wings.
    public static int SkinsPerShip => SkinKind.All.Length;
    public const int OldSkinsPerShip = 3;
    public const int MaxSkinLevel = 13;
    public const int MaxSkinLevelBeforePromotion = 10;
    public const int WingCount = 17;

    // Drones.
    public static int DroneCount => DroneKind.All.Length;
    public const int SkinsPerDrone = 10;
    public const int MaxDroneLevel = 15;
    public const int DroneLifetimeSeconds = 14;

    // Pilots and expert items.
    public static int PilotCount => PilotBook.PilotCount;
    public const int PilotSquadCount = 20;
    public const int PilotEnergyRegenerationSeconds = 900;
    public const int MaxExpertRank = 6;

    // Levels and bosses.
    public const int CampaignLevelCount = CampaignLevels.Count;
    public const int MissionLevelCount = 10;
    public const int BossCount = CampaignLevelCount / BossRecord.LevelsPerBoss;

    // Events and offers.
    public const int EventUnlockLevel = 12;
    public const int MaxBattleGiftsPerDay = 6;
    public const int DailyShopPackCount = 7;

    // The tree of technologies. Each technology has several nodes in it.
    public const int TechCount = 10;
    public const int TechNodeCount = 31;

    /// <summary>
    /// What each ship adds to the chance that a merged ship drops, in percent. The current ship and all before it
    /// count: with ship 8, the chance is 1 + 2 + 4 = 7 percent.
    /// </summary>
    public static readonly ShipTable<int> MergedShipDropBonuses = [0, 0, 0, 0, 0, 1, 2, 4, 8, 12];

    // The following numbers can change during a run.

    /// <summary>The amount up to which energy regenerates. VIP levels and technology raise it.</summary>
    public static int MaxEnergy = 100;

    /// <summary>Crystals that a boss can drop in total, and the number of successive bosses with that limit.</summary>
    static readonly (int Crystals, int Bosses)[] MaxCrystalsByBossGroup =
    [
        (2, 3),
        (3, 5),
        (4, 7),
        (5, 9),
        (6, 11),
        (7, 8),
        (8, 2),
    ];

    /// <summary>By boss, starting with boss 1.</summary>
    static int[] maxCrystals = CalculateMaxCrystals(0);

    /// <summary>
    /// Returns the total number of crystals that a boss can drop. Bosses beyond the table have the limit of its last one.
    /// </summary>
    public static int GetMaxCrystals(int boss) => maxCrystals[Math.Min(boss, maxCrystals.Length) - 1];

    static int[] CalculateMaxCrystals(int bonus) =>
        [.. MaxCrystalsByBossGroup.SelectMany(cap => Enumerable.Repeat(cap.Crystals + bonus, cap.Bosses))];

    /// <summary>Sets the crystal limits to <paramref name="bonus"/> above their defaults, for this run.</summary>
    public static void SetMaxCrystalsBonus(int bonus) => maxCrystals = CalculateMaxCrystals(bonus);
}
