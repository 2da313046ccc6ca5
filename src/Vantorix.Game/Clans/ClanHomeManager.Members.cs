/*
 * Builds the rows for members, applicants and aid requests, together with the actions behind their
 * buttons. The row methods read the player's own state from the shared field own, which must be
 * loaded before they run. Buttons hold callbacks that go through SendAndReload, some of them after
 * a confirmation, so the rows themselves change nothing on the server. Several row methods are
 * lazy and do their work only when the result is enumerated.
 */
namespace Vantorix.Game;

// The pages for members, join requests and aid between members.
public sealed partial class ClanHomeManager
{
    /// <summary>
    /// Everybody who has asked to join since the page was opened. Answered requests keep their rows, so that the others
    /// do not move while the player answers several.
    /// </summary>
    readonly List<MemberInfo> applicants = [];

    /// <param name="waiting">The players whose requests are not answered yet.</param>
    IEnumerable<ClanEntry> EntriesOfApplicants(List<MemberInfo> waiting)
    {
        // Only new players are appended, so known rows keep their place. If A and B were waiting
        // and now B and C are, the list is A, B, C, and A is shown faded without buttons.
        applicants.AddRange(waiting.Where(player => !Contains(applicants, player)));
        return applicants.Select(player =>
            Contains(waiting, player)
                ? EntryOfApplicant(player)
                : EntryOfApplicant(player) with
                {
                    First = null,
                    Second = null,
                    IsFaded = true,
                }
        );

        // Players are compared by id, because the stored entry and the one in the waiting list can
        // be different objects for the same player.
        static bool Contains(List<MemberInfo> players, MemberInfo player) =>
            players.Exists(listed => listed.userId == player.userId);
    }

    ClanEntry EntryOfApplicant(MemberInfo player)
    {
        // Both buttons send the same request and differ only in the accept flag.
        RowAction Decide(string text, bool accept) =>
            new(text, () => SendAndReload(new ApproveJoinClanRequest { userId = player.userId, accept = accept }));
        return new(
            Avatars.Picture(player.avaOff),
            RankingRow.NameOf(player.name),
            player.power > 0 ? Localize("clan_wants_in_power", Number(player.power)) : Localize("clan_wants_in"),
            Decide("clan_accept", true),
            Decide("clan_refuse", false)
        )
        {
            Player = player.userId,
        };
    }

    /// <summary>
    /// Returns a member's row as everybody sees it: rank, role, points, clan gold and the last visit.
    /// </summary>
    /// <param name="place">Position in the list, from 0.</param>
    internal static ClanEntry EntryOfMember(MemberInfo member, int place)
    {
        // The text key contains the name of the enum member, such as clan_role_ELDER, so renaming
        // a role also needs a new text key. The gold and the last visit are left out when they are
        // 0.
        string about = $"{Localize("clan_role_" + member.memberType)} · {Number(member.point)}";
        if (member.gold > 0)
            about += " · " + Localize("clan_own_gold", Number(member.gold));
        if (member.actTime != 0)
            about += " · " + LastVisitOf(member);
        return new(Avatars.Picture(member.avaOff), $"{place + 1}. {RankingRow.NameOf(member.name)}", about)
        {
            Player = member.userId,
        };
    }

    /// <summary>
    /// The time of the last visit is in Unix milliseconds. Less than 5 * 60,000 = 300,000 ms ago
    /// counts as online; from exactly five minutes on, the age is shown.
    /// </summary>
    static string LastVisitOf(MemberInfo member)
    {
        const int OnlineMinutes = 5;
        long now = new DateTimeOffset(TrustedTime.Instance.UtcNow).ToUnixTimeMilliseconds();
        bool isOnline = now - member.actTime < OnlineMinutes * 60_000;
        return isOnline ? Localize("clan_here") : MailHome.AgeOf(member.actTime);
    }

    /// <summary>
    /// Adds to the public row what only the own clan's page needs. The options button appears for
    /// the leader alone, and not on the leader's own row, so ActionsFor never has to deal with the
    /// leader as its target. The actions are put together on the click.
    /// </summary>
    ClanEntry EntryOf(MemberInfo member, int place) =>
        EntryOfMember(member, place) with
        {
            MeetingPlace = MeetingPlace.OwnClan,
            First =
                own!.member.memberType == MemberType.LEADER && member.userId != own.member.userId
                    ? new("clan_options", () => PopupConfigMembership.Instance.Show(member, ActionsFor(member)))
                    : null,
        };

    /// <summary>
    /// The role that the member already has is left out, so an elder can be made deputy or demoted,
    /// but not made elder again. Changes between the lower roles are sent at once, while handing
    /// over the leadership and removing a member ask first.
    /// </summary>
    RowAction[] ActionsFor(MemberInfo member)
    {
        ChangeRoleClanRequest RequestFor(MemberType role) => new() { memberUserId = member.userId, role = role };
        RowAction ChangeRole(string text, MemberType role) => new(text, () => SendAndReload(RequestFor(role)));
        List<RowAction> actions = [new("clan_write", () => PopupSendMail.Write(member.name, member.userId))];
        if (member.memberType != MemberType.SUBLEADER)
            actions.Add(ChangeRole("clan_make_deputy", MemberType.SUBLEADER));
        if (member.memberType != MemberType.ELDER)
        {
            // Below the required points the action stays in the list, but explains the requirement
            // instead of sending a request.
            bool canBeElder = member.point >= ClanRules.PointsOfElder;
            actions.Add(
                canBeElder ? ChangeRole("clan_make_elder", MemberType.ELDER) : new("clan_make_elder", ExplainElder)
            );
        }
        if (member.memberType != MemberType.MEMBER)
            actions.Add(ChangeRole("clan_demote", MemberType.MEMBER));
        ClanRequest<ClanBaseResponse> makeLeader = RequestFor(MemberType.LEADER);
        actions.Add(ConfirmedAction("clan_make_leader", "clan_make_leader_ask", member, makeLeader));
        KickMemberRequest remove = new() { kickUserId = member.userId };
        actions.Add(ConfirmedAction("clan_remove", "clan_remove_ask", member, remove));
        return [.. actions];
    }

    static void ExplainElder() =>
        ToastManager.instance.Show(Localize("clan_elder_needs", Number(ClanRules.PointsOfElder)));

    /// <summary>Returns the row with actions for the whole clan, which ordinary members do not have.</summary>
    IEnumerable<ClanEntry> EntryForLeaders(List<MemberInfo> members)
    {
        // Needs a loaded clan. As this is an iterator, own is read when the rows are enumerated,
        // not when the method is called.
        ClanInfo clan = own!.clan!;
        if (own.member.memberType == MemberType.MEMBER)
            yield break;
        RowAction edit = new("clan_change", () => PopupCreateClan.Instance.Edit(clan, SendEdit));
        // Mail to all members needs somebody else in the clan.
        RowAction? mail =
            members.Count > 1
                ? new("clan_letter", static () => PopupSendMail.Write(Localize("clan_all_members"), Inbox.ToClan))
                : null;
        // Leaders and deputies get the edit button first and the mail button second. An elder
        // cannot edit, so mail moves to the first place and the second stays empty.
        bool canEdit = own.member.memberType is MemberType.LEADER or MemberType.SUBLEADER;
        yield return new(
            Emblem(clan.avatar),
            clan.name,
            Localize("clan_pass_of", members.Count(HasPass)),
            canEdit ? edit : mail,
            canEdit ? mail : null
        );
    }

    void SendEdit(ClanInfo edited) => SendAndReload(ClanDeals.Edit, new EditClanRequest { clan = edited });

    /// <summary>
    /// The pass counts only while its end lies in the future, measured by the trusted time rather
    /// than the device clock.
    /// </summary>
    static bool HasPass(MemberInfo member) => TrustedTime.DateOf(member.subEnd) > TrustedTime.Instance.UtcNow;

    /// <summary>
    /// The request is built beforehand by the caller, but sent only when the player confirms the
    /// question.
    /// </summary>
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
        // Existing requests come first. What follows depends on the player: nothing more if they
        // have a request of their own, the waiting time if they may not ask yet, and otherwise one
        // row for each item they can ask for.
        string ownId = own!.member.userId;
        foreach (ClanAid aid in help.records)
        {
            // Aid types without a matching item get no row.
            if (ClanAidItem.Of(aid.aidType) is not { } item)
                continue;
            // The player's own request stays visible after approval, because it has to be claimed
            // from its row. Those of others disappear once they are approved.
            if (aid.userId == ownId)
                yield return EntryOfOwnRequest(aid, item);
            else if (!aid.approved)
                yield return EntryOfRequest(aid, item);
        }
        // This looks at the records and not at the rows, so an own request whose type was skipped
        // above also ends the list here.
        if (help.records.Exists(aid => aid.userId == ownId))
            yield break;
        // Zero or negative once the time has come. The hours are rounded up, so 2 hours and 10
        // minutes are shown as 3, and the last minutes as 1 rather than 0.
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
        foreach (ClanAidItem item in ClanAidItem.All)
            yield return new(
                Rewards.Icon(item.Id),
                item.Label,
                Localize("clan_help_ask"),
                new("clan_ask", () => RequestAid(item.Type))
            );
    }

    /// <summary>
    /// An own request goes through two states: it can be cancelled until somebody approves it, and
    /// claimed afterwards. An empty helper name selects a text without a name.
    /// </summary>
    ClanEntry EntryOfOwnRequest(ClanAid aid, ClanAidItem item)
    {
        Sprite? icon = Rewards.Icon(item.Id);
        if (!aid.approved)
        {
            RowAction cancel = new("clan_cancel", () => SendAndReload(new DeleteClanAidRequest()));
            return new(icon, item.Label, Localize("clan_help_waits"), cancel);
        }
        string about =
            aid.aidedName == ""
                ? Localize("clan_help_came")
                : Localize("clan_help_from", RankingRow.NameOf(aid.aidedName));
        return new(icon, item.Label, about, new("btn_claim", ClaimAid));
    }

    ClanEntry EntryOfRequest(ClanAid aid, ClanAidItem item)
    {
        // The button is only dimmed and not disabled, so a click still reaches AskGiveAid, which
        // explains why giving is not possible.
        RowAction give = new("clan_give", () => AskGiveAid(aid, item))
        {
            IsDim = !GameRequests.CheckValidAcceptClanAid(aid.aidType),
        };
        string about = Localize("clan_help_wanted", RankingRow.NameOf(aid.name));
        return new(Rewards.Icon(item.Id), item.Label, about, give)
        {
            Player = aid.userId,
            MeetingPlace = MeetingPlace.OwnClan,
        };
    }

    /// <summary>
    /// The request is counted in the analytics from the response callback, not on the click.
    /// </summary>
    void RequestAid(ClanAidType type) =>
        SendAndReload(new AskClanAidRequest { aidType = type }, _ => AnalyticsManager.Instance.Xin(type));

    void ClaimAid() => SendAndReload(ClanDeals.ClaimAid, new ClaimClanAidRequest());

    void AskGiveAid(ClanAid aid, ClanAidItem item)
    {
        // Checked again on the click, since the row may have been built some time before.
        if (!GameRequests.CheckValidAcceptClanAid(aid.aidType))
        {
            ToastManager.instance.Show(Localize("clan_give_lacks"));
            return;
        }
        DialogConfirm.Instance.Show(
            Localize("clan_give_ask", RankingRow.NameOf(aid.name), item.Label),
            () =>
            {
                // The points in this text include the pass bonus as it stands when the player
                // confirms.
                string thanks = Localize("clan_given", WithPassBonus(ClanRules.PointsOfAid));
                SendAndReload(ClanDeals.GiveAid, new AcceptClanAidRequest { aidId = aid.aidId }, thanks);
            }
        );
    }
}
