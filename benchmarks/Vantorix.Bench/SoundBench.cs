/*
 * Runs a table of scripted battles against a SoundMeter in place of the sound device, then prints
 * one loudness row per battle and a report per clip. Each entry of Battles brings its scene up
 * with Begin and may add sounds through Also. Run advances the world by one frame, then lets the
 * meter pull and measure one frame of sound, so both stay in step however fast the machine is. The
 * meter must be opened and the clips loaded before the first battle, and the clip report comes
 * last because its columns compare the battles.
 */
using System.Globalization;
using System.Reflection;
using Vantorix.Game;

/// <summary>
/// Measures what a player hears: ./bench sound [SECONDS] [BATTLE…], with the last word of each battle's name A bot
/// flies while the mixer's output is measured: the loudness of the whole and of each group, and how far every sound
/// stands out from all others (see <see cref="SoundMeter"/>).
/// </summary>
static class SoundBench
{
    /// <summary>
    /// Upper limit of frames to wait for a battle to start. A scene that never reaches
    /// BattleState.Playing is measured after these 1200 frames.
    /// </summary>
    const int MaxLoadingFrames = 1200;

    /// <summary>
    /// Sounds for events of a match. They are played directly, because there is no server to trigger them.
    /// </summary>
    static readonly string[] MatchSounds =
    [
        "match-go",
        "match-lead",
        "match-behind",
        "match-hurt",
        "match-out",
        "match-hurry",
        "match-clock",
    ];

    static readonly string[] InterfaceSounds =
    [
        "click",
        "panel-open",
        "panel-close",
        "toast",
        "error",
        "switch",
        "type",
        "message",
        "match-call",
        "purchase",
        "coin",
        "gem",
        "upgrade",
        "unlock",
        "reward",
        "reward-start",
        "task-start",
        "star",
        "chest",
        "hall",
        "ship-fly",
        "spin",
    ];

    /// <param name="Also">
    /// Called every <paramref name="Seconds"/> seconds, to add sounds that the level does not play by itself.
    /// </param>
    sealed record Battle(string Name, Action Begin, int Seconds = 1, Action<int>? Also = null);

    /// <summary>
    /// Begin is only called when the battle is chosen, so the table itself sets nothing up. The
    /// boss entries ask for wave int.MaxValue where the level entries ask for wave 1.
    /// </summary>
    static readonly Battle[] Battles =
    [
        .. new[] { 8, 33, 64, 130 }.Select(static level => new Battle($"level {level}", () => Fly(level, 1))),
        new(
            "traps",
            static () => Fly(40, 1),
            15,
            static turn => BattleTrap.All[turn % BattleTrap.All.Count].Send(BattleManager.Instance!)
        ),
        .. new[] { 32, 64, 132 }.Select(static level => new Battle($"boss {level}", () => Fly(level, int.MaxValue))),
        new(
            "world boss",
            static () => Fly(64, int.MaxValue),
            5,
            static _ => SoundManager.Instance.PlayEffect("boss-roar")
        ),
        new("roguelite", static () => RogueliteBench.Begin(3, BotSkill.Careful, 1)),
        new(
            "home",
            GoHome,
            2,
            static turn =>
                SoundManager.Instance.PlayInterfaceSound(
                    InterfaceSounds[turn % InterfaceSounds.Length],
                    isOneShot: true
                )
        ),
        new("match", static () => VersusBench.Fly(100, BotSkill.Careful, 1, static () => 0), 6, PlayMatchSounds),
    ];

    public static void Run(string[] args)
    {
        // The first argument has to be the number of seconds, even when battles are named after
        // it; other text makes the parse throw.
        int seconds = int.Parse(args.FirstOrDefault() ?? "120", CultureInfo.InvariantCulture);
        TextWriter output = Console.Out;
        // One temporary folder serves all three settings, which keeps the player's own saved files
        // out of the measurement.
        string folder =
            RogueliteBench.Folder =
            SavedValues.Folder =
                Directory.CreateTempSubdirectory("vantorix-sound").FullName;
        SavedValues.IsReadOnly = true;
        SoundMeter meter = new();
        Audio.OpenDevice(meter);
        WaitForSounds();
        output.WriteLine(
            $"{"LUFS", -12}{string.Join("", SoundMeter.Groups.Select(static group => $"{group, 12}"))}{"turned down", 14}"
        );
        // Names match by their end, so "64" chooses both "level 64" and "boss 64". Without names
        // all battles run.
        foreach (Battle one in Battles.Where(battle => args.Length < 2 || args.Skip(1).Any(battle.Name.EndsWith)))
        {
            Console.SetOut(TextWriter.Null);
            Console.SetError(TextWriter.Null);
            // The folder is a static setting, so it is set again for each battle, whatever the
            // previous one left there.
            SavedValues.Folder = folder;
            one.Begin();
            for (int i = 0; i < MaxLoadingFrames && BattleManager.State != BattleState.Playing; i++)
                World.RunFrame();
            // Begins only after loading, so the buffers hold exactly the frames measured below.
            meter.Begin(one.Name, seconds);
            for (int frame = 0; frame < 60 * seconds; frame++)
            {
                // Fires in the middle of each interval, with turns counted from 0. For 15 seconds
                // that is frame 450 with turn 0, frame 1350 with turn 1, and so on.
                if (frame % (60 * one.Seconds) == 30 * one.Seconds)
                    one.Also?.Invoke(frame / (60 * one.Seconds));
                World.RunFrame();
                // Music is loaded in the background while this loop runs faster than real time, so
                // without the wait its beginning would be missing from the measurement. A name
                // that finds no clip does not block.
                while (SoundLibrary.Find(Audio.MusicName) is { IsReady: false })
                    Thread.Sleep(2);
                meter.MeasureUpdate();
            }
            Console.SetOut(output);
            output.WriteLine(
                $"{one.Name, -12}{string.Join("", meter.MeasureLoudness().Select(static loud => $"{loud, 12:0.0}"))}{meter.LimitedShare, 14:P0}"
            );
        }
        output.WriteLine();
        foreach (string line in meter.CreateClipReport())
            output.WriteLine(line);
        Directory.Delete(folder, recursive: true);
    }

    static void PlayMatchSounds(int turn)
    {
        const int TurnsPerAttack = 3;
        SoundManager.Instance.PlayInterfaceSound(MatchSounds[turn % MatchSounds.Length], isOneShot: true);
        // Turns 0, 3 and 6 start the attacks 0, 1 and 2, wrapping at the end of the list. At 6
        // seconds a turn, an attack starts every 18 seconds.
        if (turn % TurnsPerAttack == 0)
            TrapManager.Instance!.StartRoutine(
                SkinAttack.All[turn / TurnsPerAttack % SkinAttack.All.Count].Run(isEvolved: false, isUnprotected: false)
            );
    }

    /// <summary>
    /// Waits for one sound after the other, because only the last requested piece of music stays in memory.
    /// </summary>
    static void WaitForSounds()
    {
        foreach (string name in SoundLibrary.Names)
        {
            while (SoundLibrary.Find(name) is { IsReady: false })
                Thread.Sleep(20);
        }
    }

    static void GoHome()
    {
        SetUpPlayer(33);
        Scenes.Load("Home");
    }

    static void SetUpPlayer(int level)
    {
        // The reset comes first, since the steps after it fill the world and the save data anew.
        // The fixed seed at the end gives each run the same random sequence.
        World.Reset();
        SaveData.OpenWithoutBoot();
        TypicalPlayers.SetUpPlayer(level);
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        GameStart.RegisterAll();
        GameRandom.Seed(1);
    }

    static void Fly(int level, int wave)
    {
        SetUpPlayer(level);
        new DevBattle
        {
            // The ship is immortal, so a defeat cannot cut the measured time short.
            Level = level,
            Wave = wave,
            HasBot = true,
            BotSkillName = BotSkill.Careful.Name,
            IsImmortal = true,
        }.Start();
    }
}
