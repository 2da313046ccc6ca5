namespace Vantorix.Game;

/// <summary>The bullet templates of a shot, by the ship's evolve level.</summary>
public class MGShotBulletsPair
{
    public SkarvelBaseShot? shot;
    public List<string> bulletTemplates = ["", "", ""];
}
