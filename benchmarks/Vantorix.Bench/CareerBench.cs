/*
 * Plays a series of simulated players through the first campaign levels and reports how many
 * attempts each level took and where ships were lost. Run gives each player a separate save
 * folder, calls Begin once, then RepeatUntilWon for each level, which alternates between
 * VisitHangar and Fly. Gold, ships and progress live in the global save and carry over from level
 * to level, so levels must be played in ascending order. One table row is printed per player, then
 * a summary per level from the battles of all of them.
 */
using System.Globalization;
using Vantorix.Game;

/// <summary>
/// Simulates the first hour of new players: ./bench career [SKILL] [PLAYERS] [LAST LEVEL]
/// Each starts with an empty save file, repeats every level until it is won, and spends the earnings on the ships that
/// the hangar's notification dot points to. Prints the attempts that each level took.
/// </summary>
static class CareerBench
{
    internal const int FirstLevelWithHangar = 4;
    const int FirstLevel = 2;
    const int FirstFlightGold = 1000;
    const int MaxTries = 12;
    /// <summary>
    /// Sixteen minutes at 60 frames per second, 57,600 frames. A battle that is still undecided by
    /// then does not count as won.
    /// </summary>
    const int MaxFrames = 16 * 60 * 60;
    const int ResultFrames = 3 * 60;

    public static void Run(string[] args)
    {
        BotSkill skill = BotSkill.FindByName(args.ElementAtOrDefault(0) ?? BotSkill.Careful.Name);
        int players = int.Parse(args.ElementAtOrDefault(1) ?? "6", CultureInfo.InvariantCulture);
        int last = int.Parse(args.ElementAtOrDefault(2) ?? "12", CultureInfo.InvariantCulture);
        TextWriter output = Console.Out;
        // The root is kept in a local because SavedValues.Folder is redirected for each player,
        // and the final deletion needs the root.
        string folder = SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-career").FullName;
        SavedValues.IsReadOnly = true;
        SortedDictionary<int, List<BattleStatistics>> battles = [];
        // Indexed by level number, so the entries for 0 and 1 stay empty and are skipped when
        // printing.
        List<int>[] tries = [.. Enumerable.Range(0, last + 1).Select(static _ => new List<int>())];
        output.WriteLine(
            $"{players} new {skill.Name} players after their first flight\n   seed  tries for each of the levels {FirstLevel} to {last}, firepower/limit of the first four ships, gold left"
        );
        for (int seed = 1; seed <= players; seed++)
        {
            Console.SetOut(TextWriter.Null);
            Console.SetError(TextWriter.Null);
            // A new folder per seed makes each player start without the progress of the previous
            // one.
            SavedValues.Folder = Directory
                .CreateDirectory(Path.Combine(folder, seed.ToString(CultureInfo.InvariantCulture)))
                .FullName;
            Begin(seed);
            for (int level = FirstLevel; level <= last; level++)
                tries[level].Add(RepeatUntilWon(level, skill, battles));
            Console.SetOut(output);
            // Each player adds exactly one count per level, so the last entry of a level's list
            // belongs to the player who has just finished. The ship and gold figures are read from
            // the save that is still open.
            output.WriteLine(
                $"{seed, 7}  {string.Join(' ', tries.Skip(FirstLevel).Select(static level => $"{level[^1], 2}"))}   {string.Join(' ', Enumerable.Range(1, 4).Select(static ship => $"{Ships.GetPowerLevel(ship)}/{Ships.GetLimitLevel(ship)}"))}  {ProtectedData.Get(SaveKeys.Gold)}"
            );
        }
        output.WriteLine(
            "level  tries: mean   max  ships lost by wave (b: to a bullet, r: to a ramming enemy, s: to a rock, x: to something else)"
        );
        for (int level = FirstLevel; level <= last; level++)
        {
            // Shorter keys come first, because plain text order would put wave 10 before wave 9.
            string deaths = string.Join(
                ' ',
                battles[level]
                    .SelectMany(static battle => battle.Deaths)
                    .GroupBy(static wave => wave)
                    .OrderBy(static wave => wave.Key.Length)
                    .ThenBy(static wave => wave.Key)
                    .Select(static wave => $"{wave.Key}:{wave.Count()}")
            );
            output.WriteLine(
                string.Create(
                    CultureInfo.InvariantCulture,
                    $"{level, 5} {tries[level].Average(), 12:0.0} {tries[level].Max(), 5}  {deaths}"
                )
            );
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Opens the save in the current SavedValues.Folder, so the caller must set that first. The
    /// generator is seeded before progress is prepared, which makes the rolls from there on depend
    /// on the seed.
    /// </summary>
    internal static void Begin(int seed)
    {
        World.Reset();
        SaveData.OpenWithoutBoot();
        GameStart.RegisterAll();
        GameRandom.Seed(seed);
        SessionStart.PrepareProgress();
        FirstTutorial.Complete();
        Rewards.Grant(RewardType.Gold, FirstFlightGold, TransactionSource.Cheat, null);
    }

    /// <summary>
    /// Returns the number of attempts. After <see cref="MaxTries"/> failures, the player is moved on to the next level.
    /// </summary>
    static int RepeatUntilWon(int level, BotSkill skill, SortedDictionary<int, List<BattleStatistics>> battles)
    {
        // Keeps the list that earlier players have already filled for this level.
        battles.TryAdd(level, []);
        for (int tries = 1; tries <= MaxTries; tries++)
        {
            // Level 2 is flown without upgrades, level 3 gets a visit only after a failed attempt,
            // and from level 4 on there is a visit before each attempt.
            if (level >= FirstLevelWithHangar || (tries > 1 && level > FirstLevel))
                VisitHangar();
            BattleStatistics battle = Fly(level, skill);
            battles[level].Add(battle);
            if (battle.IsWon)
                return tries;
        }
        // The level was not won, so progress is moved by hand. The result is the same 12 as for a
        // win on the last attempt.
        ProtectedData.Set(SaveKeys.CampaignLevel, level + 1);
        return MaxTries;
    }

    /// <summary>
    /// Flies one battle to its end or the frame limit. By default the number of revives is
    /// practically unlimited.
    /// </summary>
    internal static BattleStatistics Fly(int level, BotSkill skill, int lives = int.MaxValue)
    {
        new DevBattle
        {
            Level = level,
            HasBot = true,
            BotSkillName = skill.Name,
        }.Start();
        World.RunFrame();
        BattleStatistics statistics = new();
        for (int frame = 0; frame < MaxFrames && !statistics.IsOver; frame++)
        {
            World.RunFrame();
            // The bot is looked up after each frame and given the settings again, so they apply
            // from the first frame in which it exists.
            if (GameObject.FindFirst<BotRun>() is { } run)
            {
                run.IsPartOfSession = true;
                run.ShouldPayForRevives = true;
                run.MaxRevives = lives;
            }
            statistics.AddUpdate();
        }
        // The world runs for another 180 frames so that what follows the end of a battle can
        // happen before the next one starts.
        for (int frame = 0; frame < ResultFrames; frame++)
            World.RunFrame();
        return statistics;
    }

    /// <summary>Buys upgrades for the ships that the notification dot points to, until none is affordable.</summary>
    internal static void VisitHangar()
    {
        // Takes the lowest-numbered ship that can be upgraded. FirstOrDefault gives 0 if there is
        // none, which ends the loop because ship numbers start at 1.
        while (Enumerable.Range(1, GameNumbers.ShipCount).FirstOrDefault(ShipUpgrades.CanUpgrade) is var ship and > 0)
        {
            // The filter runs lazily: whether the limit can be raised is asked only after the
            // firepower upgrade has been paid for, so it sees the remaining gold.
            foreach (bool limit in new[] { false, true }.Where(limit => ShipUpgrades.CanUpgrade(ship, limit)))
            {
                // Created inactive, so that the ship and the kind of upgrade are set before the
                // card is used.
                GameObject buttons = new("Upgrade", active: false);
                ShipUpgradeCard button = buttons.Add<ShipUpgradeCard>();
                button.Ship = ship;
                button.IsForLimit = limit;
                button.PayAndUpgrade();
                buttons.Destroy();
            }
        }
    }
}
