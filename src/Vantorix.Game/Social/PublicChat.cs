using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A chat with many participants: that of the player's clan, or that of all players. Own messages, too, only appear
/// once the server has sent them back.
/// </summary>
public sealed class PublicChat
{
    const int MaxMessages = 60;

    static readonly List<PublicChat> all = [];

    public static readonly PublicChat World = new("WorldTalkSeen", SocialDoor.WorldChat, SocialDoor.ReadWorldChat);
    public static readonly PublicChat Clan = new("ClanTalkSeen", SocialDoor.ClanChat, SocialDoor.ReadClanChat);

    static PublicChat() =>
        Engine.World.OnReset(static () =>
        {
            MessageLost.Clear();
            all.ForEach(static chat =>
            {
                chat.Changed.Clear();
                chat.Clear();
            });
        });

    readonly string seenKey;
    readonly int sendCode;
    readonly int read;

    PublicChat(string seenKey, int sendCode, int read)
    {
        this.seenKey = seenKey;
        this.sendCode = sendCode;
        this.read = read;
        all.Add(this);
    }

    /// <summary>Raised with the text of a message that was not delivered.</summary>
    public static Signal<string> MessageLost { get; } = new();

    internal static void Lose(string text)
    {
        ToastManager.instance.Show(Localizer.Localize("chat_not_delivered"));
        MessageLost.Raise(text);
    }

    /// <summary>Raised when the messages have changed.</summary>
    public Signal Changed { get; } = new();

    /// <summary>The latest messages, the oldest first.</summary>
    public List<ChatReceipt> Lines { get; } = [];

    public bool IsUnread { get; private set; }

    /// <summary>
    /// Whether the server has sent the existing messages. Until then it is unknown whether there are any.
    /// </summary>
    public bool IsLoaded { get; private set; }

    public void RequestMessages() => SocketManager.Instance.Send(new(read));

    /// <summary>
    /// Loads the messages again after a reconnect, or after the player has blocked or unblocked somebody.
    /// </summary>
    public static void ReloadAll()
    {
        Clan.RequestMessages();
        // Reading this chat also subscribes to all further messages, so only do it while the chat is open.
        if (World.Changed.Count > 0)
            World.RequestMessages();
    }

    /// <summary>Returns false if the message was not sent, in which case the player has been told why.</summary>
    public bool TrySend(string text, MatchCaller? by = null)
    {
        if (!SocketManager.Instance.TrySend(seenKey, new(sendCode, t: text, by: by)))
            return false;
        SocketManager.Instance.VerifyDelivery(() => Lose(text));
        return true;
    }

    public void Receive(IReadOnlyList<ChatReceipt> lines, bool isAll = false)
    {
        IsLoaded |= isAll;
        if (isAll)
            Lines.Clear();
        // The latest message may arrive again after all were loaded.
        Lines.AddRange(lines.Except(Lines).ToArray());
        Lines.RemoveRange(0, Math.Max(0, Lines.Count - MaxMessages));
        IsUnread = Lines is [.., var last] && last.fK != GAMESTATE.user_id && last.ti > LastReadTime;
        Changed.Raise();
    }

    /// <summary>Time of the last message that the player has read.</summary>
    long LastReadTime => long.TryParse(Prefs.GetString(seenKey + CurrentPlayer.Id), out long time) ? time : 0;

    /// <summary>
    /// Does nothing while the game is in the background, because the player cannot read the messages.
    /// </summary>
    public void MarkRead()
    {
        if (Engine.World.IsPaused)
            return;
        IsUnread = false;
        if (Lines is [.., var last] && last.ti > LastReadTime)
            Prefs.SetString(seenKey + CurrentPlayer.Id, last.ti.ToString(CultureInfo.InvariantCulture));
    }

    public void Clear()
    {
        Lines.Clear();
        IsUnread = IsLoaded = false;
        Changed.Raise();
    }
}
