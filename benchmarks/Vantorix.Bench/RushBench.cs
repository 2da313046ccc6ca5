/*
 * Lets a bot fight the boss rush without a window, for every combination of boss level and player
 * level, and prints one row per boss level. Run prepares a temporary save folder, silences the
 * console during the fights and averages them over the seeds. Fight builds a fresh world and
 * player for each combination, then advances frames until the bot has a result or the frame limit
 * is reached. Both share the static save folder, which Fight redirects and then puts back.
 */
using System.Globalization;
using Vantorix.Game;

/// <summary>
/// Measures how far players of different strength get in the boss rush: ./bench rush [LEVEL,LEVEL…] [FIGHTS] Each
/// column is a player, given by campaign level: the percentage of the boss's health that a careful bot takes within the
/// time limit, and the seconds that it needs.
/// </summary>
static class RushBench
{
    /// <summary>
    /// Stops a fight that yields no result after 21600 frames.
    /// </summary>
    const int MaxFrames = 6 * 60 * 60;
    static readonly int[] PlayerLevels = [30, 60, 100, 150, 180];

    public static void Run(string[] args)
    {
        int[] levels =
            args.Length > 0
                ? [.. args[0].Split(',').Select(static level => int.Parse(level, CultureInfo.InvariantCulture))]
                : [1, 25, 50, 75, 100, 125, 150, 175, 200, 225, 250, 275, 300, 325];
        int fights = int.Parse(args.ElementAtOrDefault(1) ?? "2", CultureInfo.InvariantCulture);
        TextWriter output = Console.Out;
        SavedValues.Folder = Directory.CreateTempSubdirectory("vantorix-rush").FullName;
        SavedValues.IsReadOnly = true;
        output.WriteLine(
            "Share of the boss's health taken, and seconds needed, by players at these campaign levels\nlevel  health "
                + string.Concat(PlayerLevels.Select(static player => $"{player, 12}"))
        );
        foreach (int level in levels)
        {
            // The game's own output would clutter the table.
            Console.SetOut(TextWriter.Null);
            Console.SetError(TextWriter.Null);
            (double Taken, double Seconds)[][] all =
            [
                .. PlayerLevels.Select(player =>
                    Enumerable.Range(1, fights).Select(seed => Fight(level, player, seed)).ToArray()
                ),
            ];
            // The fights have all run by now, since the collection above is filled eagerly; only
            // then may the real output return for the row.
            Console.SetOut(output);
            output.WriteLine(
                string.Create(
                    CultureInfo.InvariantCulture,
                    $"{level, 5} {BossRushCatalog.CalculateHealth(level), 7} {string.Concat(all.Select(static fight => $"{fight.Average(static f => f.Taken), 5:0}% {fight.Average(static f => f.Seconds), 4:0}s"))}"
                )
            );
        }
        Directory.Delete(SavedValues.Folder, recursive: true);
    }

    /// <summary>
    /// Plays one fight. The same seeds, from 1 to the number of fights, are used for every pair of
    /// levels.
    /// </summary>
    static (double Taken, double Seconds) Fight(int level, int player, int seed)
    {
        string folder = SavedValues.Folder;
        World.Reset();
        // Each fight gets its own subfolder, such as "25-60-1", so that it does not share saved
        // progress with another.
        SavedValues.Folder = Directory.CreateDirectory(Path.Combine(folder, $"{level}-{player}-{seed}")).FullName;
        SaveData.OpenWithoutBoot();
        TypicalPlayers.SetUpPlayer(player);
        GameStart.RegisterAll();
        GameRandom.Seed(seed);
        ServerAnnouncements.BossRushSeason = new()
        {
            Number = 1,
            League = 1,
            UnlockedLevel = level,
        };
        BossRushState.ShipNumber = ShipRecommender.GetBestOwnedShip();
        // The slot number doubles as the number of the drone: slot 2 gets drone 2 if the player
        // owns it, otherwise 0.
        for (int slot = 1; slot <= BossRushState.DroneSlots; slot++)
            BossRushState.SetDrone(slot, Drones.IsOwned(slot) ? slot : 0);
        BossRushFight.ChooseBoss(level, isFreeReward: false);
        Scenes.Load("BossRush");
        BotRun? run = null;
        // Without a run the result is null as well, so the loop also passes the frames before the
        // ship appears.
        for (int frame = 0; frame < MaxFrames && run?.Result == null; frame++)
        {
            World.RunFrame();
            // The bot can start only once the ship exists, and is set up just once.
            if (run != null || !PlayerShip.HasInstance)
                continue;
            PlayerBot.SetEnabled(true).Skill = BotSkill.Careful;
            run = new GameObject("BotRun").Add<BotRun>();
            run.IsPartOfSession = true;
        }
        // Restores the parent folder, or the next fight would nest inside this one and Run would
        // delete only the last subfolder.
        SavedValues.Folder = folder;
        // Without a timer the seconds count as 0.
        return (BossRushFight.LastDamagePercent, BossRushTimer.Instance?.SecondsPassed ?? 0);
    }
}
