/*
 * Walks through each mode by its screens, as a player would, and writes down what they show. The
 * test looks up a Journey by name, prepares a rich player in Begin, opens the mode and calls Play
 * for each battle, with a change of day before the last one. Play goes from screen to screen until
 * a battle begins, using PrepareBattle at the loadout, and then lets EndBattle decide the result.
 * The ScreenJournal gathers the lines, which are compared with the record at the end together with
 * the changed quests. Since the lines are compared as a whole, another order of clicks, seeds or
 * waiting times changes the record.
 */
namespace Vantorix.Tests;

/// <summary>
/// Plays each mode until all its levels are won, and some battles more. What the player reads, pays and gets on the way
/// is compared with a record.
/// </summary>
[Trait("Category", "Recorded")]
public sealed class RecordedModeTests : GameTest
{
    public const string Folder = "modes";

    const int PlayerLevel = 178;

    /// <summary>Enough for all battles of a mode.</summary>
    const int Energy = 1000;

    const int BoosterCount = 100;

    /// <summary>The first of so many battles is lost.</summary>
    const int BattlesPerDefeat = 6;

    /// <summary>
    /// Battles 3, 6, 9 and so on try the harder setting.
    /// </summary>
    const int BattlesPerHigherDifficulty = 3;

    /// <param name="Choose">Chooses a battle where the key that continues does not do so.</param>
    sealed record Journey(string Name, int BattleCount, Action Open, Action<int>? Choose = null);

    /// <summary>
    /// The name is the key of the record as well as the argument of the test, so it has to be
    /// unique. A journey without Choose relies on the continue key alone. Missions pass through 30
    /// cards in turn: Play hands over the battle counted from 0, so battle 31 starts again with the
    /// first card.
    /// </summary>
    static readonly Journey[] Journeys =
    [
        new("Campaign", 7, static () => Scenes.Load("CampaignMap")),
        new("Bosses", 7, static () => OpenMap(static map => map.ClickBoss())),
        new("Endless", 31, static () => OpenMap(static map => map.ClickEndless())),
        new(
            "Planets",
            65,
            HomeEntries.Planets.Open,
            static _ => GameObject.FindAll<PlanetRow>().LastOrDefault()?.NextLevelButton.Click()
        ),
        new(
            "Missions",
            110,
            HomeEntries.ShipMissions.Open,
            static battle => GameObject.FindAll<MissionCard>().ElementAtOrDefault(battle % 30)?.Button.Click()
        ),
        new("Small bosses", 27, HomeEntries.SmallBosses.Open),
        new("Guardian", 15, HomeEntries.Guardian.Open),
        new("Hell", 15, HomeEntries.Hell.Open),
        new("Event", 27, OpenEvent),
        new("Challenge", 45, HomeEntries.Challenge.Open, static _ => PayForChallenge()),
    ];

    /// <summary>
    /// The map can only be searched once its scene is there, hence the second of running before the
    /// page is opened.
    /// </summary>
    static void OpenMap(Action<CampaignMap> openPage)
    {
        Scenes.Load("CampaignMap");
        TestServer.RunSteadily(1);
        openPage(GameObject.FindFirst<CampaignMap>()!);
    }

    /// <summary>
    /// The event has to be stored before its scene loads. It starts at the noon of the record and
    /// lasts nine days, which leaves room for the days that StartNextDay skips.
    /// </summary>
    static void OpenEvent()
    {
        const int Days = 9;
        BigEvent.StoreInfo(
            new()
            {
                Id = 1,
                IsEnabled = true,
                StartTime = new DateTimeOffset(Record.Noon).ToUnixTimeMilliseconds(),
                EndTime = new DateTimeOffset(Record.Noon.AddDays(Days)).ToUnixTimeMilliseconds(),
            }
        );
        Scenes.Load("Event");
    }

    /// <summary>
    /// Presses start if the loadout is open, otherwise the first challenge card that can be
    /// clicked. Nothing happens if there is none.
    /// </summary>
    static void PayForChallenge()
    {
        Button? play = LoadoutPopup.HasInstance
            ? LoadoutPopup.Instance.StartButton
            : GameObject
                .FindAll<DailyChallengeCardView>()
                .Select(static card => card.PlayButton)
                .FirstOrDefault(static button => button.CanBeClicked(0));
        play?.Click();
    }

    static void StartNextDay(Journey journey)
    {
        // The date is worked out before the clock is replaced. Inside the lambda, the new clock
        // would call itself without end.
        DateTime tomorrow = DeviceClock.SystemClock().AddDays(1);
        DeviceClock.SystemClock = () => tomorrow;
        Scenes.Load("Home");
        TestServer.RunSteadily(2);
        // Popups of the home screen would otherwise be in the way when the journey opens its mode
        // again.
        PopupManager.Instance.HideAllPopups();
        TestServer.RunSteadily(0.5f);
        journey.Open();
    }

    public static TheoryData<string> Names => [.. Journeys.Select(static journey => journey.Name)];

    [SameMathTheory]
    [MemberData(nameof(Names))]
    public void Mode_goes_on_as_recorded(string name)
    {
        Journey journey = Array.Find(Journeys, journey => journey.Name == name)!;
        Begin();
        // Quests are read before and after the battles, and Except keeps only the lines that
        // differ, so the record shows progress instead of the whole list.
        string[] quests = QuestProgress.Read();
        ScreenJournal journal = new();
        Scenes.Load("Home");
        TestServer.RunSteadily(1);
        journey.Open();
        TestServer.RunSteadily(1);
        for (int battle = 1; battle <= journey.BattleCount; battle++)
        {
            // The change of day comes before the last battle, so each mode is also recorded once
            // after a new day has begun.
            if (battle == journey.BattleCount)
                StartNextDay(journey);
            Play(journey, battle, journal);
        }
        journal.AddTitle("quests");
        Record record = new(Folder);
        record.Add(name, [.. journal.Lines, .. QuestProgress.Read().Except(quests)]);
        // Lists the names that may be in this folder, including the one of the roguelite test, so
        // that its entry does not count as a leftover.
        record.CheckLeftovers([.. Journeys.Select(static other => other.Name), RecordedRogueliteTests.Name]);
        record.AssertUnchanged();
    }

    static void Begin()
    {
        Record.BeginGame(PlayerLevel);
        // Some missions need a skin or a drone, and the last small bosses many stars.
        VeteranFleet.UpgradeToPower(int.MaxValue);
        // Gives two stars to each level below the player's, 177 * 2 = 354 in all.
        for (int level = 1; level < PlayerLevel; level++)
            ProtectedData.Set(SaveKeys.LevelStars + level, 2);
        PlayerEnergy.Add(Energy, EnergySource.GiftCode);
        foreach (LoadoutBooster booster in LoadoutBoosters.All)
            Rewards.Grant(booster.Item, BoosterCount, TransactionSource.Cheat, null);
    }

    /// <summary>
    /// The second half makes this false again on the result screen, so that Play goes on to the
    /// next battle instead of taking the finished one for it.
    /// </summary>
    static bool HasBattleBegun => SideMode.HasBattleBegun && !BattleManager.HasEnded;

    static void Play(Journey journey, int battle, ScreenJournal journal)
    {
        const int MaxScreens = 20;
        // Battles 1, 7, 13 and so on are lost, the five between them won.
        bool isWon = battle % BattlesPerDefeat != 1;
        journal.AddTitle($"battle {battle}");
        // A seed for each battle keeps a change in one of them from shifting the random numbers of
        // all later ones.
        GameRandom.Seed(battle);
        // The limit turns a screen without a way on into a failure that names the mode and the
        // battle, instead of an endless loop.
        for (int screen = 1; screen <= MaxScreens && !HasBattleBegun; screen++)
        {
            if (LoadoutPopup.HasInstance)
                PrepareBattle(battle);
            journal.ReadScreen();
            // Prefers the button of the continue key. Without one the journey chooses for itself,
            // but on every fifth screen the day changes instead, which helps where nothing is left
            // to play today.
            if (ContinueKey.FindButton() is { } button)
                button.Click();
            else if (screen % 5 == 0)
                StartNextDay(journey);
            else
                journey.Choose?.Invoke(battle - 1);
            // Runs at least once, and longer while a loading scene is active, so the next round
            // reads a finished screen.
            do TestServer.RunSteadily(1.5f);
            while (Scenes.ActiveName.StartsWith("Loading"));
        }
        Assert.True(HasBattleBegun, $"{journey.Name}: battle {battle} does not begin");
        journal.AddStep("begins");
        TestServer.RunSteadily(2);
        journal.ReadScreen();
        EndBattle(isWon);
        TestServer.RunSteadily(4);
        journal.AddStep(isWon ? "won" : "lost");
        journal.ReadScreen();
    }

    /// <summary>
    /// Tries a higher difficulty before some battles, and returns to the lower one if it is locked. Selects another
    /// booster each time.
    /// </summary>
    static void PrepareBattle(int battle)
    {
        // A visible toast is taken as the sign that the chosen difficulty is locked. The step back
        // then leaves the booster as it is.
        bool isLocked = ToastManager.Instance.ToastPanel.IsActive;
        if (isLocked || battle % BattlesPerHigherDifficulty == 0)
            FindLoadoutButton(isLocked ? "Previous" : "Next")?.Click();
        BoosterButton[] boosters =
        [
            .. GameObject.FindAll<BoosterButton>().Where(static booster => booster.Button.CanBeClicked(0)),
        ];
        // The remainder goes through the boosters in turn: with four of them, battle 5 takes index
        // 1 and battle 6 index 2.
        if (!isLocked && boosters.Length > 0)
            boosters[battle % boosters.Length].Button.Click();
        TestServer.RunSteadily(0.5f);
    }

    /// <summary>
    /// Gives null for a button that is missing or cannot be clicked, and the caller then skips the
    /// click.
    /// </summary>
    static Button? FindLoadoutButton(string name) =>
        LoadoutPopup.Instance.GetAllInChildren<Button>().Find(button => button.Name == name && button.CanBeClicked(0));

    /// <summary>Wins the battle, or loses it after three quarters of the waves.</summary>
    static void EndBattle(bool isWon)
    {
        if (LevelManager.HasInstance)
        {
            LevelManager waves = LevelManager.Instance;
            int waveCount = Math.Max(waves.WaveCount, BattleMode.Current.ChunkedWaveCount);
            // Integer division rounds down: of 10 waves, a defeat comes in wave 1 + 30 / 4 = 8.
            waves.WaveNumber = isWon ? waveCount : 1 + waveCount * 3 / 4;
        }
        // A defeat ends the same way in all modes, so it is handled before endless battles are
        // told apart. Winning one of those means going to its last wave and ending the stage from
        // there.
        if (!isWon)
        {
            BattleManager.Instance.EndLostBattle();
        }
        else if (BattleMode.Current.IsEndless)
        {
            EndlessLevelGenerator run = EndlessLevelGenerator.Instance;
            run.GoToWave(run.Waves.Count - 1);
            LevelManager.TryEndStage();
        }
        else
        {
            BattleManager.Instance.FinishWonBattle();
        }
    }
}
