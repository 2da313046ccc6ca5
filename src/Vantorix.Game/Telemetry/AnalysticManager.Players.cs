/*
 * Takes reports about matches between players, clans and sign-in and drops them, as the bodies are
 * empty. Joining a room, changing a clan or logging in is therefore left wholly to the caller, and
 * leaving out a report changes no game state.
 */
namespace Vantorix.Game;

// What features report about matches, clans and accounts.
public partial class AnalysticManager
{
    public void WinPVP(TypePvP kind, int bet) { }
    public void LosePVP(TypePvP kind, int bet) { }
    public void PVPRoomMatchEvent(string name, int firstFilter, int index) { }
    public void TrackingEventPvPConnectionFaid(string cause) { }
    public void TrackingEventReconnect() { }
    public void TrackingEventOpponentPvPDissconected() { }
    /// <summary>
    /// The id may be null here; the other strings in this class part are declared non-nullable.
    /// </summary>
    public void TrackingEventMyPvPDissconected(string? playerId) { }
    public void JoinPvPFromChat(int bet) { }
    public void RegisterReplayInGame(int who) { }
    public void RegisterGoChatInGame(int who) { }
    public void PlayArena() { }
    public void PVPDifficultControl(int kind, float percentage) { }
    public void NewPVPBossDifficultyTrack(string boss, int result, int wave) { }
    public void LogEvent_NoEndGamePopup() { }
    public void LogEvent_SellectContent(ContentType content, string id) { }
    public void LogEvent_JoinGroup(string mode, string groupId) { }
    public void JoinPvpSuccess(int players, int bet, int rewardKind) { }
    public void JoinPvp2Failed(int players, int bet, int rewardKind) { }
    /// <summary>
    /// Bet and reward kind come before the players here, while JoinPvpSuccess and JoinPvp2Failed
    /// start with the players. All are ints, so arguments copied from one call to another compile
    /// in the wrong order.
    /// </summary>
    public void PVPReplay(int bet, int rewardKind, int players, int inGame) { }
    public void PvP2Differrence(int type, int difference) { }
    public void WinSurvivalCount(int wins) { }
    public void PlayPVPWithoutLimitCP(bool agree) { }
    public void PlayPVPReachFree(bool agree) { }
    public void CreateClan() { }
    public void HanddlerRequestJoinClan(bool accept) { }
    public void RequestJoinCLan() { }
    public void LeaveClan() { }
    public void KichUserClan() { }
    public void TranferLeaderClan() { }
    public void BuyItemInShopCLan(int pack) { }
    public void ExchangeRewardClan(int reward) { }
    public void Xin(ClanAidType item) { }
    public void Cho(ClanAidType item) { }
    public void FacebookLogin() { }
    public void LoginAccountType(AccountType kind) { }
    public void LogEvent_Share(string content, string id) { }
    public void LogEvent_AutoLogoutAccout(AccountType kind) { }
    /// <summary>
    /// Neither the id nor the mail address is kept or passed on by this body, and the same goes for
    /// Email below.
    /// </summary>
    public void LogIdFacebook(string id, string mail) { }
    public void Email(string mail) { }
}
