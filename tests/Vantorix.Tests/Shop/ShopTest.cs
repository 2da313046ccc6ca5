namespace Vantorix.Tests;

/// <summary>The base of tests about offers. They begin at noon, with a player who has reached level 30.</summary>
public abstract class ShopTest : GameTest
{
    protected static readonly DateTime Noon = new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);

    protected ShopTest()
    {
        DeviceClock.SystemClock = static () => Noon;
        TrustedTime.UtcOffsetSeconds = 0;
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
    }

    /// <summary>Some offers begin only on the second day.</summary>
    protected static void PlayTwoDays()
    {
        PlayHistory.CountDayPlayed();
        PlayHistory.CountDayPlayed();
    }

    protected static void OwnFirstShips(int count)
    {
        for (int ship = 1; ship <= count; ship++)
            Ships.Unlock(ship);
    }
}
