namespace Vantorix.Game;

/// <summary>Base class of <see cref="GameManager"/>, without members of its own.</summary>
public abstract partial class PvPGameComponent : Component;
