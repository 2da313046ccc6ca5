namespace Vantorix.Game;

/// <summary>
/// Features that the server's operator has closed for this player or for everybody. The server sends them with each
/// ping, and enforces them itself.
/// </summary>
public static class ClosedFeatures
{
    static BFlag now;

    static ClosedFeatures() => World.OnReset(static () => now = BFlag.none);

    internal static void SetFlags(BFlag flags) => now = flags;

    /// <summary>Returns whether the feature is closed. If so, a toast says it.</summary>
    public static bool CheckAndNotify(BFlag feature)
    {
        // Closing the whole chat also closes typed messages.
        BFlag needed = feature.HasFlag(BFlag.typedChat) ? feature | BFlag.chat : feature;
        BFlag closed = now & needed;
        if (closed == 0)
            return false;
        ToastManager.instance.Show(Localize("closed_" + (closed.HasFlag(BFlag.chat) ? BFlag.chat : closed)));
        return true;
    }

    /// <summary>
    /// Checks whether the player may send this chat message. Emoticons and match invitations do not count as typed.
    /// </summary>
    public static bool CheckChatMessage(string? message)
    {
        bool isTyped = !FaceLetters.IsFace(message) && MatchInviteMessage.CodeIn(message ?? "") == null;
        return CheckAndNotify(isTyped ? BFlag.typedChat : BFlag.chat);
    }
}
