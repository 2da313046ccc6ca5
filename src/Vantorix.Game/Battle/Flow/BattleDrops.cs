namespace Vantorix.Game;

/// <summary>
/// What can drop in this battle, and what has dropped so far. The next drops depend on both. Times are game times, in
/// seconds since the scene was loaded, unless they say otherwise.
/// </summary>
public static class BattleDrops
{
    // What can drop. It depends on what the player owns.

    public static bool CanDropQuestItems;

    /// <summary>
    /// Number of drones that can drop. The player gets them in order, so these are drones 1 to this one.
    /// </summary>
    public static int DroppableDroneCount;

    /// <summary>The merged ships that the player owns.</summary>
    public static readonly List<int> OwnedMergedShips = [];

    /// <summary>0.2 for each star of the ship's wing. It makes super mode more frequent among the power-ups.</summary>
    public static float SuperWingBonus;

    // What has dropped, and when.

    /// <summary>Whether a drone has dropped in the last 2 seconds.</summary>
    public static bool HasDroneJustDropped { get; private set; }

    /// <summary>The number of enemies killed in this wave.</summary>
    public static int WaveKillCount;

    /// <summary>The number of the next kill in this wave that drops a bonus.</summary>
    public static int BonusKillNumber;

    /// <summary>How often each ship was dropped in this battle.</summary>
    public static readonly ShipTable<int> ShipDropCounts = new(GameNumbers.ShipCount);

    /// <summary>When each ship was last dropped in this battle.</summary>
    public static readonly ShipTable<float> ShipDropTimes = new(GameNumbers.ShipCount);

    /// <summary>When any ship was last dropped in this battle. The chance of the next one grows with time.</summary>
    public static float LastShipDropTime;

    /// <summary>The number of ships dropped in this battle. The chances of the next one depend on it.</summary>
    public static int DroppedShipCount;

    // When the gaps in DropTimes began, within which no second ship, super mode or other pickup drops. These are real
    // times, so that slow motion does not prolong the gaps.
    public static float ShipGapStart;
    public static float SuperModeGapStart;
    public static float PowerUpGapStart;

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
            if (ProtectedData.Get(Ships.GetOwnedKey(ship), 0) == 1)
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
    }

    /// <summary>Draws one of the drones that can drop, and returns its number. There must be at least one.</summary>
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
