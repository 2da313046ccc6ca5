using K = Vantorix.Game.ProfileLogParameter;
using M = Vantorix.Game.ProfileLogMessageKind;

namespace Vantorix.Game;

// Messages of the profile log about battles and game modes.
public partial class ProfileChangeLog
{
    public void LogCampaignLevelEnd(int level, int difficulty, ProfileLogMessageKind mId, string? bindingToken) =>
        LogChange(mId, (K.c, level), (K.ld, difficulty), (K.bt, bindingToken));

    public void LogBattleStart(GamePlayMode gameMode, string? date, IReadOnlyList<object> data, string? bindingToken) =>
        LogChange(
            M.PlayingGameConfirmation,
            (K.gm, gameMode.ToString()),
            (K.da, date),
            (K.dt, data),
            (K.bt, bindingToken)
        );

    public void LogBattleEnd(GamePlayMode gameMode, string? date, IReadOnlyList<object> data, string? bindingToken) =>
        LogChange(
            M.EndingGameConfirmation,
            (K.gm, gameMode.ToString()),
            (K.da, date),
            (K.dt, data),
            (K.bt, bindingToken)
        );

    public void LogCampaignBattleEnd(
        GamePlayMode gameMode,
        bool win,
        int level,
        int difCampaign,
        int difBoss,
        string? bindingToken
    ) =>
        LogChange(
            M.EndingGameConfirmation,
            (K.gm, gameMode.ToString()),
            (K.w, win),
            (K.lv, level),
            (K.dc, difCampaign),
            (K.db, difBoss),
            (K.bt, bindingToken)
        );

    public void LogUniverseBattleEnd(
        GamePlayMode gameMode,
        bool win,
        int chapter,
        int wave,
        string[] waveIds,
        float[] waveDurations,
        int hp,
        int maxHp,
        int weapon,
        int[] activeSkills,
        int[] activeSkillLevels,
        int[] passiveSkills,
        int[] passiveSkillLevels,
        int campaignLevel,
        int totalPlayDay,
        string? bindingToken
    ) =>
        LogChange(
            M.EndingGameConfirmation,
            (K.gm, gameMode.ToString()),
            (K.w, win),
            (K.c, chapter),
            (K.wv, wave),
            (K.wi, waveIds),
            (K.wd, waveDurations),
            (K.hp, hp),
            (K.mhp, maxHp),
            (K.wp, weapon),
            (K.ak, activeSkills),
            (K.akl, activeSkillLevels),
            (K.pk, passiveSkills),
            (K.pkl, passiveSkillLevels),
            (K.dc, campaignLevel),
            (K.dy, totalPlayDay),
            (K.bt, bindingToken)
        );

    public void LogBossBattle(CrystalBossMode bossType, string? description, string? bindingToken) =>
        LogChange(M.PlayBoss, (K.bo, bossType), (K.dc, description), (K.bt, bindingToken));

    public void LogLuckyBonus(int typeLucky, string? bindingToken) =>
        LogChange(M.ClaimLuckyBonus, (K.tl, typeLucky), (K.bt, bindingToken));

    public void LogBossReward(int typeBoss, string? bindingToken) =>
        LogChange(M.KillBoss, (K.id, typeBoss), (K.bt, bindingToken));

    public void LogDailyChallengeReward(
        ChallengeGood challengeType,
        int difficultMode,
        int totalReward,
        string? bindingToken
    ) =>
        LogChange(
            M.ClaimDailyChallenge,
            (K.ct, challengeType),
            (K.dm, difficultMode),
            (K.rw, totalReward),
            (K.bt, bindingToken)
        );

    public void LogMissionReward(int typeMode, int specialLevel, string? bindingToken) =>
        LogChange(M.ClaimSpecialMode, (K.ti, typeMode), (K.lv, specialLevel), (K.bt, bindingToken));

    public void LogDroneMissionReward(int level, int mode, string? bindingToken) =>
        LogChange(M.ClaimDroneSpecial, (K.lv, level), (K.dm, mode), (K.bt, bindingToken));

    public void LogEndlessBattle(int wave, string? bindingToken) =>
        LogChange(M.PlayEndless, (K.w, wave), (K.bt, bindingToken));

    public void LogEndlessSpin(int rollIndex, string? bindingToken) =>
        LogChange(M.SpinEndless, (K.ri, rollIndex), (K.bt, bindingToken));

    public void LogTournamentBattle(string? bindingToken) => LogChange(M.PlayTournament, (K.bt, bindingToken));

    public void LogTournamentReward(int top, string? bindingToken) =>
        LogChange(M.ClaimTournament, (K.ti, top), (K.bt, bindingToken));

    public void LogBossRushBattle(
        int league,
        BossRushOutcome winType,
        int level,
        float lostHpPerc,
        float duration,
        string? bindingToken
    ) =>
        LogChange(
            M.PlayBossRush,
            (K.lg, league),
            (K.wt, winType),
            (K.lv, level),
            (K.hp, lostHpPerc),
            (K.du, duration),
            (K.bt, bindingToken)
        );

    public void LogBossRushSeasonEnd(int rank, int league, string? bindingToken) =>
        LogChange(
            M.ResetSeasonBossRush,
            (K.rs, GameState.CurrentBossRushSeason.Number),
            (K.rk, rank),
            (K.lg, league),
            (K.bt, bindingToken)
        );

    public void LogBossRushExchange(int indexItem, int valueItem, string? bindingToken) =>
        LogChange(M.ExchangeBossRush, (K.id, indexItem), (K.v, valueItem), (K.bt, bindingToken));

    public void LogWorldBossReward(int bossId, int awardId, string? bindingToken) =>
        LogChange(M.KillBossWorld, (K.bo, bossId), (K.ai, awardId), (K.bt, bindingToken));

    public void LogMatch(string? matchId, MatchKind pvpType, bool win, string? bindingToken) =>
        LogChange(M.PlayPvp, (K.mi, matchId), (K.pt, pvpType), (K.w, win ? 1 : 0), (K.bt, bindingToken));

    public void LogMatchBet(MatchKind pvpType, StakeCurrency betType, string? bindingToken) =>
        LogChange(M.BetPvp, (K.pt, pvpType), (K.ti, betType), (K.bt, bindingToken));

    public void LogMatchReward(int type, int index, string? bindingToken) =>
        LogChange(M.ClaimPvp, (K.ti, type), (K.id, index), (K.bt, bindingToken));

    public void LogMatchSeasonReward(int rank, string? bindingToken) =>
        LogChange(M.ClaimPvpSeason, (K.rk, rank), (K.bt, bindingToken));

    public void LogArenaReward(int totalWins, string? bindingToken) =>
        LogChange(M.ClaimPvpArena, (K.tw, totalWins), (K.bt, bindingToken));

    public void LogWinStreakReward(int stage, string? bindingToken) =>
        LogChange(M.ClaimWinStreak, (K.lv, stage), (K.bt, bindingToken));

    public void LogDailyMatchReward(int index, string? bindingToken) =>
        LogChange(M.ClaimTodayPvp, (K.id, index), (K.bt, bindingToken));

    public void LogSurvivalBonus(SurvivalRaceType type, int result, string? bindingToken) =>
        LogChange(M.ClaimBonusPVPSurvival, (K.pi, type), (K.rt, result), (K.bt, bindingToken));

    public void LogSurvivalPlaceReward(SurvivalRaceType type, int top, string? bindingToken) =>
        LogChange(M.ClaimTopPVPSurvival, (K.pi, type), (K.ti, top), (K.bt, bindingToken));

    public void LogSurvivalTenDayReward(string? bindingToken) => LogChange(M.SurvivalTop10Days, (K.bt, bindingToken));

    public void LogUniverseTalentUnlocked(string? talentId, string? bindingToken) =>
        LogChange(M.UnixUnlockTalent, (K.ti, talentId), (K.bt, bindingToken));

    public void LogUniverseReward(int chapter, int rewardIndex, string? bindingToken) =>
        LogChange(M.UnixClaimReward, (K.c, chapter), (K.ri, rewardIndex), (K.bt, bindingToken));

    public void LogUniverseSeasonChange(int currentSeason, int newSeason, string? bindingToken) =>
        LogChange(M.UnixChangeSeason, (K.k, currentSeason), (K.v, newSeason), (K.bt, bindingToken));

    public void LogUniverseCoins(TransactionSource source, int xCoin, string? bindingToken) =>
        LogChange(M.UnixAddXCoin, (K.am, xCoin), (K.ssr, source), (K.bt, bindingToken));

    public void LogUniverseSapphires(TransactionSource source, int xSapphire, string? bindingToken) =>
        LogChange(M.UnixAddXSapphire, (K.am, xSapphire), (K.ssr, source), (K.bt, bindingToken));

    public void LogUniverseEnergy(TransactionSource source, int xEnergy, string? bindingToken) =>
        LogChange(M.UnixAddXEnergy, (K.am, xEnergy), (K.ssr, source), (K.bt, bindingToken));

    public void LogUniverseFreeReward(string? date, int type, int advCount, string? bindingToken) =>
        LogChange(M.UnixWatchAdv, (K.da, date), (K.xdv, advCount), (K.xat, type), (K.bt, bindingToken));

    public void LogUniverseSapphirePurchase(string? date, int buyCount, string? bindingToken) =>
        LogChange(M.UnixBuyXSapphire, (K.da, date), (K.am, buyCount), (K.bt, bindingToken));
}
