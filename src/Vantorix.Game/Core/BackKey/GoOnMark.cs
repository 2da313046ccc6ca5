namespace Vantorix.Game;

/// <summary>Marks the button that leads on where no golden or green one does, or where its number is no price.</summary>
public sealed class GoOnMark : Component;
