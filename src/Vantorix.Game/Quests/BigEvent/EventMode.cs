namespace Vantorix.Game;

/// <summary>A level of the big event, which pays event coins.</summary>
sealed class EventMode() : BattleMode(GamePlayMode.Event, "LevelEvent", "LoadingEvent")
{
    const int WavesOfWin = 10, SweetsOfCoin = 4, FestiveSky = 2;

    /// <summary>Coins for each wave, by level.</summary>
    static readonly int[] CoinsPerWave = [1, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 4, 4, 4, 4, 5, 5, 5, 5, 5];

    public override bool HasItems => EventProgress.IsComplete;
    public override string WayOut => "Event";
    public override int? Sky => FestiveSky;
    public override string Colours => "costume-festive";
    public override bool PaysGold => false;
    public override int Level => GameManager.levelScene;
    public override object[] Reported => [Level];
    public override (string, string)? Title => (Say("event_title"), Say("title_level_with_value", Level));

    public override void Furnish() => Templates.Create("MG/EventHud");
    public override void Load(GameManager battle) => battle.LoadEventLevel();
    public override void Preload(LevelManager waves) => waves.PreloadListed(lastIsBoss: true);
    public override void Show(LevelManager waves) => waves.ShowEventWave();

    public override void Announced(LevelManager waves)
    {
        base.Announced(waves);
        TrickOrTreat.Instance?.Expect(waves.countWave);
    }

    public override void Show(BattleResult result, int passed)
    {
        result.HideStars();
        result.ShowCurrency("icons/event-coin", "event_coins");
    }

    public override bool Won(GameManager battle)
    {
        int level = GameManager.levelScene, award = level > EventProgress.Passed ? EventProgress.AwardOf(level) : 0;
        EventProgress.Pass(level);
        return Pay(WavesOfWin * CoinsOf(level), award);
    }

    public override bool Lost(GameManager battle) => Pay(GameManager.PassedWaves * CoinsOf(GameManager.levelScene), 0);

    /// <summary>Players who give up keep the coins that they have earned.</summary>
    public override void BreakOff(GameManager battle) => Lost(battle);

    public override int AgainTakes => TimeEvent.status == 2 ? ItemManager.costEnergyCampaign : 0;

    /// <summary>Costs the same energy as on the event screen. Returns there if the event is over.</summary>
    public override void Replay()
    {
        if (TimeEvent.status != 2)
            WaitScene.LoadScene(WayOut);
        else if (ItemManager.TryPayEnergy(ItemManager.costEnergyCampaign))
            base.Replay();
        else
            PopupBonusEnergy.Show();
    }

    /// <summary>The coins of the last battle, by what they were paid for.</summary>
    static (int Waves, int Sweets, int Win) paid;

    static string Account => Say("event_from", Number(paid.Waves))
        + (paid.Sweets > 0 ? " · " + Say("event_from_sweets", Number(paid.Sweets), Number(paid.Sweets / SweetsOfCoin)) : "")
        + (paid.Win > 0 ? "\n" + Say("event_from_win", Number(paid.Win)) : "");

    public override string? Praise() => Account;

    public override string? Remark(int passed) => Account;

    /// <summary>
    /// Returns the coins for each wave. After winning all levels, every level pays as much as the last one. The sub-event adds one coin.
    /// </summary>
    public static int CoinsOf(int level) => CoinsPerWave[EventProgress.IsComplete ? ^1 : Math.Clamp(level, 1, EventProgress.Levels) - 1] + (ItemManager.GetSubEvent() == 1 ? 1 : 0);

    static bool Pay(int ofWaves, int ofWin)
    {
        paid = (ofWaves, UIGameplay.instance?.totalCandy ?? 0, ofWin);
        int coins = paid.Waves + paid.Sweets / SweetsOfCoin + paid.Win;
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
