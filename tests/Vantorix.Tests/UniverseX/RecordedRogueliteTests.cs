/*
 * Plays the roguelite mode from its hub, run after run, mostly by pressing the same buttons as a
 * player, and writes the text of the screens into one journal. Before each run it claims rewards,
 * grants extra currency, learns talents and equips a weapon. Play then enters the battle and comes
 * back to the hub, where the next round of steps has to start. When the loop ends, the clock moves
 * past the end of the season, and the whole journal is compared with the record.
 */
namespace Vantorix.Tests;

/// <summary>
/// Plays all chapters of the roguelite mode. What the player reads, pays and gets on the way is compared with a record.
/// </summary>
[Trait("Category", "Recorded")]
public sealed class RecordedRogueliteTests : GameTest
{
    public const string Name = "Roguelite";

    const int PlayerLevel = 40;
    /// <summary>
    /// The day changes before runs 5, 10, 15 and 20, so the first day has four runs and a later one
    /// at most five.
    /// </summary>
    const int RunsPerDay = 5;
    const int MaxRuns = 20;

    // What the player gets before each run, so that the season is long enough for all talents.
    const int ExtraCoins = 12_000;
    const int ExtraSapphires = 100;

    /// <summary>The player buys the pass before this run.</summary>
    const int RunWithPass = 4;

    /// <summary>Waves beaten in each run, again and again.</summary>
    static readonly int[] WavesBeaten =
    [
        5,
        UniverseXWaves.WaveCount,
        UniverseXWaves.WaveCount,
        20,
        UniverseXWaves.WaveCount,
    ];

    /// <summary>
    /// Set at the start of the test, before the first Visit, because the helpers below write to it.
    /// </summary>
    ScreenJournal journal = null!;

    static UniverseXManager Mode => UniverseXManager.Instance;

    static void WaitForScene(string name)
    {
        // Waits at most ten steps of one second and returns in either case. A scene that does not
        // come is noticed only by what the caller does next.
        for (int second = 0; second < 10 && Scenes.ActiveName != name; second++)
            TestServer.RunSteadily(1);
        TestServer.RunSteadily(1);
    }

    /// <summary>
    /// Only for components that are there now: the result is not checked for null.
    /// </summary>
    static T Find<T>()
        where T : Component => GameObject.FindFirst<T>()!;

    [SameMathTheory]
    [InlineData(Name)]
    public void Season_goes_on_as_recorded(string name)
    {
        Record record = new(RecordedModeTests.Folder);
        Record.BeginGame(PlayerLevel);
        journal = new();
        Visit("Home");
        Visit("UniverseXHub");
        for (int run = 1; run <= MaxRuns && Mode.FirstIncompleteChapter <= UniverseXManager.ChapterCount; run++)
        {
            journal.AddTitle($"run {run}");
            // With a seed for each run, a run that draws one random number more does not change
            // the runs after it.
            GameRandom.Seed(run);
            if (run % RunsPerDay == 0)
                StartDay(DeviceClock.SystemClock().AddDays(1));
            if (run == RunWithPass)
                Mode.ApplyPurchase(1);
            ClaimRewards();
            Rewards.Grant(RewardType.UniverseXCoin, ExtraCoins, TransactionSource.UniX_Test, null);
            Rewards.Grant(RewardType.UniverseXSapphire, ExtraSapphires, TransactionSource.UniX_Test, null);
            LearnTalents();
            EquipNewestWeapon();
            // Run 1 beats 5 waves, runs 2 and 3 win, run 4 beats 20 waves, run 5 wins, and run 6
            // starts over with 5.
            Play(WavesBeaten[(run - 1) % WavesBeaten.Length]);
        }
        journal.AddTitle("next season");
        StartDay(UniverseXSeason.End.AddHours(1));
        LearnTalents();
        record.Add(name, journal.Lines);
        record.AssertUnchanged();
    }

    void StartDay(DateTime now)
    {
        // The clock then stands still at this moment. The next day is counted from it, so the days
        // add up.
        DeviceClock.SystemClock = () => now;
        Visit("UniverseXHub");
        UniverseXHubScreen hub = Find<UniverseXHubScreen>();
        hub.ClickShop();
        TestServer.RunSteadily(1);
        journal.ReadScreen();
        hub.ShopPanel.Hide();
    }

    void Visit(string scene)
    {
        Scenes.Load(scene);
        TestServer.RunSteadily(3);
        // Popups are read before they are hidden, so that what they say gets into the journal.
        journal.ReadScreen();
        PopupManager.Instance.HideAllPopups();
        TestServer.RunSteadily(1);
    }

    void OpenTab(int tab)
    {
        Find<UniverseXHubScreen>().OpenTab(tab);
        TestServer.RunSteadily(0.2f);
        journal.ReadScreen();
    }

    void ClaimRewards()
    {
        OpenTab(UniverseXHubScreen.ChapterTab);
        foreach (UniverseXChapter chapter in Mode.Chapters)
        {
            for (int reward = 0; reward < chapter.Rewards.Count; reward++)
            {
                // A reward that cannot be claimed is skipped. Each claimed one opens a popup,
                // which has to be closed before the next claim.
                if (!Mode.TryClaimReward(chapter, reward))
                    continue;
                TestServer.RunSteadily(1);
                journal.ReadScreen();
                RewardPopup.Instance.ClaimButton.Click();
                TestServer.RunSteadily(1);
            }
        }
    }

    void LearnTalents()
    {
        OpenTab(UniverseXHubScreen.TalentTab);
        UniverseXTalentTab tab = Find<UniverseXTalentTab>();
        // Clicks whatever talent the detail view shows. The count of talents limits the loop, so
        // it ends even if a click teaches nothing.
        for (int i = 0; i < UniverseXTalentTree.All.Length && UniverseXTalentTree.HasTalentWorthLearning; i++)
        {
            tab.DetailView.LearnButton.Click();
            TestServer.RunSteadily(0.5f);
            journal.Read(tab.LearnedPanel);
            tab.LearnedPanel.Hide();
            TestServer.RunSteadily(0.5f);
        }
        journal.ReadScreen();
    }

    void EquipNewestWeapon()
    {
        OpenTab(UniverseXHubScreen.ShipTab);
        UniverseXShipTab tab = Find<UniverseXShipTab>();
        int newest = Enumerable.Range(1, UniverseXWeapons.Count).Last(Mode.Weapons.IsUnlocked);
        // Tries the next weapon, which is still locked, and then the newest unlocked one. With
        // weapon 3 as the newest, the order is 4, 3. With the last weapon unlocked, both entries
        // are the same.
        foreach (int weapon in new[] { Math.Min(newest + 1, UniverseXWeapons.Count), newest })
        {
            tab.WeaponButtons[weapon - 1].Button.Click();
            TestServer.RunSteadily(0.1f);
            journal.ReadScreen();
            tab.WeaponView.EquipButton.Click();
            TestServer.RunSteadily(0.1f);
            journal.ReadScreen();
        }
    }

    /// <summary>Flies until two skills are learned, and then wins or loses at once.</summary>
    void Play(int wavesBeaten)
    {
        const int ChoiceCount = 2;
        int chapter = Math.Min(Mode.FirstIncompleteChapter, UniverseXManager.ChapterCount);
        Find<UniverseXHubScreen>().OpenTab(UniverseXHubScreen.ChapterTab);
        TestServer.RunSteadily(0.5f);
        Find<UniverseXChapterTab>().ChapterCards[chapter - 1].PlayButton.Click();
        WaitForScene("UniverseX");
        for (int choice = 1; choice <= ChoiceCount; choice++)
            TakeCards();
        PausePopup.PauseBattle();
        TestServer.RunSteadily(0.5f);
        journal.ReadScreen();
        PausePopup.Instance.Hide();
        TestServer.RunSteadily(0.5f);
        bool isWon = wavesBeaten == UniverseXWaves.WaveCount;
        // A lost run ends in the wave after the last beaten one: with 20 beaten waves, wave 21
        // starts and is lost. A won run ends in the last wave itself.
        Mode.Run.StartWave(isWon ? wavesBeaten : wavesBeaten + 1);
        if (isWon)
            BattleManager.Instance.FinishWonBattle();
        else
            BattleManager.Instance.EndLostBattle();
        TestServer.RunSteadily(3);
        journal.ReadScreen();
        Find<UniverseXResultScreen>().ClickHome();
        WaitForScene("UniverseXHub");
    }

    void TakeCards()
    {
        TestRun.PlayUntil(UniverseXRun.RunStep.ChoosingCards);
        UniverseXRun run = UniverseXRun.Instance!;
        // One box can allow several cards, so cards are taken until the run leaves this step.
        while (run.Step == UniverseXRun.RunStep.ChoosingCards)
        {
            TestServer.RunSteadily(1.5f);
            journal.ReadScreen();
            // Prefers the skill with the highest level, and the first of equals: for levels 0, 2
            // and 2, the second card is clicked.
            UniverseXSkill best = run.OfferedSkills.MaxBy(static skill => skill.SkillLevel)!;
            UniverseXRunScreen.Instance!.Cards[run.OfferedSkills.IndexOf(best)].Button.Click();
            TestServer.RunSteadily(0.5f);
        }
        TestServer.RunSteadily(0.5f);
        journal.ReadScreen();
    }
}
