namespace Vantorix.Game;

/// <summary>
/// Marks the flames around ship 9's fireball. They are an object of their own, which follows the bullet and
/// disappears together with it.
/// </summary>
public class FireballFlames : Component { }
