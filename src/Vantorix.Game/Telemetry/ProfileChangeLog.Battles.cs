using Key = Vantorix.Game.ProfileLogParameter;
using Kind = Vantorix.Game.ProfileLogMessageKind;

namespace Vantorix.Game;

// Messages of the profile log about battles and game modes. ProfileLogParameter explains their keys.
// The binding token is the same for all changes caused by one action.
public partial class ProfileChangeLog
{
    public void LogCampaignLevelEnd(int level, int difficulty, ProfileLogMessageKind kind, string? bindingToken) =>
        LogChange(kind, (Key.c, level), (Key.ld, difficulty), (Key.bt, bindingToken));

    public void LogBattleStart(BattleModeId gameMode, string? date, IReadOnlyList<object> data, string? bindingToken) =>
        LogChange(
            Kind.PlayingGameConfirmation,
            (Key.gm, StoredNames.Get(gameMode)),
            (Key.da, date),
            (Key.dt, data),
            (Key.bt, bindingToken)
        );

    public void LogBattleEnd(BattleModeId gameMode, string? date, IReadOnlyList<object> data, string? bindingToken) =>
        LogChange(
            Kind.EndingGameConfirmation,
            (Key.gm, StoredNames.Get(gameMode)),
            (Key.da, date),
            (Key.dt, data),
            (Key.bt, bindingToken)
        );

    public void LogCampaignBattleEnd(
        BattleModeId gameMode,
        bool win,
        int level,
        int campaignDifficulty,
        int bossDifficulty,
        string? bindingToken
    ) =>
        LogChange(
            Kind.EndingGameConfirmation,
            (Key.gm, StoredNames.Get(gameMode)),
            (Key.w, win),
            (Key.lv, level),
            (Key.dc, Difficulties.ToStored(campaignDifficulty)),
            (Key.db, bossDifficulty),
            (Key.bt, bindingToken)
        );

    public void LogUniverseBattleEnd(UniverseRunReport run, string? bindingToken) =>
        LogChange(
            Kind.EndingGameConfirmation,
            (Key.gm, BattleModeId.UniverseX.ToString()),
            (Key.w, run.IsWon),
            (Key.c, run.Chapter),
            (Key.wv, run.Wave),
            (Key.wi, run.WaveIds),
            (Key.wd, run.WaveSeconds),
            (Key.hp, run.Hp),
            (Key.mhp, run.MaxHp),
            (Key.wp, run.Weapon),
            (Key.ak, run.ActiveSkills),
            (Key.akl, run.ActiveSkillLevels),
            (Key.pk, run.PassiveSkills),
            (Key.pkl, run.PassiveSkillLevels),
            (Key.dc, ProtectedData.Get(SaveKeys.CampaignLevel, 1)),
            (Key.dy, PlayHistory.GetDaysPlayed()),
            (Key.bt, bindingToken)
        );

    public void LogBossBattle(CrystalBossMode mode, string? description, string? bindingToken) =>
        LogChange(Kind.PlayBoss, (Key.bo, mode), (Key.dc, description), (Key.bt, bindingToken));

    public void LogLuckyBonus(int prize, string? bindingToken) =>
        LogChange(Kind.ClaimLuckyBonus, (Key.tl, prize), (Key.bt, bindingToken));

    public void LogBossReward(int boss, string? bindingToken)
    {
        // The log counts these bosses from 0.
        LogChange(Kind.KillBoss, (Key.id, boss - 1), (Key.bt, bindingToken));
    }

    public void LogDailyChallengeReward(ChallengePrize reward, int difficulty, int amount, string? bindingToken) =>
        LogChange(
            Kind.ClaimDailyChallenge,
            (Key.ct, reward),
            (Key.dm, Difficulties.ToStored(difficulty)),
            (Key.rw, amount),
            (Key.bt, bindingToken)
        );

    public void LogMissionReward(int missionKind, int level, string? bindingToken) =>
        LogChange(Kind.ClaimSpecialMode, (Key.ti, missionKind), (Key.lv, level), (Key.bt, bindingToken));

    public void LogDroneMissionReward(int level, int difficulty, string? bindingToken) =>
        LogChange(
            Kind.ClaimDroneSpecial,
            (Key.lv, level),
            (Key.dm, Difficulties.ToStored(difficulty)),
            (Key.bt, bindingToken)
        );

    public void LogEndlessBattle(int wave, string? bindingToken) =>
        LogChange(Kind.PlayEndless, (Key.w, wave), (Key.bt, bindingToken));

    public void LogEndlessSpin(int slot, string? bindingToken) =>
        LogChange(Kind.SpinEndless, (Key.ri, slot), (Key.bt, bindingToken));

    public void LogTournamentBattle(string? bindingToken) => LogChange(Kind.PlayTournament, (Key.bt, bindingToken));

    public void LogTournamentReward(int place, string? bindingToken) =>
        LogChange(Kind.ClaimTournament, (Key.ti, place), (Key.bt, bindingToken));

    public void LogBossRushBattle(
        int league,
        BossRushOutcome outcome,
        int level,
        float lostHealthShare,
        float seconds,
        string? bindingToken
    ) =>
        LogChange(
            Kind.PlayBossRush,
            (Key.lg, league),
            (Key.wt, outcome),
            (Key.lv, level),
            (Key.hp, lostHealthShare),
            (Key.du, seconds),
            (Key.bt, bindingToken)
        );

    public void LogBossRushSeasonEnd(int rank, int league, string? bindingToken) =>
        LogChange(
            Kind.ResetSeasonBossRush,
            (Key.rs, ServerAnnouncements.BossRushSeason.Number),
            (Key.rk, rank),
            (Key.lg, league),
            (Key.bt, bindingToken)
        );

    public void LogBossRushExchange(int item, int value, string? bindingToken) =>
        LogChange(Kind.ExchangeBossRush, (Key.id, item), (Key.v, value), (Key.bt, bindingToken));

    public void LogWorldBossReward(int boss, int award, string? bindingToken) =>
        LogChange(Kind.KillBossWorld, (Key.bo, boss), (Key.ai, award), (Key.bt, bindingToken));

    public void LogMatch(string? matchId, MatchKind matchKind, bool win, string? bindingToken) =>
        LogChange(Kind.PlayPvp, (Key.mi, matchId), (Key.pt, matchKind), (Key.w, win ? 1 : 0), (Key.bt, bindingToken));

    public void LogMatchStake(MatchKind matchKind, StakeCurrency currency, string? bindingToken) =>
        LogChange(Kind.BetPvp, (Key.pt, matchKind), (Key.ti, currency), (Key.bt, bindingToken));

    public void LogMatchReward(int rewardKind, int index, string? bindingToken) =>
        LogChange(Kind.ClaimPvp, (Key.ti, rewardKind), (Key.id, index), (Key.bt, bindingToken));

    /// <param name="level">The level of match points that was reached. The log counts it from 0.</param>
    public void LogMatchSeasonReward(int level, string? bindingToken) =>
        LogChange(Kind.ClaimPvpSeason, (Key.rk, level - 1), (Key.bt, bindingToken));

    public void LogArenaReward(int totalWins, string? bindingToken) =>
        LogChange(Kind.ClaimPvpArena, (Key.tw, totalWins), (Key.bt, bindingToken));

    public void LogWinStreakReward(int stage, string? bindingToken) =>
        LogChange(Kind.ClaimWinStreak, (Key.lv, stage), (Key.bt, bindingToken));

    public void LogDailyMatchReward(int index, string? bindingToken) =>
        LogChange(Kind.ClaimTodayPvp, (Key.id, index), (Key.bt, bindingToken));

    public void LogSurvivalBonus(SurvivalRaceKind race, int result, string? bindingToken) =>
        LogChange(Kind.ClaimBonusPVPSurvival, (Key.pi, race), (Key.rt, result), (Key.bt, bindingToken));

    public void LogSurvivalPlaceReward(SurvivalRaceKind race, int place, string? bindingToken) =>
        LogChange(Kind.ClaimTopPVPSurvival, (Key.pi, race), (Key.ti, place), (Key.bt, bindingToken));

    public void LogSurvivalTenDayReward(string? bindingToken) =>
        LogChange(Kind.SurvivalTop10Days, (Key.bt, bindingToken));

    public void LogUniverseTalentUnlocked(string? talent, string? bindingToken) =>
        LogChange(Kind.UnixUnlockTalent, (Key.ti, talent), (Key.bt, bindingToken));

    public void LogUniverseReward(int chapter, int reward, string? bindingToken) =>
        LogChange(Kind.UnixClaimReward, (Key.c, chapter), (Key.ri, reward), (Key.bt, bindingToken));

    public void LogUniverseSeasonChange(int oldSeason, int newSeason, string? bindingToken) =>
        LogChange(Kind.UnixChangeSeason, (Key.k, oldSeason), (Key.v, newSeason), (Key.bt, bindingToken));

    public void LogUniverseCoins(TransactionSource source, int amount, string? bindingToken) =>
        LogChange(Kind.UnixAddXCoin, (Key.am, amount), (Key.ssr, source), (Key.bt, bindingToken));

    public void LogUniverseSapphires(TransactionSource source, int amount, string? bindingToken) =>
        LogChange(Kind.UnixAddXSapphire, (Key.am, amount), (Key.ssr, source), (Key.bt, bindingToken));

    public void LogUniverseEnergy(TransactionSource source, int amount, string? bindingToken) =>
        LogChange(Kind.UnixAddXEnergy, (Key.am, amount), (Key.ssr, source), (Key.bt, bindingToken));

    public void LogUniverseFreeReward(string? date, int gift, int giftsLeft, string? bindingToken) =>
        LogChange(Kind.UnixWatchAdv, (Key.da, date), (Key.xdv, giftsLeft), (Key.xat, gift), (Key.bt, bindingToken));

    public void LogUniverseSapphirePurchase(string? date, int purchasesLeft, string? bindingToken) =>
        LogChange(Kind.UnixBuyXSapphire, (Key.da, date), (Key.am, purchasesLeft), (Key.bt, bindingToken));
}

/// <summary>How a run in Universe X went.</summary>
public sealed record UniverseRunReport
{
    public required bool IsWon { get; init; }
    public required int Chapter { get; init; }
    public required int Wave { get; init; }

    /// <summary>The waves that the player has played, in order.</summary>
    public required string[] WaveIds { get; init; }

    /// <summary>Seconds that each of these waves took.</summary>
    public required float[] WaveSeconds { get; init; }
    public required int Hp { get; init; }
    public required int MaxHp { get; init; }
    public required int Weapon { get; init; }

    /// <summary>Ids and levels of the skills that the player chose in the run.</summary>
    public required int[] ActiveSkills { get; init; }
    public required int[] ActiveSkillLevels { get; init; }
    public required int[] PassiveSkills { get; init; }
    public required int[] PassiveSkillLevels { get; init; }
}
