/*
 * Accepts reports about campaign levels, special modes, tournaments and revives, and does nothing
 * with them: the bodies are empty, so a call returns without storing or sending anything. The
 * methods share no state and need no order of calls. Callers still evaluate the arguments and need
 * an instance, so an expensive or failing argument has its effect even here.
 */
namespace Vantorix.Game;

// What features report about battles and modes.
public partial class AnalysticManager
{
    public void CampaignPlay(int level, int startShip) { }
    public void PlayCampaignType(int level, int type) { }
    /// <summary>
    /// Difficulty comes before level here, while FirstTimeLevelWin and WinDroneMission take the
    /// level first. These are plain ints, so swapped arguments compile.
    /// </summary>
    public void WinCamPaign(int difficulty, int level) { }
    public void CampaignWin(int level) { }
    /// <summary>
    /// Difficulty is a LevelCaimpaign here but an int in WinCamPaign, so the two calls do not take
    /// the same argument types.
    /// </summary>
    public void LoseCamPaign(LevelCaimpaign difficulty, int level, int wave) { }
    public void CampaignLose(int level, int waves) { }
    public void FirstTimeLevelWin(int level, int difficulty, int tries, int lastShip) { }
    public void UseSpaceshipWinCampaign(int level, int ship) { }
    public void UseSpaceshipLoseCampaign(int level, int ship) { }
    public void LogEvent_LevelUp(int level) { }
    public void EndGameEvent(bool won, int level) { }
    public void WinLevel(int level) { }
    public void DefeatLevel(int level) { }
    public void CampainDifficultControl(int level, int wave) { }
    public void LogEvent_TutorialBegin() { }
    public void LogEvent_TutorialComplete() { }
    public void PlayMode(ModePlay mode) { }
    /// <summary>
    /// The mode is free text here and in ModeEnd, whereas PlayMode takes a ModePlay, so the
    /// compiler cannot catch a misspelt mode.
    /// </summary>
    public void ModeStart(string mode) { }
    public void ModeEnd(string mode) { }
    public void EndLess(int waves) { }
    public void EndLessReWard(int wave) { }
    public void StateVictoryEndless(int state) { }
    public void BossMode(TypeBossMode type, int level) { }
    /// <summary>
    /// The type is a plain int, unlike the TypeBossMode of BossMode, and stands before the level in
    /// both WinSpecial and LoseSpecial.
    /// </summary>
    public void WinSpecial(int type, int level) { }
    public void LoseSpecial(int type, int level) { }
    public void WinDroneMission(int level, int difficulty) { }
    public void LoseDroneMission(int level, int difficulty) { }
    public void WinHero(int level) { }
    public void LoseHero(int level, int wave) { }
    public void PlayEvent(int level) { }
    public void TournamentClaim(int rank) { }
    public void LeageTournament(int league) { }
    public void EndPlayTournament(int waves) { }
    public void TournamentChecking() { }
    public void BossRushPlay(int level) { }
    public void BossRushFirstWin(int level) { }
    public void BossRushWin(int level) { }
    public void BossRushLose(int level) { }
    public void BossRushClear(int level) { }
    public void UniverseXPlay(int chapter) { }
    public void UniverseXWin(int chapter) { }
    public void UniverseXLose(int chapter) { }
    /// <summary>
    /// Takes the wave as well as the chapter; UniverseXLose has the chapter alone.
    /// </summary>
    public void UniverseXLoseWave(int chapter, int wave) { }
    public void PlayDailyChallenge(string type) { }
    public void DropDailyChallengeReward(string type) { }
    public void ShowSaveMe() { }
    public void ClickSaveMe() { }
    public void Show_Revive_By_Boss(int level, string type) { }
    public void Click_Revive_Boss(int level, string kind) { }
    public void Show_Revive_By_Wave(int level) { }
    public void Click_Revive_Wave(int level, string kind) { }
    public void CustomItem(string type, string mode) { }
    public void UseExpertItem(ExpertItemId item, float duration) { }
    /// <summary>
    /// Ship and wave are neighbouring ints, so only their position tells them apart.
    /// </summary>
    public void ForceNextWave(string playMode, int ship, int wave, bool evolved) { }
}
