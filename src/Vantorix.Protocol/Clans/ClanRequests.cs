using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// A request to the clan server, tied to the type of its response. It does not name its sender, whom the server knows
/// from the headers.
/// </summary>
public abstract class ClanRequest<TReply>(ClanRequestType type) : ClanBaseRequest(type)
    where TReply : ClanBaseResponse;

/// <summary>
/// Sends the player's present name and avatar, and reads everything that the clan screen shows about him and his clan.
/// </summary>
public sealed class ReadClanInfoRequest() : ClanRequest<ReadClanInfoResponse>(ClanRequestType.ReadClanInfo)
{
    [JsonPropertyName("name")]
    public string Name { get; set; } = "";

    [JsonPropertyName("avaOff")]
    public int Avatar { get; set; }
}

public sealed class ReadClanInfoResponse : ClanBaseResponse
{
    [JsonPropertyName("member")]
    public ClanMember Member { get; set; } = new();

    /// <summary>Null for a player without a clan.</summary>
    [JsonPropertyName("clan")]
    public ClanInfo? Clan { get; set; }

    [JsonPropertyName("leaderName")]
    public string LeaderName { get; set; } = "";

    [JsonPropertyName("clanRank")]
    public int ClanRank { get; set; }

    /// <summary>Clan gold that one more member slot costs; 0 if the clan has reached its largest size.</summary>
    [JsonPropertyName("expandCost")]
    public int ExpansionCost { get; set; }

    /// <summary>Whether the daily check-in is still open.</summary>
    [JsonPropertyName("canAttend")]
    public bool CanCheckIn { get; set; }

    /// <summary>Whether the player has not donated today.</summary>
    [JsonPropertyName("canDonate")]
    public bool CanDonate { get; set; }

    /// <summary>Points that each <see cref="ClanPointSource"/> can still earn this week.</summary>
    [JsonPropertyName("remain")]
    public int[] WeeklyPointsLeft { get; set; } = [];

    /// <summary>Number of clan point awards already claimed.</summary>
    [JsonPropertyName("claimed")]
    public int ClaimedAwardCount { get; set; }

    /// <summary>How often the offers of the market can still be renewed today.</summary>
    [JsonPropertyName("rerollRemain")]
    public int MarketRenewalsLeft { get; set; }

    /// <summary>
    /// Reward for the month that has just ended. Sent from the 28th to the end of the month, or once on the first visit
    /// after that.
    /// </summary>
    [JsonPropertyName("month")]
    public ClanMonthReward? LastMonthReward { get; set; }

    /// <summary>Rewards for earlier months, latest first.</summary>
    [JsonPropertyName("earlier")]
    public List<ClanMonthReward> EarlierRewards { get; set; } = [];

    [JsonPropertyName("news")]
    public ClanNotificationCounts NotificationCounts { get; set; } = new();

    /// <summary>Clans that the player has asked to join and that have not answered yet.</summary>
    [JsonPropertyName("asked")]
    public List<ClanInfo> RequestedClans { get; set; } = [];
}

public sealed class CreateClanRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.CreateClan)
{
    [JsonPropertyName("clan")]
    public ClanInfo Clan { get; set; } = new();
}

/// <summary>Changes description, emblem and terms of joining. The name stays.</summary>
public sealed class EditClanRequest() : ClanRequest<EditClanResponse>(ClanRequestType.EditClan)
{
    [JsonPropertyName("clan")]
    public ClanInfo Clan { get; set; } = new();
}

public sealed class EditClanResponse : ClanBaseResponse
{
    [JsonPropertyName("hasNewEmblem")]
    public bool HasNewEmblem { get; set; }
}

/// <summary>Reads the details of any clan.</summary>
public sealed class ReadFullClanInfoRequest() : ClanRequest<ReadFullClanInfoResponse>(ClanRequestType.ReadFullClanInfo)
{
    [JsonPropertyName("clanId")]
    public int ClanId { get; set; }

    /// <summary>If set, the clan of this player is read, and the clan id is ignored.</summary>
    [JsonPropertyName("userId")]
    public string PlayerId { get; set; } = "";
}

public sealed class ReadFullClanInfoResponse : ClanBaseResponse
{
    [JsonPropertyName("clan")]
    public ClanInfo Clan { get; set; } = new();

    [JsonPropertyName("leaderName")]
    public string LeaderName { get; set; } = "";

    [JsonPropertyName("clanRank")]
    public int ClanRank { get; set; }

    /// <summary>Clan of the player who asks; 0 for none.</summary>
    [JsonPropertyName("ownClan")]
    public int OwnClanId { get; set; }

    /// <summary>Whether the player has asked to join this clan and waits for an answer.</summary>
    [JsonPropertyName("hasAsked")]
    public bool HasAskedToJoin { get; set; }

    /// <summary>Most clan points first.</summary>
    [JsonPropertyName("members")]
    public List<ClanMember> Members { get; set; } = [];
}

public sealed class SearchClanRequest() : ClanRequest<SearchClanResponse>(ClanRequestType.SearchClan)
{
    /// <summary>An empty name returns the best clans.</summary>
    [JsonPropertyName("clanName")]
    public string ClanName { get; set; } = "";

    /// <summary>
    /// Campaign level of a player without a clan: clans that accept it are listed first. 0 for a player who has one.
    /// </summary>
    [JsonPropertyName("level")]
    public int CampaignLevel { get; set; }
}

public sealed class SearchClanResponse : ClanBaseResponse
{
    [JsonPropertyName("clans")]
    public List<ClanInfo> Clans { get; set; } = [];
}

public sealed class AskToJoinClanRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.AskToJoinClan)
{
    [JsonPropertyName("clanId")]
    public int ClanId { get; set; }

    /// <summary>Campaign level of the player.</summary>
    [JsonPropertyName("level")]
    public int CampaignLevel { get; set; }

    /// <summary>
    /// Joining fee that the player has seen. The request is refused if the clan has changed it since.
    /// </summary>
    [JsonPropertyName("fee")]
    public int SeenJoinFee { get; set; }
}

public sealed class WithdrawJoinRequestRequest()
    : ClanRequest<WithdrawJoinRequestResponse>(ClanRequestType.WithdrawJoinRequest)
{
    [JsonPropertyName("clanId")]
    public int ClanId { get; set; }
}

public sealed class WithdrawJoinRequestResponse : ClanBaseResponse
{
    /// <summary>Whether a joining fee had been paid. It is refunded by mail.</summary>
    [JsonPropertyName("hasFee")]
    public bool HasPaidFee { get; set; }
}

/// <summary>Admits a player who has asked to join the clan, or rejects him.</summary>
public sealed class AnswerJoinRequestRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.AnswerJoinRequest)
{
    [JsonPropertyName("userId")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("accept")]
    public bool IsAccepted { get; set; }
}

public sealed class ReadClanMembersRequest() : ClanRequest<ReadClanMembersResponse>(ClanRequestType.ReadClanMembers);

public sealed class ReadClanMembersResponse : ClanBaseResponse
{
    /// <summary>Most clan points first.</summary>
    [JsonPropertyName("members")]
    public List<ClanMember> Members { get; set; } = [];

    /// <summary>Players who want to join; only sent to members who may admit them.</summary>
    [JsonPropertyName("asking")]
    public List<ClanMember> JoinRequests { get; set; } = [];
}

public sealed class LeaveClanRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.LeaveClan);

public sealed class KickMemberRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.KickMember)
{
    [JsonPropertyName("kickUserId")]
    public string PlayerId { get; set; } = "";
}

public sealed class ChangeClanRoleRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.ChangeClanRole)
{
    [JsonPropertyName("memberUserId")]
    public string PlayerId { get; set; } = "";

    /// <summary>If somebody else becomes leader, the present leader becomes deputy.</summary>
    [JsonPropertyName("role")]
    public ClanRole Role { get; set; }
}

/// <summary>Buys one more place for members with gold from the treasury.</summary>
public sealed class ExpandClanRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.ExpandClan)
{
    /// <summary>
    /// Number of places after the purchase, so that a repeated request is paid once. 0 from older versions of the game.
    /// </summary>
    [JsonPropertyName("size")]
    public int Size { get; set; }
}

/// <summary>Earns some clan points for today's first visit.</summary>
public sealed class ClanCheckInRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.ClanCheckIn);

/// <summary>Gives gold and crystals to the clan's treasury, for which the player earns clan points.</summary>
public sealed class DonateToClanRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.DonateToClan)
{
    [JsonPropertyName("gold")]
    public int Gold { get; set; } = ClanRules.DonationStep;

    [JsonPropertyName("crystals")]
    public int Crystals { get; set; }
}

/// <summary>Reports clan points that the player has earned somewhere in the game.</summary>
public sealed class ReportClanPointsRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.ReportClanPoints)
{
    [JsonPropertyName("supply")]
    public ClanPointSource Source { get; set; }

    [JsonPropertyName("point")]
    public int Points { get; set; }

    /// <summary>Unique id of this report, so that a repeated one adds nothing.</summary>
    [JsonPropertyName("report")]
    public string ReportId { get; set; } = "";

    /// <summary>The clan for which the points were earned; empty for the present one.</summary>
    [JsonPropertyName("clan")]
    public string ClanName { get; set; } = "";

    /// <summary>Day on which the points were earned, counted from 1970; 0 for today.</summary>
    [JsonPropertyName("day")]
    public int Day { get; set; }
}

/// <summary>Claims the clan points that a player gets for his VIP level every day.</summary>
public sealed class ClaimVipClanPointsRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.ClaimVipClanPoints)
{
    [JsonPropertyName("vip")]
    public int VipLevel { get; set; }

    /// <summary>The clan that gets the points; empty for the present one.</summary>
    [JsonPropertyName("clan")]
    public string ClanName { get; set; } = "";

    /// <summary>Day for which the points are claimed, counted from 1970; 0 for today.</summary>
    [JsonPropertyName("day")]
    public int Day { get; set; }
}

/// <summary>Starts a purchased clan pass, or extends it by a week.</summary>
public sealed class StartClanPassRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.StartClanPass)
{
    /// <summary>Unique id of the purchase, so that a repeated request adds nothing.</summary>
    [JsonPropertyName("purchase")]
    public string PurchaseId { get; set; } = "";
}

/// <summary>Claims the next award for the clan points that the player has collected.</summary>
public sealed class ClaimClanPointAwardRequest()
    : ClanRequest<ClaimClanPointAwardResponse>(ClanRequestType.ClaimClanPointAward);

public sealed class ClaimClanPointAwardResponse : ClanBaseResponse
{
    [JsonPropertyName("claimed")]
    public int ClaimedAwardCount { get; set; }
}

/// <summary>Asks the other members for an item.</summary>
public sealed class AskClanAidRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.AskClanAid)
{
    [JsonPropertyName("aidType")]
    public ClanAidType Item { get; set; }
}

/// <summary>Reads the items for which members have asked.</summary>
public sealed class ReadClanAidRequest() : ClanRequest<ReadClanAidResponse>(ClanRequestType.ReadClanAid);

public sealed class ReadClanAidResponse : ClanBaseResponse
{
    [JsonPropertyName("records")]
    public List<ClanAid> AskedItems { get; set; } = [];

    /// <summary>When the player may ask for the next item, in milliseconds since 1970; 0 for now.</summary>
    [JsonPropertyName("nextWish")]
    public long NextRequestTime { get; set; }
}

/// <summary>Gives another member the item for which he has asked.</summary>
public sealed class GiveClanAidRequest() : ClanRequest<ClanAidItemResponse>(ClanRequestType.GiveClanAid)
{
    [JsonPropertyName("aidId")]
    public string AidId { get; set; } = "";
}

/// <summary>Withdraws the player's own request for an item.</summary>
public sealed class WithdrawClanAidRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.WithdrawClanAid);

/// <summary>Claims the item that another member has given to the player.</summary>
public sealed class ClaimClanAidRequest() : ClanRequest<ClanAidItemResponse>(ClanRequestType.ClaimClanAid);

public sealed class ClanAidItemResponse : ClanBaseResponse
{
    [JsonPropertyName("aidType")]
    public ClanAidType Item { get; set; }
}
