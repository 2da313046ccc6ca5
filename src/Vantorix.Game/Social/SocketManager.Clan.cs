namespace Vantorix.Game;

// The talk of the player's clan.
public sealed partial class SocketManager
{
    const int MostOfClan = 60;

    /// <summary>Somebody of the clan has said something.</summary>
    public readonly Signal eventClan = new();

    public void ReadClanTalk() => Send(new(SocialDoor.ReadClanChat));

    /// <summary>It stands there once the server has passed it on. False without the server.</summary>
    public bool SendClanChat(string text) => isLogined && Send(new(SocialDoor.ClanChat, t: text));

    void HearClan(List<ChatReceipt> said, bool isNew)
    {
        DataStorage.clanTalk.Clear();
        DataStorage.clanTalk.AddRange(said.TakeLast(MostOfClan));
        DataStorage.isClanTalkUnread |= isNew && said[^1].fK != GAMESTATE.user_id;
        eventClan.Raise();
    }
}

public static partial class DataStorage
{
    /// <summary>What was last said in the clan, the oldest first.</summary>
    public static readonly List<ChatReceipt> clanTalk = [];
    public static bool isClanTalkUnread;
}
