namespace Vantorix.Tests;

/// <summary>A player whose screens are recorded.</summary>
/// <param name="Level">The campaign level; 0 for somebody who starts the game for the first time.</param>
/// <param name="Now">The date decides which events are running.</param>
sealed record RecordedPlayer(string Name, int Level, DateTime Now, Action Prepare)
{
    /// <summary>In cents. A player with less does not buy anything.</summary>
    public const int PlentyOfPlayMoney = 1_000_000;

    public static readonly RecordedPlayer Veteran = new(
        "Player who owns almost everything",
        GameNumbers.CampaignLevelCount,
        new(2027, 6, 25, 12, 0, 0, DateTimeKind.Utc),
        GrantAlmostEverything
    );

    /// <summary>On the last day of an event, the next day also shows what becomes of it.</summary>
    public static readonly RecordedPlayer[] All =
    [
        new("Rich player of level 100", 100, Record.Noon, MakeRich),
        new("Player of level 20", 20, new(2027, 12, 25, 12, 0, 0, DateTimeKind.Utc), static () => { }),
        new("New player", 0, Record.Noon, static () => { }),
        Veteran,
        new("Player before the last steps", 150, new(2027, 4, 10, 12, 0, 0, DateTimeKind.Utc), ReachLastSteps),
    ];

    /// <summary>Leaves one step for the first ship, drone and pilot.</summary>
    static void GrantAlmostEverything()
    {
        const int ManyStars = 3;
        VeteranFleet.UpgradeToPower(int.MaxValue);
        foreach (RewardType thing in Enum.GetValues<RewardType>().Where(Rewards.IsUnlockable))
        {
            if (Rewards.GetOwnedAmount(thing) == 0)
                Rewards.Grant(thing, 1, TransactionSource.Cheat, null);
        }
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 1, GameNumbers.MaxShipPowerLevel - 1);
        PlayerHangar.SetDroneLevel(1, GameNumbers.MaxDroneLevel - 1);
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
            Drones.Promote(drone, skin: 0);
        for (int level = 1; level <= GameNumbers.CampaignLevelCount; level++)
            ProtectedData.Set(SaveKeys.LevelStars + level, ManyStars);
        MakeRich();
    }

    /// <summary>Leaves one step wherever something ends, such as a collection, an evolution or the battle pass.</summary>
    static void ReachLastSteps()
    {
        ProtectedData.Set(SaveKeys.MiniBossStage, MiniBossStages.StageCount - 1);
        BattlePassManager.SetPassBought(true);
        UniverseXManager.Instance.StartNewSeasonIfDue();
        UniverseXManager.Instance.SetHasPass(true);
        BattlePassManager.AddExperience(BattlePassManager.ExperiencePerLevel * (BattlePassManager.Levels.Count - 2));
        VipStatus.AddPoints(VipStatus.GetPointsForLevel(VipGifts.LastLevel) - 1);
        foreach (TalentId talent in TalentLevels.Trained)
            TalentLevels.Set(talent, Talent.Of(talent).MaxLevel - 1, TalentSource.None, null);
        for (int ship = 1; ship <= PlayerHangar.LastUnmergedShip; ship++)
        {
            PlayerHangar.SetEvolveStage(ship, Ships.EvolveRequirements.Length - 1);
            ProtectedData.Set(SaveKeys.ShipPowerLevel + ship, Ships.EvolveRequirements[^1].Power);
            ProtectedData.Set(SaveKeys.ShipLimitLevel + ship, Ships.EvolveRequirements[^1].Limit);
        }
        MatrixItem[] items = [.. Enum.GetValues<MatrixRank>().SelectMany(MatrixItem.GetItems)];
        foreach (MatrixItem item in items.Where(static item => item.IsInPieces))
            item.AddPieces(item.TotalPieces - item.Number % 2, ItemSource.None, null);
        foreach (ChestType chest in Enum.GetValues<ChestType>())
            ProtectedData.Set(SaveKeys.ChestExperience + (int)chest, ItemStock.ExperienceByChestLevel.Sum());
        PassMissions();
        SeatTiredPilots();
        MakeRich();
        Rewards.Grant(RewardType.DroneTicket, 500, TransactionSource.Cheat, null);
        PlayerEnergy.ChangeAmount(-PlayerEnergy.GetAmount());
    }

    /// <summary>Leaves the last ship of each kind of mission, and the last level of the last planet.</summary>
    static void PassMissions()
    {
        for (int mission = 1; mission < Mission.ShipCount; mission++)
        {
            CampaignRecords.PassShipMission(mission);
            CampaignRecords.PassSkinMission(mission);
            CampaignRecords.SetDroneMissionSteps(mission, Mission.DroneStepCount, report: false);
        }
        ProtectedData.Set(SaveKeys.PlanetLevel, Planet.LevelCount * Planet.All.Length);
    }

    /// <summary>A captain and a co-pilot without energy. The second co-pilot's seat is still locked.</summary>
    static void SeatTiredPilots()
    {
        for (int pilot = 1; pilot <= 3; pilot++)
            PilotManager.SetOwned(pilot, true, PilotSource.None, null);
        PilotManager.SetCaptain(1);
        PilotManager.SetCoPilotSeatUnlocked(1, true);
        PilotManager.SetCoPilot(1, 2);
        PilotManager.AddEnergy(1, -PilotManager.MaxEnergy);
    }

    static void MakeRich()
    {
        ScreenVisitor.MakeRich();
        ProtectedData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 2 * PlentyOfPlayMoney);
    }
}
