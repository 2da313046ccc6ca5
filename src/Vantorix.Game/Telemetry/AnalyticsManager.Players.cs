namespace Vantorix.Game;

// Analytics events about matches, clans and accounts.
public partial class AnalyticsManager
{
    public void TrackingEventPvPConnectionFailed(string cause) => Send("OnConnectionFail", ("Cause", cause));

    public void TrackingEventReconnect() => Send("TrackingEventReconnect");

    public void TrackingEventOpponentPvPDisconnected() => Send("TrackingEventOpponentPvPDissconected");

    public void TrackingEventMyPvPDisconnected(string? playerId) =>
        Send("TrackingEventMyPvPDissconected", ("PlayerId", string.IsNullOrEmpty(playerId) ? "null" : playerId));

    public void JoinPvPFromChat(int bet) => Send("JoinPvPFromChat", ("Award", bet));

    public void RegisterReplayInGame(int who) => Send("ReplayInGame", ("State", who));

    public void RegisterGoChatInGame(int who) => Send("GoChatInGame", ("State", who));

    public void PlayArena() => Send("PlayArena");

    public void PVPDifficultControl(int kind, float percentage) =>
        Send("PVPDifficultControl", ("PVP", kind), ("PercentageHPAdded", percentage));

    public void NewPVPBossDifficultyTrack(string boss, int result, int wave) =>
        Send("NewPVPBoss", ("bossName", boss), ("result", result), ("waveIndex", wave));

    public void LogEvent_NoEndGamePopup() => Send("NoEndGamePopup");

    public void LogEvent_SelectContent(ContentType content, string id) =>
        Send("select_content", ("content", content), ("id", id));

    public void LogEvent_JoinGroup(string mode, string groupId) =>
        Send("join_group", ("mode", mode), ("groupId", groupId));

    public void JoinPvpSuccess(int players, int bet, int rewardKind) =>
        Send("JoinPvpSuccess", ("Bet", bet), ("MaxPlayer", players), ("TypeReward", rewardKind));

    public void JoinPvp2Failed(int players, int bet, int rewardKind) =>
        Send("JoinPvpFailed", ("Bet", bet), ("MaxPlayer", players), ("TypeReward", rewardKind));

    public void PVPReplay(int bet, int rewardKind, int players, int inGame) =>
        Send("PVPReplay", ("Bet", bet), ("TypeReward", rewardKind), ("MaxPlayer", players), ("InGame", inGame));

    public void PvP2Difference(int type, int difference) =>
        Send("PvP2Type", ("type", type), ("differrence", difference));

    public void WinSurvivalCount(int wins) => Send("WonSurvivalCount", ("count", wins));

    public void PlayPVPWithoutLimitCP(bool agree) => Send("PVPWithoutLimitCP", ("agree", agree));

    public void PlayPVPReachFree(bool agree) => Send("PlayPVPReachFree", ("agree", agree));

    public void CreateClan() => Send("CreateClan");

    public void RequestJoinClan() => Send("MemberAction", ("Action", "SentJoinClan"));

    public void LeaveClan() => Send("MemberAction", ("Action", "Leave"));

    public void KickUserClan() => Send("LeaderAciton", ("Action", "Kich"));

    public void TransferLeaderClan() => Send("LeaderAciton", ("Action", "TranferLeaderClan"));

    public void BuyItemInClanShop(int pack) => Send("BuyItemShopClan", ("item", pack));

    public void ExchangeRewardClan(int reward) => Send("ExchangeRewardClan", ("IdReward", reward));

    public void Xin(ClanAidType item) => Send("XinClan", ("item", item));

    public void Cho(ClanAidType item) => Send("ChoClan", ("item", item));

    public void FacebookLogin() => Send("FaceBook_Login");

    public void LoginAccountType(AccountType kind) => Send("SaveAccountType", ("type", kind));

    public void LogEvent_Share(string content, string id) => Send("share", ("content", content), ("id", id));

    public void LogEvent_AutoLogoutAccount(AccountType kind) => Send("AutoLogout", ("accountType", kind));

    public void LogIdFacebook(string id, string mail) => Send("IdFacebook", ("FacebookId", id), ("Email", mail));

    public void Email(string mail) => Send("Email", ("email", mail));
}
