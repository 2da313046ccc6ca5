namespace Vantorix.Game;

/// <summary>
/// Scenes that open the home screen as a typical non-paying player of a campaign level: --scene Player12, --scene
/// Player60…
/// </summary>
public static class TypicalPlayers
{
    /// <param name="Powers">Power level of each owned ship.</param>
    /// <param name="Limits">Limit level of each owned ship.</param>
    /// <param name="Talents">Number of talent upgrades.</param>
    sealed record Fleet(int Level, ShipTable<int> Powers, ShipTable<int> Limits, int Talents);

    /// <summary>What typical players own at some campaign levels.</summary>
    static readonly Fleet[] FleetsByLevel =
    [
        new(Level: 1, Powers: [0], Limits: [0], Talents: 0),
        new(Level: 5, Powers: [2, 3, 1], Limits: [0, 0, 0], Talents: 4),
        new(Level: 8, Powers: [4, 4, 2], Limits: [0, 0, 0], Talents: 8),
        new(Level: 9, Powers: [4, 4, 3], Limits: [0, 0, 0], Talents: 8),
        new(Level: 12, Powers: [4, 5, 4, 2], Limits: [0, 1, 0, 0], Talents: 10),
        new(Level: 20, Powers: [4, 6, 5, 6, 1], Limits: [0, 1, 0, 0, 0], Talents: 14),
        new(Level: 22, Powers: [5, 7, 6, 6, 1], Limits: [1, 1, 0, 1, 0], Talents: 16),
        new(Level: 40, Powers: [13, 12, 12, 9, 6], Limits: [2, 2, 2, 2, 1], Talents: 32),
        new(Level: 60, Powers: [18, 14, 12, 13, 11, 6], Limits: [3, 2, 2, 3, 2, 2], Talents: 42),
        new(Level: 80, Powers: [20, 18, 14, 15, 13, 8, 6, 4], Limits: [4, 3, 2, 3, 2, 2, 2, 1], Talents: 46),
        new(Level: 100, Powers: [24, 18, 15, 16, 16, 12, 8, 8], Limits: [4, 4, 2, 3, 3, 2, 2, 1], Talents: 56),
        new(Level: 120, Powers: [24, 19, 16, 18, 16, 12, 12, 13], Limits: [5, 5, 3, 3, 3, 2, 2, 2], Talents: 60),
        new(Level: 150, Powers: [24, 20, 16, 19, 18, 15, 14, 15], Limits: [6, 6, 4, 4, 4, 2, 2, 3], Talents: 66),
        new(Level: 180, Powers: [25, 23, 18, 19, 19, 16, 14, 16], Limits: [7, 6, 4, 4, 4, 2, 2, 3], Talents: 70),
    ];

    /// <summary>Campaign levels that a player gains per day with half an hour of play.</summary>
    const int LevelsPerDay = 2;

    /// <summary>Campaign levels after which the player owns one more drone.</summary>
    const int LevelsPerDrone = 20;

    public static void Register()
    {
        foreach (int level in FleetsByLevel.Select(static fleet => fleet.Level))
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
        IEnumerable<int> announceLevels = HomeEntries
            .All.Select(static entry => entry.AnnounceLevel)
            .Where(announceLevel => announceLevel < level)
            .Order();
        foreach (int announceLevel in announceLevels.SkipLast(1))
            NewFeatureAnnouncement.SetLevelAnnounced(announceLevel, true);
    }

    /// <summary>Turns the player into a typical one of this campaign level.</summary>
    public static void SetUpPlayer(int level)
    {
        Fleet fleet = GetFleet(level);
        SetCampaignProgress(level);
        AddShips(fleet.Powers, fleet.Limits);
        UpgradeTalents(fleet.Talents);
        int lastBossLevel = (level - 1) / BossRecord.LevelsPerBoss * BossRecord.LevelsPerBoss;
        ProtectedData.Set(SaveKeys.HighestBossLevelSeen, lastBossLevel);
        for (int drone = 1; drone <= level / LevelsPerDrone; drone++)
            PlayerHangar.SetDroneOwned(drone);
        // The profile level limits the number of talent upgrades.
        Inventory.AddBattleExperience(1, PilotLevelTable.CurrentLevels[fleet.Talents].Exp);
        CombatPowerCalculator.Recalculate(saveToCloud: false);
        Rewards.Grant(RewardType.Gold, 3000 * level, TransactionSource.Cheat, null);
        Rewards.Grant(RewardType.Crystal, 20 + level / 2, TransactionSource.Cheat, null);
        // The gifts above counted as collected. Reset the weekly quests, which would otherwise reward them.
        QuestManager.Instance.Weekly.Reset();
    }

    /// <summary>
    /// Returns the fleet at any level. Between two rows of <see cref="FleetsByLevel"/>, powers and talents grow evenly.
    /// </summary>
    static Fleet GetFleet(int level)
    {
        int row = Array.FindLastIndex(FleetsByLevel, fleet => fleet.Level <= level);
        Fleet lower = FleetsByLevel[row];
        if (row == FleetsByLevel.Length - 1)
            return lower;
        Fleet upper = FleetsByLevel[row + 1];
        return new(
            level,
            [.. lower.Powers.Zip(upper.Powers, Interpolate)],
            lower.Limits,
            Interpolate(lower.Talents, upper.Talents)
        );

        int Interpolate(int from, int to) => from + (to - from) * (level - lower.Level) / (upper.Level - lower.Level);
    }

    static void SetCampaignProgress(int level)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        SaveData.SetInt(SaveKeys.DaysPlayed, 1 + level / LevelsPerDay);
        ProtectedData.Set(MilestoneRewards.EndedKey, 1);
        for (int passed = 1; passed < level; passed++)
            ProtectedData.Set(SaveKeys.LevelStars + passed, passed % 3 == 0 ? 2 : 1);
        ProtectedData.Set(SaveKeys.LevelStars + level, 0);
    }

    static void AddShips(ShipTable<int> powers, ShipTable<int> limits)
    {
        for (int ship = 1; ship <= powers.Count; ship++)
        {
            ProtectedData.Set(Ships.GetOwnedKey(ship), 1);
            ProtectedData.Set(SaveKeys.ShipPowerLevel + ship, powers[ship]);
            ProtectedData.Set(SaveKeys.ShipLimitLevel + ship, limits[ship]);
        }
    }

    /// <summary>Upgrades all trained talents in turn.</summary>
    static void UpgradeTalents(int upgrades)
    {
        for (int i = 0; i < upgrades; i++)
            TalentLevels.Raise(TalentLevels.Trained[i % TalentLevels.Trained.Length], TalentSource.None, null);
    }
}
