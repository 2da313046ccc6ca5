namespace Vantorix.Tests;

/// <summary>A player whose screens are recorded.</summary>
/// <param name="Level">The campaign level; 0 for somebody who starts the game for the first time.</param>
/// <param name="Now">The date decides which events are running.</param>
sealed record RecordedPlayer(string Name, int Level, DateTime Now, Action Prepare)
{
    /// <summary>In cents. A player with less does not buy anything.</summary>
    public const int PlentyOfPlayMoney = 1_000_000;

    /// <summary>On the last day of an event, the next day also shows what becomes of it.</summary>
    public static readonly RecordedPlayer[] All =
    [
        new("Rich player of level 100", 100, Record.Noon, MakeRich),
        new("Player of level 20", 20, new(2027, 12, 25, 12, 0, 0, DateTimeKind.Utc), static () => { }),
        new("New player", 0, Record.Noon, static () => { }),
        new(
            "Player who owns almost everything",
            GameNumbers.CampaignLevelCount,
            new(2027, 6, 25, 12, 0, 0, DateTimeKind.Utc),
            GrantAlmostEverything
        ),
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

    static void MakeRich()
    {
        ScreenVisitor.MakeRich();
        ProtectedData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 2 * PlentyOfPlayMoney);
    }
}
