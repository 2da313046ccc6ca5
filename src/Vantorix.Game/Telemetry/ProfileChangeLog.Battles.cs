namespace Vantorix.Game;

// Changes caused by battles and game modes for one player.
public partial class ProfileChangeLog
{
    /// <summary>Logs the first win of a level on a difficulty.</summary>
    public void LogFirstLevelWin(int level, int difficulty, LoggedLevelKind kind, string? bindingToken) =>
        LogChange(StoredNames.Get(kind), ("c", level), ("ld", difficulty), ("bt", bindingToken));

    /// <param name="details">See <see cref="BattleMode.ReportedDetails"/>.</param>
    public void LogBattleStart(BattleModeId mode, string? date, IReadOnlyList<object> details, string? bindingToken) =>
        LogBattle("PlayingGameConfirmation", mode, date, details, bindingToken);

    /// <summary>Logs the end of a battle, except in the campaign and in Universe X, which report more.</summary>
    /// <param name="details">See <see cref="BattleMode.ReportedDetails"/>.</param>
    public void LogBattleEnd(BattleModeId mode, string? date, IReadOnlyList<object> details, string? bindingToken) =>
        LogBattle("EndingGameConfirmation", mode, date, details, bindingToken);

    void LogBattle(string kind, BattleModeId mode, string? date, IReadOnlyList<object> details, string? bindingToken) =>
        LogChange(kind, ("gm", StoredNames.Get(mode)), ("da", date), ("dt", details), ("bt", bindingToken));

    public void LogCampaignBattleEnd(
        bool isWon,
        int level,
        int campaignDifficulty,
        int bossDifficulty,
        string? bindingToken
    ) =>
        LogChange(
            "EndingGameConfirmation",
            ("gm", StoredNames.Get(BattleModeId.Campaign)),
            ("w", isWon),
            ("lv", level),
            ("dc", Difficulties.ToStored(campaignDifficulty)),
            ("db", bossDifficulty),
            ("bt", bindingToken)
        );

    /// <summary>Logs that a boss has dropped a crystal.</summary>
    /// <param name="boss">The difficulty and the campaign level of the boss, without a space between them.</param>
    public void LogBossCrystal(CrystalBossMode mode, string? boss, string? bindingToken) =>
        LogChange("PlayBoss", ("bo", mode), ("dc", boss), ("bt", bindingToken));

    public void LogLuckyBonus(int prize, string? bindingToken) =>
        LogChange("ClaimLuckyBonus", ("tl", prize), ("bt", bindingToken));

    public void LogBossReward(int boss, string? bindingToken)
    {
        // The log counts these bosses from 0.
        LogChange("KillBoss", ("id", boss - 1), ("bt", bindingToken));
    }

    public void LogDailyChallengeReward(ChallengePrize reward, int difficulty, int amount, string? bindingToken) =>
        LogChange(
            "ClaimDailyChallenge",
            ("ct", reward),
            ("dm", Difficulties.ToStored(difficulty)),
            ("rw", amount),
            ("bt", bindingToken)
        );

    /// <param name="missionKind">0 for the mission of a skin, 1 for that of a ship.</param>
    public void LogMissionReward(int missionKind, int level, string? bindingToken) =>
        LogChange("ClaimSpecialMode", ("ti", missionKind), ("lv", level), ("bt", bindingToken));

    public void LogDroneMissionReward(int level, int difficulty, string? bindingToken) =>
        LogChange("ClaimDroneSpecial", ("lv", level), ("dm", Difficulties.ToStored(difficulty)), ("bt", bindingToken));

    public void LogEndlessBattle(int wave, string? bindingToken) =>
        LogChange("PlayEndless", ("w", wave), ("bt", bindingToken));

    public void LogEndlessSpin(int slot, string? bindingToken) =>
        LogChange("SpinEndless", ("ri", slot), ("bt", bindingToken));

    public void LogTournamentBattle(string? bindingToken) => LogChange("PlayTournament", ("bt", bindingToken));

    public void LogTournamentReward(int place, string? bindingToken) =>
        LogChange("ClaimTournament", ("ti", place), ("bt", bindingToken));

    public void LogBossRushBattle(
        int league,
        BossRushOutcome outcome,
        int level,
        float lostHealthShare,
        float seconds,
        string? bindingToken
    ) =>
        LogChange(
            "PlayBossRush",
            ("lg", league),
            ("wt", outcome),
            ("lv", level),
            ("hp", lostHealthShare),
            ("du", seconds),
            ("bt", bindingToken)
        );

    public void LogBossRushSeasonEnd(int rank, int league, string? bindingToken) =>
        LogChange(
            "ResetSeasonBossRush",
            ("rs", ServerAnnouncements.BossRushSeason.Number),
            ("rk", rank),
            ("lg", league),
            ("bt", bindingToken)
        );

    /// <param name="goldenShipPart">The reward id of the part that was bought; 0 for any other item.</param>
    public void LogBossRushExchange(int item, int goldenShipPart, string? bindingToken) =>
        LogChange("ExchangeBossRush", ("id", item), ("v", goldenShipPart), ("bt", bindingToken));

    public void LogWorldBossReward(int boss, int award, string? bindingToken) =>
        LogChange("KillBossWorld", ("bo", boss), ("ai", award), ("bt", bindingToken));
}
