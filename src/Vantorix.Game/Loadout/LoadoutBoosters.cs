namespace Vantorix.Game;

/// <summary>All boosters, in the order of their buttons.</summary>
static class LoadoutBoosters
{
    const int NeverFree = int.MaxValue;

    public static readonly LoadoutBooster[] All =
    [
        new(
            RewardType.ITEM_POWER,
            "Bullet",
            3,
            1,
            NeverFree,
            "RecordItemPowerUp",
            "ItemBullet",
            static () => PlayerState.HasPowerBooster,
            static on => PlayerState.HasPowerBooster = on,
            [new("icons/booster-power")]
        ),
        new(
            RewardType.ITEM_SUPER,
            "Super",
            4,
            1,
            9,
            "RecordItemSuperPower",
            "ItemSuper",
            static () => PlayerState.HasSuperBooster,
            static on => PlayerState.HasSuperBooster = on,
            [new("icons/booster-super")]
        ),
        new(
            RewardType.ITEM_LIFE,
            "Health",
            5,
            1,
            10,
            "RecordItemLife",
            "ItemHeath",
            static () => PlayerState.HasExtraLife,
            static on => PlayerState.HasExtraLife = on,
            [new("icons/booster-life")]
        ),
        new(
            RewardType.ITEM_MISSILE,
            "Bomb",
            6,
            2,
            7,
            "RecordItemActiveBoom",
            "ItemBomb",
            static () => PlayerState.HasUnusedBomb,
            static on => PlayerState.HasUnusedBomb = on,
            [
                new("icons/booster-bomb"),
                new("icons/booster-bomb-thunder", SaveKeys.ThunderBombs, RewardType.ITEM_BOMB_THUNDER),
            ],
            static kind => PlayerState.ActiveBombType = kind,
            static () => PlayerState.ActiveBombType
        ),
        new(
            RewardType.ITEM_SHIELD,
            "Shield",
            7,
            2,
            8,
            "RecordItemActiveInvi",
            "ItemShield",
            static () => PlayerState.HasUnusedShield,
            static on => PlayerState.HasUnusedShield = on,
            [
                new("icons/booster-shield"),
                new("icons/booster-shield-ice", SaveKeys.IceShields, RewardType.ITEM_SHIELD_ICE),
                new("icons/booster-shield-fire", SaveKeys.FireShields, RewardType.ITEM_SHIELD_FIRE),
            ],
            static kind => PlayerState.ActiveShieldType = kind,
            static () => PlayerState.ActiveShieldType
        ),
        new(
            RewardType.ITEM_SLOW,
            "SlowMotion",
            8,
            2,
            NeverFree,
            null,
            null,
            static () => PlayerState.SlowMotionFuelInBattle > 0,
            static on => PlayerState.SlowMotionFuelInBattle = on ? PlayerState.SlowMotionFuelOfBooster : 0,
            [new("icons/booster-slow")]
        ),
    ];

    /// <summary>
    /// Saves the selected boosters for the next loadout of the same kind. Campaign and endless runs also save the
    /// starting ship.
    /// </summary>
    /// <param name="loadout">The kind of loadout. Empty for campaign and endless runs.</param>
    /// <param name="isAllowed">
    /// Whether a booster is allowed in this battle. The saved selection of the others does not change.
    /// </param>
    public static void SaveSelection(string loadout = "", Func<LoadoutBooster, bool>? isAllowed = null)
    {
        foreach (LoadoutBooster booster in All)
        {
            if (booster.Record == null || isAllowed?.Invoke(booster) == false)
                continue;
            bool isSelected = booster.IsChosen() && !booster.IsWonForThisBattle;
            SaveData.SetInt(
                booster.Record + loadout,
                isSelected ? LoadoutBooster.PiecesForVariant(booster.SelectedVariant) : 0
            );
        }
        if (loadout == "" && PlayerState.GiftShipForRetry == 0)
            SavedStartingShip = PlayerState.StartShipIndex + 1;
    }

    /// <summary>
    /// Selects the boosters of the last battle of the same kind again, as far as they are in stock. If a special
    /// variant is not available, takes the plain one.
    /// </summary>
    public static void RestoreSelection(string loadout = "", Func<LoadoutBooster, bool>? isAllowed = null)
    {
        foreach (LoadoutBooster booster in All)
        {
            if (booster.Record == null || booster.IsChosen() || !booster.IsUnlocked)
                continue;
            int lastPieces = SaveData.GetInt(booster.Record + loadout);
            if (lastPieces == 0 || isAllowed?.Invoke(booster) == false)
                continue;
            int kind = lastPieces - 1;
            bool isSpecialOwned = kind > 0 && kind < booster.Kinds.Length && booster.Kinds[kind].IsOwned;
            if (!isSpecialOwned || !booster.TryTakeFromStock(kind))
                booster.TryTakeFromStock(0);
        }
    }

    /// <summary>The ship that started the last campaign battle or endless run, whether the player owns it or not.</summary>
    public static int SavedStartingShip
    {
        get => SaveData.GetInt("RecordItemStartShip") + 1;
        internal set => SaveData.SetInt("RecordItemStartShip", value - 1);
    }

    /// <summary>
    /// The ship that started the last campaign battle or endless run, or ship 1 if the player does not own it.
    /// </summary>
    public static int LastStartingShip => Ships.OwnedOrFirst(SavedStartingShip);

    /// <summary>Selects the last starting ship again, unless the player has won another one for this try.</summary>
    public static void RestoreStartingShip()
    {
        int ship = SavedStartingShip;
        if (
            PlayerState.StartShipIndex == 0
            && PlayerState.GiftShipForRetry == 0
            && ship is >= ExtraShips.FirstShip and <= ExtraShips.LastShip
        )
            ExtraShips.TryTakeFromStock(ship);
    }

    /// <summary>Resets everything that was selected. Every battle calls this at its end, however it ends.</summary>
    public static void ClearSelection()
    {
        foreach (LoadoutBooster booster in All)
            booster.ClearSelection();
        ExtraShips.ClearSelection();
    }

    /// <summary>Called when the battle starts. From then on nothing is returned to stock.</summary>
    public static void ClearReservations()
    {
        Array.ForEach(All, static booster => booster.ClearReservation());
        ExtraShips.ClearReservation();
    }

    /// <summary>Returns everything to stock that was in an open loadout when the program was killed.</summary>
    public static void ReturnReserved()
    {
        Array.ForEach(All, static booster => booster.ReturnReservedPieces());
        ExtraShips.RefundReservation();
    }

    public static void ReturnAllToStock()
    {
        foreach (LoadoutBooster booster in All)
            booster.ReturnToStock();
    }

    /// <summary>
    /// Returns the first unlocked booster that the player has never tried, or null if that one is not available. Used
    /// on a level that was just lost.
    /// </summary>
    public static LoadoutBooster? FindUntried()
    {
        LoadoutBooster? first = Array.Find(All, static booster => booster.IsUnlocked && booster.IsUntried);
        return first?.IsChosen() == false && (first.IsFree || first.OwnedPieces > 0) ? first : null;
    }
}
