namespace Vantorix.Protocol;

/// <summary>A request to the clan server that knows its answer. Who asks stands in the proven headers.</summary>
public abstract class ClanRequest<TReply>(ClanRequestType type) : ClanBaseRequest(type) where TReply : ClanBaseResponse;

/// <summary>Tells the clan who its member is, and the member how things stand.</summary>
public sealed class ReadClanInfoRequest() : ClanRequest<ReadClanInfoResponse>(ClanRequestType.READ_CLAN_INFO)
{
    public string name { get; set; } = "";
    public int avaOff { get; set; }
}

public sealed class ReadClanInfoResponse : ClanBaseResponse
{
    public MemberInfo member { get; set; } = new();

    /// <summary>None for who is in no clan.</summary>
    public ClanInfo? clan { get; set; }

    public string leaderName { get; set; } = "";
    public int clanRank { get; set; }

    /// <summary>What one more place costs the treasury; 0 when there can be no more.</summary>
    public int expandCost { get; set; }

    public bool canAttend { get; set; }
    public bool canDonate { get; set; }

    /// <summary>Points that each <see cref="ClanPointSupply"/> can still bring this week.</summary>
    public int[] remain { get; set; } = [];

    /// <summary>Awards for clan points that were taken.</summary>
    public int claimed { get; set; }

    /// <summary>How often the offers of the market can still be renewed today.</summary>
    public int rerollRemain { get; set; }

    /// <summary>In the last days of a month: what it has brought.</summary>
    public MemberRewardHistory? month { get; set; }

    /// <summary>Months before that one, the last one first.</summary>
    public List<MemberRewardHistory> earlier { get; set; } = [];

    public ClanNews news { get; set; } = new();

    /// <summary>Clans that have not answered yet.</summary>
    public List<ClanInfo> asked { get; set; } = [];
}

public sealed class CreateClanRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.CREATE_CLAN)
{
    public ClanInfo clan { get; set; } = new();
}

/// <summary>New words, emblem and level. The name stays.</summary>
public sealed class EditClanRequest() : ClanRequest<EditClanResponse>(ClanRequestType.EDIT_CLAN)
{
    public ClanInfo clan { get; set; } = new();
}

public sealed class EditClanResponse : ClanBaseResponse
{
    public bool hasNewEmblem { get; set; }
}

/// <summary>Any clan, for its card.</summary>
public sealed class ReadFullClanInfoRequest() : ClanRequest<ReadFullClanInfoResponse>(ClanRequestType.READ_FULL_CLAN_INFO)
{
    public int clanId { get; set; }

    /// <summary>In place of the number: the clan that this player is in.</summary>
    public string userId { get; set; } = "";
}

public sealed class ReadFullClanInfoResponse : ClanBaseResponse
{
    public ClanInfo clan { get; set; } = new();
    public string leaderName { get; set; } = "";
    public int clanRank { get; set; }

    /// <summary>The asker's own clan; 0 for who is in none.</summary>
    public int ownClan { get; set; }

    /// <summary>He waits for this one's answer.</summary>
    public bool hasAsked { get; set; }

    /// <summary>The most useful first.</summary>
    public List<MemberInfo> members { get; set; } = [];
}

public sealed class SearchClanRequest() : ClanRequest<SearchClanResponse>(ClanRequestType.SEARCH_CLAN)
{
    /// <summary>Nothing finds the best ones.</summary>
    public string clanName { get; set; } = "";

    /// <summary>Of who looks for a clan: those that he can join come first. 0 for who has one.</summary>
    public int level { get; set; }
}

public sealed class SearchClanResponse : ClanBaseResponse
{
    public List<ClanInfo> clans { get; set; } = [];
}

public sealed class AskJoinClanRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.ASK_JOIN_CLAN)
{
    public int clanId { get; set; }

    /// <summary>The asker's campaign level.</summary>
    public int level { get; set; }

    /// <summary>The gold that the clan wants from newcomers, as the asker has read it.</summary>
    public int fee { get; set; }
}

public sealed class CancelSentJoinClanRequest() : ClanRequest<CancelSentJoinClanResponse>(ClanRequestType.CANCEL_SENT_JOIN_CLAN)
{
    public int clanId { get; set; }
}

public sealed class CancelSentJoinClanResponse : ClanBaseResponse
{
    /// <summary>The gold that was sent along comes back by letter.</summary>
    public bool hasFee { get; set; }
}

public sealed class ApproveJoinClanRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.APPROVE_JOIN_CLAN)
{
    public string userId { get; set; } = "";
    public bool accept { get; set; }
}

public sealed class ReadTopMemberRequest() : ClanRequest<ReadTopMemberResponse>(ClanRequestType.READ_TOP_MEMBER);

public sealed class ReadTopMemberResponse : ClanBaseResponse
{
    /// <summary>The most useful first.</summary>
    public List<MemberInfo> members { get; set; } = [];

    /// <summary>Who wants to join; only for those who decide about it.</summary>
    public List<MemberInfo> asking { get; set; } = [];
}

public sealed class LeaveClanRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.LEAVE_CLAN);

public sealed class KickMemberRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.KICK_MEMBER)
{
    public string kickUserId { get; set; } = "";
}

public sealed class ChangeRoleClanRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.CHANGE_ROLE_CLAN)
{
    public string memberUserId { get; set; } = "";

    /// <summary>A new leader takes the place of the old one.</summary>
    public MemberType role { get; set; }
}

public sealed class ExpandClanSizeRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.EXPAND_CLAN_SIZE)
{
    /// <summary>That the clan is to have, so that a wish told again is paid once. Older games do not say.</summary>
    public int size { get; set; }
}

public sealed class AttendClanRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.ATTEND_CLAN);

public sealed class DonateClanRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.DONATE_CLAN)
{
    public int gold { get; set; } = ClanRules.Donation;
    public int crystals { get; set; }
}

public sealed class ContributeClanPointRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.CONTRIBUTE_CLAN_POINT)
{
    public ClanPointSupply supply { get; set; }
    public int point { get; set; }

    /// <summary>Its own name: told again, it adds nothing.</summary>
    public string report { get; set; } = "";

    /// <summary>The clan that they were earned for, and the day since 1970. Without them it is the present one, today.</summary>
    public string clan { get; set; } = "";
    public int day { get; set; }
}

public sealed class VipDailyBenefitRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.VIP_DAILY_BENEFIT)
{
    public int vip { get; set; }

    /// <inheritdoc cref="ContributeClanPointRequest.clan"/>
    public string clan { get; set; } = "";
    public int day { get; set; }
}

/// <summary>A bought clan pass begins, or goes on for another week.</summary>
public sealed class RegisterClanSubRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.REGISTER_CLAN_SUB)
{
    /// <summary>Asked again, the same purchase adds nothing.</summary>
    public string purchase { get; set; } = "";
}

public sealed class ClaimAccumClanAwardRequest() : ClanRequest<ClaimAccumClanAwardResponse>(ClanRequestType.CLAIM_ACCUM_CLAN_AWARD);

public sealed class ClaimAccumClanAwardResponse : ClanBaseResponse
{
    public int claimed { get; set; }
}

public sealed class AskClanAidRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.ASK_CLAN_AID)
{
    public ClanAidType aidType { get; set; }
}

public sealed class FetchClanAidRequest() : ClanRequest<FetchClanAidResponse>(ClanRequestType.FETCH_CLAN_AID);

public sealed class FetchClanAidResponse : ClanBaseResponse
{
    public List<ClanAid> records { get; set; } = [];

    /// <summary>When the asker has his next wish, in milliseconds since 1970; 0 for now.</summary>
    public long nextWish { get; set; }
}

public sealed class AcceptClanAidRequest() : ClanRequest<ClaimClanAidResponse>(ClanRequestType.ACCEPT_CLAN_AID)
{
    public string aidId { get; set; } = "";
}

/// <summary>Asks for it no more.</summary>
public sealed class DeleteClanAidRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.DELETE_CLAN_AID);

/// <summary>Takes what was given.</summary>
public sealed class ClaimClanAidRequest() : ClanRequest<ClaimClanAidResponse>(ClanRequestType.CLAIM_CLAN_AID);

public sealed class ClaimClanAidResponse : ClanBaseResponse
{
    public ClanAidType aidType { get; set; }
}
