namespace Vantorix.Server;

// Open invitations to a match, which stay in a chat only as long as somebody can accept them.
sealed partial class Friends
{
    /// <summary>
    /// How long a player may take to open his room after inviting others, and the interval between checks.
    /// </summary>
    static readonly TimeSpan RoomOpenTimeout = TimeSpan.FromSeconds(20);
    static readonly TimeSpan RoomCheckInterval = TimeSpan.FromSeconds(2);

    readonly HashSet<string> chatInvitations = [];

    internal static bool IsMatchInvitation(string line) =>
        line.StartsWith(SocialProtocol.MatchCallPrefix, StringComparison.Ordinal)
        && RoomCodes.Normalise(line[SocialProtocol.MatchCallPrefix.Length..]) != null;

    /// <summary>Removes invitations from before the server was restarted.</summary>
    void RemoveOldInvitations(string channel)
    {
        if (talks.MessagesIn(channel).Exists(IsOld))
            talks.RemoveMessages(channel, IsOld);
        bool IsOld(ChatMessage line) => IsMatchInvitation(line.Text) && !chatInvitations.Contains(line.Text);
    }

    void RemoveWhenClosed(string channel, string invitation, long opensUntil) =>
        turns.RunLater(
            RoomCheckInterval,
            () =>
            {
                bool isOpen = rooms.CanJoin(invitation[SocialProtocol.MatchCallPrefix.Length..]);
                if (isOpen || Environment.TickCount64 < opensUntil)
                {
                    // Once the room has been open, the invitation ends as soon as nobody can join any more.
                    RemoveWhenClosed(channel, invitation, isOpen ? 0 : opensUntil);
                    return;
                }
                chatInvitations.Remove(invitation);
                talks.RemoveMessages(channel, line => line.Text == invitation);
            }
        );
}
