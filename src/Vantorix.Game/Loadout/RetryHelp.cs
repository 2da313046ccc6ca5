namespace Vantorix.Game;

/// <summary>
/// The best affordable help for a level that the player keeps losing: another starting ship or an extra life. The
/// defeat screen recommends it, and the loadout highlights it.
/// </summary>
/// <param name="Ship">The recommended ship; null for an extra life.</param>
sealed record RetryHelp(int? Ship)
{
    /// <summary>
    /// The most helpful ships first, with the extra life (null) among them. <c>./bench wins</c> has measured this, with
    /// ship=N and with life.
    /// </summary>
    static readonly int?[] ShipsByHelpfulness = [10, 9, null, 5, 8, 6, 4];

    public static readonly LoadoutBooster ExtraLife = LoadoutBoosters.Find(RewardType.ExtraLife);

    /// <summary>Returns 0 for the most helpful ship, and -1 for one that does not help.</summary>
    static int GetRank(int? ship) => Array.IndexOf(ShipsByHelpfulness, ship);

    /// <summary>
    /// Returns the best help for a level, or null if there is none. Help is only for the level that the player has to
    /// win next. If the last loadout already had an extra life, a ship is better now, and the other way round.
    /// </summary>
    public static RetryHelp? Find(int level)
    {
        if (
            level != ProtectedData.Get(SaveKeys.CampaignLevel)
            || LosingStreakHelp.ConsecutiveLosses < DefeatsBeforeHelp
        )
            return null;
        // The help may not cost more than the level pays.
        int levelGold = BattleGold.GetLevelGold(level, Difficulties.Normal, divisor: 1);
        int maxGold = Math.Min(ProtectedData.Get(SaveKeys.Gold), levelGold);
        return ShipsByHelpfulness
            .Where(ship => ship == null ? ExtraLife.IsUnlocked : level >= ExtraShips.UnlockLevel)
            .Select(static ship => new RetryHelp(ship))
            .Where(help => help.GoldPrice <= maxGold)
            .OrderBy(static help => help.WasInLastLoadout)
            .FirstOrDefault();
    }

    /// <summary>
    /// The number of defeats before help is offered. While the starting ship can be upgraded, the first defeat
    /// recommends the hangar instead.
    /// </summary>
    static int DefeatsBeforeHelp =>
        ShipUpgrades.FindCheapestGoldUpgrade(LoadoutBoosters.LastStartingShip) == null ? 1 : 2;

    public bool IsExtraLife => Ship == null;

    /// <summary>The price at the selected difficulty, or 0 if the player already has the help.</summary>
    public int GoldPrice
    {
        get
        {
            if (Ship is not { } ship)
            {
                bool hasLife = ExtraLife.IsFree || ExtraLife.OwnedPieces > 0;
                return hasLife ? 0 : BoosterPopup.GetPrice(ExtraLife).Gold;
            }
            bool hasShip = ExtraShips.IsFree(ship) || ExtraShips.GetStock(ship) > 0;
            return hasShip ? 0 : ExtraShips.GetPrice(ship);
        }
    }

    // The first two of these ask whether the player already has this kind of help. Any ship that helps will do. The
    // third one wants this ship, or a better one.

    /// <summary>Whether the open loadout has an extra life, or a ship that helps.</summary>
    public bool IsSelected => IsExtraLife ? ExtraLife.IsSelected() : GetRank(BattleEquipment.StartShip) >= 0;

    /// <summary>Whether the last loadout had an extra life, or a ship that helps.</summary>
    bool WasInLastLoadout =>
        IsExtraLife ? SaveData.GetInt(ExtraLife.SelectionKey!) != 0 : GetRank(LoadoutBoosters.SavedStartingShip) >= 0;

    /// <summary>Whether the battle that was just lost started with this help or a better ship.</summary>
    public bool HasJustFailed
    {
        get
        {
            if (IsExtraLife)
                return WasInLastLoadout;
            // Ask the battle itself, because the loadout does not save a ship that was lent for one try.
            int usedRank = GetRank(PlayerShip.Instance.StartingShipNumber);
            return usedRank >= 0 && usedRank <= GetRank(Ship);
        }
    }

    public string Text
    {
        get
        {
            int price = GoldPrice;
            if (Ship is not { } ship)
                return price == 0 ? Localize("retry_own_life") : Localize("retry_life", FormatNumber(price));
            string shipName = HangarDetailsPanel.GetShipName(ship, 0);
            return price == 0
                ? Localize("retry_own_ship", shipName)
                : Localize("retry_ship", shipName, FormatNumber(price));
        }
    }
}
