namespace Vantorix.Server;

/// <summary>
/// Chat messages that invite everybody to a match. Each contains the code of a room, and stays in the chat only as long
/// as somebody can join there.
/// </summary>
sealed class ChatInvitations(ChatChannels channels, Rooms rooms, TurnQueue turns)
{
    /// <summary>How long a player may take to open his room after inviting others.</summary>
    static readonly TimeSpan RoomOpenTimeout = TimeSpan.FromSeconds(20);

    static readonly TimeSpan RoomCheckInterval = TimeSpan.FromSeconds(2);

    /// <summary>Texts of the invitations that were written since the server started.</summary>
    readonly HashSet<string> invitations = [];

    /// <summary>Returns the code of the room to which a message invites.</summary>
    public static string GetRoomCode(string invitation) => invitation[SocialProtocol.MatchCallPrefix.Length..];

    public static bool IsInvitation(string text) =>
        text.StartsWith(SocialProtocol.MatchCallPrefix, StringComparison.Ordinal)
        && RoomCodes.Normalise(GetRoomCode(text)) != null;

    /// <summary>Removes invitations from before the server was restarted.</summary>
    public void RemoveOld(string channel)
    {
        bool IsOld(ChatMessage message) => IsInvitation(message.Text) && !invitations.Contains(message.Text);
        if (channels.GetMessages(channel).Exists(IsOld))
            channels.RemoveMessages(channel, IsOld);
    }

    /// <summary>Adds an invitation that was just written. It is removed from the chat once nobody can join.</summary>
    public void Add(string channel, string invitation)
    {
        if (!invitations.Add(invitation))
            return;
        long opensUntil = Machine.Milliseconds + (long)RoomOpenTimeout.TotalMilliseconds;
        RemoveWhenClosed(channel, invitation, opensUntil);
    }

    /// <summary>Checks the room of an invitation at intervals, and removes the message once nobody can join.</summary>
    /// <param name="opensUntil">Until then, the invitation stays although the room is not open yet.</param>
    void RemoveWhenClosed(string channel, string invitation, long opensUntil) =>
        turns.RunLater(
            RoomCheckInterval,
            () =>
            {
                bool isOpen = rooms.CanJoin(GetRoomCode(invitation));
                if (isOpen || Machine.Milliseconds < opensUntil)
                {
                    // A room that has been open is not waited for again: the invitation ends once nobody can join.
                    long nextOpensUntil = isOpen ? 0 : opensUntil;
                    RemoveWhenClosed(channel, invitation, nextOpensUntil);
                    return;
                }
                invitations.Remove(invitation);
                channels.RemoveMessages(channel, message => message.Text == invitation);
            }
        );
}
