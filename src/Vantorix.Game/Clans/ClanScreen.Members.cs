namespace Vantorix.Game;

// The page of members, on which the leader also answers requests to join, and the page on which members ask each other
// for aid.
public sealed partial class ClanScreen
{
    /// <summary>
    /// Everybody who has asked to join since the page was opened. Answered requests keep their rows, so that the others
    /// do not move while the player answers several.
    /// </summary>
    readonly List<ClanMember> applicants = [];

    /// <summary>Returns the rows of everybody who has asked to join.</summary>
    /// <param name="waiting">The players whose requests are not answered yet.</param>
    IEnumerable<ListEntry> CreateApplicantEntries(List<ClanMember> waiting)
    {
        applicants.AddRange(waiting.Where(player => !Contains(applicants, player)));
        return applicants.Select(player => CreateApplicantEntry(player, isAnswered: !Contains(waiting, player)));

        static bool Contains(List<ClanMember> players, ClanMember player) =>
            players.Exists(listed => listed.PlayerId == player.PlayerId);
    }

    ListEntry CreateApplicantEntry(ClanMember player, bool isAnswered)
    {
        RowAction CreateAnswerAction(string text, bool isAccepted) =>
            new(
                text,
                () =>
                    SendAndReload(new AnswerJoinRequestRequest { PlayerId = player.PlayerId, IsAccepted = isAccepted })
            );
        string description =
            player.CombatPower > 0
                ? Localize("clan_wants_in_power", FormatNumber(player.CombatPower))
                : Localize("clan_wants_in");
        return new(Avatars.GetPicture(player.Avatar), RankingRow.GetDisplayName(player.Name), description)
        {
            FirstAction = isAnswered ? null : CreateAnswerAction("clan_accept", isAccepted: true),
            SecondAction = isAnswered ? null : CreateAnswerAction("clan_refuse", isAccepted: false),
            IsFaded = isAnswered,
            PlayerId = player.PlayerId,
        };
    }

    /// <summary>
    /// Returns a member's row as everybody sees it: rank, role, points, clan gold and the last visit.
    /// </summary>
    /// <param name="place">Position in the list, from 0.</param>
    internal static ListEntry CreateMemberEntry(ClanMember member, int place)
    {
        string description =
            $"{Localize("clan_role_" + StoredNames.Get(member.Role))} · {FormatNumber(member.ClanPoints)}";
        if (member.ClanGold > 0)
            description += " · " + Localize("clan_own_gold", FormatNumber(member.ClanGold));
        if (member.LastVisitTime != 0)
            description += " · " + DescribeLastVisit(member);
        return new(
            Avatars.GetPicture(member.Avatar),
            $"{place + 1}. {RankingRow.GetDisplayName(member.Name)}",
            description
        )
        {
            PlayerId = member.PlayerId,
        };
    }

    static string DescribeLastVisit(ClanMember member)
    {
        const int OnlineMinutes = 5;
        long now = new DateTimeOffset(TrustedTime.Instance.UtcNow).ToUnixTimeMilliseconds();
        bool isOnline = now - member.LastVisitTime < OnlineMinutes * 60_000;
        return isOnline ? Localize("clan_here") : MailNews.FormatAge(member.LastVisitTime);
    }

    /// <summary>
    /// Returns a member's row as this player sees it. Leaders have a button with options for each member.
    /// </summary>
    ListEntry CreateEntry(ClanMember member, int place) =>
        CreateMemberEntry(member, place) with
        {
            CardPlace = PlayerCardPlace.OwnClan,
            FirstAction = CanLead(member)
                ? new("clan_options", () => MemberActionsPopup.Instance.Show(member, CreateMemberActions(member)))
                : null,
        };

    /// <summary>Whether the player is the leader, and the member somebody else.</summary>
    bool CanLead(ClanMember member) =>
        ownClanInfo!.Member.Role == ClanRole.Leader && member.PlayerId != ownClanInfo.Member.PlayerId;

    /// <summary>
    /// Returns what the leader can do with a member: write, change the role, or remove them from the clan.
    /// </summary>
    RowAction[] CreateMemberActions(ClanMember member)
    {
        ChangeClanRoleRequest CreateRequest(ClanRole role) => new() { PlayerId = member.PlayerId, Role = role };
        RowAction CreateRoleAction(string text, ClanRole role) => new(text, () => SendAndReload(CreateRequest(role)));
        List<RowAction> actions =
        [
            new("clan_write", () => WriteMailPopup.EnsureNameAndShow(member.Name, member.PlayerId)),
        ];
        if (member.Role != ClanRole.Deputy)
            actions.Add(CreateRoleAction("clan_make_deputy", ClanRole.Deputy));
        if (member.Role != ClanRole.Elder)
        {
            bool canBeElder = member.ClanPoints >= ClanRules.ElderPoints;
            actions.Add(
                canBeElder
                    ? CreateRoleAction("clan_make_elder", ClanRole.Elder)
                    : new("clan_make_elder", ExplainElderRequirement)
            );
        }
        if (member.Role != ClanRole.Member)
            actions.Add(CreateRoleAction("clan_demote", ClanRole.Member));
        ChangeClanRoleRequest makeLeader = CreateRequest(ClanRole.Leader);
        actions.Add(CreateConfirmedAction("clan_make_leader", "clan_make_leader_ask", member, makeLeader));
        KickMemberRequest remove = new() { PlayerId = member.PlayerId };
        actions.Add(CreateConfirmedAction("clan_remove", "clan_remove_ask", member, remove));
        return [.. actions];
    }

    static void ExplainElderRequirement() =>
        ToastManager.Instance.Show(Localize("clan_elder_needs", FormatNumber(ClanRules.ElderPoints)));

    /// <summary>Returns the row with actions for the whole clan, which ordinary members do not have.</summary>
    IEnumerable<ListEntry> CreateLeaderActionsEntry(List<ClanMember> members)
    {
        ClanInfo clan = ownClanInfo!.Clan!;
        if (ownClanInfo.Member.Role == ClanRole.Member)
            yield break;
        RowAction edit = new("clan_change", () => ClanEditorPopup.Instance.Edit(clan, SendEdit));
        bool hasRecipients = members.Count > 1;
        RowAction? mail = hasRecipients ? new("clan_letter", WriteToAllMembers) : null;
        bool canEdit = ownClanInfo.Member.Role is ClanRole.Leader or ClanRole.Deputy;
        yield return new(
            GetEmblemSprite(clan.Emblem),
            clan.Name,
            Localize("clan_pass_of", members.Count(HasPass)),
            FirstAction: canEdit ? edit : mail,
            SecondAction: canEdit ? mail : null
        );
    }

    static void WriteToAllMembers() =>
        WriteMailPopup.EnsureNameAndShow(Localize("clan_all_members"), MailMessage.ClanRecipient);

    void SendEdit(ClanInfo edited) => SendAndReload(ClanDeals.EditClan, new EditClanRequest { Clan = edited });

    static bool HasPass(ClanMember member) => TrustedTime.ToDate(member.PassEndTime) > TrustedTime.Instance.UtcNow;

    RowAction CreateConfirmedAction(
        string text,
        string question,
        ClanMember member,
        ClanRequest<ClanBaseResponse> request
    ) =>
        new(
            text,
            () =>
                ConfirmPopup.Instance.Show(
                    Localize(question, RankingRow.GetDisplayName(member.Name)),
                    () => SendAndReload(request)
                )
        );

    /// <summary>Returns the requests for aid of all members.</summary>
    IEnumerable<ListEntry> CreateAidRequestEntries(List<ClanAid> requests)
    {
        string ownId = ownClanInfo!.Member.PlayerId;
        foreach (ClanAid aid in requests)
        {
            if (ClanAidItem.Find(aid.Item) is not { } item)
                continue;
            if (aid.PlayerId == ownId)
                yield return CreateOwnAidRequestEntry(aid, item);
            else if (!aid.IsGiven)
                yield return CreateAidRequestEntry(aid, item);
        }
    }

    /// <summary>
    /// Returns the items that the player can ask for. Players who have to wait for their next request see how long
    /// instead. There are no rows while the player's last request is open.
    /// </summary>
    IEnumerable<ListEntry> CreateNewRequestEntries(ReadClanAidResponse reply)
    {
        string ownId = ownClanInfo!.Member.PlayerId;
        bool hasOpenRequest = reply.AidRequests.Exists(aid => aid.PlayerId == ownId);
        if (hasOpenRequest)
            yield break;
        TimeSpan wait = TrustedTime.ToDate(reply.NextRequestTime) - TrustedTime.Instance.UtcNow;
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
                Rewards.FindIcon(item.Id),
                item.Label,
                Localize("clan_help_ask"),
                new("clan_ask", () => RequestAid(item.Type))
            );
    }

    ListEntry CreateOwnAidRequestEntry(ClanAid aid, ClanAidItem item)
    {
        Sprite? icon = Rewards.FindIcon(item.Id);
        if (!aid.IsGiven)
        {
            RowAction cancel = new("clan_cancel", () => SendAndReload(new WithdrawClanAidRequest()));
            return new(icon, item.Label, Localize("clan_help_waits"), cancel);
        }
        string description =
            aid.GiverName == ""
                ? Localize("clan_help_came")
                : Localize("clan_help_from", RankingRow.GetDisplayName(aid.GiverName));
        return new(icon, item.Label, description, new("btn_claim", ClaimAid));
    }

    ListEntry CreateAidRequestEntry(ClanAid aid, ClanAidItem item)
    {
        RowAction give = new("clan_give", () => AskToGiveAid(aid, item)) { IsDimmed = !ClanAidItem.CanGive(aid.Item) };
        string description = Localize("clan_help_wanted", RankingRow.GetDisplayName(aid.Name));
        return new(Rewards.FindIcon(item.Id), item.Label, description, give)
        {
            PlayerId = aid.PlayerId,
            CardPlace = PlayerCardPlace.OwnClan,
        };
    }

    void RequestAid(ClanAidType type) =>
        SendAndReload(new AskClanAidRequest { Item = type }, _ => AnalyticsManager.Instance.ReportAidRequested(type));

    void ClaimAid() => SendAndReload(ClanDeals.ClaimAid, new ClaimClanAidRequest());

    void AskToGiveAid(ClanAid aid, ClanAidItem item)
    {
        if (!ClanAidItem.CanGive(aid.Item))
        {
            ToastManager.Instance.Show(Localize("clan_give_lacks"));
            return;
        }
        ConfirmPopup.Instance.Show(
            Localize("clan_give_ask", RankingRow.GetDisplayName(aid.Name), item.Label),
            () =>
            {
                string thanks = Localize("clan_given", WithPassBonus(ClanRules.PointsForAid));
                SendAndReload(ClanDeals.GiveAid, new GiveClanAidRequest { AidId = aid.Id }, thanks);
            }
        );
    }
}
