namespace Vantorix.Game;

/// <summary>How many mails the player has not read, as last reported by the server.</summary>
public static class UnreadMail
{
    /// <summary>Mails to this player alone.</summary>
    public static int ReceivedCount { get; private set; }

    /// <summary>Mails to all players.</summary>
    public static int BroadcastCount { get; private set; }

    public static int Count => ReceivedCount + BroadcastCount;

    internal static void SetCounts(int received, int broadcasts)
    {
        ReceivedCount = received;
        BroadcastCount = broadcasts;
        if (HomeScreen.HasInstance)
            HomeScreen.Instance.RefreshEntries();
    }
}
