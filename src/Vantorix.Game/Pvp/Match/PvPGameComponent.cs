namespace Vantorix.Game;

/// <summary>Hears of what happens in a match while it is enabled.</summary>
public abstract partial class PvPGameComponent : Component;
