using System.Globalization;

namespace Vantorix.Server;

/// <summary>
/// Simulated members give items that real ones have asked for, after a while, and ask for one item a day themselves.
/// </summary>
public sealed class SimulatedClanAid(ClanRegistry clans, SimulatedClanChat simulatedChat)
{
    /// <summary>Milliseconds until simulated members give an ordinary item.</summary>
    const long HelpDelay = 20_000;
    const long Day = 86_400_000;

    /// <summary>
    /// Days until simulated members give a rare item. Until then, the player cannot ask for other items. A rare item is
    /// worth about as much as the small ones that he could have asked for on these days.
    /// </summary>
    static readonly Dictionary<ClanAidType, int> DaysUntilGiven = new()
    {
        [ClanAidType.Gold10000] = 2,
        [ClanAidType.ChestNormal] = 3,
        [ClanAidType.ChestEpic] = 5,
    };

    public static bool IsRare(ClanAidType item) => DaysUntilGiven.ContainsKey(item);

    static long GetHelpDelay(ClanAidType item) =>
        DaysUntilGiven.TryGetValue(item, out int days) ? days * Day : HelpDelay;

    /// <summary>
    /// Lets simulated members give what is due, and ask for today's item if they have not done so yet.
    /// </summary>
    public void GiveAndRequestAid(Clan clan)
    {
        List<string> simulatedMembers = clan.MemberIds.FindAll(SimulatedPlayer.IsSimulated);
        if (simulatedMembers.Count == 0)
            return;
        List<ClanAid> dueRequests = clan.AskedItems.FindAll(aid =>
            !aid.IsGiven
            && !SimulatedPlayer.IsSimulated(aid.PlayerId)
            && clans.HasPassed(aid.Time, GetHelpDelay(aid.Item))
        );
        string requestIdOfToday = "rival" + clans.Today.ToString(CultureInfo.InvariantCulture);
        bool hasAskedToday = clan.AskedItems.Exists(aid => aid.Id == requestIdOfToday);
        if (hasAskedToday && dueRequests.Count == 0)
            return;
        ClanMember helper = simulatedChat.FindSpeaker(clan)!;
        foreach (ClanAid aid in dueRequests)
        {
            aid.IsGiven = true;
            aid.GiverName = helper.Name;
        }
        if (!hasAskedToday)
            AskForItem(clan, simulatedMembers, requestIdOfToday);
        clans.Put(clan);
        if (dueRequests.Count > 0)
            simulatedChat.SendComment(clan, helper, "gave");
    }

    /// <summary>Asks for an item, instead of that of yesterday. Members and items take turns.</summary>
    void AskForItem(Clan clan, List<string> simulatedMembers, string requestId)
    {
        ClanAidType[] items =
        [
            ClanAidType.Gold2000,
            ClanAidType.Crystal1,
            ClanAidType.BoosterShield,
            ClanAidType.BoosterB,
        ];
        clan.AskedItems.RemoveAll(static aid => SimulatedPlayer.IsSimulated(aid.PlayerId));
        ClanPlayer member = clans.GetPlayer(simulatedMembers[clans.Today % simulatedMembers.Count]);
        clan.AskedItems.Add(CreateAskedItem(member, requestId, items[clans.Today % items.Length]));
    }

    public ClanAid CreateAskedItem(ClanPlayer player, string id, ClanAidType item) =>
        new()
        {
            Id = id,
            PlayerId = player.Id,
            Name = player.Member.Name,
            Avatar = player.Member.Avatar,
            Item = item,
            Time = clans.Now,
        };
}
