namespace Vantorix.Game;

/// <summary>Marks the button that leads on from a screen without a golden or green one.</summary>
public sealed class GoOnMark : Component;
