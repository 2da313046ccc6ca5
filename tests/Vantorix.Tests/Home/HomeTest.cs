namespace Vantorix.Tests;

/// <summary>The base of tests about the home screen and the map, for players of any level.</summary>
public abstract class HomeTest : GameTest
{
    protected readonly ScriptedInput hand = new();

    protected static void BeginAt(int level)
    {
        TestProfile.Begin();
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
    }

    /// <summary>Starts on a day without a holiday event, whose button would take a slot at the side.</summary>
    protected static void BeginOnAUsualDay(int level)
    {
        DeviceClock.SystemClock = static () => new(2027, 1, 13, 12, 0, 0, DateTimeKind.Utc);
        BeginAt(level);
    }

    protected static HomeScreen OpenHome()
    {
        Scenes.Load("Home");
        RunFrames(2);
        return HomeScreen.Instance;
    }

    /// <summary>Runs the game while the pointer keeps moving.</summary>
    protected void RunWithMovingPointer(float seconds)
    {
        for (int frame = 0; frame < seconds * 60; frame++)
        {
            hand.Move(new(frame % 200, 300));
            World.RunFrame();
        }
    }

    protected static void GoToNextDay() =>
        TrustedTime.FollowServerClock(
            new DateTimeOffset(TrustedTime.Instance.UtcNow.AddDays(1)).ToUnixTimeMilliseconds(),
            1
        );
}
