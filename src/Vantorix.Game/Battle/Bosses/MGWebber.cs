namespace Vantorix.Game;

/// <summary>A boss's web link: while it holds the ship, steering is slower.</summary>
[Unbuilt("boss webs")]
public class MGWebber : Component
{
    public float speedMult = 1;
}
