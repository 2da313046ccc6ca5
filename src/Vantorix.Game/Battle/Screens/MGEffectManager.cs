namespace Vantorix.Game;

/// <summary>Counts the impact effects alive, class by class.</summary>
[Unbuilt("caps on impact effects")]
public partial class MGEffectManager : Component
{
    /// <summary>Sets the counters back.</summary>
    public static void Init() { }

    public static void PlayShieldDisruptEffect(Vector2 position) => GameManager.PlayOneShotExplosion("FxShieldDisrupt", position, false, 1);

    public static bool isMaxImpactCount(ImpactType type) => false;
}
