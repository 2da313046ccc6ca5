namespace Vantorix.Game;

/// <summary>
/// Scenes that open the home screen as a typical non-paying player of a campaign level: --scene Player12, --scene
/// Player60…
/// </summary>
public static class TypicalPlayers
{
    /// <summary>
    /// By campaign level: the power and limit level of each owned ship, and the number of talent upgrades.
    /// </summary>
    static readonly (int Level, int[] Powers, int[] Limits, int Talents)[] Fleets =
    [
        (1, [0], [0], 0),
        (5, [2, 3, 1], [0, 0, 0], 4),
        (8, [4, 4, 2], [0, 0, 0], 8),
        (9, [4, 4, 3], [0, 0, 0], 8),
        (12, [4, 5, 4, 2], [0, 1, 0, 0], 10),
        (20, [4, 6, 5, 6, 1], [0, 1, 0, 0, 0], 14),
        (22, [5, 7, 6, 6, 1], [1, 1, 0, 1, 0], 16),
        (40, [13, 12, 12, 9, 6], [2, 2, 2, 2, 1], 32),
        (60, [18, 14, 12, 13, 11, 6], [3, 2, 2, 3, 2, 2], 42),
        (80, [20, 18, 14, 15, 13, 8, 6, 4], [4, 3, 2, 3, 2, 2, 2, 1], 46),
        (100, [24, 18, 15, 16, 16, 12, 8, 8], [4, 4, 2, 3, 3, 2, 2, 1], 56),
        (120, [24, 19, 16, 18, 16, 12, 12, 13], [5, 5, 3, 3, 3, 2, 2, 2], 60),
        (150, [24, 20, 16, 19, 18, 15, 14, 15], [6, 6, 4, 4, 4, 2, 2, 3], 66),
        (180, [25, 23, 18, 19, 19, 16, 14, 16], [7, 6, 4, 4, 4, 2, 2, 3], 70),
    ];

    /// <summary>Campaign levels that a player gains per day with half an hour of play.</summary>
    const int LevelsPerDay = 2;

    public static void Register()
    {
        foreach (int level in Fleets.Select(static fleet => fleet.Level))
        {
            Scenes.Register(
                "Player" + level,
                () =>
                {
                    SetUpPlayer(level);
                    MarkButtonsIntroduced(level);
                    Scenes.Load("Home");
                }
            );
        }
    }

    /// <summary>Marks all buttons of the home screen except the newest as already introduced.</summary>
    static void MarkButtonsIntroduced(int level)
    {
        foreach (
            HomeEntry entry in HomeEntries
                .All.Where(entry => entry.AnnounceLevel < level)
                .OrderBy(static entry => entry.AnnounceLevel)
                .SkipLast(1)
        )
            UIHomeButton.SetStageShow(entry.AnnounceLevel, 1);
    }

    /// <summary>
    /// Turns the player into a typical one of this level, interpolated between two rows of <see cref="Fleets"/>.
    /// </summary>
    public static void SetUpPlayer(int level)
    {
        int row = Array.FindLastIndex(Fleets, fleet => fleet.Level <= level);
        (int from, int[] powers, int[] limits, int talents) = Fleets[row];
        (int to, int[] nextPowers, _, int nextTalents) = Fleets[Math.Min(row + 1, Fleets.Length - 1)];
        powers = [.. powers.Zip(nextPowers, Interpolate)];
        talents = Interpolate(talents, nextTalents);
        DecodeData.Set(SaveKeys.LEVEL, level);
        MGEncryptedData.SetInt(SaveKeys.COUNT_DAY_PLAYED, 1 + level / LevelsPerDay);
        DecodeData.Set(NewbieEventManager.EndedKey, 1);
        for (int passed = 1; passed < level; passed++)
            DecodeData.Set(SaveKeys.PASS_CAMPAIGN + passed, passed % 3 == 0 ? 2 : 1);
        DecodeData.Set(SaveKeys.PASS_CAMPAIGN + level, 0);
        for (int ship = 1; ship <= powers.Length; ship++)
        {
            DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(ship), 1);
            DecodeData.Set(SaveKeys.POWER_UP_SHIP2 + ship, powers[ship - 1]);
            DecodeData.Set(SaveKeys.LIMIT_POWER2 + ship, limits[ship - 1]);
        }
        for (int talent = 0; talent < talents; talent++)
            ItemManager.AddTalentLevel((TalentID)(talent % (GameNumbers.MAX_TALENT - 1)), TalentSource.NONE, null);
        DecodeData.Set(SaveKeys.LEVEL_BOSS, (level - 1) / BossRecord.LevelsPerBoss * BossRecord.LevelsPerBoss);
        for (int drone = 1; drone <= level / 20; drone++)
            ItemManager.SetMiniShip(drone);
        Inventory.AddExpExpert(1, UserEXPManager.Table[talents].exp);
        ItemManager.UpdateCP(false, false);
        Rewards.Grant(TypeRewardAll.GOLD, 3000 * level, TransactionSource.Cheat, null);
        Rewards.Grant(TypeRewardAll.CRYSTAL, 20 + level / 2, TransactionSource.Cheat, null);
        // The gifts above counted as collected. Reset the weekly quests, which would otherwise reward them.
        NewQuestManager.instance.Weekly.Reset();

        int Interpolate(int value, int nextValue) =>
            to > from ? value + (nextValue - value) * (level - from) / (to - from) : value;
    }

    /// <summary>
    /// Simulates months of play until the combat power is reached: upgrades, evolves and merges ships, and adds skins
    /// and drones.
    /// </summary>
    public static void PlayUntilPower(int power)
    {
        const int MaxMonths = 24;
        const int FirstMonthWithMergedShips = 12;
        for (int month = 1; ItemManager.combatPower < power && month <= MaxMonths; month++)
        {
            int ships = month < FirstMonthWithMergedShips ? Ships.FirstMerged - 1 : GameNumbers.MAX_SHIP;
            for (int ship = 1; ship <= ships; ship++)
                UpgradeShip(ship, month);
            ItemManager.UpdateCP(false, false);
        }
    }

    static void UpgradeShip(int ship, int month)
    {
        const int MinPower = 16;
        const int MonthsPerStage = 3;
        int stage = month / MonthsPerStage;
        DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(ship), 1);
        int power = Math.Max(Ships.Power(ship), MinPower) + 2;
        DecodeData.Set(SaveKeys.POWER_UP_SHIP2 + ship, Math.Min(GameNumbers.POWER, power));
        DecodeData.Set(SaveKeys.LIMIT_POWER2 + ship, Math.Min(GameNumbers.LIMIT_POWER, Ships.Limit(ship) + 1));
        DecodeData.Set(SaveKeys.SHIP_UNLOCK_EVOLVE + ship, Math.Min(Ships.EvolveRequirements.Length, stage));
        for (int skin = 1; skin <= Math.Min(GameNumbers.MAX_SKIN_SHIP, stage); skin++)
        {
            DecodeData.Set($"{SaveKeys.SKIN}{ship}{skin}", 1);
            ItemManager.SetPowerSkinShip(ship, skin, Math.Min(GameNumbers.SKIN_POWER, month));
        }
        if (ship > GameNumbers.MAX_DRONE)
            return;
        ItemManager.SetMiniShip(ship);
        ItemManager.SetPowerMiniShip(ship, Math.Min(GameNumbers.DRONE_POWER, month));
    }
}
