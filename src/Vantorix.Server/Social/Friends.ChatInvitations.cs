namespace Vantorix.Server;

// Open invitations to a match, which stay in a chat only as long as somebody can accept them.
sealed partial class Friends
{
    /// <summary>How long a player may take to open his room after inviting others.</summary>
    static readonly TimeSpan RoomOpenTimeout = TimeSpan.FromSeconds(20);

    static readonly TimeSpan RoomCheckInterval = TimeSpan.FromSeconds(2);

    /// <summary>Texts of the invitations that were written since the server started.</summary>
    readonly HashSet<string> chatInvitations = [];

    /// <summary>Returns what follows the prefix of an invitation: the code of the room.</summary>
    internal static string RoomCodeIn(string invitation) => invitation[SocialProtocol.MatchCallPrefix.Length..];

    internal static bool IsMatchInvitation(string line) =>
        line.StartsWith(SocialProtocol.MatchCallPrefix, StringComparison.Ordinal)
        && RoomCodes.Normalise(RoomCodeIn(line)) != null;

    /// <summary>Removes invitations from before the server was restarted.</summary>
    void RemoveOldInvitations(string channel)
    {
        bool IsOld(ChatMessage line) => IsMatchInvitation(line.Text) && !chatInvitations.Contains(line.Text);
        if (channels.MessagesIn(channel).Exists(IsOld))
            channels.RemoveMessages(channel, IsOld);
    }

    /// <param name="opensUntil">Until when the invitation stays although the room is not open yet.</param>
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
                channels.RemoveMessages(channel, line => line.Text == invitation);
            }
        );
}
