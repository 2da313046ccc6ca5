namespace Vantorix.Game;

/// <summary>Marks the fireball that ship 9's shield wave carries.</summary>
public class FireBallParticle : Component
{
}
