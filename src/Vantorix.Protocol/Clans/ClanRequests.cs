namespace Vantorix.Protocol;

/// <summary>
/// A request to the clan server, tied to the type of its response. The player is identified by the authenticated
/// headers.
/// </summary>
public abstract class ClanRequest<TReply>(ClanRequestType type) : ClanBaseRequest(type)
    where TReply : ClanBaseResponse;

/// <summary>Sends the player's current name and avatar, and reads the state of player and clan.</summary>
public sealed class ReadClanInfoRequest() : ClanRequest<ReadClanInfoResponse>(ClanRequestType.READ_CLAN_INFO)
{
    public string name { get; set; } = "";
    public int avaOff { get; set; }
}

public sealed class ReadClanInfoResponse : ClanBaseResponse
{
    public MemberInfo member { get; set; } = new();

    /// <summary>Null for a player without a clan.</summary>
    public ClanInfo? clan { get; set; }

    public string leaderName { get; set; } = "";
    public int clanRank { get; set; }

    /// <summary>Clan gold that one more member slot costs; 0 if the clan has reached its largest size.</summary>
    public int expandCost { get; set; }

    public bool canAttend { get; set; }
    public bool canDonate { get; set; }

    /// <summary>Points that each <see cref="ClanPointSupply"/> can still earn this week.</summary>
    public int[] remain { get; set; } = [];

    /// <summary>Number of clan point awards already collected.</summary>
    public int claimed { get; set; }

    /// <summary>How often the offers of the market can still be renewed today.</summary>
    public int rerollRemain { get; set; }

    /// <summary>
    /// Reward for the month that has just ended. Sent from the 28th to the end of the month, or once on the first visit
    /// after that.
    /// </summary>
    public MemberRewardHistory? month { get; set; }

    /// <summary>Rewards for earlier months, latest first.</summary>
    public List<MemberRewardHistory> earlier { get; set; } = [];

    public ClanNews news { get; set; } = new();

    /// <summary>Clans that the player has asked to join and that have not answered yet.</summary>
    public List<ClanInfo> asked { get; set; } = [];
}

public sealed class CreateClanRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.CREATE_CLAN)
{
    public ClanInfo clan { get; set; } = new();
}

/// <summary>Changes description, emblem and terms of joining. The name stays.</summary>
public sealed class EditClanRequest() : ClanRequest<EditClanResponse>(ClanRequestType.EDIT_CLAN)
{
    public ClanInfo clan { get; set; } = new();
}

public sealed class EditClanResponse : ClanBaseResponse
{
    public bool hasNewEmblem { get; set; }
}

/// <summary>Reads the details of any clan.</summary>
public sealed class ReadFullClanInfoRequest()
    : ClanRequest<ReadFullClanInfoResponse>(ClanRequestType.READ_FULL_CLAN_INFO)
{
    public int clanId { get; set; }

    /// <summary>If set, the clan of this player is read, and the clan id is ignored.</summary>
    public string userId { get; set; } = "";
}

public sealed class ReadFullClanInfoResponse : ClanBaseResponse
{
    public ClanInfo clan { get; set; } = new();
    public string leaderName { get; set; } = "";
    public int clanRank { get; set; }

    /// <summary>Clan of the player who asks; 0 for none.</summary>
    public int ownClan { get; set; }

    /// <summary>Whether the player has asked to join this clan and waits for an answer.</summary>
    public bool hasAsked { get; set; }

    /// <summary>Most clan points first.</summary>
    public List<MemberInfo> members { get; set; } = [];
}

public sealed class SearchClanRequest() : ClanRequest<SearchClanResponse>(ClanRequestType.SEARCH_CLAN)
{
    /// <summary>An empty name returns the best clans.</summary>
    public string clanName { get; set; } = "";

    /// <summary>
    /// Campaign level of a player without a clan: clans that accept it are listed first. 0 for a player who has one.
    /// </summary>
    public int level { get; set; }
}

public sealed class SearchClanResponse : ClanBaseResponse
{
    public List<ClanInfo> clans { get; set; } = [];
}

public sealed class AskJoinClanRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.ASK_JOIN_CLAN)
{
    public int clanId { get; set; }

    /// <summary>Campaign level of the player.</summary>
    public int level { get; set; }

    /// <summary>
    /// Joining fee that the player has seen. The request is refused if the clan has changed it since.
    /// </summary>
    public int fee { get; set; }
}

public sealed class CancelSentJoinClanRequest()
    : ClanRequest<CancelSentJoinClanResponse>(ClanRequestType.CANCEL_SENT_JOIN_CLAN)
{
    public int clanId { get; set; }
}

public sealed class CancelSentJoinClanResponse : ClanBaseResponse
{
    /// <summary>Whether a joining fee had been paid. It is refunded by mail.</summary>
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
    /// <summary>Most clan points first.</summary>
    public List<MemberInfo> members { get; set; } = [];

    /// <summary>Players who want to join; only sent to members who may admit them.</summary>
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

    /// <summary>If somebody else becomes leader, the present leader becomes deputy.</summary>
    public MemberType role { get; set; }
}

public sealed class ExpandClanSizeRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.EXPAND_CLAN_SIZE)
{
    /// <summary>
    /// Requested size of the clan, so that a repeated request is paid once. 0 from older versions of the game.
    /// </summary>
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

    /// <summary>Unique id of this report, so that a repeated one adds nothing.</summary>
    public string report { get; set; } = "";

    /// <summary>
    /// Name of the clan that the points were earned for, and the day, counted from 1970. If not set, the present clan
    /// and today.
    /// </summary>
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

/// <summary>Starts a purchased clan pass, or extends it by a week.</summary>
public sealed class RegisterClanSubRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.REGISTER_CLAN_SUB)
{
    /// <summary>Unique id of the purchase, so that a repeated request adds nothing.</summary>
    public string purchase { get; set; } = "";
}

public sealed class ClaimAccumClanAwardRequest()
    : ClanRequest<ClaimAccumClanAwardResponse>(ClanRequestType.CLAIM_ACCUM_CLAN_AWARD);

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

    /// <summary>When the player may ask for the next item, in milliseconds since 1970; 0 for now.</summary>
    public long nextWish { get; set; }
}

public sealed class AcceptClanAidRequest() : ClanRequest<ClaimClanAidResponse>(ClanRequestType.ACCEPT_CLAN_AID)
{
    public string aidId { get; set; } = "";
}

/// <summary>Withdraws the player's own request for an item.</summary>
public sealed class DeleteClanAidRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.DELETE_CLAN_AID);

/// <summary>Collects the item that was given.</summary>
public sealed class ClaimClanAidRequest() : ClanRequest<ClaimClanAidResponse>(ClanRequestType.CLAIM_CLAN_AID);

public sealed class ClaimClanAidResponse : ClanBaseResponse
{
    public ClanAidType aidType { get; set; }
}
