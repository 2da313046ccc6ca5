namespace Vantorix.Game;

// Analytics events about matches, clans and accounts. Their names stay as they are, even misspelt ones, because the
// server adds up the numbers by name.
public partial class AnalyticsManager
{
    public void ReportMatchConnectionFailure(string cause) => RecordEvent("OnConnectionFail", ("Cause", cause));

    public void ReportReconnection() => RecordEvent("TrackingEventReconnect");

    public void ReportOpponentDisconnected() => RecordEvent("TrackingEventOpponentPvPDissconected");

    public void ReportOwnDisconnection(string? playerId) =>
        RecordEvent("TrackingEventMyPvPDissconected", ("PlayerId", string.IsNullOrEmpty(playerId) ? "null" : playerId));

    public void ReportMatchJoinedFromChat(int stake) => RecordEvent("JoinPvPFromChat", ("Award", stake));

    public void ReportRematch(bool isAskedByOpponent) =>
        RecordEvent("ReplayInGame", ("State", isAskedByOpponent ? 2 : 1));

    public void ReportChatOpenedAfterMatch() => RecordEvent("GoChatInGame", ("State", 1));

    public void ReportArenaStart() => RecordEvent("PlayArena");

    /// <summary>Reports by how much the enemies of a match are stronger, because an opponent often wins.</summary>
    /// <param name="kind">A <see cref="MatchKind"/>.</param>
    public void ReportMatchHealthAdjustment(int kind, float percent) =>
        RecordEvent("PVPDifficultControl", ("PVP", kind), ("PercentageHPAdded", percent));

    /// <param name="boss">Its number and its difficulty, such as "12-3".</param>
    public void ReportMatchBossResult(string boss, bool isDefeated, int wave) =>
        RecordEvent("NewPVPBoss", ("bossName", boss), ("result", isDefeated ? 1 : 0), ("waveIndex", wave));

    /// <param name="id">The difficulty of the campaign, or the <see cref="ReportedMode"/> of a match.</param>
    public void ReportContentChoice(ChosenContentKind content, string id) =>
        RecordEvent("select_content", ("content", content), ("id", id));

    public void ReportSurvivalWins(int wins) => RecordEvent("WonSurvivalCount", ("count", wins));

    public void ReportClanCreated() => RecordEvent("CreateClan");

    public void ReportClanJoinRequest() => RecordEvent("MemberAction", ("Action", "SentJoinClan"));

    public void ReportClanLeft() => RecordEvent("MemberAction", ("Action", "Leave"));

    public void ReportClanMemberRemoved() => RecordEvent("LeaderAciton", ("Action", "Kich"));

    public void ReportClanLeaderChanged() => RecordEvent("LeaderAciton", ("Action", "TranferLeaderClan"));

    public void ReportClanShopPurchase(int pack) => RecordEvent("BuyItemShopClan", ("item", pack));

    public void ReportClanRewardExchange(int reward) => RecordEvent("ExchangeRewardClan", ("IdReward", reward));

    public void ReportAidRequested(ClanAidType item) => RecordEvent("XinClan", ("item", item));

    public void ReportAidGiven(ClanAidType item) => RecordEvent("ChoClan", ("item", item));

    public void ReportSignIn(AccountType kind) => RecordEvent("SaveAccountType", ("type", kind));

    public void ReportShare(string content, string id) => RecordEvent("share", ("content", content), ("id", id));

    public void ReportMailAddress(string mail) => RecordEvent("Email", ("email", mail));
}
