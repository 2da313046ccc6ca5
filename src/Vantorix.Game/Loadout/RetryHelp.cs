namespace Vantorix.Game;

/// <summary>
/// The best affordable help for a level that the player keeps losing: another starting ship or an extra life. The
/// defeat screen recommends it, and the loadout highlights it.
/// </summary>
sealed record RetryHelp(int Ship)
{
    const int ExtraLifeNumber = 0;

    /// <summary>Most helpful first, as measured by <c>./bench wins</c> with ship=N and with life.</summary>
    static readonly int[] ShipsByHelpfulness = [10, 9, 5, 8, 6, ExtraLifeNumber, 4];

    public static readonly LoadoutBooster ExtraLife = Array.Find(
        LoadoutBoosters.All,
        static booster => booster.Stock == RewardType.ITEM_LIFE
    )!;

    public bool IsExtraLife => Ship == ExtraLifeNumber;

    /// <summary>Price at the selected difficulty.</summary>
    public int GoldPrice => PriceOf(Ship);

    /// <summary>Whether the help is selected. Any of the ranked ships will do.</summary>
    public bool IsSelected =>
        IsExtraLife ? ExtraLife.IsChosen() : ShipsByHelpfulness.Contains(PlayerState.StartShipIndex + 1);

    /// <summary>
    /// Number of defeats before help is offered. While the starting ship can be upgraded, the first defeat recommends
    /// the hangar instead.
    /// </summary>
    static int DefeatsBeforeHelp =>
        ShipUpgradeCard.CheapestGoldUpgrade(LoadoutBoosters.LastStartingShip) == null ? 1 : 2;

    /// <summary>
    /// Returns the best help for a level, or null if the level was won before. The help may not cost more than the
    /// level pays, and what the lost battle already had comes last.
    /// </summary>
    public static RetryHelp? Find(int level)
    {
        if (level != ProtectedData.Get(SaveKeys.CampaignLevel) || LosingStreakHelp.LossesInARow < DefeatsBeforeHelp)
            return null;
        int maxGold = Math.Min(ProtectedData.Get(SaveKeys.Gold), BattleGold.GoldForLevel(level, 0, 1));
        return ShipsByHelpfulness
            .Where(ship => ship == ExtraLifeNumber ? ExtraLife.IsUnlocked : level >= LoadoutPopup.ExtraShipUnlockLevel)
            .Select(static ship => new RetryHelp(ship))
            .Where(help => help.GoldPrice <= maxGold)
            .OrderBy(static help => help.WasUsedLastTime)
            .FirstOrDefault();
    }

    /// <summary>Whether the last battle started with this help, or with another ship that helps.</summary>
    bool WasUsedLastTime =>
        IsExtraLife
            ? SaveData.GetInt(ExtraLife.Record!) != 0
            : ShipsByHelpfulness.Contains(LoadoutBoosters.SavedStartingShip);

    /// <summary>
    /// Whether the battle that was just lost started with this help or a better ship. Asks the battle itself, because
    /// the loadout does not save a ship that was lent for one try.
    /// </summary>
    public bool IsTried =>
        IsExtraLife
            ? WasUsedLastTime
            : ShipsByHelpfulness
                .Take(Array.IndexOf(ShipsByHelpfulness, Ship) + 1)
                .Contains(PlayerShip.Instance.FirstShipNumber);

    /// <summary>Returns the price in gold, or 0 for something that the player already has.</summary>
    static int PriceOf(int ship)
    {
        if (ship == ExtraLifeNumber)
        {
            bool hasLife = ExtraLife.IsFree || ExtraLife.OwnedPieces > 0;
            return hasLife ? 0 : BoosterPopup.PriceOf(ExtraLife).Gold;
        }
        bool hasShip = ExtraShips.IsFree(ship) || ExtraShips.Stock(ship) > 0;
        return hasShip ? 0 : ExtraShips.PriceOf(ship);
    }

    public string Text =>
        (IsExtraLife, GoldPrice) switch
        {
            (true, 0) => Localize("retry_own_life"),
            (true, _) => Localize("retry_life", Number(GoldPrice)),
            (_, 0) => Localize("retry_own_ship", ShipDetailsPanel.NameOf(Ship, 0)),
            _ => Localize("retry_ship", ShipDetailsPanel.NameOf(Ship, 0), Number(GoldPrice)),
        };
}
