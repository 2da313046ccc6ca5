using System.Runtime.CompilerServices;

namespace Vantorix.Tests;

/// <summary>Tests never touch the data of whoever runs them.</summary>
static class TestProfile
{
    /// <summary>Of this run alone: one that was killed may have left its own behind.</summary>
    public static readonly string Home = Directory.CreateTempSubdirectory("vantorix-tests-").FullName;
    static int count;

    [ModuleInitializer]
    internal static void Start()
    {
        RunState.Register();
        Fresh();
        TrustedTime.IsOnline = static () => false;
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            if (Directory.Exists(Home))
                Directory.Delete(Home, recursive: true);
        };
    }

    /// <summary>An empty world, a new player.</summary>
    public static string Fresh()
    {
        World.Reset();
        return Prefs.Folder = Path.Combine(Home, (++count).ToString());
    }

    /// <summary>A new player whose game is open, as after a start.</summary>
    /// <param name="clock">Of his machine, if it is not that of the test's own. He lives where it is told.</param>
    public static void Begin(Func<DateTime>? clock = null, TestServer? server = null)
    {
        Fresh();
        MGEncryptedData.OpenWithoutBoot();
        if (clock != null)
            (DeviceClock.Device, TrustedTime.utcDif) = (clock, 0);
        server?.Connect();
        GameStart.Register();
        ItemManager.InitInstance();
        ItemManager.BeginRun();
    }

    /// <summary>As if the game had been quit and started again.</summary>
    public static void Restart()
    {
        string folder = Prefs.Folder;
        World.Reset();
        Prefs.Folder = folder;
        MGEncryptedData.OpenWithoutBoot();
    }
}
