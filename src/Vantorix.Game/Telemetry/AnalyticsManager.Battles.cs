namespace Vantorix.Game;

// Analytics events about battles and game modes. Their names stay as they are, even misspelt ones, because the server
// adds up the numbers by name.
public partial class AnalyticsManager
{
    public void ReportCampaignStart(int level, int startShip) =>
        RecordEvent("Campaign_Play", ("level", level), ("startShip", startShip));

    public void ReportCampaignDifficulty(int level, int difficulty) =>
        RecordEvent("PlayCampaignType", ("Level", level), ("Type", Difficulties.ToStored(difficulty)));

    public void ReportWinningShip(int level, int ship) =>
        RecordEvent("SpaceshipWinCampaign", ("Level", level), ("TypeShip", ship));

    public void ReportTutorialStart() => RecordEvent("tutorial_begin");

    public void ReportTutorialEnd() => RecordEvent("tutorial_complete");

    /// <summary>Counts the battle under a group of similar modes.</summary>
    public void ReportModeChoice(ReportedMode mode) => RecordEvent("PlayMode", ("Mode", mode));

    /// <summary>Counts the battle under its exact mode.</summary>
    /// <param name="mode">The name of a <see cref="BattleModeId"/>; in matches, followed by their kind.</param>
    public void ReportModeStart(string mode) => RecordEvent("mode_start", ("mode", mode));

    /// <inheritdoc cref="ReportModeStart"/>
    public void ReportModeEnd(string mode) => RecordEvent("mode_end", ("mode", mode));

    public void ReportEndlessResult(int waves) => RecordEvent("Endless", ("Wave", waves));

    /// <summary>Reports that the player has passed the last wave of a stage.</summary>
    public void ReportEndlessStageWin(int stage) => RecordEvent("StateVictory", ("State", stage));

    public void ReportBossStart(int difficulty, int level) =>
        RecordEvent("BossMode" + (ReportedBossDifficulty)difficulty, ("Level", level));

    public void ReportBossResult(int difficulty, int level, bool isWon) =>
        RecordEvent(isWon ? "Boss_W" : "Boss_L", ("Type", (ReportedBossDifficulty)difficulty), ("Level", level));

    /// <summary>Reports the result of a mission for a ship or a skin.</summary>
    public void ReportMissionResult(MissionKind kind, int level, bool isWon) =>
        RecordEvent(isWon ? "WinMission" : "LoseMission", ("type", kind == MissionKind.Skin ? 1 : 0), ("level", level));

    public void ReportDroneMissionResult(int level, int difficulty, bool isWon) =>
        RecordEvent(
            isWon ? "WinDroneMission" : "LoseDroneMission",
            ("level", level),
            ("difficult", Difficulties.ToStored(difficulty))
        );

    public void ReportPlanetWin(int level) => RecordEvent("WinHero", ("Level", level));

    public void ReportPlanetLoss(int level, int wave) => RecordEvent("LoseHero", ("Level", level), ("Wave", wave));

    public void ReportEventLevelStart(int level) => RecordEvent("PlayEvent", ("Level", level));

    public void ReportTournamentReward(int rank) => RecordEvent("Tournament_Claim", ("Top", rank));

    public void ReportTournamentLeague(int league) => RecordEvent("LeageTournament", ("Leage", league));

    public void ReportTournamentResult(int waves) => RecordEvent("EndPlayTournament", ("Wave", waves));

    public void ReportBossRushStart(int level) => RecordEvent("BossRush_Play", ("BossRushLv", level));

    public void ReportBossRushFirstWin(int level) => RecordEvent("BossRush_FirstWin", ("BossRushLv", level));

    public void ReportBossRushWin(int level) => RecordEvent("BossRush_Win", ("BossRushLv", level));

    public void ReportBossRushLoss(int level) => RecordEvent("BossRush_Lose", ("BossRushLv", level));

    public void ReportUniverseStart(int chapter) => RecordEvent("UniverseX_Play", ("XChapter", chapter));

    public void ReportUniverseWin(int chapter) => RecordEvent("UniverseX_Win", ("XChapter", chapter));

    public void ReportUniverseLoss(int chapter) => RecordEvent("UniverseX_Lose", ("XChapter", chapter));

    public void ReportUniverseLossWave(int chapter, int wave) =>
        RecordEvent("UniverseX_ChapterLose" + chapter, ("XWaveLose", wave));

    /// <param name="prize">The name of a <see cref="ChallengePrize"/>.</param>
    public void ReportDailyChallengeStart(string prize) => RecordEvent("PlayDailyChallenge", ("type", prize));

    /// <inheritdoc cref="ReportDailyChallengeStart"/>
    public void ReportDailyChallengeDrop(string prize) => RecordEvent("DropDailyChallengeReward", ("type", prize));

    public void ReportReviveOffer() => RecordEvent("ShowSaveMe");

    public void ReportReviveAccepted() => RecordEvent("ClickSaveMe");

    /// <param name="kind">"Booster" if only a booster can revive the ship, or else "Normal".</param>
    public void ReportReviveOfferAtBoss(int level, string kind) =>
        RecordEvent("ShowReviveByBoss", ("level", level), ("type", kind));

    /// <param name="offer">The name of the <see cref="ReviveOffer"/> that the player has accepted.</param>
    public void ReportReviveAtBoss(int level, string offer) =>
        RecordEvent("ClickReviveByBoss", ("level", level), ("typeClick", offer));

    public void ReportReviveOfferAtWave(int level) => RecordEvent("ShowReviveByWave", ("level", level));

    /// <inheritdoc cref="ReportReviveAtBoss"/>
    public void ReportReviveAtWave(int level, string offer) =>
        RecordEvent("ClickReviveByWave", ("level", level), ("typeClick", offer));

    /// <summary>Reports a ship or a booster that the player has bought for a single battle.</summary>
    public void ReportLoadoutItem(string item) => RecordEvent("CustomItem", ("Type", item), ("Mode", ""));

    /// <param name="seconds">How long the item was active in the battle.</param>
    public void ReportExpertItemUse(ExpertItemId item, float seconds) =>
        RecordEvent("ExpertItemUsage", ("itemId", item), ("duration", seconds));
}
