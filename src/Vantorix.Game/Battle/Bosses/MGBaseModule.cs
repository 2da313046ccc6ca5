namespace Vantorix.Game;

/// <summary>A part of a boss, with its own share of the boss's health.</summary>
[Unbuilt("bosses")]
public partial class MGBaseModule : Enemy
{
}
