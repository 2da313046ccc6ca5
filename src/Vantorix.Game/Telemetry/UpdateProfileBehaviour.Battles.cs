namespace Vantorix.Game;

// What features report about battles and modes.
public partial class UpdateProfileBehaviour
{
    public void OnCampaignLevelEnds(int level, int difficulty, UpdateProfileMessageId mId, string? bindingToken) { }
    public void OnLevelTry(int level, int difficulty, UpdateProfileMessageId mId) { }
    public void OnPlayingConfirmation(GamePlayMode gameMode, string? date, IReadOnlyList<object> data, string? bindingToken) { }
    public void OnEndingConfirmation(GamePlayMode gameMode, string? date, IReadOnlyList<object> data, string? bindingToken) { }
    public void OnCampaignEndGame(GamePlayMode gameMode, bool win, int level, int difCampaign, int difBoss, string? bindingToken) { }
    public void OnUnixEndGame(GamePlayMode gameMode, bool win, int chapter, int wave, string[] waveIds, float[] waveDurations, int hp, int maxHp, int weapon, int[] activeSkills, int[] activeSkillLevels, int[] passiveSkills, int[] passiveSkillLevels, int campaignLevel, int totalPlayDay, string? bindingToken) { }
    public void OnPlayBoss(int bossType, string? description, string? bindingToken) { }
    public void OnClaimLuckyBonus(int typeLucky, string? bindingToken) { }
    public void OnClaimBossReward(int typeBoss, string? bindingToken) { }
    public void OnClaimDailyChallenge(TypeChallenge challengeType, int difficultMode, int totalReward, string? bindingToken) { }
    public void OnClaimSpecialMode(int typeMode, int specialLevel, string? bindingToken) { }
    public void OnClaimDroneSpecial(int level, int mode, string? bindingToken) { }
    public void OnPlayEndless(int wave, string? bindingToken) { }
    public void OnSpinEndless(int rollIndex, string? bindingToken) { }
    public void OnPlayTournament(string? bindingToken) { }
    public void OnClaimRewardTournament(int top, string? bindingToken) { }
    public void OnPlayBossRush(int league, WinType winType, int level, float lostHpPerc, float duration, string? bindingToken) { }
    public void OnResetSeasonBossRush(int rank, int league, string? bindingToken) { }
    public void OnExchangeBossRush(int indexItem, int valueItem, string? bindingToken) { }
    public void OnClaimAwardBossWorld(int bossId, int awardId, string? bindingToken) { }
    public void OnPlayPvp(string? matchId, PVPType pvpType, bool win, string? bindingToken) { }
    public void OnBetPvp(PVPType pvpType, BetType betType, string? bindingToken) { }
    public void OnClaimPVPReward(int type, int index, string? bindingToken) { }
    public void OnClaimPVPSeason(int rank, string? bindingToken) { }
    public void OnClaimPvPArena(int totalWins, string? bindingToken) { }
    public void OnClaimWinStreak(int stage, string? bindingToken) { }
    public void OnClaimTodayPvp(int index, string? bindingToken) { }
    public void OnClaimBonusPVPSurvival(PvPSurvivalType type, int result, string? bindingToken) { }
    public void OnClaimTopPVPSurvival(PvPSurvivalType type, int top, string? bindingToken) { }
    public void OnSurvivalTop10Days(string? bindingToken) { }
    public void OnUnixUnlockTalent(string? talentId, string? bindingToken) { }
    public void OnUnixClaimReward(int chapter, int rewardIndex, string? bindingToken) { }
    public void OnUnixChangeSeason(int currentSeason, int newSeason, string? bindingToken) { }
    public void OnUnixAddXCoin(TransactionSource source, int xCoin, string? bindingToken) { }
    public void OnUnixAddXSapphire(TransactionSource source, int xSapphire, string? bindingToken) { }
    public void OnUnixAddXEnergy(TransactionSource source, int xEnergy, string? bindingToken) { }
    public void OnUnixWatchAdv(string? date, int type, int advCount, string? bindingToken) { }
    public void OnUnixBuyXSapphire(string? date, int buyCount, string? bindingToken) { }
}
