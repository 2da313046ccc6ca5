namespace Vantorix.Game;

/// <summary>What the server's operator has closed to this player, or to everybody. The server tells it with each ping, and holds to it in any case.</summary>
public static class Closed
{
    static BFlag now;

    static Closed() => World.OnReset(static () => now = BFlag.none);

    internal static void Take(BFlag told) => now = told;

    /// <summary>True, and says it in words, if it is.</summary>
    public static bool Tell(BFlag what)
    {
        BFlag closed = now & (what.HasFlag(BFlag.typedChat) ? what | BFlag.chat : what);
        if (closed == 0)
            return false;
        ToastManager.instance.Show(Say("closed_" + (closed.HasFlag(BFlag.chat) ? BFlag.chat : closed)));
        return true;
    }

    /// <summary>For what somebody is about to say, in any talk. A face is not typed, nor is an invitation to a match.</summary>
    public static bool TellSpeaker(string? said) => Tell(FaceLetters.IsFace(said) || MatchCall.CodeIn(said ?? "") != null ? BFlag.chat : BFlag.typedChat);
}
