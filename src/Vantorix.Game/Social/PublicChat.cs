using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A chat with many participants: that of the player's clan, or that of all players. Own messages, too, only appear
/// once the server has sent them back.
/// </summary>
public sealed class PublicChat
{
    const int MaxMessages = 60;

    static readonly List<PublicChat> allChats = [];

    public static readonly PublicChat AllPlayers = new(
        "WorldTalkSeen",
        SocialProtocol.WorldChat,
        SocialProtocol.ReadWorldChat
    );
    public static readonly PublicChat Clan = new("ClanTalkSeen", SocialProtocol.ClanChat, SocialProtocol.ReadClanChat);

    static PublicChat() =>
        Engine.World.OnReset(static () =>
        {
            MessageLost.Clear();
            allChats.ForEach(static chat =>
            {
                chat.Changed.Clear();
                chat.Clear();
            });
        });

    readonly string lastReadTimeKey;
    readonly int sendCode;
    readonly int requestCode;

    PublicChat(string seenKey, int sendCode, int read)
    {
        this.lastReadTimeKey = seenKey;
        this.sendCode = sendCode;
        this.requestCode = read;
        allChats.Add(this);
    }

    /// <summary>Raised with the text of a message that was not delivered.</summary>
    public static Signal<string> MessageLost { get; } = new();

    internal static void ReportLostMessage(string text)
    {
        ToastManager.Instance.Show(Localizer.Localize("chat_not_delivered"));
        MessageLost.Raise(text);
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

    /// <summary>
    /// Loads the messages again after a reconnect, or after the player has blocked or unblocked somebody.
    /// </summary>
    public static void ReloadAll()
    {
        Clan.RequestMessages();
        // Reading this chat also subscribes to all further messages, so only do it while the chat is open.
        if (AllPlayers.Changed.Count > 0)
            AllPlayers.RequestMessages();
    }

    /// <summary>Returns false if the message was not sent, in which case the player has been told why.</summary>
    public bool TrySend(string text, MatchCaller? by = null)
    {
        if (!SocialConnection.Instance.TrySendChatMessage(lastReadTimeKey, new(sendCode, Text: text, MatchCaller: by)))
            return false;
        SocialConnection.Instance.VerifyDelivery(() => ReportLostMessage(text));
        return true;
    }

    public void Receive(IReadOnlyList<ChatMessage> lines, bool isAll = false)
    {
        IsLoaded |= isAll;
        if (isAll)
            Messages.Clear();
        // The latest message may arrive again after all were loaded.
        Messages.AddRange(lines.Except(Messages).ToArray());
        Messages.RemoveRange(0, Math.Max(0, Messages.Count - MaxMessages));
        IsUnread = Messages is [.., var last] && last.SenderId != GameState.PlayerId && last.Time > LastReadTime;
        Changed.Raise();
    }

    /// <summary>Time of the last message that the player has read.</summary>
    long LastReadTime =>
        long.TryParse(SavedValues.GetString(lastReadTimeKey + CurrentPlayer.Id), out long time) ? time : 0;

    /// <summary>
    /// Does nothing while the game is in the background, because the player cannot read the messages.
    /// </summary>
    public void MarkRead()
    {
        if (Engine.World.IsInBackground)
            return;
        IsUnread = false;
        if (Messages is [.., var last] && last.Time > LastReadTime)
            SavedValues.SetString(lastReadTimeKey + CurrentPlayer.Id, last.Time.ToString(CultureInfo.InvariantCulture));
    }

    public void Clear()
    {
        Messages.Clear();
        IsUnread = IsLoaded = false;
        Changed.Raise();
    }
}
