namespace Vantorix.Game;

/// <summary>What a special enemy can do beside flying and firing.</summary>
[Unbuilt("special enemies")]
public partial class EnemySpecial : Component
{
}
