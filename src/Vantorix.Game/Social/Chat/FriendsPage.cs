namespace Vantorix.Game;

/// <summary>All whom the player follows, those who are here first, and who wrote to him.</summary>
public sealed class FriendsPage : ChatPage
{
    public GameObject rows = null!;
    public Text txtNotice = null!;

    readonly List<ClanRow> shown = [];

    public override bool HasNews => DataStorage.HasLetters;

    public override void Refresh()
    {
        ClanEntry[] entries = [.. DataStorage.listUserOnline.Concat(DataStorage.followed).Concat(DataStorage.chats.Select(static chat => chat.User).Reverse()).DistinctBy(static user => user.k).Select(EntryOf)];
        shown.Fill(rows, entries);
        txtNotice.Value = entries.Length == 0 ? Say("friends_none") : "";
    }

    static ClanEntry EntryOf(UserDataSocket user)
    {
        bool isUnread = DataStorage.ChatWith(user.k) is { IsUnread: true }, isHere = DataStorage.IsOnline(user.k);
        return new(Avatars.Picture(user.a), Text.Escape(user.n), Say(isUnread ? "friends_unread" : isHere ? "friends_here" : "friends_away"),
            new("friends_write", () => PopupChatSocket.Instance.Open(user)),
            isHere ? new("duel_button", () => PopupChatSocket.Instance.Hide(() => UIMatchInvite.Show(user))) : null)
        { Player = user.k };
    }
}
