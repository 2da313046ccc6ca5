using System.Collections;

namespace Vantorix.Game;

/// <summary>A black hole that disappears after three seconds. Its pull comes from <see cref="ShipPuller"/>.</summary>
public class BlackHole : Component
{
    const float LifetimeSeconds = 3;

    public Transform? Visual;

    protected override void OnEnable()
    {
        if (Visual != null)
            Visual.LocalScale = new Vector2(Transform.Position.X > 0 ? -1 : 1, 1);
        StartRoutine(DespawnAfterLifetime());
    }

    IEnumerator DespawnAfterLifetime()
    {
        yield return Wait.Seconds(LifetimeSeconds);
        BattlePool.Despawn(Transform);
    }
}
