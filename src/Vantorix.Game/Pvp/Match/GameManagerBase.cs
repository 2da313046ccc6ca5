namespace Vantorix.Game;

/// <summary>Base class of <see cref="BattleManager"/>, without members of its own.</summary>
public abstract partial class GameManagerBase : Component;
