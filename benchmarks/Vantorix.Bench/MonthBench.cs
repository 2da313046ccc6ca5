using System.Globalization;
using Vantorix.Game;
using Vantorix.Server;

/// <summary>
/// Simulates a month of events for a player with half an hour a day: ./bench month [FIRST DAY] [DAYS] [LEVEL] [SKILL]
/// The player goes through the real screens, claims what is available, and plays the festival for half of the time
/// while it is on, otherwise the campaign. Prints a row per day: the running events, what announced them, what was won,
/// and what was missed when an event ended.
/// </summary>
static class MonthBench
{
    const int MinutesADay = 30;
    const int FestivalMinutes = 15;
    const int Frames = 60;
    const int LookEvery = 20;
    const int HomeWaitCount = 20;
    const int StartHour = 18;

    /// <summary>Crystals that the player saves for ships. Only what exceeds them is spent on rare pieces.</summary>
    const int CrystalsKept = 60;

    static readonly ScriptedInput hand = new();
    static readonly List<string> announcements = [];
    static readonly List<string> won = [];
    static readonly List<string> missed = [];
    static readonly HashSet<object> seen = [];
    static readonly Dictionary<string, (string Run, string Left)> previousEvents = [];
    static int pressesToSkip;
    static int waitCount;
    static int visits;
    static int battles;
    static int victories;
    static double festivalSeconds;
    static bool isCounted;

    public static void Run(string[] words)
    {
        DateTime first = DateTime.Parse(
            words.ElementAtOrDefault(0) ?? "2027-01-01",
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal
        );
        int days = int.Parse(words.ElementAtOrDefault(1) ?? "31", CultureInfo.InvariantCulture);
        int level = int.Parse(words.ElementAtOrDefault(2) ?? "40", CultureInfo.InvariantCulture);
        string skill = words.ElementAtOrDefault(3) ?? BotSkill.Careful.Name;
        string folder = Prefs.Folder = Directory.CreateTempSubdirectory("vantorix-month").FullName;
        GameServer server = GameServer
            .Start(
                new ServerOptions
                {
                    Port = 0,
                    Folder = Path.Combine(folder, "server"),
                    KeepsRunning = true,
                    Limits = new Limits(burst: 1_000_000),
                }
            )
            .GetAwaiter()
            .GetResult();
        ServerClock clock = server.Get<ServerClock>();
        DeviceClock.SystemClock = () => clock.UtcNow;
        TextWriter output = Console.Out;
        output.WriteLine("| day | running events | announced by | won | missed |\n|---|---|---|---|---|");
        for (int day = 0; day < days; day++)
        {
            clock.Move(first.AddDays(day).AddHours(StartHour) - clock.UtcNow);
            Console.SetOut(TextWriter.Null);
            Console.SetError(TextWriter.Null);
            Play(day == 0 ? "Player" + level : null, skill, "127.0.0.1:" + server.Port, clock);
            Console.SetOut(output);
            RememberEvents();
            output.WriteLine(
                $"| {first.AddDays(day):d MMM} | {string.Join(", ", EventListEntry.All.Where(static way => way.IsRunning() && way.IsOpen && way.RunId() != "").Select(static way => $"{Name(way)} {way.Standing()}"))} | {Joined(announcements)} | {Joined(won)}; {victories} of {battles} battles, level {DecodeData.Get(SaveKeys.LEVEL)} | {Joined(missed)} |"
            );
            output.Flush();
            World.Quit();
            Prefs.Save();
        }
        server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        Directory.Delete(folder, recursive: true);
    }

    static string Name(EventListEntry way) => LocalizationManager.Instance.GetLocalizedValue(way.Title);

    static string Joined(IEnumerable<string> words) =>
        string.Join(
            ", ",
            words
                .GroupBy(static word => word)
                .Select(static same => same.Count() > 1 ? $"{same.Count()} × {same.Key}" : same.Key)
        );

    static void Play(string? scene, string skill, string address, ServerClock clock)
    {
        World.Reset();
        World.Headless = true;
        Log.ToConsole = false;
        announcements.Clear();
        won.Clear();
        missed.Clear();
        seen.Clear();
        visits = 0;
        battles = 0;
        victories = 0;
        festivalSeconds = 0;
        isCounted = false;
        ServerLink.Open(address);
        GameStart.Begin(scene, new Dictionary<string, string> { ["bot"] = skill });
        Input.Backend = hand;
        DateTime from = clock.UtcNow;
        for (int frame = 0; frame < MinutesADay * 60 * Frames; frame++)
        {
            while (ServerLink.HasPendingResponses)
            {
                Thread.Sleep(1);
                World.Tick();
            }
            World.Tick();
            if (GameObject.FindFirst<BotRun>() is { } run)
            {
                run.paysForRevives = true;
                run.maxRevives = 1;
            }
            if (frame % LookEvery == 0)
                PressNextButton();
            // Keep the server's clock in step with the simulated time.
            if (frame % (60 * Frames) == 0)
                clock.Move(from.AddSeconds(frame / Frames) - clock.UtcNow);
        }
    }

    static void PressNextButton()
    {
        if (--pressesToSkip > 0 || WaitScene.isLoading)
            return;
        if (UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen)
        {
            if (UIRewardAll.instance.uiReward.ActiveSelf)
                return;
            if (UIRewardAll.instance is { topSub.ActiveSelf: true } shown && seen.Add(shown.txtTimeSub.Value))
                announcements.Add(
                    $"gift \"{shown.txtTitleSub.Value} {shown.txtTimeSub.Value}\"".ReplaceLineEndings(" ")
                );
            UIRewardAll.instance.ClickClaim();
            pressesToSkip = 4;
        }
        else if (PopupManager.Instance.popupStacks.FindLast(static popup => popup.IsShowed) is { } top)
        {
            if (top is UILoadout loadout)
                loadout.btnStart.Click();
            else
                PopupManager.Instance.SequenceHidePopup();
            pressesToSkip = 3;
        }
        else if (GameManager.hasInstance)
            Fight();
        else if (Scenes.Active == "Home")
            LookAround();
        else if (GameObject.FindFirst<EventScreen>() is { } screen)
            VisitFestival(screen);
        else if (Scenes.Active == "ChoseLevel" && UIChooseLevel.instance is { } map)
            Press(map.listLevel[Math.Min(map.passlevel, map.maxLevel) - 1].btnLevel);
    }

    static void Press(Button? button)
    {
        if (button is not { Interactable: true, GameObject.Active: true })
            return;
        button.Click();
        pressesToSkip = 6;
    }

    static void LookAround()
    {
        if (HomeController.Instance.uiHomeBtn is { IsShown: true } news && seen.Add(news.txtFeature!.Value))
            announcements.Add($"home \"{news.txtFeature.Value}: {news.txtAbout!.Value}\"".ReplaceLineEndings(" "));
        if (
            HomeController.Instance.ButtonOf(HomeEntries.Events)
                is { GameObject.Active: true, note.Value: { Length: > 0 } note }
            && note == LocalizationManager.Instance.GetLocalizedValue("home_new")
            && seen.Add(note)
        )
            announcements.Add("button \"New!\"");
        foreach (EventListEntry way in EventListEntry.All.Where(static way => way.HasRedDot && seen.Add(way)))
            announcements.Add($"red dot \"{Name(way)}\"");
        if (++waitCount < HomeWaitCount)
            return;
        waitCount = 0;
        if (visits++ == 0)
            NoteEndedEvents();
        ClaimEventRewards();
        CareerBench.VisitHangar();
        pressesToSkip = 6;
        if (TimeEvent.status >= TimeEvent.Running && festivalSeconds < FestivalMinutes * 60 && HomeEntries.Level >= 20)
        {
            SyncDataUtil.SetNameUser("Mia");
            EventScreen.Enter();
        }
        else if (
            MiniEvents.Find(MiniEvent.BOSS_HUNTER) != null
            && battles % 2 == 1
            && ItemManager.TryPayEnergy(ItemManager.costEnergyCampaign)
        )
            BossRecord.Fight(Math.Max(1, HomeEntries.Level / BossRecord.LevelsPerBoss - Rng.Range(0, 5)), 1);
        else
            HomeController.Instance.ClickSingleplayer();
    }

    /// <summary>
    /// Notes the events that have ended since the previous day, and what the player had not achieved in them.
    /// </summary>
    static void NoteEndedEvents()
    {
        foreach (EventListEntry way in EventListEntry.All)
        {
            if (previousEvents.Remove(way.Title, out (string Run, string Left) last) && last.Run != RunOf(way))
                missed.Add($"{Name(way)} is over: {last.Left}");
        }
    }

    static string RunOf(EventListEntry way) =>
        way.IsRunning() && way.IsOpen && !(way.Title == "event_title" && TimeEvent.status != TimeEvent.Running)
            ? way.RunId()
            : "";

    static void RememberEvents()
    {
        foreach (EventListEntry way in EventListEntry.All.Where(static way => RunOf(way) != ""))
            previousEvents[way.Title] = (
                RunOf(way),
                string.Join(", ", new[] { way.Standing(), UnreachedGoals(way) }.Where(static words => words != ""))
            );
    }

    static string UnreachedGoals(EventListEntry way) =>
        way.Title switch
        {
            "event_bosses" => UnboughtOffers(MiniExchange.Bosses),
            "event_stones" => "stones "
                + string.Join(
                    ' ',
                    Enumerable
                        .Range(1, StoneEvent.Kinds)
                        .Select(static kind => $"{StoneEvent.Gathered(kind)}/{StoneEvent.TargetOf(kind)}")
                ),
            "event_drones" => UnboughtOffers(MiniExchange.Drones),
            "event_title" => $"{ItemManager.GetEventCoin()} coins left, place {EventBoard.Rank}",
            _ => "",
        };

    static string UnboughtOffers(MiniExchange all)
    {
        int[] offers = [.. Enumerable.Range(0, all.Offers.Count)];
        return $"offers never unlocked: {offers.Count(offer => !all.IsOpen(offer))}, unlocked but too expensive: {offers.Count(offer => all.IsOpen(offer) && !all.IsUsedUp(offer))}";
    }

    /// <summary>
    /// Claims quests, achievements, the battle pass and chests, which yield stones, tickets and crystals for the
    /// events.
    /// </summary>
    static void TakeQuests()
    {
        NewQuestManager quests = NewQuestManager.instance;
        foreach (
            (int quest, int done) in new[]
            {
                (NewQuestManager.OpenQuests, 1),
                (NewQuestManager.WatchVideo, 2),
                (NewQuestManager.Upgrade, 2),
                (NewQuestManager.PlayMinutes, MinutesADay),
            }
        )
        {
            if (quests.Daily.GetProgress(quest) < done)
                quests.Daily.AddProgress(quest, done);
        }
        foreach (QuestBoard board in new[] { quests.Daily, quests.Weekly })
        {
            for (int quest = 0; quest < board.Table.listQuest.Count; quest++)
                quests.Claim(board, quest);
            for (int stage = 0; stage < board.Table.rewardStage.Count; stage++)
                quests.Open(board, stage);
        }
        for (int row = 0; row < AchievementManager.Table.list.Count; row++)
        {
            while (AchievementManager.CanClaim(row))
                AchievementManager.Claim(row);
        }
        for (int level = 0; level < BattlePassManager.Levels.Count; level++)
            BattlePassManager.Claim(level, isPaid: false);
        foreach (TypeChest kind in Chests.Kinds)
        {
            while (Chests.OpenOwned(kind) != null) { }
        }
    }

    static void ClaimEventRewards()
    {
        TakeQuests();
        for (int kind = 1; kind <= StoneEvent.Kinds; kind++)
            Win("stones", StoneEvent.Claim(kind));
        for (int goal = 0; goal < MilestoneTable.All.energy.Count; goal++)
            Win("energy", NewbieEventManager.ClaimConsumeEnergyQuest(goal));
        foreach (SpendingGoals goals in new[] { SpendingGoals.Anniversary, SpendingGoals.Crystals })
        {
            for (int goal = 0; goal < goals.Goals.Count; goal++)
                Win("goals", goals.Claim(goal));
        }
        if (MiniEvents.Find(MiniEvent.BOSS_HUNTER) != null)
        {
            for (int offer = 0; offer < MiniExchange.Bosses.Offers.Count; offer++)
            {
                while (
                    DecodeData.Get(SaveKeys.CRYSTAl) > CrystalsKept + MiniExchange.Bosses.PriceOf(offer).Crystals
                    && MiniExchange.Bosses.Buy(offer) is { } piece
                )
                    Win("boss hunt", piece);
            }
            EventShop.Bosses.Buy(0, static found => Win("boss hunt's shop", found));
        }
        if (MiniEvents.Find(MiniEvent.INFINITY_STONE) != null)
            EventShop.Stones.Buy(0, static found => Win("stones' shop", found));
        while (WeeklyQuestManager.Claim() is { } hunted)
            Win("hunt", hunted);
        if (GiftBoxes.IsRunning)
        {
            while (GiftBoxes.OpenBox() is { } box)
                Win("gift box", box);
        }
    }

    static void Win(string where, RewardList? rewards)
    {
        for (int i = 0; i < (rewards?.Ids.Count ?? 0); i++)
            won.Add(
                $"{where}: {(rewards!.Pieces.Contains(i) ? "piece of " : "")}{ItemInfo.Of((TypeRewardAll)rewards.Ids[i]).Name}{(rewards.Amounts[i] > 1 ? $" ({rewards.Amounts[i]})" : "")}"
            );
    }

    static void VisitFestival(EventScreen screen)
    {
        if (++waitCount < HomeWaitCount)
            return;
        waitCount = 0;
        pressesToSkip = 6;
        FreeEventCoins.Claim(static () => { });
        while (EventMatrix.Run(isTen: ItemManager.GetEventCoin() >= EventMatrix.CostOfTen) is { } run)
            Win("festival's board", run.Rewards);
        for (int stage = 0; stage < EventMatrix.Stages.Length; stage++)
            Win("festival's board", EventMatrix.Collect(stage));
        foreach (EventExchange.Offer row in EventExchange.Offers)
        {
            while (EventExchange.Buy(row) is { } bought)
                Win("festival's exchange", bought);
        }
        if (EventBoard.Award == AwardState.Waits)
            EventAward.Claim(static award => Win("festival's award", award));
        if (
            TimeEvent.status == TimeEvent.Running
            && festivalSeconds < FestivalMinutes * 60
            && ItemManager.GetPVPEnergy() >= ItemManager.costEnergyCampaign
        )
            screen.StartEventGame();
        else
        {
            festivalSeconds = double.MaxValue;
            screen.ClickHome();
        }
    }

    static void Fight()
    {
        UIGameplay? screen = UIGameplay.instance;
        if (GameManager.Instance.Outcome == BattleOutcome.None || screen is not { isResultLocked: false })
        {
            isCounted = false;
            return;
        }
        if (!isCounted)
        {
            isCounted = true;
            battles++;
            victories += GameManager.Instance.Outcome == BattleOutcome.Won ? 1 : 0;
            if (GameManager.Instance.isEvent)
            {
                festivalSeconds += GameManager.Instance.timebonus;
                won.Add(
                    $"festival level {GameManager.levelScene} {(GameManager.Instance.Outcome == BattleOutcome.Won ? "won" : "lost")}: {GameManager.goldMake} coins"
                );
            }
        }
        Press(
            GameManager.Instance.Outcome == BattleOutcome.Won
                ? screen.btnHomeWin ?? screen.btnHome
                : screen.btnHomeLose ?? screen.btnHome
        );
    }
}
