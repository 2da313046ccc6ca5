namespace Vantorix.Server;

// Chat messages that invite everybody to a match. Each contains the code of a room, and stays in the chat only as long
// as somebody can join there.
sealed partial class Friends
{
    /// <summary>How long a player may take to open his room after inviting others.</summary>
    static readonly TimeSpan RoomOpenTimeout = TimeSpan.FromSeconds(20);

    static readonly TimeSpan RoomCheckInterval = TimeSpan.FromSeconds(2);

    /// <summary>Texts of the invitations that were written since the server started.</summary>
    readonly HashSet<string> chatInvitations = [];

    /// <summary>Returns the code of the room to which a message invites.</summary>
    internal static string RoomCodeIn(string invitation) => invitation[SocialProtocol.MatchCallPrefix.Length..];

    internal static bool IsMatchInvitation(string text) =>
        text.StartsWith(SocialProtocol.MatchCallPrefix, StringComparison.Ordinal)
        && RoomCodes.Normalise(RoomCodeIn(text)) != null;

    /// <summary>Removes invitations from before the server was restarted.</summary>
    void RemoveOldInvitations(string channel)
    {
        bool IsOld(ChatMessage message) => IsMatchInvitation(message.Text) && !chatInvitations.Contains(message.Text);
        if (channels.MessagesIn(channel).Exists(IsOld))
            channels.RemoveMessages(channel, IsOld);
    }

    /// <summary>Checks the room of an invitation at intervals, and removes the message once nobody can join.</summary>
    /// <param name="opensUntil">Until then, the invitation stays although the room is not open yet.</param>
    void RemoveWhenClosed(string channel, string invitation, long opensUntil) =>
        turns.RunLater(
            RoomCheckInterval,
            () =>
            {
                bool isOpen = rooms.CanJoin(RoomCodeIn(invitation));
                if (isOpen || Environment.TickCount64 < opensUntil)
                {
                    // Once the room has been open, the invitation ends as soon as nobody can join any more.
                    RemoveWhenClosed(channel, invitation, isOpen ? 0 : opensUntil);
                    return;
                }
                chatInvitations.Remove(invitation);
                channels.RemoveMessages(channel, message => message.Text == invitation);
            }
        );
}
