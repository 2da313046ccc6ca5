namespace Vantorix.Server;

// An open invitation to a match stands in a talk only as long as somebody can follow it.
sealed partial class Friends
{
    /// <summary>Whoever calls has said so before he is in his room.</summary>
    static readonly TimeSpan LongestWay = TimeSpan.FromSeconds(20), Look = TimeSpan.FromSeconds(2);

    readonly HashSet<string> calls = [];

    internal static bool IsCall(string line) => line.StartsWith(SocialDoor.MatchCall, StringComparison.Ordinal) && RoomCodes.Read(line[SocialDoor.MatchCall.Length..]) != null;

    /// <summary>Those from before the server was started anew.</summary>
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
