namespace Vantorix.Game;

/// <summary>All boosters, in the order of their buttons.</summary>
static class LoadoutBoosters
{
    const int NeverFree = int.MaxValue;

    public static readonly LoadoutBooster[] All =
    [
        new(
            TypeRewardAll.ITEM_POWER,
            "Bullet",
            3,
            1,
            NeverFree,
            "RecordItemPowerUp",
            "ItemBullet",
            static () => ItemManager.powerUp,
            static on => ItemManager.powerUp = on,
            [new("icons/booster-power")]
        ),
        new(
            TypeRewardAll.ITEM_SUPER,
            "Super",
            4,
            1,
            9,
            "RecordItemSuperPower",
            "ItemSuper",
            static () => ItemManager.superPower,
            static on => ItemManager.superPower = on,
            [new("icons/booster-super")]
        ),
        new(
            TypeRewardAll.ITEM_LIFE,
            "Health",
            5,
            1,
            10,
            "RecordItemLife",
            "ItemHeath",
            static () => ItemManager.life,
            static on => ItemManager.life = on,
            [new("icons/booster-life")]
        ),
        new(
            TypeRewardAll.ITEM_MISSILE,
            "Bomb",
            6,
            2,
            7,
            "RecordItemActiveBoom",
            "ItemBomb",
            static () => ItemManager.activeBoom,
            static on => ItemManager.activeBoom = on,
            [
                new("icons/booster-bomb"),
                new("icons/booster-bomb-thunder", SaveKeys.ITEM_BOMB_THUNDER, TypeRewardAll.ITEM_BOMB_THUNDER),
            ],
            static kind => ItemManager.typeActiveBomb = kind,
            static () => ItemManager.typeActiveBomb
        ),
        new(
            TypeRewardAll.ITEM_SHIELD,
            "Shield",
            7,
            2,
            8,
            "RecordItemActiveInvi",
            "ItemShield",
            static () => ItemManager.activeInvi,
            static on => ItemManager.activeInvi = on,
            [
                new("icons/booster-shield"),
                new("icons/booster-shield-ice", SaveKeys.ITEM_SHIELD_ICE, TypeRewardAll.ITEM_SHIELD_ICE),
                new("icons/booster-shield-fire", SaveKeys.ITEM_SHIELD_FIRE, TypeRewardAll.ITEM_SHIELD_FIRE),
            ],
            static kind => ItemManager.typeActiveInvi = kind,
            static () => ItemManager.typeActiveInvi
        ),
        new(
            TypeRewardAll.ITEM_SLOW,
            "SlowMotion",
            8,
            2,
            NeverFree,
            null,
            null,
            static () => ItemManager.maxTimeFuel > 0,
            static on => ItemManager.maxTimeFuel = on ? ItemManager.timeSlowFuel : 0,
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
    public static void Record(string loadout = "", Func<LoadoutBooster, bool>? isAllowed = null)
    {
        foreach (LoadoutBooster booster in All)
        {
            if (booster.Record == null || isAllowed?.Invoke(booster) == false)
                continue;
            bool isSelected = booster.IsChosen() && !booster.IsWon;
            MGEncryptedData.SetInt(booster.Record + loadout, isSelected ? LoadoutBooster.PiecesOf(booster.Kind) : 0);
        }
        if (loadout == "" && ItemManager.retryShip == 0)
            RecordedShip = ItemManager.startShip + 1;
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
            int lastPieces = MGEncryptedData.GetInt(booster.Record + loadout);
            if (lastPieces == 0 || isAllowed?.Invoke(booster) == false)
                continue;
            int kind = lastPieces - 1;
            bool isSpecialOwned = kind > 0 && kind < booster.Kinds.Length && booster.Kinds[kind].IsOwned;
            if (!isSpecialOwned || !booster.TryTake(kind))
                booster.TryTake(0);
        }
    }

    /// <summary>The ship that started the last campaign battle or endless run, whether the player owns it or not.</summary>
    public static int RecordedShip
    {
        get => MGEncryptedData.GetInt("RecordItemStartShip") + 1;
        internal set => MGEncryptedData.SetInt("RecordItemStartShip", value - 1);
    }

    /// <summary>
    /// The ship that started the last campaign battle or endless run, or ship 1 if the player does not own it.
    /// </summary>
    public static int LastStartingShip => Ships.OwnOrFirst(RecordedShip);

    /// <summary>Selects the last starting ship again, unless the player has won another one for this try.</summary>
    public static void RestoreShip()
    {
        int ship = RecordedShip;
        if (
            ItemManager.startShip == 0
            && ItemManager.retryShip == 0
            && ship is >= ExtraShips.First and <= ExtraShips.Last
        )
            ExtraShips.TryTake(ship);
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
    public static void RefundReservations()
    {
        Array.ForEach(All, static booster => booster.RefundReservation());
        ExtraShips.RefundReservation();
    }

    public static void RefundAll()
    {
        foreach (LoadoutBooster booster in All)
            booster.Refund();
    }

    /// <summary>
    /// Returns the first unlocked booster that the player has never tried, or null if that one is not available. Used
    /// on a level that was just lost.
    /// </summary>
    public static LoadoutBooster? FindUntried()
    {
        LoadoutBooster? first = Array.Find(All, static booster => booster.IsUnlocked && booster.IsUntried);
        return first?.IsChosen() == false && (first.IsFree || first.Owned > 0) ? first : null;
    }
}
