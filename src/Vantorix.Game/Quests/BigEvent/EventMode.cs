namespace Vantorix.Game;

/// <summary>A level of the big event, which pays event coins.</summary>
sealed class EventMode() : BattleMode(GamePlayMode.Event, "LevelEvent", "LoadingEvent")
{
    const int WavesPaidForWin = 10;
    const int SweetsPerCoin = 4;
    const int FestiveSky = 2;

    /// <summary>Coins for each wave, by level.</summary>
    static readonly int[] CoinsPerWave = [1, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 4, 4, 4, 4, 5, 5, 5, 5, 5];

    public override bool HasItems => EventProgress.IsComplete;
    public override string ExitScene => "Event";
    public override int? Sky => FestiveSky;
    public override string EnemyPalette => "costume-festive";
    public override bool PaysGold => false;
    public override int Level => GameManager.levelScene;
    public override object[] ReportedDetails => [Level];
    public override (string, string)? Title => (Localize("event_title"), Localize("title_level_with_value", Level));

    public override void AddSceneObjects() => Templates.Create("MG/EventHud");

    public override void Load(GameManager battle) => battle.LoadEventLevel();

    public override void Preload(LevelManager waves) => waves.PreloadListed(lastIsBoss: true);

    public override void Show(LevelManager waves) => waves.ShowEventWave();

    public override void StartAnnouncedWave(LevelManager waves)
    {
        base.StartAnnouncedWave(waves);
        TrickOrTreat.Instance?.ScheduleDemand(waves.countWave);
    }

    public override void Show(BattleResult result, int passed)
    {
        result.HideStars();
        result.ShowCurrency("icons/event-coin", "event_coins");
    }

    public override bool HandleWin(GameManager battle)
    {
        int level = GameManager.levelScene;
        int award = level > EventProgress.CompletedLevels ? EventProgress.AwardOf(level) : 0;
        EventProgress.CompleteLevel(level);
        return Pay(WavesPaidForWin * CoinsOf(level), award);
    }

    public override bool HandleLoss(GameManager battle) =>
        Pay(GameManager.PassedWaves * CoinsOf(GameManager.levelScene), 0);

    /// <summary>Players who give up keep the coins that they have earned.</summary>
    public override void Abandon(GameManager battle) => HandleLoss(battle);

    public override int ReplayEnergy => TimeEvent.status == TimeEvent.Running ? ItemManager.costEnergyCampaign : 0;

    /// <summary>Costs the same energy as on the event screen. Returns there if the event is over.</summary>
    public override void Replay()
    {
        if (TimeEvent.status != TimeEvent.Running)
            WaitScene.LoadScene(ExitScene);
        else if (ItemManager.TryPayEnergy(ItemManager.costEnergyCampaign))
            base.Replay();
        else
            PopupBonusEnergy.Show();
    }

    /// <summary>The coins for waves and for the win of the last battle, and the number of sweets collected.</summary>
    static (int Waves, int Sweets, int Win) paid;

    static string CoinBreakdown
    {
        get
        {
            string text = Localize("event_from", Number(paid.Waves));
            if (paid.Sweets > 0)
                text += " · " + Localize("event_from_sweets", Number(paid.Sweets), Number(paid.Sweets / SweetsPerCoin));
            if (paid.Win > 0)
                text += "\n" + Localize("event_from_win", Number(paid.Win));
            return text;
        }
    }

    public override string? VictoryRemark() => CoinBreakdown;

    public override string? DefeatRemark(int passed) => CoinBreakdown;

    /// <summary>
    /// Returns the coins for each wave. After winning all levels, every level pays as much as the last one. The
    /// sub-event adds one coin.
    /// </summary>
    public static int CoinsOf(int level)
    {
        int paidLevel = EventProgress.IsComplete ? EventProgress.Levels : Math.Clamp(level, 1, EventProgress.Levels);
        int coins = CoinsPerWave[paidLevel - 1];
        return ItemManager.GetSubEvent() == 1 ? coins + 1 : coins;
    }

    static bool Pay(int coinsForWaves, int coinsForWin)
    {
        paid = (coinsForWaves, UIGameplay.instance?.totalCandy ?? 0, coinsForWin);
        int coins = paid.Waves + paid.Sweets / SweetsPerCoin + paid.Win;
        GameManager.goldMake = coins;
        ItemManager.statusFirstGame = true;
        ItemManager.AddEventCoin(coins, EventCoinSource.EventLevel, TransactionSource.None, null);
        string joinedKey = "JoinEvent" + GAMESTATE.nameEvent;
        if (MGEncryptedData.GetInt(joinedKey) == 0)
        {
            MGEncryptedData.SetInt(joinedKey, 1);
            AchievementManager.timeJoinEvent++;
        }
        MGEncryptedData.Save(false);
        GameRequests.mPushEvent.Request(static () => GameRequests.mGetTopEvent.Request());
        return true;
    }
}
