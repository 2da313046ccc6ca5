/*
 * Plays a fixed number of roguelite runs per simulated day with a bot and prints how far the
 * player has progressed after each day. Run loops over the days, derives a seed for each run and
 * counts defeats between newly beaten chapters. Fly restarts the game from the same save folder
 * each time, which is how coins, talents and chapters carry over, then plays one run frame by
 * frame. LearnTalents spends what has been earned both before and after a run.
 */
using System.Globalization;
using Vantorix.Game;

/// <summary>
/// Simulates a month of the roguelite without its screens: ./bench season [SKILL] [SEED] [DAYS] [WEAPON]
/// The player gets everything that a day offers for free, plays the first chapter not yet beaten, and learns each next
/// talent. He uses his newest weapon, but none after number WEAPON. Prints the day on which each chapter was beaten,
/// the defeats before that, and the progress in the talent tree.
/// </summary>
static class SeasonBench
{
    const int RunsPerDay = 8;
    const int CoinsPerDay = 180;
    const int SapphiresPerDay = 5;
    /// <summary>
    /// Ends a run that never reports its end after 144000 frames; it then counts as a defeat.
    /// </summary>
    const int MaxFrames = 40 * 60 * 60;
    const int ResultFrames = 15 * 60;

    /// <summary>
    /// Highest weapon number allowed, or 0 for no limit. Set once by Run before the first call of
    /// Fly.
    /// </summary>
    static int weapon;

    public static void Run(string[] args)
    {
        BotSkill skill = BotSkill.FindByName(args.ElementAtOrDefault(0) ?? BotSkill.Careful.Name);
        int ParseNumber(int place, int defaultValue) =>
            args.Length > place ? int.Parse(args[place], CultureInfo.InvariantCulture) : defaultValue;
        int seed = ParseNumber(1, 1);
        int days = ParseNumber(2, 29);
        weapon = ParseNumber(3, 0);
        TextWriter output = Console.Out;
        string folder = SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-season").FullName;
        output.WriteLine(
            $"{skill.Name} player, seed {seed}{(weapon > 0 ? $", no weapon after the {(UniverseXTypes.WeaponId)weapon}" : "")}\n day  rows of the talent tree, chapters beaten (defeats before that)"
        );
        // Carried over from day to day and reset only when a new chapter is beaten.
        int lost = 0;
        for (int day = 1; day <= days; day++)
        {
            List<string> beaten = [];
            for (int run = 0; run < RunsPerDay; run++)
            {
                int chapter = 0;
                bool won = false;
                // The run numbers do not repeat: with 8 runs a day, day 1 uses 8 to 15 and day 2
                // uses 16 to 23. The results come back through the captured variables.
                RogueliteBench.RunQuietly(
                    output,
                    () =>
                        (chapter, won) = Fly(
                            folder,
                            skill,
                            ScatterSeed(seed, day * RunsPerDay + run),
                            isNewDay: run == 0
                        )
                );
                lost += won ? 0 : 1;
                // A number above the last chapter means that a beaten one was replayed, so that
                // win is not listed. Three defeats followed by a win in chapter 4 print as "4
                // (3)".
                if (!won || chapter > UniverseXManager.ChapterCount)
                    continue;
                beaten.Add($"{chapter} ({lost})");
                lost = 0;
            }
            output.WriteLine($"{day, 4}  {UniverseXTalentTree.HighestRow, 4}  {string.Join(", ", beaten)}");
            output.Flush();
        }
        output.WriteLine($"{lost} defeats since the last chapter was beaten");
        // Closes the world and saves while the folder still exists, then deletes it.
        World.Quit();
        SavedValues.Save();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Scatters the seeds, because neighbouring ones start with similar random numbers.</summary>
    static int ScatterSeed(int seed, int run) => (int)((uint)(seed * 1000 + run) * 2654435761u >> 1);

    /// <summary>
    /// Returns the chapter that was played. If all had been beaten before, returns the number after the last one.
    /// </summary>
    static (int Chapter, bool HasWon) Fly(string folder, BotSkill skill, int seed, bool isNewDay)
    {
        // Saves the previous run's state before the reset, so that it can be opened again below.
        World.Quit();
        SavedValues.Save();
        World.Reset();
        SavedValues.Folder = folder;
        SaveData.OpenWithoutBoot();
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        GameStart.RegisterAll();
        GameRandom.Seed(seed);
        UniverseXManager mode = UniverseXManager.Instance;
        mode.PrepareHub();
        // Only the first run of a day receives the daily coins and sapphires.
        if (isNewDay)
        {
            UniverseXWallet.AddCoins(CoinsPerDay, TransactionSource.UniX_Test, null);
            UniverseXWallet.AddSapphires(SapphiresPerDay, TransactionSource.UniX_Test, null);
        }
        LearnTalents(mode);
        int chapter = mode.FirstIncompleteChapter;
        // When every chapter is beaten, the last one is played again, but the unlimited number is
        // returned so that Run can tell. With 10 chapters, 11 is returned and 10 is played.
        mode.Run.ChapterNumber = Math.Min(chapter, UniverseXManager.ChapterCount);
        // Takes the ship class plus one, capped by the limit: class 4 gives 5 without a limit and
        // 3 with a limit of 3.
        UniverseXShipStats.Instance.Weapon = (UniverseXTypes.WeaponId)
            Math.Min((int)UniverseXShipStats.Instance.ShipClass + 1, weapon > 0 ? weapon : int.MaxValue);
        BotCardPicker.ActiveStrategy = BotCardPicker.Strategy.Wise;
        PlayerBot.SetEnabled(true).Skill = skill;
        // The bot is created before the scene is loaded and would otherwise be lost with the old
        // one.
        PlayerBot.Instance!.GameObject.KeepAcrossScenes();
        Scenes.Load("UniverseX");
        // Stays null until the run ends, which tells a run still going from a lost one.
        bool? won = null;
        mode.Run.OnEnded += isWon => won = isWon;
        int coins = UniverseXWallet.Coins;
        for (int frame = 0; frame < MaxFrames && won == null; frame++)
            World.RunFrame();
        // Gives the game up to 900 more frames to pay out after the end, and stops as soon as the
        // coins differ from those before the run.
        for (int frame = 0; frame < ResultFrames && UniverseXWallet.Coins == coins; frame++)
            World.RunFrame();
        LearnTalents(mode);
        return (chapter, won == true);
    }

    /// <summary>
    /// Collects open sapphire rewards from all chapters first, so that they can pay for the talents
    /// learned afterwards.
    /// </summary>
    static void LearnTalents(UniverseXManager mode)
    {
        foreach (UniverseXChapter chapter in mode.Chapters)
        {
            for (int i = 0; i < chapter.Rewards.Count; i++)
            {
                if (
                    chapter.Rewards[i]
                    is not {
                        State: UniverseXTypes.ChapterRewardState.Claimable,
                        Prize.Id: RewardType.UniverseXSapphire
                    }
                )
                    continue;
                // Marking the reward as claimed keeps the next call from paying it again.
                mode.SetRewardState(i, UniverseXTypes.ChapterRewardState.Claimed, chapter);
                UniverseXWallet.AddSapphires(chapter.Rewards[i].Prize.Amount, TransactionSource.UniX_Test, null);
            }
        }
        // The condition does the work: each successful TryLearn leads to a new suggestion, until
        // none is worthwhile or learning fails.
        while (
            UniverseXTalentTree.HasTalentWorthLearning
            && UniverseXTalentTree.TryLearn(UniverseXTalentTree.SuggestedTalent)
        ) { }
    }
}
