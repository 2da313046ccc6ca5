namespace Vantorix.Game;

/// <summary>
/// Features that the server's operator has closed for this player or for everybody. The server sends them with each
/// ping, and enforces them itself.
/// </summary>
public static class ClosedFeatures
{
    static ClosableFeatures closedFlags;

    static ClosedFeatures() => World.OnReset(static () => closedFlags = ClosableFeatures.none);

    internal static void SetFlags(ClosableFeatures flags) => closedFlags = flags;

    /// <summary>Returns whether the feature is closed. If so, a toast says it.</summary>
    public static bool NotifyIfClosed(ClosableFeatures feature)
    {
        // Closing the whole chat also closes typed messages.
        ClosableFeatures needed = feature.HasFlag(ClosableFeatures.typedChat)
            ? feature | ClosableFeatures.chat
            : feature;
        ClosableFeatures closed = closedFlags & needed;
        if (closed == 0)
            return false;
        ClosableFeatures named = closed.HasFlag(ClosableFeatures.chat) ? ClosableFeatures.chat : closed;
        ToastManager.Instance.Show(Localize("closed_" + named));
        return true;
    }

    /// <summary>
    /// Checks whether the player may send this chat message. Emoticons and match invitations do not count as typed.
    /// </summary>
    public static bool NotifyIfMessageIsBlocked(string? message)
    {
        bool isTyped = !EmoticonTexts.IsEmoticon(message) && MatchInviteMessage.CodeIn(message ?? "") == null;
        return NotifyIfClosed(isTyped ? ClosableFeatures.typedChat : ClosableFeatures.chat);
    }
}
