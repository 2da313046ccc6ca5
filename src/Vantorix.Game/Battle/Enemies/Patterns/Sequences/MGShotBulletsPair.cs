namespace Vantorix.Game;

/// <summary>The bullets of a shot at each evolve level of the ship.</summary>
public class MGShotBulletsPair
{
    public SkarvelBaseShot? shot;
    public List<string> bulletTemplates = ["", "", ""];
}
