namespace Vantorix.Game;

// The talk of the player's clan.
public sealed partial class SocketManager
{
    const int MostOfClan = 60;

    /// <summary>Somebody of the clan has said something.</summary>
    public readonly Signal eventClan = new();

    public void ReadClanTalk() => Send(new(SocialDoor.ReadClanChat));

    /// <summary>It stands there once the server has passed it on. False if it was not said; the player knows why.</summary>
    public bool SendClanChat(string text) => Speak("", new(SocialDoor.ClanChat, t: text));

    void HearClan(List<ChatReceipt> said)
    {
        DataStorage.clanTalk.Clear();
        DataStorage.clanTalk.AddRange(said.TakeLast(MostOfClan));
        DataStorage.isClanTalkUnread = DataStorage.clanTalk is [.., var last] && last.fK != GAMESTATE.user_id && last.ti > DataStorage.clanTalkSeen;
        eventClan.Raise();
    }
}

public static partial class DataStorage
{
    /// <summary>What was last said in the clan, the oldest first.</summary>
    public static readonly List<ChatReceipt> clanTalk = [];
    public static bool isClanTalkUnread;

    const string ClanTalkKey = "ClanTalkSeen";

    /// <summary>The time of the last line that the player has read.</summary>
    public static long clanTalkSeen => long.TryParse(Prefs.GetString(ClanTalkKey), out long time) ? time : 0;

    public static void ReadClanTalk()
    {
        isClanTalkUnread = false;
        if (clanTalk is [.., var last] && last.ti > clanTalkSeen)
            Prefs.SetString(ClanTalkKey, last.ti.ToString(System.Globalization.CultureInfo.InvariantCulture));
    }

    /// <summary>What else calls him there; none for who is in no clan.</summary>
    public static ClanNews? clanNews;
}
