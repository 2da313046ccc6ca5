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

    public void ReportMatchHealthAdjustment(int kind, float percent) =>
        RecordEvent("PVPDifficultControl", ("PVP", kind), ("PercentageHPAdded", percent));

    public void ReportMatchBossResult(string boss, int result, int wave) =>
        RecordEvent("NewPVPBoss", ("bossName", boss), ("result", result), ("waveIndex", wave));

    public void ReportMissingResultPopup() => RecordEvent("NoEndGamePopup");

    public void ReportContentChoice(ChosenContentKind content, string id) =>
        RecordEvent("select_content", ("content", content), ("id", id));

    public void ReportGroupJoined(string mode, string groupId) =>
        RecordEvent("join_group", ("mode", mode), ("groupId", groupId));

    public void ReportMatchJoined(int players, int stake, int rewardKind) =>
        RecordEvent("JoinPvpSuccess", ("Bet", stake), ("MaxPlayer", players), ("TypeReward", rewardKind));

    public void ReportMatchJoinFailure(int players, int stake, int rewardKind) =>
        RecordEvent("JoinPvpFailed", ("Bet", stake), ("MaxPlayer", players), ("TypeReward", rewardKind));

    public void ReportMatchReplay(int stake, int rewardKind, int players, int inGame) =>
        RecordEvent(
            "PVPReplay",
            ("Bet", stake),
            ("TypeReward", rewardKind),
            ("MaxPlayer", players),
            ("InGame", inGame)
        );

    public void ReportDuelDifference(int type, int difference) =>
        RecordEvent("PvP2Type", ("type", type), ("differrence", difference));

    public void ReportSurvivalWins(int wins) => RecordEvent("WonSurvivalCount", ("count", wins));

    public void ReportUnlimitedPowerAnswer(bool agree) => RecordEvent("PVPWithoutLimitCP", ("agree", agree));

    public void ReportFreeMatchAnswer(bool agree) => RecordEvent("PlayPVPReachFree", ("agree", agree));

    public void ReportClanCreated() => RecordEvent("CreateClan");

    public void ReportClanJoinRequest() => RecordEvent("MemberAction", ("Action", "SentJoinClan"));

    public void ReportClanLeft() => RecordEvent("MemberAction", ("Action", "Leave"));

    public void ReportClanMemberRemoved() => RecordEvent("LeaderAciton", ("Action", "Kich"));

    public void ReportClanLeaderChanged() => RecordEvent("LeaderAciton", ("Action", "TranferLeaderClan"));

    public void ReportClanShopPurchase(int pack) => RecordEvent("BuyItemShopClan", ("item", pack));

    public void ReportClanRewardExchange(int reward) => RecordEvent("ExchangeRewardClan", ("IdReward", reward));

    public void ReportAidRequested(ClanAidType item) => RecordEvent("XinClan", ("item", item));

    public void ReportAidGiven(ClanAidType item) => RecordEvent("ChoClan", ("item", item));

    public void ReportSocialSignIn() => RecordEvent("FaceBook_Login");

    public void ReportSignIn(AccountType kind) => RecordEvent("SaveAccountType", ("type", kind));

    public void ReportShare(string content, string id) => RecordEvent("share", ("content", content), ("id", id));

    public void ReportAutomaticSignOut(AccountType kind) => RecordEvent("AutoLogout", ("accountType", kind));

    public void ReportSocialAccount(string id, string mail) =>
        RecordEvent("IdFacebook", ("FacebookId", id), ("Email", mail));

    public void ReportMailAddress(string mail) => RecordEvent("Email", ("email", mail));
}
