namespace Vantorix.Game;

/// <summary>Marks the fireball attached to ship 9's shield wave.</summary>
public class ShieldWaveFireball : Component { }
