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

    /// <summary>Returns whether the feature is closed. If it is, the player is told so.</summary>
    public static bool NotifyIfClosed(ClosableFeatures feature)
    {
        // Closing the whole chat also closes typed messages.
        ClosableFeatures needed = feature.HasFlag(ClosableFeatures.typedChat)
            ? feature | ClosableFeatures.chat
            : feature;
        ClosableFeatures closed = closedFlags & needed;
        if (closed == 0)
            return false;
        // There is a text for each feature. If several are closed, that for the whole chat says enough.
        ClosableFeatures named = closed.HasFlag(ClosableFeatures.chat) ? ClosableFeatures.chat : closed;
        ToastManager.Instance.Show(Localize("closed_" + named));
        return true;
    }

    /// <summary>
    /// Returns whether the player may not send this chat message. If so, the player is told why. Emoticons and
    /// invitations to matches can still be sent if only typed messages are closed.
    /// </summary>
    public static bool NotifyIfMessageIsBlocked(string? message)
    {
        bool isTyped = !EmoticonTexts.IsEmoticon(message) && MatchInviteMessage.FindCode(message ?? "") == null;
        return NotifyIfClosed(isTyped ? ClosableFeatures.typedChat : ClosableFeatures.chat);
    }
}
