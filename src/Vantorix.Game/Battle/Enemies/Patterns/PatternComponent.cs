namespace Vantorix.Game;

/// <summary>Base class for the components of bullet patterns.</summary>
public abstract class PatternComponent : Component { }
