/*
 * Runs the game client and its server in one process on a simulated clock and reports day by day
 * what a player gained and missed. Run starts the server, then for each day sets the clock, calls
 * Play, prints a row and saves, so that progress carries over in the saved values. Play advances
 * the game update by update, and PressNextButton reacts to whatever is on screen, leaving the
 * longer cases to VisitHome, VisitFestival and LeaveFinishedBattle. These share static lists and
 * counters that Play clears each day, while previousEvents outlives the day so that ended events
 * can be noticed.
 */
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
    const int MinutesPerDay = 30;
    const int FestivalMinutes = 15;
    const int UpdatesPerSecond = 60;
    /// <summary>
    /// At 60 updates per second this gives three turns of PressNextButton per simulated second.
    /// </summary>
    const int UpdatesBetweenPresses = 20;
    /// <summary>
    /// Counted in calls of VisitHome or VisitFestival, not in updates: 20 calls at 20 updates each
    /// are 400 updates, or almost seven simulated seconds.
    /// </summary>
    const int HomeWaitCount = 20;
    const int StartHour = 18;

    /// <summary>Crystals that the player saves for ships. Only what exceeds them is spent on rare pieces.</summary>
    const int SavedCrystals = 60;

    static readonly ScriptedInput input = new();
    static readonly List<string> announcements = [];
    static readonly List<string> won = [];
    static readonly List<string> missed = [];
    /// <summary>
    /// Holds strings as well as event entries. Add returns false for something already in the set,
    /// so each announcement is noted once a day.
    /// </summary>
    static readonly HashSet<object> seen = [];
    /// <summary>
    /// Keyed by the title key of the event. RememberEvents fills it at the end of a day, and
    /// NoteEndedEvents empties it on the first completed home visit of the next.
    /// </summary>
    static readonly Dictionary<string, (string Run, string Left)> previousEvents = [];
    /// <summary>
    /// Lowered before it is tested, so a value of 4 skips three turns and acts on the fourth. Zero
    /// or less skips nothing.
    /// </summary>
    static int pressesToSkip;
    /// <summary>
    /// Shared by the home screen and the festival screen. Both set it back to zero when their wait
    /// is over.
    /// </summary>
    static int waitCount;
    static int visits;
    static int battles;
    static int victories;
    /// <summary>
    /// Seconds of festival battles today. VisitFestival sets it to the largest double to close the
    /// festival for the rest of the day.
    /// </summary>
    static double festivalSeconds;
    /// <summary>
    /// True while the result on screen has already been added to the totals, because the same
    /// result can be seen on several turns.
    /// </summary>
    static bool isCounted;

    public static void Run(string[] args)
    {
        // The date is taken as UTC, so the time zone of the machine does not shift the simulated
        // days.
        DateTime first = DateTime.Parse(
            args.ElementAtOrDefault(0) ?? "2027-01-01",
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal
        );
        int days = int.Parse(args.ElementAtOrDefault(1) ?? "31", CultureInfo.InvariantCulture);
        int level = int.Parse(args.ElementAtOrDefault(2) ?? "40", CultureInfo.InvariantCulture);
        string skill = args.ElementAtOrDefault(3) ?? BotSkill.Careful.Name;
        // One temporary folder serves all days: it carries the player's progress from one to the
        // next and keeps the bench away from other saves.
        string folder = SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-month").FullName;
        // Port 0 lets the system choose a free port, which is read from server.Port later. The
        // high burst limit leaves room for simulated minutes that do not pass at the pace of real
        // ones.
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
        // The client reads the server's clock, so both sides agree on the day and on which events
        // are running.
        DeviceClock.SystemClock = () => clock.UtcNow;
        // Keeps the real writer, because the console is silenced during each day and the table
        // must still be printed.
        TextWriter output = Console.Out;
        output.WriteLine("| day | running events | announced by | won | missed |\n|---|---|---|---|---|");
        for (int day = 0; day < days; day++)
        {
            // Move takes a difference, so the time already reached is subtracted from the target.
            // With the default start, day 2 begins at 18:00 UTC on 3 January, however far the day
            // before ran.
            clock.Move(first.AddDays(day).AddHours(StartHour) - clock.UtcNow);
            Console.SetOut(TextWriter.Null);
            Console.SetError(TextWriter.Null);
            // The first day starts in a scene named after the level, such as Player40. Later days
            // pass null and go on from what was saved.
            Play(day == 0 ? "Player" + level : null, skill, "127.0.0.1:" + server.Port, clock);
            Console.SetOut(output);
            // Must follow Play, which still needs the entries of the day before, and must come
            // before the clock moves on, so that the progress texts describe today's runs.
            RememberEvents();
            output.WriteLine(
                $"| {first.AddDays(day):d MMM} | {string.Join(", ", EventListEntry.All.Where(static entry => entry.IsRunning() && entry.IsUnlocked && entry.RunId() != "").Select(static entry => $"{GetTitle(entry)} {entry.ProgressText()}"))} | {JoinWithCounts(announcements)} | {JoinWithCounts(won)}; {victories} of {battles} battles, level {ProtectedData.Get(SaveKeys.CampaignLevel)} | {JoinWithCounts(missed)} |"
            );
            output.Flush();
            World.Quit();
            SavedValues.Save();
        }
        // The server's folder lies inside the temporary one, so the server is shut down before the
        // folder is deleted.
        server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        Directory.Delete(folder, recursive: true);
    }

    static string GetTitle(EventListEntry entry) => LocalizationManager.Instance.GetText(entry.TitleKey);

    /// <summary>
    /// Groups keep the order of first appearance, so "a", "b", "a" becomes "2 × a, b". An empty
    /// list gives an empty string.
    /// </summary>
    static string JoinWithCounts(IEnumerable<string> words) =>
        string.Join(
            ", ",
            words
                .GroupBy(static word => word)
                .Select(static same => same.Count() > 1 ? $"{same.Count()} × {same.Key}" : same.Key)
        );

    /// <summary>
    /// Simulates one day's session. The per-day state is cleared first, and the server link is
    /// opened before the game begins.
    /// </summary>
    static void Play(string? scene, string skill, string address, ServerClock clock)
    {
        World.Reset();
        World.IsHeadless = true;
        Log.HasConsoleOutput = false;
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
        Input.Source = input;
        DateTime from = clock.UtcNow;
        // 30 minutes of 60 seconds at 60 updates make 108,000 passes.
        for (int frame = 0; frame < MinutesPerDay * 60 * UpdatesPerSecond; frame++)
        {
            // The server answers in real time while the game runs on simulated time. Waiting here
            // keeps a slow answer from using up the player's minutes, as these extra updates are
            // not counted in frame.
            while (ServerLink.HasPendingResponses)
            {
                Thread.Sleep(1);
                World.RunFrame();
            }
            World.RunFrame();
            // Looked up again on each pass, so a BotRun that appears during the day soon gets its
            // limit of one paid revive.
            if (GameObject.FindFirst<BotRun>() is { } run)
            {
                run.ShouldPayForRevives = true;
                run.MaxRevives = 1;
            }
            if (frame % UpdatesBetweenPresses == 0)
                PressNextButton();
            // Keep the server's clock in step with the simulated time.
            if (frame % (60 * UpdatesPerSecond) == 0)
                clock.Move(from.AddSeconds(frame / UpdatesPerSecond) - clock.UtcNow);
        }
    }

    /// <summary>
    /// Takes at most one action per turn. Popups are handled before the screens beneath them, and a
    /// reward popup before other popups. On the campaign map the highest open level is capped at
    /// the number of levels and lowered by one, since the buttons are counted from zero.
    /// </summary>
    static void PressNextButton()
    {
        if (--pressesToSkip > 0 || LoadingOverlay.IsLoadingScene)
            return;
        if (RewardPopup.HasInstance && RewardPopup.Instance.IsOpen)
        {
            // Leaves without setting a pause, so the popup is looked at again on the next turn
            // until the reveal is over.
            if (RewardPopup.Instance.RevealPanel.IsActiveSelf)
                return;
            // The seen test stands last, so a line is remembered only if its header is actually
            // shown. Line breaks are replaced because they would split the row of the table.
            if (RewardPopup.Instance is { Header.IsActiveSelf: true } shown && seen.Add(shown.HeaderLineText.Value))
                announcements.Add(
                    $"gift \"{shown.HeaderTitleText.Value} {shown.HeaderLineText.Value}\"".ReplaceLineEndings(" ")
                );
            RewardPopup.Instance.ClickClaim();
            pressesToSkip = 4;
        }
        else if (PopupManager.Instance.OpenPopups.FindLast(static popup => popup.IsShown) is { } top)
        {
            // The loadout popup leads into a battle, so it is confirmed. Hiding it like the others
            // would keep the player from ever starting.
            if (top is LoadoutPopup loadout)
                loadout.StartButton.Click();
            else
                PopupManager.Instance.HideTopPopup();
            pressesToSkip = 3;
        }
        else if (BattleManager.HasInstance)
            LeaveFinishedBattle();
        else if (Scenes.ActiveName == "Home")
            VisitHome();
        else if (GameObject.FindFirst<EventScreen>() is { } screen)
            VisitFestival(screen);
        else if (Scenes.ActiveName == "CampaignMap" && CampaignMap.Instance is { } map)
            Press(map.LevelButtons[Math.Min(map.HighestOpenLevel, map.LevelCount) - 1].Button);
    }

    /// <summary>
    /// A missing, disabled or inactive button is ignored and no pause is set, so the caller tries
    /// again on the next turn.
    /// </summary>
    static void Press(Button? button)
    {
        if (button is not { Interactable: true, GameObject.IsActive: true })
            return;
        button.Click();
        pressesToSkip = 6;
    }

    /// <summary>
    /// Called turn after turn while the home screen is open. Each call notes new announcements, but
    /// rewards are claimed and the screen is left only when the wait is over, which gives late
    /// announcements time to appear.
    /// </summary>
    static void VisitHome()
    {
        if (HomeScreen.Instance.Announcement is { IsShown: true } news && seen.Add(news.FeatureNameText!.Value))
            announcements.Add(
                $"home \"{news.FeatureNameText.Value}: {news.DescriptionText!.Value}\"".ReplaceLineEndings(" ")
            );
        // The button can carry other notes, so the text is compared with the localized word for
        // new before it counts as an announcement.
        if (
            HomeScreen.Instance.FindButton(HomeEntries.Events)
                is { GameObject.IsActive: true, NoteText.Value: { Length: > 0 } note }
            && note == LocalizationManager.Instance.GetText("home_new")
            && seen.Add(note)
        )
            announcements.Add("button \"New!\"");
        // The filter itself adds to seen. The red dot is tested first, so an entry whose dot
        // appears later in the day is still reported then.
        foreach (EventListEntry entry in EventListEntry.All.Where(static entry => entry.HasRedDot && seen.Add(entry)))
            announcements.Add($"red dot \"{GetTitle(entry)}\"");
        if (++waitCount < HomeWaitCount)
            return;
        waitCount = 0;
        // Compares with the day before only on the first completed visit, before today's claims.
        if (visits++ == 0)
            NoteEndedEvents();
        ClaimEventRewards();
        CareerBench.VisitHangar();
        pressesToSkip = 6;
        // Statuses after Running are let in too, so that prizes can still be collected;
        // VisitFestival starts levels only while the status is Running. If the festival is out, a
        // boss fight is tried after an odd number of battles, and its energy is paid only once the
        // other conditions hold. Otherwise the campaign follows.
        if (
            BigEvent.Status >= BigEventStatus.Running
            && festivalSeconds < FestivalMinutes * 60
            && HomeEntries.HighestOpenLevel >= 20
        )
        {
            ProgressStore.SetPlayerName("Mia");
            EventScreen.Enter();
        }
        else if (
            MiniEvents.FindRunning(MiniEvent.Bosses) != null
            && battles % 2 == 1
            && PlayerEnergy.TryPay(PlayerEnergy.CampaignCost)
        )
            BossRecord.Fight(
                Math.Max(1, HomeEntries.HighestOpenLevel / BossRecord.LevelsPerBoss - GameRandom.Range(0, 5)),
                1
            );
        else
            HomeScreen.Instance.ClickCampaign();
    }

    /// <summary>
    /// Notes the events that have ended since the previous day, and what the player had not achieved in them.
    /// </summary>
    static void NoteEndedEvents()
    {
        foreach (EventListEntry entry in EventListEntry.All)
        {
            // Remove takes the entry out whether or not the run has ended; RememberEvents stores
            // it again if it still runs tonight. A stored run "a" counts as over if the event now
            // gives "b" or an empty string.
            if (previousEvents.Remove(entry.TitleKey, out (string Run, string Left) last) && last.Run != GetRun(entry))
                missed.Add($"{GetTitle(entry)} is over: {last.Left}");
        }
    }

    /// <summary>
    /// An empty string means that the player has no run to take part in. The festival counts only
    /// while its status is exactly Running, so it is reported as over even if its prizes can still
    /// be collected.
    /// </summary>
    static string GetRun(EventListEntry entry) =>
        entry.IsRunning()
        && entry.IsUnlocked
        && !(entry.TitleKey == "event_title" && BigEvent.Status != BigEventStatus.Running)
            ? entry.RunId()
            : "";

    static void RememberEvents()
    {
        foreach (EventListEntry entry in EventListEntry.All.Where(static entry => GetRun(entry) != ""))
            previousEvents[entry.TitleKey] = (
                GetRun(entry),
                string.Join(
                    ", ",
                    new[] { entry.ProgressText(), DescribeUnreachedGoals(entry) }.Where(static words => words != "")
                )
            );
    }

    static string DescribeUnreachedGoals(EventListEntry entry) =>
        entry.TitleKey switch
        {
            "event_bosses" => DescribeUnboughtOffers(OfferTrack.Bosses),
            "event_stones" => "stones "
                + string.Join(
                    ' ',
                    Enumerable
                        .Range(1, StoneEvent.KindCount)
                        .Select(static kind =>
                            $"{StoneEvent.GetGatheredStones(kind)}/{StoneEvent.GetNeededStones(kind)}"
                        )
                ),
            "event_drones" => DescribeUnboughtOffers(OfferTrack.Drones),
            "event_title" => $"{EventCounters.GetCoins()} coins left, place {EventLeaderboard.Rank}",
            _ => "",
        };

    /// <summary>
    /// An offer that is unlocked and sold out appears in neither count.
    /// </summary>
    static string DescribeUnboughtOffers(OfferTrack all)
    {
        int[] offers = [.. Enumerable.Range(0, all.Offers.Count)];
        return $"offers never unlocked: {offers.Count(offer => !all.IsUnlocked(offer))}, unlocked but too expensive: {offers.Count(offer => all.IsUnlocked(offer) && !all.IsSoldOut(offer))}";
    }

    /// <summary>
    /// Claims quests, achievements, the battle pass and chests, which yield stones, tickets and crystals for the
    /// events.
    /// </summary>
    static void ClaimQuestRewards()
    {
        QuestManager quests = QuestManager.Instance;
        foreach (
            (DailyQuest quest, int done) in new[]
            {
                (DailyQuest.OpenQuests, 1),
                (DailyQuest.TakeFreeReward, 2),
                (DailyQuest.Upgrade, 2),
                (DailyQuest.PlayMinutes, MinutesPerDay),
            }
        )
        {
            // Credits activities that the bench does not play through. The whole amount is added,
            // not the difference, and a quest that has reached it is left alone.
            if (quests.Daily.GetProgress((int)quest) < done)
                quests.Daily.AddProgress((int)quest, done);
        }
        foreach (QuestBoard board in new[] { quests.Daily, quests.Weekly })
        {
            for (int quest = 0; quest < board.Table.Quests.Count; quest++)
                quests.Claim(board, quest);
            for (int stage = 0; stage < board.Table.ChestPrizes.Count; stage++)
                quests.ClaimChest(board, stage);
        }
        for (int row = 0; row < AchievementManager.Table.Achievements.Count; row++)
        {
            // An achievement can have several steps ready at once, so it is claimed until none is
            // left.
            while (AchievementManager.CanClaim(row))
                AchievementManager.ClaimNextStep(row);
        }
        for (int level = 1; level <= BattlePassManager.Levels.Count; level++)
            BattlePassManager.Claim(level, isPassReward: false);
        foreach (ChestType kind in Chests.Kinds)
        {
            // The condition does the work: it opens one chest per pass and ends when OpenOwned
            // returns null.
            while (Chests.OpenOwned(kind) != null) { }
        }
    }

    /// <summary>
    /// Quests come first, because they yield stones and crystals that the claims below can use.
    /// Claims that give nothing return null, which NoteRewards accepts.
    /// </summary>
    static void ClaimEventRewards()
    {
        ClaimQuestRewards();
        for (int kind = 1; kind <= StoneEvent.KindCount; kind++)
            NoteRewards("stones", StoneEvent.Claim(kind));
        for (int goal = 0; goal < MilestoneTable.All.EnergyMilestones.Count; goal++)
            NoteRewards("energy", MilestoneRewards.ClaimEnergyRewards(goal));
        foreach (SpendingGoals goals in new[] { SpendingGoals.Anniversary, SpendingGoals.CrystalWeek })
        {
            for (int goal = 0; goal < goals.Goals.Count; goal++)
                NoteRewards("goals", goals.Claim(goal));
        }
        if (MiniEvents.FindRunning(MiniEvent.Bosses) != null)
        {
            for (int offer = 0; offer < OfferTrack.Bosses.Offers.Count; offer++)
            {
                // The price is added to the reserve before comparing, so a purchase leaves more
                // than 60 crystals. At a price of 20 the player needs at least 81. Buy is not
                // called if the reserve would be touched.
                while (
                    ProtectedData.Get(SaveKeys.Crystals) > SavedCrystals + OfferTrack.Bosses.GetPrice(offer).Crystals
                    && OfferTrack.Bosses.Buy(offer) is { } piece
                )
                    NoteRewards("boss hunt", piece);
            }
            MiniEventShop.Bosses.Buy(0, static found => NoteRewards("boss hunt's shop", found));
        }
        if (MiniEvents.FindRunning(MiniEvent.Stones) != null)
            MiniEventShop.Stones.Buy(0, static found => NoteRewards("stones' shop", found));
        while (WeeklyHunt.Claim() is { } hunted)
            NoteRewards("hunt", hunted);
        if (GiftBoxes.IsRunning)
        {
            while (GiftBoxes.OpenBox() is { } box)
                NoteRewards("gift box", box);
        }
    }

    /// <summary>
    /// A null list adds nothing. An amount above one is put in brackets, and JoinWithCounts later
    /// merges equal lines, so two gifts of three read "2 × gift box: NAME (3)".
    /// </summary>
    static void NoteRewards(string where, RewardList? rewards)
    {
        foreach (RewardEntry entry in rewards?.Entries ?? [])
            won.Add(
                $"{where}: {(entry.IsPiece ? "piece of " : "")}{ItemInfo.Of(entry.Id).Name}{(entry.Amount > 1 ? $" ({entry.Amount})" : "")}"
            );
    }

    /// <summary>
    /// On the twentieth call it collects and spends everything on offer, then either starts a level
    /// or goes home for the day.
    /// </summary>
    static void VisitFestival(EventScreen screen)
    {
        if (++waitCount < HomeWaitCount)
            return;
        waitCount = 0;
        pressesToSkip = 6;
        FreeEventCoins.Claim(static () => { });
        // The choice between ten turns and one is made anew on each pass, so the coins go in tens
        // first and the rest singly, until a turn can no longer be played.
        while (
            EventPrizeBoard.PayAndPlayTurns(isTen: EventCounters.GetCoins() >= EventPrizeBoard.CoinsForTenTurns)
                is { } run
        )
            NoteRewards("festival's board", run.Rewards);
        for (int stage = 0; stage < EventPrizeBoard.Stages.Length; stage++)
            NoteRewards("festival's board", EventPrizeBoard.ClaimStage(stage));
        foreach (EventExchange.Offer row in EventExchange.Offers)
        {
            while (EventExchange.Buy(row) is { } bought)
                NoteRewards("festival's exchange", bought);
        }
        if (EventLeaderboard.Award == AwardState.Unclaimed)
            EventRankAward.Claim(static award => NoteRewards("festival's award", award));
        if (
            BigEvent.Status == BigEventStatus.Running
            && festivalSeconds < FestivalMinutes * 60
            && PlayerEnergy.GetAmount() >= PlayerEnergy.CampaignCost
        )
            screen.StartNextLevel();
        else
        {
            // Makes the time test in VisitHome fail until the next day. Otherwise the player would
            // go back and forth between the two screens.
            festivalSeconds = double.MaxValue;
            screen.ClickHome();
        }
    }

    static void LeaveFinishedBattle()
    {
        BattleScreen? screen = BattleScreen.Instance;
        // Without a result that can be left, the flag is cleared, so the next finished battle is
        // counted again.
        if (BattleManager.Instance.Outcome == BattleOutcome.None || screen is not { IsResultLocked: false })
        {
            isCounted = false;
            return;
        }
        if (!isCounted)
        {
            isCounted = true;
            battles++;
            victories += BattleManager.Instance.Outcome == BattleOutcome.Won ? 1 : 0;
            if (BattleManager.Instance.Mode is EventMode)
            {
                // Added after the battle, so a level begun just before the limit may run past the
                // fifteen minutes.
                festivalSeconds += BattleManager.Instance.SecondsPlayed;
                won.Add(
                    $"festival level {CurrentBattle.Level} {(BattleManager.Instance.Outcome == BattleOutcome.Won ? "won" : "lost")}: {BattleEarnings.Gold} coins"
                );
            }
        }
        Press(
            BattleManager.Instance.Outcome == BattleOutcome.Won
                ? screen.ResultButtons.VictoryHome
                : screen.ResultButtons.DefeatHome
        );
    }
}
