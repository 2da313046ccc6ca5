using System.Runtime.CompilerServices;

namespace Vantorix.Tests;

/// <summary>
/// Creates players for tests in a temporary folder, so that tests never touch the data of the person who runs them.
/// </summary>
static class TestProfile
{
    /// <summary>A new folder for each test run, because one that was killed may have left its own behind.</summary>
    public static readonly string Home = Directory.CreateTempSubdirectory("vantorix-tests-").FullName;
    static int count;

    [ModuleInitializer]
    internal static void Start()
    {
        StaticFieldReset.Register();
        CreateFolder();
        TrustedTime.IsOnline = static () => false;
        InitializeFramePhases();
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            if (Directory.Exists(Home))
                Directory.Delete(Home, recursive: true);
        };
    }

    /// <summary>
    /// Initialises what acts in every frame, always in the same order. Otherwise, it would do so in the order of its first
    /// use, and battles would depend on the tests before them.
    /// </summary>
    static void InitializeFramePhases()
    {
        foreach (Type type in new[] { typeof(Tweens), typeof(Pools), typeof(PatternField), typeof(PatternClock) })
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);
    }

    /// <summary>Starts the game anew with a new player, but none of its services. Returns his folder.</summary>
    public static string CreatePlayer()
    {
        GameStart.RegisterAll();
        string folder = CreateFolder();
        SaveData.OpenWithoutBoot();
        return folder;
    }

    /// <summary>Empties the world and creates a folder for a new player, whose save is not yet open.</summary>
    public static string CreateFolder()
    {
        World.Reset();
        // A restart of the game does not change the window, but this player has not chosen it.
        WindowSettings.IsFullScreen = false;
        return SavedValues.Folder = Directory.CreateDirectory(Path.Combine(Home, (++count).ToString())).FullName;
    }

    /// <summary>Creates a new player and opens his game, as after a normal start.</summary>
    /// <param name="clock">The device's clock, which also counts as local time. If null, the real one is used.</param>
    public static void Begin(Func<DateTime>? clock = null, TestServer? server = null)
    {
        CreatePlayer();
        if (clock != null)
        {
            DeviceClock.SystemClock = clock;
            TrustedTime.UtcOffsetSeconds = 0;
        }
        server?.Connect();
        GameServices.Start();
    }

    /// <summary>Simulates quitting and restarting the game.</summary>
    public static void Restart()
    {
        string folder = SavedValues.Folder;
        World.Reset();
        SavedValues.Folder = folder;
        SaveData.OpenWithoutBoot();
    }
}
