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
        line.StartsWith(SocialDoor.MatchCall, StringComparison.Ordinal)
        && RoomCodes.Read(line[SocialDoor.MatchCall.Length..]) != null;

    /// <summary>Removes invitations from before the server was restarted.</summary>
    void RemoveOldInvitations(string channel)
    {
        if (talks.In(channel).Exists(IsOld))
            talks.RemoveMessages(channel, IsOld);
        bool IsOld(ChatReceipt line) => IsMatchInvitation(line.t) && !chatInvitations.Contains(line.t);
    }

    void RemoveWhenClosed(string channel, string call, long opensUntil) =>
        turns.RunLater(
            RoomCheckInterval,
            () =>
            {
                bool isOpen = rooms.CanJoin(call[SocialDoor.MatchCall.Length..]);
                if (isOpen || Environment.TickCount64 < opensUntil)
                {
                    RemoveWhenClosed(channel, call, isOpen ? default : opensUntil);
                    return;
                }
                chatInvitations.Remove(call);
                talks.RemoveMessages(channel, line => line.t == call);
            }
        );
}
