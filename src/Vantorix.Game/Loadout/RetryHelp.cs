namespace Vantorix.Game;

/// <summary>
/// The best affordable help for a level that the player keeps losing: another starting ship or an extra life. The
/// defeat screen recommends it, and the loadout highlights it.
/// </summary>
sealed record RetryHelp(int Ship)
{
    const int Life = 0;

    /// <summary>Most helpful first, as measured by <c>./bench wins</c> with ship=N and with life.</summary>
    static readonly int[] Ranking = [10, 9, 5, 8, 6, Life, 4];

    public static readonly LoadoutBooster ExtraLife = Array.Find(
        LoadoutBoosters.All,
        static booster => booster.Stock == TypeRewardAll.ITEM_LIFE
    )!;

    public bool IsLife => Ship == Life;

    /// <summary>Price at the selected difficulty.</summary>
    public int Gold => PriceOf(Ship);

    /// <summary>Whether the help is selected. Any of the ranked ships will do.</summary>
    public bool IsTaken => IsLife ? ExtraLife.IsChosen() : Ranking.Contains(ItemManager.startShip + 1);

    /// <summary>
    /// Number of defeats before help is offered. While the starting ship can be upgraded, the first defeat recommends
    /// the hangar instead.
    /// </summary>
    static int DefeatsBeforeHelp => UpgradeWP.GoldForUpgrade(LoadoutBoosters.LastStartingShip) == null ? 1 : 2;

    /// <summary>
    /// Returns the best help for a level, or null if the level was won before. The help may not cost more than the
    /// level pays, and what the lost battle already had comes last.
    /// </summary>
    public static RetryHelp? Find(int level)
    {
        if (level != DecodeData.Get(SaveKeys.LEVEL) || LevelDifficultController.loseCount < DefeatsBeforeHelp)
            return null;
        int maxGold = Math.Min(DecodeData.Get(SaveKeys.GOLD), EndGameGoldManager.LevelToGoldReward(level, 0, 1));
        return Ranking
            .Where(ship => ship == Life ? ExtraLife.IsUnlocked : level >= UILoadout.ExtraShipUnlockLevel)
            .Select(static ship => new RetryHelp(ship))
            .Where(help => help.Gold <= maxGold)
            .OrderBy(static help => help.WasUsedLastTime)
            .FirstOrDefault();
    }

    /// <summary>Whether the last battle started with this help, or with another ship that helps.</summary>
    bool WasUsedLastTime =>
        IsLife ? MGEncryptedData.GetInt(ExtraLife.Record!) != 0 : Ranking.Contains(LoadoutBoosters.RecordedShip);

    /// <summary>
    /// Whether the battle that was just lost started with this help or a better ship. Asks the battle itself, because
    /// the loadout does not save a ship that was lent for one try.
    /// </summary>
    public bool IsTried =>
        IsLife ? WasUsedLastTime : Ranking.Take(Array.IndexOf(Ranking, Ship) + 1).Contains(Player.Instance.FirstShip);

    /// <summary>Returns the price in gold, or 0 for something that the player already has.</summary>
    static int PriceOf(int ship)
    {
        if (ship == Life)
        {
            bool hasLife = ExtraLife.IsFree || ExtraLife.Owned > 0;
            return hasLife ? 0 : BoosterPicker.PriceOf(ExtraLife).Gold;
        }
        bool hasShip = ExtraShips.IsFree(ship) || ExtraShips.Stock(ship) > 0;
        return hasShip ? 0 : ExtraShips.PriceOf(ship);
    }

    public string Text =>
        (IsLife, Gold) switch
        {
            (true, 0) => Localize("retry_own_life"),
            (true, _) => Localize("retry_life", Number(Gold)),
            (_, 0) => Localize("retry_own_ship", UIUpgradeShip.NameOf(Ship, 0)),
            _ => Localize("retry_ship", UIUpgradeShip.NameOf(Ship, 0), Number(Gold)),
        };
}
