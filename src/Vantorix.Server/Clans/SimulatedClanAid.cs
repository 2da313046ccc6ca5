using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// Simulated members give items that real ones have asked for, after a while, and ask for one item a day themselves.
/// </summary>
public sealed class SimulatedClanAid(ClanRegistry book, SimulatedClanChat simulatedChat)
{
    const long HelpDelay = 20_000;
    const long Day = 86_400_000;

    /// <summary>
    /// Days until simulated members give an expensive item. It takes so long that asking for small items every day
    /// gains as much.
    /// </summary>
    static readonly Dictionary<ClanAidType, int> DaysToFind = new()
    {
        [ClanAidType.Gold10000] = 2,
        [ClanAidType.ChestNormal] = 3,
        [ClanAidType.ChestEpic] = 5,
    };

    public static bool IsRare(ClanAidType item) => DaysToFind.ContainsKey(item);

    static long HelpDelayFor(ClanAidType item) => DaysToFind.TryGetValue(item, out int days) ? days * Day : HelpDelay;

    public void GiveAndRequestAid(Clan clan)
    {
        List<string> simulatedMembers = clan.MemberIds.FindAll(SimulatedPlayer.IsSimulated);
        if (simulatedMembers.Count == 0)
            return;
        string ownRequestId = "rival" + book.Today.ToString(CultureInfo.InvariantCulture);
        List<ClanAid> waiting = clan.AidRequests.FindAll(aid =>
            !aid.IsGiven
            && !SimulatedPlayer.IsSimulated(aid.UserId)
            && book.IsOver(aid.Time + HelpDelayFor(aid.Item), HelpDelayFor(aid.Item))
        );
        bool hasAsked = clan.AidRequests.Exists(aid => aid.Id == ownRequestId);
        if (hasAsked && waiting.Count == 0)
            return;
        ClanMember helper = simulatedChat.FindSpeaker(clan)!;
        foreach (ClanAid aid in waiting)
        {
            aid.IsGiven = true;
            aid.GiverName = helper.Name;
        }
        if (!hasAsked)
        {
            clan.AidRequests.RemoveAll(static aid => SimulatedPlayer.IsSimulated(aid.UserId));
            ClanAidType[] wishes =
            [
                ClanAidType.Gold2000,
                ClanAidType.Crystal1,
                ClanAidType.BoosterShield,
                ClanAidType.BoosterB,
            ];
            ClanMateRecord member = book.GetMate(simulatedMembers[book.Today % simulatedMembers.Count]);
            clan.AidRequests.Add(CreateAidRequest(member, ownRequestId, wishes[book.Today % wishes.Length]));
        }
        book.Put(clan);
        if (waiting.Count > 0)
            simulatedChat.SendComment(clan, helper, "gave");
    }

    public ClanAid CreateAidRequest(ClanMateRecord mate, string id, ClanAidType item) =>
        new()
        {
            Id = id,
            UserId = mate.Member.UserId,
            Name = mate.Member.Name,
            Avatar = mate.Member.Avatar,
            Item = item,
            Time = book.Now,
        };
}
