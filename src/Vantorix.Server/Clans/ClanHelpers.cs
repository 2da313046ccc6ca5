/*
 * Lets simulated clan members answer the aid requests of real ones and post one request a day of
 * their own. Help picks the real requests whose delay is over, approves them under one helper's
 * name, replaces the simulated request if today's is missing, stores the clan and then sends a
 * chat comment. It changes the clan it is given, and leaves it alone if no simulated member
 * belongs to it.
 */
using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// Simulated members give items that real ones have asked for, after a while, and ask for one item a day themselves.
/// </summary>
public sealed class ClanHelpers(ClanBook book, SimulatedClanChat simulatedChat)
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

    public static bool IsRare(ClanAidType item) => DaysToFind.ContainsKey(item);

    /// <summary>
    /// In milliseconds: 3 days, or 259,200,000, for CHEST_NORMAL, but 20 seconds for an item
    /// without an entry.
    /// </summary>
    static long HelpDelayFor(ClanAidType item) => DaysToFind.TryGetValue(item, out int days) ? days * Day : HelpDelay;

    public void Help(Clan clan)
    {
        List<string> simulatedMembers = clan.members.FindAll(SimulatedPlayer.IsSimulated);
        if (simulatedMembers.Count == 0)
            return;
        // The day is part of the id, so finding this id in the clan tells that today's request was
        // already made.
        string ownRequestId = "rival" + book.Today.ToString(CultureInfo.InvariantCulture);
        List<ClanAid> waiting = clan.aids.FindAll(aid =>
            !aid.approved
            && !SimulatedPlayer.IsSimulated(aid.userId)
            && book.IsOver(aid.time + HelpDelayFor(aid.aidType), HelpDelayFor(aid.aidType))
        );
        bool hasAsked = clan.aids.Exists(aid => aid.aidId == ownRequestId);
        if (hasAsked && waiting.Count == 0)
            return;
        MemberInfo helper = simulatedChat.FindSpeaker(clan)!;
        foreach (ClanAid aid in waiting)
        {
            aid.approved = true;
            aid.aidedName = helper.name;
        }
        if (!hasAsked)
        {
            // Drops earlier simulated requests, approved or not, so that only today's remains.
            clan.aids.RemoveAll(static aid => SimulatedPlayer.IsSimulated(aid.userId));
            ClanAidType[] wishes =
            [
                ClanAidType._2000_GOLD,
                ClanAidType._1_CRYSTAL,
                ClanAidType.BOOSTER_SHIELD,
                ClanAidType.BOOSTER_B,
            ];
            // The day rotates the choice: on day 20,000 with 7 simulated members, 20,000 % 7 = 1
            // picks the second.
            ClanMate member = book.GetMate(simulatedMembers[book.Today % simulatedMembers.Count]);
            clan.aids.Add(CreateAidRequest(member, ownRequestId, wishes[book.Today % wishes.Length]));
        }
        book.Put(clan);
        if (waiting.Count > 0)
            simulatedChat.SendComment(clan, helper, "gave");
    }

    public ClanAid CreateAidRequest(ClanMate mate, string id, ClanAidType item) =>
        new()
        {
            aidId = id,
            userId = mate.member.userId,
            name = mate.member.name,
            avaOff = mate.member.avaOff,
            aidType = item,
            time = book.Now,
        };
}
