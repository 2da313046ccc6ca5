namespace Vantorix.Tests;

/// <summary>The base of tests about the home screen and the map, for players of any level.</summary>
public abstract class HomeTest : GameTest
{
    /// <summary>A day without a holiday event, whose button would take a slot at the side.</summary>
    protected static readonly DateTime UsualDay = new(2027, 1, 13, 12, 0, 0, DateTimeKind.Utc);

    protected readonly ScriptedInput hand = new();

    protected static void BeginAt(int level)
    {
        TestProfile.Begin();
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
    }

    protected static void BeginOnAUsualDay(int level)
    {
        DeviceClock.SystemClock = static () => UsualDay;
        BeginAt(level);
    }

    protected static HomeScreen OpenHome()
    {
        Scenes.Load("Home");
        RunFrames(2);
        return HomeScreen.Instance;
    }

    /// <summary>Closes the popup of the daily gift with a double click.</summary>
    protected static void CloseDailyGift()
    {
        Run(1.5f);
        RewardPopup.Instance.ClickClaim();
        RewardPopup.Instance.ClickClaim();
        Run(1);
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

    protected static void GoToNextDay()
    {
        DateTime tomorrow = DeviceClock.SystemClock().AddDays(1);
        DeviceClock.SystemClock = () => tomorrow;
    }
}
