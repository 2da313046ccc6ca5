namespace Vantorix.Game;

// Analytics events about battles and game modes.
public partial class AnalyticsManager
{
    public void CampaignPlay(int level, int startShip) =>
        Send("Campaign_Play", ("level", level), ("startShip", startShip));

    public void PlayCampaignType(int level, int type) => Send("PlayCampaignType", ("Level", level), ("Type", type));

    public void UseSpaceshipWinCampaign(int level, int ship) =>
        Send("SpaceshipWinCampaign", ("Level", level), ("TypeShip", ship));

    public void WinLevel(int level) => Send("level_up", ("Level", level));

    public void DefeatLevel(int level) => Send("DefeatLevel", ("DefeatLevel", level));

    public void CampaignDifficultyControl(int level, int wave) =>
        Send("CampainDifficultControl", ("Level", level), ("Wave", wave));

    public void LogEvent_TutorialBegin() => Send("tutorial_begin");

    public void LogEvent_TutorialComplete() => Send("tutorial_complete");

    public void PlayMode(ModePlay mode) => Send("PlayMode", ("Mode", mode));

    public void ModeStart(string mode) => Send("mode_start", ("mode", mode));

    public void ModeEnd(string mode) => Send("mode_end", ("mode", mode));

    public void EndLess(int waves) => Send("Endless", ("Wave", waves));

    public void EndLessReWard(int wave) => Send("Endless_Reward", ("Wave", wave));

    public void StateVictoryEndless(int state) => Send("StateVictory", ("State", state));

    public void BossMode(TypeBossMode type, int level) => Send("BossMode" + type, ("Level", level));

    public void EndBossMode(TypeBossMode type, int level, bool isWon) =>
        Send(isWon ? "Boss_W" : "Boss_L", ("Type", type), ("Level", level));

    public void WinSpecial(int type, int level) => Send("WinMission", ("type", type), ("level", level));

    public void LoseSpecial(int type, int level) => Send("LoseMission", ("type", type), ("level", level));

    public void WinDroneMission(int level, int difficulty) =>
        Send("WinDroneMission", ("level", level), ("difficult", difficulty));

    public void LoseDroneMission(int level, int difficulty) =>
        Send("LoseDroneMission", ("level", level), ("difficult", difficulty));

    public void WinHero(int level) => Send("WinHero", ("Level", level));

    public void LoseHero(int level, int wave) => Send("LoseHero", ("Level", level), ("Wave", wave));

    public void PlayEvent(int level) => Send("PlayEvent", ("Level", level));

    public void TournamentClaim(int rank) => Send("Tournament_Claim", ("Top", rank));

    public void LeagueTournament(int league) => Send("LeageTournament", ("Leage", league));

    public void EndPlayTournament(int waves) => Send("EndPlayTournament", ("Wave", waves));

    public void TournamentChecking() => Send("TournamentChecking");

    public void BossRushPlay(int level) => Send("BossRush_Play", ("BossRushLv", level));

    public void BossRushFirstWin(int level) => Send("BossRush_FirstWin", ("BossRushLv", level));

    public void BossRushWin(int level) => Send("BossRush_Win", ("BossRushLv", level));

    public void BossRushLose(int level) => Send("BossRush_Lose", ("BossRushLv", level));

    public void BossRushClear(int level) => Send("BossRush_Clear", ("BossRushLv", level));

    public void UniverseXPlay(int chapter) => Send("UniverseX_Play", ("XChapter", chapter));

    public void UniverseXWin(int chapter) => Send("UniverseX_Win", ("XChapter", chapter));

    public void UniverseXLose(int chapter) => Send("UniverseX_Lose", ("XChapter", chapter));

    public void UniverseXLoseWave(int chapter, int wave) =>
        Send("UniverseX_ChapterLose" + chapter, ("XWaveLose", wave));

    public void PlayDailyChallenge(string type) => Send("PlayDailyChallenge", ("type", type));

    public void DropDailyChallengeReward(string type) => Send("DropDailyChallengeReward", ("type", type));

    public void ShowSaveMe() => Send("ShowSaveMe");

    public void ClickSaveMe() => Send("ClickSaveMe");

    public void Show_Revive_By_Boss(int level, string type) =>
        Send("ShowReviveByBoss", ("level", level), ("type", type));

    public void Click_Revive_Boss(int level, string kind) =>
        Send("ClickReviveByBoss", ("level", level), ("typeClick", kind));

    public void Show_Revive_By_Wave(int level) => Send("ShowReviveByWave", ("level", level));

    public void Click_Revive_Wave(int level, string kind) =>
        Send("ClickReviveByWave", ("level", level), ("typeClick", kind));

    public void CustomItem(string type, string mode) => Send("CustomItem", ("Type", type), ("Mode", mode));

    public void UseExpertItem(ExpertItemId item, float duration) =>
        Send("ExpertItemUsage", ("itemId", item), ("duration", duration));

    public void ForceNextWave(string playMode, int ship, int wave, bool evolved) =>
        Send("ForceNextWave", ("playMode", playMode), ("wave", wave), ("evolved", evolved), ("ship", ship));
}
