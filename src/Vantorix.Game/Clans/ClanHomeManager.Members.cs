namespace Vantorix.Game;

// Members, those who want to become one, and what members ask for.
public sealed partial class ClanHomeManager
{
    ClanEntry EntryOfAsking(MemberInfo asking)
    {
        ClanChoice Decide(string text, bool accept) => new(text, () => Do(new ApproveJoinClanRequest { userId = asking.userId, accept = accept }));
        return new(Avatars.Picture(asking.avaOff), asking.name, Say("clan_wants_in"), Decide("clan_accept", true), Decide("clan_refuse", false)) { Player = asking.userId };
    }

    ClanEntry EntryOf(MemberInfo member)
    {
        string about = $"{Say("clan_role_" + member.memberType)} · {Number(member.point)}";
        if (own!.member.memberType != MemberType.LEADER || member.userId == own.member.userId)
            return new(Avatars.Picture(member.avaOff), member.name, about) { Player = member.userId };
        bool isSecond = member.memberType == MemberType.SUBLEADER;
        ClanChoice raise = isSecond
            ? Sure("clan_make_leader", "clan_make_leader_ask", member, new ChangeRoleClanRequest { memberUserId = member.userId, role = MemberType.LEADER })
            : new("clan_promote", () => Do(new ChangeRoleClanRequest { memberUserId = member.userId, role = MemberType.SUBLEADER }));
        return new(Avatars.Picture(member.avaOff), member.name, about, raise, Sure("clan_remove", "clan_remove_ask", member, new KickMemberRequest { kickUserId = member.userId })) { Player = member.userId };
    }

    ClanChoice Sure(string text, string question, MemberInfo member, ClanRequest<ClanBaseResponse> request) =>
        new(text, () => DialogConfirm.Instance.Show(Say(question, Text.Escape(member.name)), () => Do(request)));

    /// <summary>Who has asked for nothing sees below what he can ask for.</summary>
    IEnumerable<ClanEntry> EntriesOf(List<ClanAid> aids)
    {
        foreach (ClanAid aid in aids)
        {
            if (ClanAidGood.Of(aid.aidType) is not { } good)
                continue;
            if (aid.userId == own!.member.userId)
                yield return new(Rewards.Icon(good.Id), good.Words, Say(aid.approved ? "clan_help_came" : "clan_help_waits"), aid.approved ? new("btn_claim", TakeAid) : null);
            else if (!aid.approved)
                yield return new(Rewards.Icon(good.Id), good.Words, Say("clan_help_wanted", aid.name), new("clan_give", () => GiveAid(aid)));
        }
        if (aids.Exists(aid => aid.userId == own!.member.userId))
            yield break;
        foreach (ClanAidGood good in ClanAidGood.All)
            yield return new(Rewards.Icon(good.Id), good.Words, Say("clan_help_ask"), new("clan_ask", () => Do(new AskClanAidRequest { aidType = good.Type }, _ => AnalysticManager.Instance.Xin(good.Type))));
    }

    void TakeAid() => Do(ClanDeals.TakeAid, new ClaimClanAidRequest());

    void GiveAid(ClanAid aid)
    {
        if (QuesselRequestBehaviour.CheckValidAcceptClanAid(aid.aidType))
            Do(ClanDeals.GiveAid, new AcceptClanAidRequest { aidId = aid.aidId });
        else
            ToastManager.instance.Show(Say("clan_give_lacks"));
    }
}
