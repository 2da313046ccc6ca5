namespace Vantorix.Game;

/// <summary>
/// The best affordable help for a level that the player keeps losing: another starting ship or an extra life. The
/// defeat screen recommends it, and the loadout highlights it.
/// </summary>
/// <param name="Ship">The recommended ship, or 0 for an extra life.</param>
sealed record RetryHelp(int Ship)
{
    const int ExtraLifeNumber = 0;

    /// <summary>
    /// The most helpful ships first, with the extra life among them. <c>./bench wins</c> has measured this, with ship=N
    /// and with life.
    /// </summary>
    static readonly int[] ShipsByHelpfulness = [10, 9, 5, 8, 6, ExtraLifeNumber, 4];

    public static readonly LoadoutBooster ExtraLife = Array.Find(
        LoadoutBoosters.All,
        static booster => booster.Item == RewardType.ExtraLife
    )!;

    public bool IsExtraLife => Ship == ExtraLifeNumber;

    /// <summary>The price at the selected difficulty, or 0 if the player already has the help.</summary>
    public int GoldPrice => GetPrice(Ship);

    /// <summary>Whether the player has selected the help, or another ship that helps.</summary>
    public bool IsSelected =>
        IsExtraLife ? ExtraLife.IsSelected() : ShipsByHelpfulness.Contains(BattleEquipment.StartShip);

    /// <summary>
    /// The number of defeats before help is offered. While the starting ship can be upgraded, the first defeat
    /// recommends the hangar instead.
    /// </summary>
    static int DefeatsBeforeHelp =>
        ShipUpgradeCard.FindCheapestGoldUpgrade(LoadoutBoosters.LastStartingShip) == null ? 1 : 2;

    /// <summary>
    /// Returns the best help for a level, or null if there is none. Help is only for the level that the player has to
    /// win next. What the lost battle already had comes last.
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
            .Where(ship => ship == ExtraLifeNumber ? ExtraLife.IsUnlocked : level >= ExtraShips.UnlockLevel)
            .Select(static ship => new RetryHelp(ship))
            .Where(help => help.GoldPrice <= maxGold)
            .OrderBy(static help => help.WasUsedLastTime)
            .FirstOrDefault();
    }

    /// <summary>Whether the last battle started with this help, or with another ship that helps.</summary>
    bool WasUsedLastTime =>
        IsExtraLife
            ? SaveData.GetInt(ExtraLife.SelectionKey!) != 0
            : ShipsByHelpfulness.Contains(LoadoutBoosters.SavedStartingShip);

    /// <summary>Whether the battle that was just lost started with this help or a better ship.</summary>
    public bool IsTried
    {
        get
        {
            if (IsExtraLife)
                return WasUsedLastTime;
            // Ask the battle itself, because the loadout does not save a ship that was lent for one try.
            int usedRank = Array.IndexOf(ShipsByHelpfulness, PlayerShip.Instance.StartingShipNumber);
            return usedRank >= 0 && usedRank <= Array.IndexOf(ShipsByHelpfulness, Ship);
        }
    }

    static int GetPrice(int ship)
    {
        if (ship == ExtraLifeNumber)
        {
            bool hasLife = ExtraLife.IsFree || ExtraLife.OwnedPieces > 0;
            return hasLife ? 0 : BoosterPopup.GetPrice(ExtraLife).Gold;
        }
        bool hasShip = ExtraShips.IsFree(ship) || ExtraShips.GetStock(ship) > 0;
        return hasShip ? 0 : ExtraShips.GetPrice(ship);
    }

    public string Text
    {
        get
        {
            int price = GoldPrice;
            if (IsExtraLife)
                return price == 0 ? Localize("retry_own_life") : Localize("retry_life", FormatNumber(price));
            string shipName = ShipDetailsPanel.GetShipName(Ship, 0);
            return price == 0
                ? Localize("retry_own_ship", shipName)
                : Localize("retry_ship", shipName, FormatNumber(price));
        }
    }
}
