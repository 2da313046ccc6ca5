using System.Runtime.CompilerServices;

namespace Vantorix.Tests;

/// <summary>
/// The base of all tests that run the game. Each begins with a new player in an empty world, and fails if the game logs
/// an exception. The fields of a test are initialised before that, so objects of the game belong in its constructor.
/// </summary>
[NoExceptions]
public abstract class GameTest
{
    static readonly List<string> Exceptions = [];
    static readonly (IFontProvider, double, TimeSpan) UsualFontsAndTimeouts = (
        Text.Fonts,
        MatchFlow.SilenceTimeout,
        ServerLink.SilenceTimeout
    );

    static GameTest() =>
        Log.Written += static (kind, text) =>
        {
            if (kind == LogKind.Exception)
                Exceptions.Add(text);
        };

    protected GameTest()
    {
        // Tests replace these. They outlive a restart of the game, but must not outlive a test.
        Input.Source = null;
        Graphics.SpriteLoader = null;
        (Text.Fonts, MatchFlow.SilenceTimeout, ServerLink.SilenceTimeout) = UsualFontsAndTimeouts;
        Time.LaunchClock = null;
        DeviceClock.SystemClock = static () => DateTime.UtcNow;
        TrustedTime.IsOnline = static () => false;
        TrustedTime.SecondsSinceStart = static () => Time.SecondsSinceLaunch;
        BackgroundNotifier.Notify = null;
        WebSocketLink.ConnectForTest = null;
        CurrentPlayer.ReplacementDeviceId = "";
        ModeIntroduction.ShouldSkipAll = false;
        FreeRewards.IsDisabled = false;
        Pools.IsReuseEnabled = true;
        GameStart.HasFailed = false;
        TestProfile.CreatePlayer();
        TakeExceptions();
    }

    /// <summary>Returns the exceptions that the game has logged. A test that causes some on purpose has to take them.</summary>
    internal static string[] TakeExceptions()
    {
        string[] taken = [.. Exceptions];
        Exceptions.Clear();
        return taken;
    }

    /// <summary>Runs the game for some seconds of its own time, which takes much less.</summary>
    public static void Run(float seconds) => RunFrames((int)MathF.Round(seconds * 60));

    public static void RunFrames(int count)
    {
        for (int i = 0; i < count; i++)
            World.RunFrame();
    }

    /// <summary>Runs the game until the condition is met. Fails after ten minutes of its own time.</summary>
    /// <param name="conditionText">The condition as it stands in the test, for the error message.</param>
    public static void RunUntil(
        Func<bool> condition,
        [CallerArgumentExpression(nameof(condition))] string conditionText = ""
    )
    {
        for (int frame = 0; !condition(); frame++)
        {
            Assert.True(frame < 10 * 60 * 60, $"This did not happen within ten minutes: {conditionText}");
            World.RunFrame();
        }
    }
}
