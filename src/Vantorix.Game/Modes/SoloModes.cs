/*
 * Defines a battle mode whose level data is found by path and whose waves the level manager
 * assigns.
 */
namespace Vantorix.Game;

[Unbuilt("hell levels")]
sealed class HellMode() : BattleMode(GamePlayMode.HellMode, "LevelHell", "LoadingHell")
{
    public override bool HasItems => true;
    public override int Revives => 2;
    /// <summary>
    /// The path ends with the current levelScene, so that must be set first.
    /// </summary>
    public override void Load(GameManager battle) => GameManager.Load("DataLevelHell/LevelHell" + GameManager.levelScene, ModePlay.HeroMode);
    public override void Show(LevelManager waves) => waves.Assign();
    public override bool Won(GameManager battle) => true;
    public override bool Lost(GameManager battle) => true;
}
