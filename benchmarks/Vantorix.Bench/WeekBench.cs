/*
 * Plays several simulated days in a row by pressing the buttons of the game's own screens while a
 * bot flies the battles. Run restarts the world for each day but keeps one folder of saved values,
 * so that progress carries over. Within a day it runs frame after frame and calls PressNextButton
 * at intervals, which closes popups first and otherwise acts on the current screen through
 * LeaveFinishedBattle, VisitHome or the map. These methods share static counters: Run clears the
 * day's results, while pressesToSkip and waitCount carry on.
 */
using System.Globalization;
using Vantorix.Game;

/// <summary>
/// Simulates a new player's first days, 35 minutes each, through the real screens: ./bench week [SKILL] [DAYS] The
/// player flies the next level, continues after a victory, tries again after a defeat, and goes home to upgrade ships
/// after three defeats in a row. Prints the results of each day and every popup that opened uninvited.
/// </summary>
static class WeekBench
{
    const int MinutesPerDay = 35;
    const int UpdatesPerSecond = 60;
    const int UpdatesBetweenPresses = 20;
    const int LossesBeforeHome = 3;

    /// <summary>For this many seconds after shopping in the hangar, a popup counts as a response to it.</summary>
    const float ResponseSeconds = 6;
    /// <summary>
    /// Counted in calls of VisitHome. At three calls a second, 24 take about 8 seconds if no popup
    /// interrupts.
    /// </summary>
    const int HomeWaitCount = 24;

    static readonly DateTime FirstDay = new(2031, 3, 3, 18, 0, 0, DateTimeKind.Utc);

    /// <summary>Popups that the player opens deliberately.</summary>
    static readonly HashSet<Type> ExpectedPopups = [typeof(LoadoutPopup), typeof(LoadingOverlay)];

    static readonly ScriptedInput input = new();
    static readonly List<string> uninvitedPopups = [];
    /// <summary>
    /// Popups that were already noted, so that one that stays open for several presses is counted
    /// once.
    /// </summary>
    static readonly HashSet<object> seen = [];
    static int won;
    static int lost;
    static int reviveOffers;
    static int lossesInARow;
    /// <summary>
    /// Counts calls of PressNextButton, not frames, and gives the screen time to react to a press.
    /// </summary>
    static int pressesToSkip;
    static int waitCount;
    static bool isResultSeen;
    static bool isReviveOfferSeen;
    static double shoppedAt;

    public static void Run(string[] args)
    {
        BotSkill skill = BotSkill.FindByName(args.ElementAtOrDefault(0) ?? BotSkill.Mediocre.Name);
        int days = int.Parse(args.ElementAtOrDefault(1) ?? "8", CultureInfo.InvariantCulture);
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-week").FullName;
        TextWriter output = Console.Out;
        output.WriteLine(
            $"{skill.Name} player, {MinutesPerDay} minutes a day\nday  level  won  lost  \"Fly on?\"  uninvited popups"
        );
        for (int day = 0; day < days; day++)
        {
            Console.SetOut(TextWriter.Null);
            Console.SetError(TextWriter.Null);
            World.Reset();
            double dayStart = Time.UnscaledNow;
            // The game's date follows simulated time, not the speed of this program: 600 seconds
            // into the third day it is 18:10 on 5 March.
            DeviceClock.SystemClock = () => FirstDay.AddDays(day).AddSeconds(Time.UnscaledNow - dayStart);
            World.IsHeadless = true;
            Log.HasConsoleOutput = false;
            GameRandom.Seed(day + 1);
            GameStart.Begin(null, new Dictionary<string, string> { ["bot"] = skill.Name });
            Input.Source = input;
            (won, lost, reviveOffers, lossesInARow, shoppedAt) = (0, 0, 0, 0, -ResponseSeconds);
            uninvitedPopups.Clear();
            seen.Clear();
            for (int frame = 0; frame < MinutesPerDay * 60 * UpdatesPerSecond; frame++)
            {
                World.RunFrame();
                // Looked up after each frame, because a run exists only at times and a later
                // battle may bring another one.
                if (GameObject.FindFirst<BotRun>() is { } run)
                    run.ShouldPayForRevives = true;
                if (frame % UpdatesBetweenPresses == 0)
                    PressNextButton();
            }
            Console.SetOut(output);
            World.Quit();
            // Saved after the world has quit, so that changes made while quitting are included
            // before the next day begins.
            SavedValues.Save();
            output.WriteLine(
                string.Create(
                    CultureInfo.InvariantCulture,
                    $"{day + 1, 3} {ProtectedData.Get(SaveKeys.CampaignLevel), 6} {won, 4} {lost, 5} {reviveOffers, 10} {uninvitedPopups.Count, 8}  {string.Join(", ", uninvitedPopups.GroupBy(static name => name).Select(static same => $"{same.Key} {same.Count()}"))}"
                )
            );
        }
    }

    /// <summary>Called three times a second. Presses one button at most.</summary>
    static void PressNextButton()
    {
        // Counts down before comparing, so a value of 4 skips three calls and acts on the fourth,
        // 80 updates after the press. The countdown goes on while a scene is loading.
        if (--pressesToSkip > 0 || LoadingOverlay.IsLoadingScene)
            return;
        if (RewardPopup.HasInstance && RewardPopup.Instance.IsOpen)
        {
            // The reveal closes by itself.
            if (RewardPopup.Instance.RevealPanel.IsActiveSelf)
                return;
            NoteUninvitedPopup("reward", RewardPopup.Instance);
            RewardPopup.Instance.ClickClaim();
            // The same instance can show the next reward too. Forgetting it here lets that one be
            // counted again.
            seen.Remove(RewardPopup.Instance);
            pressesToSkip = 4;
            return;
        }
        // Takes the last popup in the list that is shown. The loadout popup is the way into a
        // battle, so it is confirmed; others are noted and closed.
        if (PopupManager.Instance.OpenPopups.FindLast(static popup => popup.IsShown) is { } top)
        {
            if (top is LoadoutPopup loadout)
            {
                loadout.StartButton.Click();
            }
            else
            {
                NoteUninvitedPopup(top.GetType().Name, top);
                PopupManager.Instance.HideTopPopup();
            }
            pressesToSkip = 3;
            return;
        }
        // A battle takes precedence over the scene's name. On the map, the level is capped at the
        // number of levels and reduced by one to get an index, so a player who has finished them
        // all presses the last one.
        if (BattleManager.HasInstance)
            LeaveFinishedBattle();
        else if (Scenes.ActiveName == "Home")
            VisitHome();
        else if (Scenes.ActiveName == "CampaignMap" && CampaignMap.Instance is { } map)
            Press(map.LevelButtons[Math.Min(map.HighestOpenLevel, map.LevelCount) - 1].Button);
    }

    static void NoteUninvitedPopup(string name, object what)
    {
        // The order matters: a popup is remembered only if it passes the other checks. Each day
        // starts with shoppedAt at -6, so that popups count as soon as the time is above zero.
        if (
            Time.UnscaledNow - shoppedAt > ResponseSeconds
            && !ExpectedPopups.Contains(what.GetType())
            && seen.Add(what)
        )
            uninvitedPopups.Add(name);
    }

    static void Press(Button? button)
    {
        // A button that is missing, disabled or hidden is not an error. No pause is set, so the
        // next call tries again.
        if (button is not { Interactable: true, GameObject.IsActive: true })
            return;
        button.Click();
        pressesToSkip = 6;
    }

    /// <summary>Waits a few seconds before doing anything, so that popups have time to open by themselves.</summary>
    static void VisitHome()
    {
        if (++waitCount < HomeWaitCount)
            return;
        waitCount = 0;
        CareerBench.VisitHangar();
        // Going home ends the losing streak, so it takes three new defeats before the player
        // returns.
        lossesInARow = 0;
        shoppedAt = Time.UnscaledNow;
        HomeScreen.Instance.ClickCampaign();
        pressesToSkip = 6;
    }

    static void LeaveFinishedBattle()
    {
        BattleScreen? screen = BattleScreen.Instance;
        // The tutorial waits for the player to steer for the first time, so a key is pressed here
        // for him.
        if (GameContext.Instance.IsTutorial && BattleTutorial.Instance is { IsWaitingForFirstSteering: true })
            input.PressKey(Key.Left);
        bool isQuestion = screen is { ReviveDialog.IsOpen: true };
        // Counts an offer only when the dialog has just opened, because it may stay open over
        // several calls.
        reviveOffers += isQuestion && !isReviveOfferSeen ? 1 : 0;
        isReviveOfferSeen = isQuestion;
        // Also makes sure that the screen exists, which the uses of it below rely on.
        bool isOver = BattleManager.Instance.Outcome != BattleOutcome.None && screen is { IsResultLocked: false };
        if (!isOver)
        {
            // Reset while a battle is still going on, so that its result will be counted once.
            isResultSeen = false;
            return;
        }
        // While this panel is there, the method returns before the result is counted.
        if (GameObject.FindFirst<TutorialEndPanel>() is { } first)
        {
            first.Call("ClickNext", null);
            pressesToSkip = 6;
            return;
        }
        bool isWon = BattleManager.Instance.Outcome == BattleOutcome.Won;
        if (!isResultSeen)
        {
            (won, lost) = isWon ? (won + 1, lost) : (won, lost + 1);
            lossesInARow = isWon ? 0 : lossesInARow + 1;
        }
        isResultSeen = true;
        // The defeat has already been counted, so the remainder is 0 at the third, sixth and so
        // on, and not at the first.
        Press(
            isWon ? screen!.ResultButtons.NextLevel
            : lossesInARow % LossesBeforeHome == 0 ? screen!.ResultButtons.DefeatHome
            : screen!.ResultButtons.DefeatReplay
        );
    }
}
