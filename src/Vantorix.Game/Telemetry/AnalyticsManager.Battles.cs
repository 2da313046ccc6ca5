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

    public void ReportLevelWin(int level) => RecordEvent("level_up", ("Level", level));

    public void ReportLevelLoss(int level) => RecordEvent("DefeatLevel", ("DefeatLevel", level));

    public void ReportCampaignDifficultyChange(int level, int wave) =>
        RecordEvent("CampainDifficultControl", ("Level", level), ("Wave", wave));

    public void ReportTutorialStart() => RecordEvent("tutorial_begin");

    public void ReportTutorialEnd() => RecordEvent("tutorial_complete");

    public void ReportModeChoice(ReportedMode mode) => RecordEvent("PlayMode", ("Mode", mode));

    public void ReportModeStart(string mode) => RecordEvent("mode_start", ("mode", mode));

    public void ReportModeEnd(string mode) => RecordEvent("mode_end", ("mode", mode));

    public void ReportEndlessResult(int waves) => RecordEvent("Endless", ("Wave", waves));

    public void ReportEndlessReward(int wave) => RecordEvent("Endless_Reward", ("Wave", wave));

    public void ReportEndlessVictoryStage(int stage) => RecordEvent("StateVictory", ("State", stage));

    public void ReportBossStart(int difficulty, int level) =>
        RecordEvent("BossMode" + (ReportedBossDifficulty)difficulty, ("Level", level));

    public void ReportBossResult(int difficulty, int level, bool isWon) =>
        RecordEvent(isWon ? "Boss_W" : "Boss_L", ("Type", (ReportedBossDifficulty)difficulty), ("Level", level));

    public void ReportMissionWin(int type, int level) => RecordEvent("WinMission", ("type", type), ("level", level));

    public void ReportMissionLoss(int type, int level) => RecordEvent("LoseMission", ("type", type), ("level", level));

    public void ReportDroneMissionWin(int level, int difficulty) =>
        RecordEvent("WinDroneMission", ("level", level), ("difficult", Difficulties.ToStored(difficulty)));

    public void ReportDroneMissionLoss(int level, int difficulty) =>
        RecordEvent("LoseDroneMission", ("level", level), ("difficult", Difficulties.ToStored(difficulty)));

    public void ReportPlanetWin(int level) => RecordEvent("WinHero", ("Level", level));

    public void ReportPlanetLoss(int level, int wave) => RecordEvent("LoseHero", ("Level", level), ("Wave", wave));

    public void ReportEventLevelStart(int level) => RecordEvent("PlayEvent", ("Level", level));

    public void ReportTournamentReward(int rank) => RecordEvent("Tournament_Claim", ("Top", rank));

    public void ReportTournamentLeague(int league) => RecordEvent("LeageTournament", ("Leage", league));

    public void ReportTournamentResult(int waves) => RecordEvent("EndPlayTournament", ("Wave", waves));

    public void ReportTournamentCheck() => RecordEvent("TournamentChecking");

    public void ReportBossRushStart(int level) => RecordEvent("BossRush_Play", ("BossRushLv", level));

    public void ReportBossRushFirstWin(int level) => RecordEvent("BossRush_FirstWin", ("BossRushLv", level));

    public void ReportBossRushWin(int level) => RecordEvent("BossRush_Win", ("BossRushLv", level));

    public void ReportBossRushLoss(int level) => RecordEvent("BossRush_Lose", ("BossRushLv", level));

    public void ReportBossRushCompletion(int level) => RecordEvent("BossRush_Clear", ("BossRushLv", level));

    public void ReportUniverseStart(int chapter) => RecordEvent("UniverseX_Play", ("XChapter", chapter));

    public void ReportUniverseWin(int chapter) => RecordEvent("UniverseX_Win", ("XChapter", chapter));

    public void ReportUniverseLoss(int chapter) => RecordEvent("UniverseX_Lose", ("XChapter", chapter));

    public void ReportUniverseLossWave(int chapter, int wave) =>
        RecordEvent("UniverseX_ChapterLose" + chapter, ("XWaveLose", wave));

    public void ReportDailyChallengeStart(string type) => RecordEvent("PlayDailyChallenge", ("type", type));

    public void ReportDailyChallengeDrop(string type) => RecordEvent("DropDailyChallengeReward", ("type", type));

    public void ReportReviveOffer() => RecordEvent("ShowSaveMe");

    public void ReportReviveAccepted() => RecordEvent("ClickSaveMe");

    public void ReportReviveOfferAtBoss(int level, string type) =>
        RecordEvent("ShowReviveByBoss", ("level", level), ("type", type));

    public void ReportReviveAnswerAtBoss(int level, string answer) =>
        RecordEvent("ClickReviveByBoss", ("level", level), ("typeClick", answer));

    public void ReportReviveOfferAtWave(int level) => RecordEvent("ShowReviveByWave", ("level", level));

    public void ReportReviveAnswerAtWave(int level, string answer) =>
        RecordEvent("ClickReviveByWave", ("level", level), ("typeClick", answer));

    public void ReportLoadoutItem(string type, string mode) =>
        RecordEvent("CustomItem", ("Type", type), ("Mode", mode));

    public void ReportExpertItemUse(ExpertItemId item, float duration) =>
        RecordEvent("ExpertItemUsage", ("itemId", item), ("duration", duration));

    public void ReportForcedWave(string playMode, int ship, int wave, bool evolved) =>
        RecordEvent("ForceNextWave", ("playMode", playMode), ("wave", wave), ("evolved", evolved), ("ship", ship));
}
