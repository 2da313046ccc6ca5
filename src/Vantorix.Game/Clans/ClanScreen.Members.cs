namespace Vantorix.Game;

// The page of members, on which the leader also answers requests to join.
public sealed partial class ClanScreen
{
    /// <summary>
    /// Everybody who has asked to join since the page was opened. Answered requests keep their rows, so that the others
    /// do not move while the player answers several.
    /// </summary>
    readonly List<ClanMember> applicants = [];

    void LoadMembers() =>
        RequestContent(
            new ReadClanMembersRequest(),
            reply =>
                ShowEntries([
                    .. CreateLeaderActionsEntry(reply.Members),
                    .. CreateApplicantEntries(reply.JoinRequests),
                    .. reply.Members.Select(CreateOwnMemberEntry),
                ])
        );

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
        string description =
            player.CombatPower > 0
                ? Localize("clan_wants_in_power", FormatNumber(player.CombatPower))
                : Localize("clan_wants_in");
        return new(Avatars.GetPicture(player.Avatar), RankingRow.GetDisplayName(player.Name), description)
        {
            FirstAction = isAnswered ? null : new("clan_accept", () => AnswerApplicant(player, isAccepted: true)),
            SecondAction = isAnswered ? null : new("clan_refuse", () => AnswerApplicant(player, isAccepted: false)),
            IsFaded = isAnswered,
            PlayerId = player.PlayerId,
        };
    }

    void AnswerApplicant(ClanMember player, bool isAccepted) =>
        SendAndReload(new AnswerJoinRequestRequest { PlayerId = player.PlayerId, IsAccepted = isAccepted });

    /// <summary>
    /// Returns the row of a member of any clan: rank, role, points, clan gold and the last visit.
    /// </summary>
    /// <param name="place">Position in the list, from 0.</param>
    internal static ListEntry CreateMemberEntry(ClanMember member, int place)
    {
        string description = $"{Localize("clan_role_" + member.Role)} · {FormatNumber(member.ClanPoints)}";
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
        return isOnline ? Localize("clan_member_online") : MailTexts.FormatAge(member.LastVisitTime);
    }

    /// <summary>
    /// Returns the row of a member of the player's own clan. Leaders have a button with options for each member.
    /// </summary>
    ListEntry CreateOwnMemberEntry(ClanMember member, int place) =>
        CreateMemberEntry(member, place) with
        {
            CardPlace = PlayerCardPlace.OwnClan,
            FirstAction = CanLead(member)
                ? new("clan_manage", () => MemberActionsPopup.Instance.Show(member, CreateMemberActions(member)))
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
            new("clan_write_letter", () => WriteMailPopup.EnsureNameAndShow(member.Name, member.PlayerId)),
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
        RowAction edit = new("clan_edit_short", () => ClanEditorPopup.Instance.Edit(clan, SendEdit));
        bool hasRecipients = members.Count > 1;
        RowAction? mail = hasRecipients ? new("clan_letter_to_all", WriteToAllMembers) : null;
        bool canEdit = ownClanInfo.Member.Role is ClanRole.Leader or ClanRole.Deputy;
        yield return new(
            GetEmblemSprite(clan.Emblem),
            clan.Name,
            Localize("clan_pass_left", members.Count(HasPass)),
            FirstAction: canEdit ? edit : mail,
            SecondAction: canEdit ? mail : null
        );
    }

    static void WriteToAllMembers() =>
        WriteMailPopup.EnsureNameAndShow(Localize("clan_letter_all_members"), MailMessage.ClanRecipient);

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
}
