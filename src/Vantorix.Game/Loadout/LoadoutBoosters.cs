namespace Vantorix.Game;

/// <summary>All boosters, in the order of their buttons, and what concerns all of them and the starting ship.</summary>
/// <remarks>
/// Selecting a booster or a ship takes it from stock, and reserves it until the battle starts. If the player leaves the
/// loadout, it returns to stock. At the start of the battle, the reservation is forgotten, and at its end, the
/// selection.
/// </remarks>
static class LoadoutBoosters
{
    public static readonly LoadoutBooster[] All =
    [
        new(RewardType.PowerBooster, "Bullet")
        {
            UnlockLevel = 3,
            CrystalPrice = 1,
            SelectionKey = "RecordItemPowerUp",
            TriedKeySuffix = "ItemBullet",
            IsSelected = static () => ActiveBoosters.HasPowerBooster,
            SetSelected = static isOn => ActiveBoosters.HasPowerBooster = isOn,
            Variants = [new("icons/booster-power")],
        },
        new(RewardType.SuperBooster, "Super")
        {
            UnlockLevel = 4,
            CrystalPrice = 1,
            FreeVipLevel = 9,
            SelectionKey = "RecordItemSuperPower",
            TriedKeySuffix = "ItemSuper",
            IsSelected = static () => ActiveBoosters.HasSuperBooster,
            SetSelected = static isOn => ActiveBoosters.HasSuperBooster = isOn,
            Variants = [new("icons/booster-super")],
        },
        new(RewardType.ExtraLife, "Health")
        {
            UnlockLevel = 5,
            CrystalPrice = 1,
            FreeVipLevel = 10,
            SelectionKey = "RecordItemLife",
            TriedKeySuffix = "ItemHeath",
            IsSelected = static () => ActiveBoosters.HasExtraLife,
            SetSelected = static isOn => ActiveBoosters.HasExtraLife = isOn,
            Variants = [new("icons/booster-life")],
        },
        new(RewardType.BombBooster, "Bomb")
        {
            UnlockLevel = 6,
            CrystalPrice = 2,
            FreeVipLevel = 7,
            SelectionKey = "RecordItemActiveBoom",
            TriedKeySuffix = "ItemBomb",
            IsSelected = static () => ActiveBoosters.HasBomb,
            SetSelected = static isOn => ActiveBoosters.HasBomb = isOn,
            Variants =
            [
                new("icons/booster-bomb"),
                new("icons/booster-bomb-thunder", SaveKeys.ThunderBombs, RewardType.ThunderBomb),
            ],
            SetVariant = static variant => ActiveBoosters.BombType = variant,
            GetVariant = static () => ActiveBoosters.BombType,
        },
        new(RewardType.Shield, "Shield")
        {
            UnlockLevel = 7,
            CrystalPrice = 2,
            FreeVipLevel = 8,
            SelectionKey = "RecordItemActiveInvi",
            TriedKeySuffix = "ItemShield",
            IsSelected = static () => ActiveBoosters.HasShield,
            SetSelected = static isOn => ActiveBoosters.HasShield = isOn,
            Variants =
            [
                new("icons/booster-shield"),
                new("icons/booster-shield-ice", SaveKeys.IceShields, RewardType.IceShield),
                new("icons/booster-shield-fire", SaveKeys.FireShields, RewardType.FireShield),
            ],
            SetVariant = static variant => ActiveBoosters.ShieldType = variant,
            GetVariant = static () => ActiveBoosters.ShieldType,
        },
        new(RewardType.SlowMotion, "SlowMotion")
        {
            UnlockLevel = 8,
            CrystalPrice = 2,
            IsSelected = static () => ActiveBoosters.SlowMotionSeconds > 0,
            SetSelected = static isOn => ActiveBoosters.SlowMotionSeconds = isOn ? SlowMotion.BoosterFuelSeconds : 0,
            Variants = [new("icons/booster-slow")],
        },
    ];

    /// <summary>Returns the booster that is in stock as this item.</summary>
    public static LoadoutBooster Find(RewardType item) => Array.Find(All, booster => booster.Item == item)!;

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
            if (booster.SelectionKey == null || isAllowed?.Invoke(booster) == false)
                continue;
            // The saved number tells the variant: 1 for the plain one, then 2 and 3. It is 0 if none is selected.
            bool isSelected = booster.IsSelected() && !booster.IsWonForThisBattle;
            SaveData.SetInt(booster.SelectionKey + loadout, isSelected ? booster.SelectedVariant + 1 : 0);
        }
        if (loadout == "" && RetryGift.Ship == 0)
            SavedStartingShip = BattleEquipment.StartShip;
    }

    /// <summary>
    /// Selects the boosters of the last battle of the same kind again, as far as they are in stock. The plain variant
    /// replaces a special one that is not available.
    /// </summary>
    public static void RestoreSelection(string loadout = "", Func<LoadoutBooster, bool>? isAllowed = null)
    {
        foreach (LoadoutBooster booster in All)
        {
            if (booster.SelectionKey == null || booster.IsSelected() || !booster.IsUnlocked)
                continue;
            int savedNumber = SaveData.GetInt(booster.SelectionKey + loadout);
            if (savedNumber == 0 || isAllowed?.Invoke(booster) == false)
                continue;
            int variant = savedNumber - 1;
            bool isSpecialOwned = variant > 0 && variant < booster.Variants.Length && booster.Variants[variant].IsOwned;
            bool isSpecialTaken = isSpecialOwned && booster.TryTakeFromStock(variant);
            if (!isSpecialTaken)
                booster.TryTakeFromStock(variant: 0);
        }
    }

    /// <summary>
    /// The ship that started the last campaign battle or endless run, whether the player owns it or not. Saved as an
    /// index from 0.
    /// </summary>
    public static int SavedStartingShip
    {
        get => SaveData.GetInt("RecordItemStartShip") + 1;
        internal set => SaveData.SetInt("RecordItemStartShip", value - 1);
    }

    /// <summary>
    /// The ship that started the last campaign battle or endless run, or ship 1 if the player does not own it.
    /// </summary>
    public static int LastStartingShip => Ships.GetOwnedOrFirst(SavedStartingShip);

    /// <summary>Selects the last starting ship again, unless the player has won another one for this try.</summary>
    public static void RestoreStartingShip()
    {
        if (BattleEquipment.StartShip != 1 || RetryGift.Ship != 0)
            return;
        int ship = SavedStartingShip;
        if (ship is >= ExtraShips.FirstShip and <= ExtraShips.LastShip)
            ExtraShips.TryTakeFromStock(ship);
    }

    /// <summary>
    /// Deselects all boosters and returns them to stock, because the battle does not take place. The starting ship has
    /// a method of its own, <see cref="ExtraShips.ReturnToStock"/>.
    /// </summary>
    public static void ReturnAllToStock()
    {
        foreach (LoadoutBooster booster in All)
            booster.ReturnToStock();
    }

    /// <summary>
    /// Forgets the reservation. Call this when the battle starts: from then on, a crash returns nothing to stock.
    /// </summary>
    public static void ForgetReservations()
    {
        foreach (LoadoutBooster booster in All)
            booster.ForgetReservation();
        ExtraShips.ForgetReservation();
    }

    /// <summary>Returns what is still reserved to stock, because the program ended in an open loadout.</summary>
    public static void RecoverAfterCrash()
    {
        foreach (LoadoutBooster booster in All)
            booster.RecoverAfterCrash();
        ExtraShips.RecoverAfterCrash();
    }

    /// <summary>Forgets everything that was selected. Every battle calls this at its end, however it ends.</summary>
    public static void ClearSelection()
    {
        foreach (LoadoutBooster booster in All)
            booster.ClearSelection();
        ExtraShips.ClearSelection();
    }

    /// <summary>
    /// Returns the first unlocked booster that the player has never tried. Returns null if there is none, or if it is
    /// already selected or not in stock.
    /// </summary>
    public static LoadoutBooster? FindUntried()
    {
        LoadoutBooster? untried = Array.Find(All, static booster => booster.IsUnlocked && booster.IsUntried);
        if (untried == null || untried.IsSelected())
            return null;
        return untried.IsFree || untried.OwnedPieces > 0 ? untried : null;
    }

    /// <summary>
    /// Gives players who own an elemental shield one in event battles, if boosters are allowed there.
    /// </summary>
    public static void GrantEventShield()
    {
        bool hasIce = ProtectedData.Get(SaveKeys.IceShields, 0) != 0;
        bool hasFire = ProtectedData.Get(SaveKeys.FireShields, 0) != 0;
        if (!hasIce && !hasFire)
            return;
        ShieldType type = hasIce ? ShieldType.Ice : ShieldType.Fire;
        if (hasIce && hasFire)
            type = GameRandom.Pick([ShieldType.Ice, ShieldType.Fire]);
        ActiveBoosters.ShieldType = (int)type;
        ActiveBoosters.HasShield = true;
    }
}
