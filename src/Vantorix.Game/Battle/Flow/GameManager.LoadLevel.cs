namespace Vantorix.Game;

public partial class GameManager
{
    /// <summary>Brings the mode's level into the scene. The level carries the wave sequencer.</summary>
    public void LoadLevel()
    {
        relifeInlevel = false;
        if (GetGameMode() == GamePlayMode.Campaign)
            LoadCampainLevel();
    }

    void LoadCampainLevel()
    {
        string name = "Level" + levelScene;
        if (Templates.Exists(name))
        {
            Templates.Create(name);
            return;
        }
        GameObject made = new(name, active: false);
        LevelManager sequencer = made.Add<LevelManager>();
        sequencer.level = levelScene;
        sequencer.waveLength = LevelLibrary.WaveCount(levelScene);
        made.SetActive(true);
    }
}
