using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A chat with many participants. There are two: that of the player's clan, and that of all players. Even the player's
/// own messages only appear once the server has sent them back.
/// </summary>
public sealed class PublicChat
{
    const int MaxMessages = 60;

    // Both chats.

    /// <summary>The chat of all players.</summary>
    public static readonly PublicChat Global = new(
        "WorldTalkSeen",
        SocialProtocol.SendWorldMessage,
        SocialProtocol.ReadWorldChat
    );

    public static readonly PublicChat Clan = new(
        "ClanTalkSeen",
        SocialProtocol.SendClanMessage,
        SocialProtocol.ReadClanChat
    );

    static PublicChat() =>
        World.OnReset(static () =>
        {
            MessageLost.Clear();
            foreach (PublicChat chat in new[] { Global, Clan })
            {
                chat.Changed.Clear();
                chat.Clear();
            }
        });

    /// <summary>Raised with the text of a message that was not delivered.</summary>
    public static Signal<string> MessageLost { get; } = new();

    internal static void ReportLostMessage(string text)
    {
        ToastManager.Instance.Show(Localizer.Localize("chat_not_delivered"));
        MessageLost.Raise(text);
    }

    /// <summary>
    /// Loads the messages again after a reconnect, or after the player has blocked or unblocked somebody.
    /// </summary>
    public static void ReloadAll()
    {
        Clan.RequestMessages();
        // Reading this chat also subscribes to all further messages, so only do it while the chat is open.
        if (Global.Changed.Count > 0)
            Global.RequestMessages();
    }

    // One chat.

    readonly string lastReadTimeKey;

    // Codes from SocialProtocol.
    readonly int sendCode;
    readonly int requestCode;

    PublicChat(string lastReadTimeKey, int sendCode, int requestCode)
    {
        this.lastReadTimeKey = lastReadTimeKey;
        this.sendCode = sendCode;
        this.requestCode = requestCode;
    }

    /// <summary>Raised when the messages have changed.</summary>
    public Signal Changed { get; } = new();

    /// <summary>The latest messages, the oldest first.</summary>
    public List<ChatMessage> Messages { get; } = [];

    public bool IsUnread { get; private set; }

    /// <summary>
    /// Whether the server has sent the existing messages. Until then it is unknown whether there are any.
    /// </summary>
    public bool IsLoaded { get; private set; }

    public void RequestMessages() => SocialConnection.Instance.Send(new(requestCode));

    /// <summary>Returns false if the message was not sent, in which case the player has been told why.</summary>
    /// <param name="sender">Describes the player, if the message is an invitation to a match.</param>
    public bool TrySend(string text, MatchCaller? sender = null)
    {
        SocialRequest message = new(sendCode, Text: text, MatchCaller: sender);
        if (!SocialConnection.Instance.TrySendChatMessage(lastReadTimeKey, message))
            return false;
        SocialConnection.Instance.VerifyDelivery(() => ReportLostMessage(text));
        return true;
    }

    /// <summary>Adds messages that the server has sent.</summary>
    /// <param name="isWholeHistory">Whether these are all existing messages instead of only new ones.</param>
    public void Receive(IReadOnlyList<ChatMessage> received, bool isWholeHistory = false)
    {
        IsLoaded |= isWholeHistory;
        if (isWholeHistory)
            Messages.Clear();
        // The latest message may arrive again after all were loaded.
        Messages.AddRange(received.Except(Messages).ToArray());
        Messages.RemoveRange(0, Math.Max(0, Messages.Count - MaxMessages));
        IsUnread = Messages is [.., var last] && last.SenderId != PlayerSession.PlayerId && last.Time > LastReadTime;
        Changed.Raise();
    }

    /// <summary>Time of the last message that the player has read.</summary>
    long LastReadTime =>
        long.TryParse(SavedValues.GetString(lastReadTimeKey + CurrentPlayer.LoginId), out long time) ? time : 0;

    public void MarkRead()
    {
        // In the background, the player cannot read anything.
        if (World.IsInBackground)
            return;
        IsUnread = false;
        if (Messages is [.., var last] && last.Time > LastReadTime)
            SavedValues.SetString(
                lastReadTimeKey + CurrentPlayer.LoginId,
                last.Time.ToString(CultureInfo.InvariantCulture)
            );
    }

    public void Clear()
    {
        Messages.Clear();
        IsUnread = false;
        IsLoaded = false;
        Changed.Raise();
    }
}
