namespace Vantorix.Server;

// Open invitations to a match, which stay in a chat only as long as somebody can accept them.
sealed partial class Friends
{
    /// <summary>How long a player may take to open his room after inviting others, and the interval between checks.</summary>
    static readonly TimeSpan LongestWay = TimeSpan.FromSeconds(20), Look = TimeSpan.FromSeconds(2);

    readonly HashSet<string> calls = [];

    internal static bool IsCall(string line) => line.StartsWith(SocialDoor.MatchCall, StringComparison.Ordinal) && RoomCodes.Read(line[SocialDoor.MatchCall.Length..]) != null;

    /// <summary>Removes invitations from before the server was restarted.</summary>
    void ForgetOldCalls(string channel)
    {
        if (talks.In(channel).Exists(IsOld))
            talks.TakeBack(channel, IsOld);
        bool IsOld(ChatReceipt line) => IsCall(line.t) && !calls.Contains(line.t);
    }

    void AwaitEnd(string channel, string call, long opensUntil) => turns.Later(Look, () =>
    {
        bool isOpen = rooms.Awaits(call[SocialDoor.MatchCall.Length..]);
        if (isOpen || Environment.TickCount64 < opensUntil)
        {
            AwaitEnd(channel, call, isOpen ? default : opensUntil);
            return;
        }
        calls.Remove(call);
        talks.TakeBack(channel, line => line.t == call);
    });
}
