using System.Globalization;
using Vantorix.Game;

/// <summary>
/// Lets a bot with human failings fly the modes beside the campaign, and tells what they are like: ./bench modes [NAME] [SKILL] [BATTLES].
/// It flies the ships that a player has when a level opens.
/// </summary>
static class ModesBench
{
    const int Longest = 16 * 60 * 60;

    /// <param name="Strength">The campaign level whose player meets it.</param>
    /// <param name="Begin">Chooses the level and returns its scene.</param>
    sealed record Row(string Name, int Levels, Func<int, int> Strength, Func<int, string> Begin);

    static readonly Row[] Rows =
    [
        .. Planet.All.Select(static planet => new Row(planet.Mode.ToString(), Planet.Levels, level => planet.Level + level, level => Choose(new PlanetBattle(planet, level)))),
        new("Hell", HellLevels.Levels, HellLevels.StrengthOf, static level => Choose(new HellBattle(level))),
        .. Enum.GetValues<MissionKind>().Select(static kind => new Row(kind.ToString(), Mission.Ships, number => new Mission(kind, number).Level, number => Choose(Own(new Mission(kind, number))))),
        new("Guardian", GuardianManager.Levels, static level => GuardianManager.FirstLevel + 4 * level, static level =>
        {
            MGEncryptedData.SetInt("GuardianLevel", level - 1);
            GuardianManager.FlyNext();
            return BattleMode.Guardian.Scene;
        }),
    ];

    static string Choose(SideBattle battle)
    {
        battle.Choose();
        return battle.Mode.Scene;
    }

    static MissionBattle Own(Mission mission)
    {
        DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(mission.Number), 1);
        DecodeData.Set($"{GAMESTATE.SKIN}{mission.Number}1", 1);
        ItemManager.SetMiniShip(mission.Number);
        return new MissionBattle(mission);
    }

    public static void Run(string[] words)
    {
        string wanted = words.ElementAtOrDefault(0) ?? "all";
        BotSkill skill = BotSkill.Find(words.ElementAtOrDefault(1) ?? BotSkill.Careful.Name);
        int battles = int.Parse(words.ElementAtOrDefault(2) ?? "4", CultureInfo.InvariantCulture);
        TextWriter output = Console.Out;
        (Prefs.Folder, Prefs.IsReadOnly) = (Directory.CreateTempSubdirectory("vantorix-modes").FullName, true);
        output.WriteLine($"{skill.Name} player, {battles} battles a level\nmode     level  wins deaths  min  lost ships by wave");
        foreach (Row row in Rows.Where(row => wanted is "all" || row.Name.Equals(wanted, StringComparison.OrdinalIgnoreCase)))
        {
            for (int level = 1; level <= row.Levels; level += 3)
            {
                Console.SetOut(TextWriter.Null);
                Console.SetError(TextWriter.Null);
                BattleCensus[] all = [.. Enumerable.Range(1, battles).Select(seed => Play(row, level, skill, seed))];
                Console.SetOut(output);
                string waves = string.Join(' ', all.SelectMany(static battle => battle.Deaths).GroupBy(static wave => wave).OrderBy(static wave => wave.Key.Length).ThenBy(static wave => wave.Key).Select(static wave => $"{wave.Key}:{wave.Count()}"));
                output.WriteLine(string.Create(CultureInfo.InvariantCulture,
                    $"{row.Name,-9} {level,4} {all.Count(static b => b.IsWon),3}/{all.Length} {all.Average(static b => b.Deaths.Count),6:0.0} {all.Average(static b => b.Seconds / 60),4:0.0}  {waves}"));
            }
        }
        // Waits for what is still being written.
        Prefs.Save();
        Directory.Delete(Prefs.Folder, recursive: true);
    }

    static BattleCensus Play(Row row, int level, BotSkill skill, int seed)
    {
        string folder = Prefs.Folder;
        World.Reset();
        Prefs.Folder = Directory.CreateDirectory(Path.Combine(folder, $"{row.Name}-{level}-{seed}")).FullName;
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        Rng.Seed(seed);
        TypicalPlayers.Become(row.Strength(level));
        Scenes.Load(row.Begin(level));
        for (int frame = 0; frame < 600 && !(Player.instanceExists && LevelManager.instanceExists); frame++)
            World.Tick();
        MGPlayerAI.Switch(true).skill = skill;
        new GameObject("BotRun").Add<BotRun>();
        BattleCensus census = new();
        for (int frame = 0; frame < Longest && !census.IsOver; frame++)
        {
            World.Tick();
            census.Count();
        }
        Mission.Forget();
        Prefs.Folder = folder;
        return census;
    }
}
