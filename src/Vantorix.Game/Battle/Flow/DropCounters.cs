namespace Vantorix.Game;

/// <summary>
/// What has been dropped in this battle, and when. The next drops depend on it. Times are seconds since the scene was
/// loaded.
/// </summary>
public static class DropCounters
{
    public static bool CanDropQuestItems;
    public static int DroppableDroneCount;

    /// <summary>Whether a drone has dropped in the last 2 seconds.</summary>
    public static bool HasDroneJustDropped { get; private set; }

    /// <summary>The merged ships that the player owns.</summary>
    public static readonly List<int> OwnedMergedShips = [];

    /// <summary>0.2 for each star of the ship's wing. It makes super mode more frequent among the power-ups.</summary>
    public static float SuperWingBonus;

    /// <summary>The number of enemies killed in this wave.</summary>
    public static int WaveKillCount;

    /// <summary>The number of the next kill in this wave that drops a bonus.</summary>
    public static int BonusKillNumber;

    /// <summary>How often each ship was dropped in this battle.</summary>
    public static readonly ShipTable<int> ShipDropCounts = new(GameNumbers.ShipCount);

    /// <summary>When each ship was last dropped in this battle.</summary>
    public static readonly ShipTable<float> ShipDropTimes = new(GameNumbers.ShipCount);

    /// <summary>When any ship was last dropped in this battle.</summary>
    public static float LastShipDropTime;

    /// <summary>The number of ships dropped in this battle. The chances of the next one depend on it.</summary>
    public static int DroppedShipCount;

    // The real time at which a ship, a super mode or any other pickup was last dropped, in seconds.
    public static float LastShipDropRealTime;
    public static float LastSuperDropRealTime;
    public static float LastBonusDropRealTime;

    /// <summary>When a power-up was last dropped for a ship that had fallen behind the wave.</summary>
    public static float LastCatchUpDropTime;

    /// <summary>Reads what the player owns, because it decides what can drop.</summary>
    public static void ReadOwnedItems(BattleMode mode)
    {
        CanDropQuestItems = WeeklyHunt.DropsNowIn(mode);
        SuperWingBonus = PlayerHangar.GetWingStars(BattleEquipment.Wing) * 0.2f;
        OwnedMergedShips.Clear();
        for (int ship = Ships.FirstMergedShip; ship <= GameNumbers.ShipCount; ship++)
        {
            if (ProtectedData.Get(ShipUpgradeCard.GetOwnedKey(ship), 0) == 1)
                OwnedMergedShips.Add(ship);
        }
    }

    /// <summary>Forgets what was dropped in the last battle, and counts the drones that can drop in this one.</summary>
    public static void ResetDrops()
    {
        float now = (float)Time.SecondsSinceSceneLoaded;
        for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
        {
            ShipDropCounts[ship] = 0;
            ShipDropTimes[ship] = ship == BattleEquipment.StartShip ? now : 0;
        }
        DroppedShipCount = 0;
        Array.Fill(ShipMergeHint.CollectedShips, ShipMergeHint.NoShip);
        LastShipDropTime = LastCatchUpDropTime = now;
        AllowDroneDrop();
        CountDroppableDrones();
    }

    static void CountDroppableDrones()
    {
        DroppableDroneCount = Enumerable
            .Range(1, GameNumbers.DroneCount)
            .Count(static drone => CurrentBattle.IsSuperLeagueMatch || Drones.IsOwned(drone));
        if (RetryGift.Drone == 0)
            return;
        DroppableDroneCount++;
        RetryGift.Drone = 0;
    }

    /// <summary>Draws one of the drones that can drop. There must be at least one.</summary>
    public static int PickDrone() => GameRandom.Range(1, DroppableDroneCount + 1);

    /// <summary>Called when a drone has dropped. The next one can drop in 2 seconds.</summary>
    public static void OnDroneDropped(BattleManager battle)
    {
        const float SecondsBetweenDrones = 2;
        HasDroneJustDropped = true;
        battle.CancelCalls(nameof(AllowDroneDrop));
        battle.CallLater(AllowDroneDrop, SecondsBetweenDrones);
    }

    static void AllowDroneDrop() => HasDroneJustDropped = false;
}
