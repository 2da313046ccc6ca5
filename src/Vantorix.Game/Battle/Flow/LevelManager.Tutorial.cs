namespace Vantorix.Game;

public partial class LevelManager
{
    /// <summary>The tutorial's overview of the campaign's waves.</summary>
    [Unbuilt("the first-play tutorial")]
    public void ShowAllCampainWave() { }
}
