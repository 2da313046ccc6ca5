using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;
using Vantorix.Game;

namespace Vantorix.Desktop;

/// <summary>Starts the game, or carries out what else the command line asks for.</summary>
public static class Launcher
{
    // Exit codes of the process.
    const int Success = 0;
    const int Failure = 1;
    const int InvalidOptions = 2;

    /// <summary>Returns the exit code of the process, like all methods here that return a number.</summary>
    public static int Run(string[] args)
    {
        CommandLine commandLine;
        try
        {
            commandLine = CommandLine.Parse(args);
            // This only reports invalid values; the game reads them again when it starts.
            _ = DevBattle.FromOptions(commandLine.GameOptions);
        }
        catch (ArgumentException error)
        {
            Console.Error.WriteLine(error.Message);
            return InvalidOptions;
        }
        if (commandLine.ShouldShowHelp)
        {
            Console.WriteLine("Vantorix, a vertical space shoot-'em-up. Options:");
            Console.WriteLine(CommandLine.Usage);
            return Success;
        }
        if (commandLine.ShouldPrepareFastStart)
            FirstSprites.Pack();
        if (commandLine.ShouldCheckData)
            return CheckData(commandLine);
        if (commandLine.Seed is { } seed)
            GameRandom.Seed(seed);
        return Play(commandLine);
    }

    static int CheckData(CommandLine commandLine)
    {
        SavedValues.IsReadOnly = true;
        GameStart.Begin(commandLine.Scene, commandLine.GameOptions);
        List<string> errors = [.. DataCheck.Run(), .. NamesInCode.FindMissing(), .. SvgDrawing.FindErrors()];
        foreach (string message in DataCheck.GetNotes().Concat(errors))
            Console.WriteLine(message);
        Console.WriteLine(errors.Count == 0 ? "No errors found in the data." : $"Errors found: {errors.Count}.");
        return errors.Count == 0 ? Success : Failure;
    }

    static int Play(CommandLine commandLine)
    {
        if (commandLine.ScriptFile != null && !File.Exists(commandLine.ScriptFile))
        {
            Console.Error.WriteLine($"Cannot find the script {commandLine.ScriptFile}.");
            return InvalidOptions;
        }
        if (commandLine.Profile != null)
            SavedValues.Folder = Path.GetFullPath(commandLine.Profile);
        World.IsHeadless = commandLine.IsHeadless;
        if (!commandLine.IsHeadless || commandLine.ShouldPrepareFastStart)
            EarlyCompilation.Start();
        LockProfile(isPatient: !commandLine.IsHeadless);
        if (!SavedValues.IsReadOnly)
            GameLog.Open(SavedValues.Folder);
        Log.IsVerbose = commandLine.GameOptions.ContainsKey("dev");
        using QuitSignals signals = new();
        ServerConnector.Join(commandLine);
        if (commandLine.IsHeadless)
            return PlayHeadless(commandLine);
        return CanOpenWindow() ? PlayInWindow(commandLine) : Failure;
    }

    /// <summary>
    /// Takes the profile folder for this game alone. While another game has it, this one saves nothing.
    /// </summary>
    static void LockProfile(bool isPatient)
    {
        // After a quick restart the previous process may still be saving, so wait for it.
        int maxWaitMilliseconds = isPatient ? 2000 : 0;
        bool hasLock = SpinWait.SpinUntil(static () => ProfileLock.TryAcquire(SavedValues.Folder), maxWaitMilliseconds);
        SavedValues.IsReadOnly = !hasLock;
    }

    /// <summary>Whether the system can show a window. If not, tells the player why.</summary>
    static bool CanOpenWindow()
    {
        if (!XServer.IsAvailable)
        {
            Console.Error.WriteLine(
                "Cannot open a window, because there is no X display. Under Wayland, install Xwayland. --headless runs without a window."
            );
            return false;
        }
        if (OperatingSystem.IsLinux() && !NativeLibrary.TryLoad("raylib", typeof(Raylib).Assembly, null, out _))
        {
            const string Missing =
                "Vantorix cannot open its window on this system. It needs a 64-bit Intel or AMD processor and the GNU C library 2.35 or newer (Ubuntu 22.04, Debian 12).";
            Console.Error.WriteLine(Missing);
            DesktopNotice.ShowAndWait(Missing);
            return false;
        }
        return true;
    }

    static int PlayInWindow(CommandLine commandLine)
    {
        // Subscribe first, so that the window disappears before other handlers save and log out from the server.
        World.Quitting += GameWindow.Hide;
        Warmup.RunAtStart();
        SystemFonts.LoadInBackground();
        using GameWindow window = new("Vantorix", new DrawingRasteriser(GetCacheFolder("Pictures")))
        {
            FrameLog = commandLine.ShouldPrintFrameTimes ? new FrameLog() : null,
        };
        if (SavedValues.IsReadOnly)
            return ShowAlreadyRunning(window, isWatched: commandLine.ScriptFile == null);
        if (!commandLine.IsMuted)
            Audio.OpenDevice(new AudioDevice());
        ScriptRunner? script = StartGame(commandLine, window);
        window.Run(() => PrepareUpdate(commandLine, script), GetSpeed);
        Audio.CloseDevice();
        window.FrameLog?.Report();
        if (GameExit.ShouldStartAgain && script == null)
            RestartProcess();
        int exitCode = ReportResult(script);
        ForceExitSoon(exitCode);
        return exitCode;

        int GetSpeed() => (script?.UpdatesPerFrame ?? 1) * DevBattle.UpdatesPerFrame;
    }

    /// <summary>
    /// Ends the process even if the window does not close. Everything is saved by now. On Linux, closing hands the
    /// clipboard to the desktop and waits for its answer without a timeout: the game would stay open unseen and block
    /// the next start.
    /// </summary>
    static void ForceExitSoon(int exitCode)
    {
        const int MaxClosingMilliseconds = 2000;
        _ = Task.Delay(MaxClosingMilliseconds).ContinueWith(_ => Environment.Exit(exitCode), TaskScheduler.Default);
    }

    /// <summary>Starts the game again, so that it loads the data it has just taken from the server.</summary>
    static void RestartProcess()
    {
        ProfileLock.Release();
        string[] options = CommandLine.GetRestartOptions(Environment.GetCommandLineArgs()[1..]);
        Process.Start(Environment.ProcessPath!, options)?.Dispose();
    }

    /// <summary>Reports that another game uses the profile folder, also in the window if somebody sees it.</summary>
    static int ShowAlreadyRunning(GameWindow window, bool isWatched)
    {
        Console.Error.WriteLine(
            "The game is already running with this profile folder. Close it first, or use --profile DIR to play as another player."
        );
        if (isWatched)
        {
            GameStart.Begin(AlreadyRunning.Scene, new Dictionary<string, string>());
            window.Run(beforeUpdate: static () => { }, speed: static () => 1);
        }
        return Failure;
    }

    static int PlayHeadless(CommandLine commandLine)
    {
        if (SavedValues.IsReadOnly)
            Console.Error.WriteLine(
                "Another game is using this profile folder, so this one saves nothing. Use --profile DIR for a folder of its own."
            );
        // Screenshots need a window, even if nobody sees it.
        using GameWindow? window =
            XServer.IsAvailable && TakesScreenshots(commandLine.ScriptFile)
                ? new("Vantorix", new DrawingRasteriser(GetCacheFolder("Pictures")), isHidden: true)
                : null;
        ScriptRunner? script = StartGame(commandLine, window);
        while (!World.IsQuitting)
        {
            WaitForOthers(isAtNormalSpeed: commandLine.ShouldRunAtNormalSpeed);
            PrepareUpdate(commandLine, script);
            World.RunFrame();
        }
        // The last save may still be running in the background, so wait for it.
        SavedValues.Save();
        return ReportResult(script);
    }

    static bool TakesScreenshots(string? scriptFile) =>
        scriptFile != null
        && File.ReadLines(scriptFile)
            .Any(static command => command.TrimStart().StartsWith("shot ", StringComparison.Ordinal));

    /// <summary>
    /// A headless game runs as fast as it can, but slows down for everything that takes real time: other players, the
    /// server and the disk.
    /// </summary>
    static void WaitForOthers(bool isAtNormalSpeed)
    {
        while (World.WaitCondition?.Invoke() == true)
            Thread.Sleep(1);
        if (ServerLink.HasPendingResponses || SavedValues.IsWriting || isAtNormalSpeed)
            Thread.Sleep(TimeSpan.FromSeconds(Vantorix.Engine.Time.FrameSeconds));
    }

    static ScriptRunner? StartGame(CommandLine commandLine, GameWindow? window)
    {
        GameStart.Begin(commandLine.Scene, commandLine.GameOptions);
        return commandLine.ScriptFile == null
            ? null
            : new ScriptRunner(File.ReadLines(commandLine.ScriptFile), new ScriptedPlayer(window));
    }

    /// <summary>Runs before each update: restarts the game if necessary, and plays the script.</summary>
    static void PrepareUpdate(CommandLine commandLine, ScriptRunner? script)
    {
        if (GameExit.MustRestartInWindow)
            RestartInWindow(commandLine);
        script?.Advance();
        if (script is { IsDone: true })
            World.Quit();
    }

    /// <summary>
    /// Begins again in the same window and process, after the player has taken over other progress from the server.
    /// </summary>
    static void RestartInWindow(CommandLine commandLine)
    {
        World.Reset();
        ServerConnector.Join(commandLine);
        GameStart.Begin(commandLine.Scene, commandLine.GameOptions);
    }

    /// <summary>If the script has failed, prints why.</summary>
    static int ReportResult(ScriptRunner? script)
    {
        if (script?.Failure == null)
            return GameStart.HasFailed ? Failure : Success;
        Console.Error.WriteLine(script.Failure);
        return Failure;
    }

    /// <summary>Returns the folder for one kind of files that can be made again at any time.</summary>
    static string GetCacheFolder(string kind) =>
        Path.Combine(
            Environment.GetFolderPath(
                Environment.SpecialFolder.LocalApplicationData,
                Environment.SpecialFolderOption.DoNotVerify
            ),
            "Vantorix",
            "Cache",
            kind
        );
}
