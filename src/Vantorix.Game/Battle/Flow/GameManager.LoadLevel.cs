namespace Vantorix.Game;

public partial class GameManager
{
    /// <summary>Brings the mode's level into the scene. The level carries the wave sequencer.</summary>
    public void LoadLevel()
    {
        relifeInlevel = false;
        // The very first battle waits for its ship, which brings the level along.
        if (GetGameMode() == GamePlayMode.Campaign && !GameContext.Instance.isTutorial)
            BringLevel(levelScene);
    }

    public static void BringLevel(int level)
    {
        string name = "Level" + level;
        if (Templates.Exists(name))
        {
            Templates.Create(name);
            return;
        }
        GameObject made = new(name, active: false);
        LevelManager sequencer = made.Add<LevelManager>();
        sequencer.level = level;
        sequencer.waveLength = LevelLibrary.WaveCount(level);
        made.SetActive(true);
    }
}
