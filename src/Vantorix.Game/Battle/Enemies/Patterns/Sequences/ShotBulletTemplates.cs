namespace Vantorix.Game;

/// <summary>The bullet templates of a shot, by the ship's evolve level.</summary>
public class ShotBulletTemplates
{
    public BaseShot? Shot;
    public List<string> TemplatesByEvolveLevel = ["", "", ""];
}
