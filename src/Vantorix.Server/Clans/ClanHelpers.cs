using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// Simulated members give items that real ones have asked for, after a while, and ask for one item a day themselves.
/// </summary>
public sealed class ClanHelpers(ClanBook book, SimulatedClanChat voices)
{
    const long HelpDelay = 20_000;
    const long Day = 86_400_000;

    /// <summary>
    /// Days until simulated members give an expensive item. It takes so long that asking for small items every day
    /// gains as much.
    /// </summary>
    static readonly Dictionary<ClanAidType, int> DaysToFind = new()
    {
        [ClanAidType._10000_GOLD] = 2,
        [ClanAidType.CHEST_NORMAL] = 3,
        [ClanAidType.CHEST_EPIC] = 5,
    };

    public static bool IsRare(ClanAidType what) => DaysToFind.ContainsKey(what);

    static long HelpDelayFor(ClanAidType what) => DaysToFind.TryGetValue(what, out int days) ? days * Day : HelpDelay;

    public void Help(Clan clan)
    {
        List<string> rivals = clan.members.FindAll(SimulatedPlayer.IsSimulated);
        if (rivals.Count == 0)
            return;
        string id = "rival" + book.Today.ToString(CultureInfo.InvariantCulture);
        List<ClanAid> waiting = clan.aids.FindAll(aid =>
            !aid.approved
            && !SimulatedPlayer.IsSimulated(aid.userId)
            && book.IsOver(aid.time + HelpDelayFor(aid.aidType), HelpDelayFor(aid.aidType))
        );
        bool hasWish = clan.aids.Exists(aid => aid.aidId == id);
        if (hasWish && waiting.Count == 0)
            return;
        MemberInfo helper = voices.FindSpeaker(clan)!;
        waiting.ForEach(aid => (aid.approved, aid.aidedName) = (true, helper.name));
        if (!hasWish)
        {
            clan.aids.RemoveAll(static aid => SimulatedPlayer.IsSimulated(aid.userId));
            ClanAidType[] wishes =
            [
                ClanAidType._2000_GOLD,
                ClanAidType._1_CRYSTAL,
                ClanAidType.BOOSTER_SHIELD,
                ClanAidType.BOOSTER_B,
            ];
            clan.aids.Add(
                CreateAidRequest(book.Mate(rivals[book.Today % rivals.Count]), id, wishes[book.Today % wishes.Length])
            );
        }
        book.Put(clan);
        if (waiting.Count > 0)
            voices.SendComment(clan, helper, "gave");
    }

    public ClanAid CreateAidRequest(ClanMate mate, string id, ClanAidType what) =>
        new()
        {
            aidId = id,
            userId = mate.member.userId,
            name = mate.member.name,
            avaOff = mate.member.avaOff,
            aidType = what,
            time = book.Now,
        };
}
