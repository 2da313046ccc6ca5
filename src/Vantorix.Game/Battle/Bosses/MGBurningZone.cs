namespace Vantorix.Game;

/// <summary>Burns every enemy and rock within its radius for some seconds.</summary>
[Unbuilt("burning zones")]
public class MGBurningZone : Component
{
    public float dmgPerSec = 10;
    public float radius = 2;
    public float lifeTime = 3;
    public float fadeOutDur = 1;
}
