namespace Vantorix.Game;

// The coins that a battle of the event pays, and how the result shows them.
sealed partial class EventMode
{
    /// <summary>A win pays as much as this number of waves, which is intentionally more than a level has.</summary>
    const int WavesPaidForWin = 10;

    const int SweetsPerCoin = 4;

    /// <summary>Coins for each wave, by level.</summary>
    static readonly int[] BaseCoinsPerWave = [1, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 4, 4, 4, 4, 5, 5, 5, 5, 5];

    /// <summary>What the last battle has paid. The result explains it.</summary>
    static (int CoinsForWaves, int Sweets, int CoinsForWin) lastPayout;

    /// <summary>
    /// Returns the coins for each wave. After winning all levels, every level pays as much as the last one. The
    /// subscription adds one coin.
    /// </summary>
    public static int GetCoinsPerWave(int level)
    {
        int paidLevel = EventProgress.HasWonAllLevels
            ? EventProgress.LevelCount
            : Math.Clamp(level, 1, EventProgress.LevelCount);
        int coins = BaseCoinsPerWave[paidLevel - 1];
        return OfferCounters.HasEventSubscription() ? coins + 1 : coins;
    }

    public override void HandleWin(BattleManager battle)
    {
        int level = CurrentBattle.Level;
        bool isFirstWin = level > EventProgress.CompletedLevels;
        int coinsForWin = isFirstWin ? EventProgress.GetFirstWinCoins(level) : 0;
        EventProgress.CompleteLevel(level);
        PayCoinsAndReport(WavesPaidForWin * GetCoinsPerWave(level), coinsForWin);
    }

    public override void HandleLoss(BattleManager battle) =>
        PayCoinsAndReport(LevelManager.PassedWaves * GetCoinsPerWave(CurrentBattle.Level), coinsForWin: 0);

    /// <summary>Players who give up keep the coins that they have earned.</summary>
    public override void SettleUnfinishedBattle(BattleManager battle) => HandleLoss(battle);

    static void PayCoinsAndReport(int coinsForWaves, int coinsForWin)
    {
        int sweets = TrickOrTreat.Instance?.CollectedSweets ?? 0;
        int coins = coinsForWaves + sweets / SweetsPerCoin + coinsForWin;
        lastPayout = (coinsForWaves, sweets, coinsForWin);
        // The result counts up to this number, and shows the icon of event coins with it.
        BattleEarnings.Gold = coins;
        EventCounters.AddCoins(coins, EventCoinSource.EventLevel, TransactionSource.None, null);
        CountJoinedEvent();
        SaveData.Save();
        EventRequests.ReportProgress(static () => EventRequests.ReadLeaderboard());
    }

    /// <summary>Counts the event for an achievement, at its first battle.</summary>
    static void CountJoinedEvent()
    {
        string joinedKey = "JoinEvent" + EventRuns.BigEventName;
        if (SaveData.GetInt(joinedKey) != 0)
            return;
        SaveData.SetInt(joinedKey, 1);
        AchievementManager.EventsJoined++;
    }

    public override void ShowResult(BattleResult result, int passedWaves)
    {
        result.HideStars();
        result.ShowCurrency("icons/event-coin", "event_coins");
    }

    static string CoinBreakdown
    {
        get
        {
            (int coinsForWaves, int sweets, int coinsForWin) = lastPayout;
            string text = Localize("event_coins_for_waves", FormatNumber(coinsForWaves));
            if (sweets > 0)
                text +=
                    " · "
                    + Localize("event_coins_for_sweets", FormatNumber(sweets), FormatNumber(sweets / SweetsPerCoin));
            if (coinsForWin > 0)
                text += "\n" + Localize("event_coins_for_win", FormatNumber(coinsForWin));
            return text;
        }
    }

    public override string? GetVictoryRemark() => CoinBreakdown;

    public override string? GetDefeatRemark(int passedWaves) => CoinBreakdown;
}
