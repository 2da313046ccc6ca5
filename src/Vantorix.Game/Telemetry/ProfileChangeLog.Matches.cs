namespace Vantorix.Game;

// Changes caused by matches and survival races.
public partial class ProfileChangeLog
{
    public void LogMatch(string? matchId, MatchKind matchKind, bool isWon, string? bindingToken) =>
        LogChange("PlayPvp", ("mi", matchId), ("pt", matchKind), ("w", isWon ? 1 : 0), ("bt", bindingToken));

    public void LogMatchStake(MatchKind matchKind, StakeCurrency currency, string? bindingToken) =>
        LogChange("BetPvp", ("pt", matchKind), ("ti", currency), ("bt", bindingToken));

    public void LogMatchReward(int rewardKind, int index, string? bindingToken) =>
        LogChange("ClaimPvp", ("ti", rewardKind), ("id", index), ("bt", bindingToken));

    /// <param name="level">The level of match points that was reached. The log counts it from 0.</param>
    public void LogMatchSeasonReward(int level, string? bindingToken) =>
        LogChange("ClaimPvpSeason", ("rk", level - 1), ("bt", bindingToken));

    public void LogArenaReward(int totalWins, string? bindingToken) =>
        LogChange("ClaimPvpArena", ("tw", totalWins), ("bt", bindingToken));

    public void LogWinStreakReward(int stage, string? bindingToken) =>
        LogChange("ClaimWinStreak", ("lv", stage), ("bt", bindingToken));

    public void LogDailyMatchReward(int index, string? bindingToken) =>
        LogChange("ClaimTodayPvp", ("id", index), ("bt", bindingToken));

    /// <param name="result">1 if the player has won the race, 0 otherwise.</param>
    public void LogSurvivalBonus(SurvivalRaceKind race, int result, string? bindingToken) =>
        LogChange("ClaimBonusPVPSurvival", ("pi", race), ("rt", result), ("bt", bindingToken));

    /// <param name="awardIndex">Which of the awards for a good place in this kind of race was claimed.</param>
    public void LogSurvivalPlaceReward(SurvivalRaceKind race, int awardIndex, string? bindingToken) =>
        LogChange("ClaimTopPVPSurvival", ("pi", race), ("ti", awardIndex), ("bt", bindingToken));

    public void LogSurvivalTenDayReward(string? bindingToken) => LogChange("SurvivalTop10Days", ("bt", bindingToken));
}
