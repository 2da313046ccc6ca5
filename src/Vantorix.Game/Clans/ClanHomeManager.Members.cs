namespace Vantorix.Game;

// The pages for members, join requests and aid between members.
public sealed partial class ClanHomeManager
{
    /// <summary>
    /// Everybody who has asked to join since the page was opened. Answered requests keep their rows, so that the others
    /// do not move while the player answers several.
    /// </summary>
    readonly List<MemberInfo> applicants = [];

    IEnumerable<ClanEntry> EntriesOfApplicants(List<MemberInfo> asking)
    {
        applicants.AddRange(asking.Where(one => !applicants.Exists(other => other.userId == one.userId)));
        return applicants.Select(one =>
            asking.Exists(other => other.userId == one.userId)
                ? EntryOfApplicant(one)
                : EntryOfApplicant(one) with
                {
                    First = null,
                    Second = null,
                    IsFaded = true,
                }
        );
    }

    ClanEntry EntryOfApplicant(MemberInfo asking)
    {
        RowAction Decide(string text, bool accept) =>
            new(text, () => SendAndReload(new ApproveJoinClanRequest { userId = asking.userId, accept = accept }));
        return new(
            Avatars.Picture(asking.avaOff),
            RankingRow.NameOf(asking.name),
            asking.power > 0 ? Localize("clan_wants_in_power", Number(asking.power)) : Localize("clan_wants_in"),
            Decide("clan_accept", true),
            Decide("clan_refuse", false)
        )
        {
            Player = asking.userId,
        };
    }

    /// <summary>
    /// Returns a member's row as everybody sees it: rank, role, points, clan gold and the last visit.
    /// </summary>
    /// <param name="place">Position in the list, from 0.</param>
    internal static ClanEntry EntryOfMember(MemberInfo member, int place)
    {
        const int HereMinutes = 5;
        long now = new DateTimeOffset(TrustedTime.Instance.UtcNow).ToUnixTimeMilliseconds();
        string seen =
            member.actTime == 0 ? ""
            : now - member.actTime < HereMinutes * 60_000 ? " · " + Localize("clan_here")
            : " · " + MailHome.AgeOf(member.actTime);
        string gold = member.gold > 0 ? " · " + Localize("clan_own_gold", Number(member.gold)) : "";
        return new(
            Avatars.Picture(member.avaOff),
            $"{place + 1}. {RankingRow.NameOf(member.name)}",
            $"{Localize("clan_role_" + member.memberType)} · {Number(member.point)}{gold}{seen}"
        )
        {
            Player = member.userId,
        };
    }

    ClanEntry EntryOf(MemberInfo member, int place) =>
        EntryOfMember(member, place) with
        {
            MeetingPlace = MeetingPlace.OwnClan,
            First =
                own!.member.memberType == MemberType.LEADER && member.userId != own.member.userId
                    ? new("clan_options", () => PopupConfigMembership.Instance.Show(member, ActionsFor(member)))
                    : null,
        };

    RowAction[] ActionsFor(MemberInfo member)
    {
        RowAction Make(string text, MemberType role) =>
            new(text, () => SendAndReload(new ChangeRoleClanRequest { memberUserId = member.userId, role = role }));
        List<RowAction> choices = [new("clan_write", () => PopupSendMail.Write(member.name, member.userId))];
        if (member.memberType != MemberType.SUBLEADER)
            choices.Add(Make("clan_make_deputy", MemberType.SUBLEADER));
        if (member.memberType != MemberType.ELDER)
            choices.Add(
                member.point >= ClanRules.PointsOfElder
                    ? Make("clan_make_elder", MemberType.ELDER)
                    : new(
                        "clan_make_elder",
                        static () =>
                            ToastManager.instance.Show(Localize("clan_elder_needs", Number(ClanRules.PointsOfElder)))
                    )
            );
        if (member.memberType != MemberType.MEMBER)
            choices.Add(Make("clan_demote", MemberType.MEMBER));
        choices.Add(
            ConfirmedAction(
                "clan_make_leader",
                "clan_make_leader_ask",
                member,
                new ChangeRoleClanRequest { memberUserId = member.userId, role = MemberType.LEADER }
            )
        );
        choices.Add(
            ConfirmedAction(
                "clan_remove",
                "clan_remove_ask",
                member,
                new KickMemberRequest { kickUserId = member.userId }
            )
        );
        return [.. choices];
    }

    /// <summary>Returns the row with actions for the whole clan, which ordinary members do not have.</summary>
    IEnumerable<ClanEntry> EntryForLeaders(List<MemberInfo> members)
    {
        ClanInfo clan = own!.clan!;
        if (own.member.memberType == MemberType.MEMBER)
            yield break;
        // A letter to all members needs somebody else in the clan.
        RowAction? letter =
            members.Count > 1
                ? new("clan_letter", static () => PopupSendMail.Write(Localize("clan_all_members"), Inbox.ToClan))
                : null;
        bool leads = own.member.memberType is MemberType.LEADER or MemberType.SUBLEADER;
        yield return new(
            Emblem(clan.avatar),
            clan.name,
            Localize("clan_pass_of", members.Count(HasPass)),
            leads
                ? new(
                    "clan_change",
                    () =>
                        PopupCreateClan.Instance.Edit(
                            clan,
                            wish => SendAndReload(ClanDeals.Edit, new EditClanRequest { clan = wish })
                        )
                )
                : letter,
            leads ? letter : null
        );
    }

    static bool HasPass(MemberInfo member) => TrustedTime.DateOf(member.subEnd) > TrustedTime.Instance.UtcNow;

    RowAction ConfirmedAction(string text, string question, MemberInfo member, ClanRequest<ClanBaseResponse> request) =>
        new(
            text,
            () =>
                DialogConfirm.Instance.Show(
                    Localize(question, RankingRow.NameOf(member.name)),
                    () => SendAndReload(request)
                )
        );

    /// <summary>Returns the aid requests of the clan. Players without one see what they can ask for, or when.</summary>
    IEnumerable<ClanEntry> EntriesOf(FetchClanAidResponse help)
    {
        foreach (ClanAid aid in help.records)
        {
            if (ClanAidItem.Of(aid.aidType) is not { } good)
                continue;
            if (aid.userId == own!.member.userId)
                yield return new(
                    Rewards.Icon(good.Id),
                    good.Words,
                    !aid.approved ? Localize("clan_help_waits")
                        : aid.aidedName == "" ? Localize("clan_help_came")
                        : Localize("clan_help_from", RankingRow.NameOf(aid.aidedName)),
                    aid.approved
                        ? new("btn_claim", ClaimAid)
                        : new("clan_cancel", () => SendAndReload(new DeleteClanAidRequest()))
                );
            else if (!aid.approved)
                yield return new(
                    Rewards.Icon(good.Id),
                    good.Words,
                    Localize("clan_help_wanted", RankingRow.NameOf(aid.name)),
                    new("clan_give", () => AskGiveAid(aid, good))
                    {
                        IsDim = !GameRequests.CheckValidAcceptClanAid(aid.aidType),
                    }
                )
                {
                    Player = aid.userId,
                    MeetingPlace = MeetingPlace.OwnClan,
                };
        }
        if (help.records.Exists(aid => aid.userId == own!.member.userId))
            yield break;
        TimeSpan wait = TrustedTime.DateOf(help.nextWish) - TrustedTime.Instance.UtcNow;
        if (wait > TimeSpan.Zero)
        {
            yield return new(
                Sprite.Load("icons/clock"),
                Localize("clan_next_wish", (int)Math.Ceiling(wait.TotalHours)),
                Localize("clan_next_wish_about")
            );
            yield break;
        }
        foreach (ClanAidItem good in ClanAidItem.All)
            yield return new(
                Rewards.Icon(good.Id),
                good.Words,
                Localize("clan_help_ask"),
                new(
                    "clan_ask",
                    () =>
                        SendAndReload(
                            new AskClanAidRequest { aidType = good.Type },
                            _ => AnalyticsManager.Instance.Xin(good.Type)
                        )
                )
            );
    }

    void ClaimAid() => SendAndReload(ClanDeals.ClaimAid, new ClaimClanAidRequest());

    void AskGiveAid(ClanAid aid, ClanAidItem good)
    {
        if (GameRequests.CheckValidAcceptClanAid(aid.aidType))
            DialogConfirm.Instance.Show(
                Localize("clan_give_ask", RankingRow.NameOf(aid.name), good.Words),
                () =>
                    SendAndReload(
                        ClanDeals.GiveAid,
                        new AcceptClanAidRequest { aidId = aid.aidId },
                        Localize("clan_given", WithPassBonus(ClanRules.PointsOfAid))
                    )
            );
        else
            ToastManager.instance.Show(Localize("clan_give_lacks"));
    }
}
