namespace Vantorix.Game;

/// <summary>A level of the big event, which pays event coins.</summary>
sealed class EventMode() : BattleMode(GamePlayMode.Event, "LevelEvent", "LoadingEvent")
{
    const int WavesOfWin = 10;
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
        return Pay(WavesOfWin * CoinsOf(level), award);
    }

    public override bool HandleLoss(GameManager battle) =>
        Pay(GameManager.PassedWaves * CoinsOf(GameManager.levelScene), 0);

    /// <summary>Players who give up keep the coins that they have earned.</summary>
    public override void Abandon(GameManager battle) => HandleLoss(battle);

    public override int ReplayEnergy => TimeEvent.status == 2 ? ItemManager.costEnergyCampaign : 0;

    /// <summary>Costs the same energy as on the event screen. Returns there if the event is over.</summary>
    public override void Replay()
    {
        if (TimeEvent.status != 2)
            WaitScene.LoadScene(ExitScene);
        else if (ItemManager.TryPayEnergy(ItemManager.costEnergyCampaign))
            base.Replay();
        else
            PopupBonusEnergy.Show();
    }

    /// <summary>The coins of the last battle, by what they were paid for.</summary>
    static (int Waves, int Sweets, int Win) paid;

    static string CoinBreakdown =>
        Localize("event_from", Number(paid.Waves))
        + (
            paid.Sweets > 0
                ? " · " + Localize("event_from_sweets", Number(paid.Sweets), Number(paid.Sweets / SweetsPerCoin))
                : ""
        )
        + (paid.Win > 0 ? "\n" + Localize("event_from_win", Number(paid.Win)) : "");

    public override string? VictoryRemark() => CoinBreakdown;

    public override string? DefeatRemark(int passed) => CoinBreakdown;

    /// <summary>
    /// Returns the coins for each wave. After winning all levels, every level pays as much as the last one. The
    /// sub-event adds one coin.
    /// </summary>
    public static int CoinsOf(int level) =>
        CoinsPerWave[EventProgress.IsComplete ? ^1 : Math.Clamp(level, 1, EventProgress.Levels) - 1]
        + (ItemManager.GetSubEvent() == 1 ? 1 : 0);

    static bool Pay(int ofWaves, int ofWin)
    {
        paid = (ofWaves, UIGameplay.instance?.totalCandy ?? 0, ofWin);
        int coins = paid.Waves + paid.Sweets / SweetsPerCoin + paid.Win;
        GameManager.goldMake = coins;
        ItemManager.statusFirstGame = true;
        ItemManager.AddEventCoin(coins, EventCoinSource.EventLevel, TransactionSource.None, null);
        if (MGEncryptedData.GetInt("JoinEvent" + GAMESTATE.nameEvent) == 0)
        {
            MGEncryptedData.SetInt("JoinEvent" + GAMESTATE.nameEvent, 1);
            AchievementManager.timeJoinEvent++;
        }
        MGEncryptedData.Save(false);
        GameRequests.mPushEvent.Request(static () => GameRequests.mGetTopEvent.Request());
        return true;
    }
}
