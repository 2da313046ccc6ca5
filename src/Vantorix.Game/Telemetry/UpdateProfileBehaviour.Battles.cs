/*
 * Turns the outcome of battles, ranked modes and their rewards into log messages. Each method
 * makes a single Queue call with a message id and a list of key and value pairs, and does no
 * checking or counting of its own, so callers must pass final values. The keys are short and
 * shared: the same key can carry different things in different messages, so a pair can only be
 * read together with its message id. The bindingToken closes each list here and is handed over
 * even when it is null.
 */
using K = Vantorix.Game.UpdateProfileKey;
using M = Vantorix.Game.UpdateProfileMessageId;

namespace Vantorix.Game;

// Messages of the profile log about battles and game modes.
public partial class UpdateProfileBehaviour
{
    /// <summary>
    /// The caller chooses the message id here, while the other methods of this group fix theirs.
    /// The same three pairs therefore go out under whatever id is passed.
    /// </summary>
    public void OnCampaignLevelEnds(int level, int difficulty, UpdateProfileMessageId mId, string? bindingToken) =>
        Queue(mId, (K.c, level), (K.ld, difficulty), (K.bt, bindingToken));

    /// <summary>
    /// Uses the same four pairs as OnEndingConfirmation, so only the message id tells a start from
    /// an end. The layout of data is left to the caller, and gameMode is sent as text.
    /// </summary>
    public void OnPlayingConfirmation(
        GamePlayMode gameMode,
        string? date,
        IReadOnlyList<object> data,
        string? bindingToken
    ) =>
        Queue(M.PlayingGameConfirmation, (K.gm, gameMode.ToString()), (K.da, date), (K.dt, data), (K.bt, bindingToken));

    public void OnEndingConfirmation(
        GamePlayMode gameMode,
        string? date,
        IReadOnlyList<object> data,
        string? bindingToken
    ) => Queue(M.EndingGameConfirmation, (K.gm, gameMode.ToString()), (K.da, date), (K.dt, data), (K.bt, bindingToken));

    /// <summary>
    /// Shares its message id with OnEndingConfirmation and OnUnixEndGame but sends other pairs:
    /// win, level and two difficulties instead of a date and a data list. Whoever reads
    /// EndingGameConfirmation has to look at the mode or at the keys present before picking values.
    /// </summary>
    public void OnCampaignEndGame(
        GamePlayMode gameMode,
        bool win,
        int level,
        int difCampaign,
        int difBoss,
        string? bindingToken
    ) =>
        Queue(
            M.EndingGameConfirmation,
            (K.gm, gameMode.ToString()),
            (K.w, win),
            (K.lv, level),
            (K.dc, difCampaign),
            (K.db, difBoss),
            (K.bt, bindingToken)
        );

    /// <summary>
    /// The widest form of EndingGameConfirmation. K.dc holds the campaign level here, but the
    /// campaign difficulty in OnCampaignEndGame. The arrays are passed on as received, with no
    /// comparison of their lengths, so the caller has to keep ids and durations, and skills and
    /// levels, in matching order. Many neighbouring parameters are plain ints, so swapped arguments
    /// would still compile.
    /// </summary>
    public void OnUnixEndGame(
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
        Queue(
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

    /// <summary>
    /// K.dc carries a text here, unlike the numbers it carries in the messages for the end of a
    /// game. The boss type is passed as its own value, not as text like gameMode.
    /// </summary>
    public void OnPlayBoss(PlayBossType bossType, string? description, string? bindingToken) =>
        Queue(M.PlayBoss, (K.bo, bossType), (K.dc, description), (K.bt, bindingToken));

    public void OnClaimLuckyBonus(int typeLucky, string? bindingToken) =>
        Queue(M.ClaimLuckyBonus, (K.tl, typeLucky), (K.bt, bindingToken));

    /// <summary>
    /// Logged under KillBoss although the call stands for a claimed reward; OnClaimAwardBossWorld
    /// likewise uses KillBossWorld.
    /// </summary>
    public void OnClaimBossReward(int typeBoss, string? bindingToken) =>
        Queue(M.KillBoss, (K.id, typeBoss), (K.bt, bindingToken));

    public void OnClaimDailyChallenge(
        TypeChallenge challengeType,
        int difficultMode,
        int totalReward,
        string? bindingToken
    ) =>
        Queue(
            M.ClaimDailyChallenge,
            (K.ct, challengeType),
            (K.dm, difficultMode),
            (K.rw, totalReward),
            (K.bt, bindingToken)
        );

    public void OnClaimSpecialMode(int typeMode, int specialLevel, string? bindingToken) =>
        Queue(M.ClaimSpecialMode, (K.ti, typeMode), (K.lv, specialLevel), (K.bt, bindingToken));

    public void OnClaimDroneSpecial(int level, int mode, string? bindingToken) =>
        Queue(M.ClaimDroneSpecial, (K.lv, level), (K.dm, mode), (K.bt, bindingToken));

    /// <summary>
    /// K.w holds the wave number here, whereas the end-of-game messages use it for the win flag:
    /// wave 12 is queued as K.w with 12.
    /// </summary>
    public void OnPlayEndless(int wave, string? bindingToken) =>
        Queue(M.PlayEndless, (K.w, wave), (K.bt, bindingToken));

    public void OnSpinEndless(int rollIndex, string? bindingToken) =>
        Queue(M.SpinEndless, (K.ri, rollIndex), (K.bt, bindingToken));

    public void OnPlayTournament(string? bindingToken) => Queue(M.PlayTournament, (K.bt, bindingToken));

    /// <summary>
    /// The final place goes under K.ti, not under K.rk as the ranks of OnResetSeasonBossRush and
    /// OnClaimPVPSeason do.
    /// </summary>
    public void OnClaimRewardTournament(int top, string? bindingToken) =>
        Queue(M.ClaimTournament, (K.ti, top), (K.bt, bindingToken));

    /// <summary>
    /// K.hp carries the lost share of health as a float, while OnUnixEndGame puts an int of health
    /// points under the same key. The value is not scaled or clamped here.
    /// </summary>
    public void OnPlayBossRush(
        int league,
        WinType winType,
        int level,
        float lostHpPerc,
        float duration,
        string? bindingToken
    ) =>
        Queue(
            M.PlayBossRush,
            (K.lg, league),
            (K.wt, winType),
            (K.lv, level),
            (K.hp, lostHpPerc),
            (K.du, duration),
            (K.bt, bindingToken)
        );

    /// <summary>
    /// The season is not a parameter but is read from GAMESTATE during the call. If the season that
    /// has just ended is to be reported, this must run before that field moves on.
    /// </summary>
    public void OnResetSeasonBossRush(int rank, int league, string? bindingToken) =>
        Queue(
            M.ResetSeasonBossRush,
            (K.rs, GAMESTATE.raidLeague.season),
            (K.rk, rank),
            (K.lg, league),
            (K.bt, bindingToken)
        );

    public void OnExchangeBossRush(int indexItem, int valueItem, string? bindingToken) =>
        Queue(M.ExchangeBossRush, (K.id, indexItem), (K.v, valueItem), (K.bt, bindingToken));

    public void OnClaimAwardBossWorld(int bossId, int awardId, string? bindingToken) =>
        Queue(M.KillBossWorld, (K.bo, bossId), (K.ai, awardId), (K.bt, bindingToken));

    /// <summary>
    /// The result is converted to a number, so a win gives 1 and a loss gives 0. OnCampaignEndGame
    /// and OnUnixEndGame leave the bool as it is under the same key.
    /// </summary>
    public void OnPlayPvp(string? matchId, PVPType pvpType, bool win, string? bindingToken) =>
        Queue(M.PlayPvp, (K.mi, matchId), (K.pt, pvpType), (K.w, win ? 1 : 0), (K.bt, bindingToken));

    public void OnBetPvp(PVPType pvpType, BetType betType, string? bindingToken) =>
        Queue(M.BetPvp, (K.pt, pvpType), (K.ti, betType), (K.bt, bindingToken));

    public void OnClaimPVPReward(int type, int index, string? bindingToken) =>
        Queue(M.ClaimPvp, (K.ti, type), (K.id, index), (K.bt, bindingToken));

    public void OnClaimPVPSeason(int rank, string? bindingToken) =>
        Queue(M.ClaimPvpSeason, (K.rk, rank), (K.bt, bindingToken));

    public void OnClaimPvPArena(int totalWins, string? bindingToken) =>
        Queue(M.ClaimPvpArena, (K.tw, totalWins), (K.bt, bindingToken));

    public void OnClaimWinStreak(int stage, string? bindingToken) =>
        Queue(M.ClaimWinStreak, (K.lv, stage), (K.bt, bindingToken));

    public void OnClaimTodayPvp(int index, string? bindingToken) =>
        Queue(M.ClaimTodayPvp, (K.id, index), (K.bt, bindingToken));

    public void OnClaimBonusPVPSurvival(PvPSurvivalType type, int result, string? bindingToken) =>
        Queue(M.ClaimBonusPVPSurvival, (K.pi, type), (K.rt, result), (K.bt, bindingToken));

    public void OnClaimTopPVPSurvival(PvPSurvivalType type, int top, string? bindingToken) =>
        Queue(M.ClaimTopPVPSurvival, (K.pi, type), (K.ti, top), (K.bt, bindingToken));

    public void OnSurvivalTop10Days(string? bindingToken) => Queue(M.SurvivalTop10Days, (K.bt, bindingToken));

    public void OnUnixUnlockTalent(string? talentId, string? bindingToken) =>
        Queue(M.UnixUnlockTalent, (K.ti, talentId), (K.bt, bindingToken));

    public void OnUnixClaimReward(int chapter, int rewardIndex, string? bindingToken) =>
        Queue(M.UnixClaimReward, (K.c, chapter), (K.ri, rewardIndex), (K.bt, bindingToken));

    /// <summary>
    /// Both seasons come from the caller, so this call does not depend on when the stored season
    /// changes. Going from season 4 to 5 queues K.k with 4 and K.v with 5.
    /// </summary>
    public void OnUnixChangeSeason(int currentSeason, int newSeason, string? bindingToken) =>
        Queue(M.UnixChangeSeason, (K.k, currentSeason), (K.v, newSeason), (K.bt, bindingToken));

    /// <summary>
    /// The coin, sapphire and energy messages have identical pairs, so the currency is known only
    /// from the message id. Adding 50 coins and adding 50 sapphires from one source differ in
    /// nothing else.
    /// </summary>
    public void OnUnixAddXCoin(TransactionSource source, int xCoin, string? bindingToken) =>
        Queue(M.UnixAddXCoin, (K.am, xCoin), (K.ssr, source), (K.bt, bindingToken));

    public void OnUnixAddXSapphire(TransactionSource source, int xSapphire, string? bindingToken) =>
        Queue(M.UnixAddXSapphire, (K.am, xSapphire), (K.ssr, source), (K.bt, bindingToken));

    public void OnUnixAddXEnergy(TransactionSource source, int xEnergy, string? bindingToken) =>
        Queue(M.UnixAddXEnergy, (K.am, xEnergy), (K.ssr, source), (K.bt, bindingToken));

    /// <summary>
    /// The pairs stand in another order than the parameters: type goes to K.xat and advCount to
    /// K.xdv. Both are ints, so a mix-up would not be noticed by the compiler.
    /// </summary>
    public void OnUnixWatchAdv(string? date, int type, int advCount, string? bindingToken) =>
        Queue(M.UnixWatchAdv, (K.da, date), (K.xdv, advCount), (K.xat, type), (K.bt, bindingToken));

    /// <summary>
    /// K.am holds the number of purchases here, not an amount of sapphires as in
    /// OnUnixAddXSapphire.
    /// </summary>
    public void OnUnixBuyXSapphire(string? date, int buyCount, string? bindingToken) =>
        Queue(M.UnixBuyXSapphire, (K.da, date), (K.am, buyCount), (K.bt, bindingToken));
}
