namespace Vantorix.Game;

/// <summary>Base of the parts of the bullet-pattern engine.</summary>
public abstract class SkarvelComponent : Component
{
}
