using System.Globalization;

namespace Vantorix.Game;

/// <summary>What many say to each other: the clan among itself, and everybody. It stands there once the server has passed it on.</summary>
public sealed class PublicTalk
{
    const int Most = 60;

    static readonly List<PublicTalk> all = [];

    public static readonly PublicTalk
        World = new("WorldTalkSeen", SocialDoor.WorldChat, SocialDoor.ReadWorldChat),
        Clan = new("ClanTalkSeen", SocialDoor.ClanChat, SocialDoor.ReadClanChat);

    static PublicTalk() => Engine.World.OnReset(static () =>
    {
        Lost.Clear();
        all.ForEach(static talk =>
        {
            talk.Changed.Clear();
            talk.Forget();
        });
    });

    readonly string seenKey;
    readonly int say, read;

    PublicTalk(string seenKey, int say, int read)
    {
        (this.seenKey, this.say, this.read) = (seenKey, say, read);
        all.Add(this);
    }

    /// <summary>Words of the player that nobody has read.</summary>
    public static Signal<string> Lost { get; } = new();

    internal static void Lose(string text)
    {
        ToastManager.instance.Show(Words.Say("chat_not_delivered"));
        Lost.Raise(text);
    }

    /// <summary>Somebody has said something.</summary>
    public Signal Changed { get; } = new();

    /// <summary>What was last said, the oldest first.</summary>
    public List<ChatReceipt> Lines { get; } = [];

    public bool IsUnread { get; private set; }

    /// <summary>The server has told what was said: before, nobody knows whether there is anything.</summary>
    public bool IsTold { get; private set; }

    public void Read() => SocketManager.Instance.Send(new(read));

    /// <summary>The line is new, or somebody else is blocked now.</summary>
    public static void ReadAgain()
    {
        Clan.Read();
        // Whoever reads it is told all that follows, so only while he looks.
        if (World.Changed.Count > 0)
            World.Read();
    }

    /// <summary>False if it was not said; the player knows why.</summary>
    public bool Say(string text, MatchCaller? by = null)
    {
        if (!SocketManager.Instance.Speak(seenKey, new(say, t: text, by: by)))
            return false;
        SocketManager.Instance.WatchLine(() => Lose(text));
        return true;
    }

    public void Hear(IReadOnlyList<ChatReceipt> lines, bool isAll = false)
    {
        IsTold |= isAll;
        if (isAll)
            Lines.Clear();
        // Who has just read all is told the latest once more.
        Lines.AddRange(lines.Except(Lines).ToArray());
        Lines.RemoveRange(0, Math.Max(0, Lines.Count - Most));
        IsUnread = Lines is [.., var last] && last.fK != GAMESTATE.user_id && last.ti > Seen;
        Changed.Raise();
    }

    /// <summary>The time of the last line that the player has read.</summary>
    long Seen => long.TryParse(Prefs.GetString(seenKey + WhoPlays.Id), out long time) ? time : 0;

    /// <summary>Who is at another window reads nothing.</summary>
    public void MarkRead()
    {
        if (Engine.World.IsPaused)
            return;
        IsUnread = false;
        if (Lines is [.., var last] && last.ti > Seen)
            Prefs.SetString(seenKey + WhoPlays.Id, last.ti.ToString(CultureInfo.InvariantCulture));
    }

    public void Forget()
    {
        Lines.Clear();
        IsUnread = IsTold = false;
        Changed.Raise();
    }
}
