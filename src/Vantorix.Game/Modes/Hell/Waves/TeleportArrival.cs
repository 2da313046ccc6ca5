using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Teleports an enemy to its position. A marker warns the player, and the enemy starts to fight a moment after it
/// appears.
/// </summary>
public sealed class TeleportArrival : Component
{
    const float MinWarningSeconds = 1.5f;
    const float MaxWarningSeconds = 2;
    const float FlashSeconds = 0.2f;
    const float FightDelay = 0.5f;

    static readonly Vector2 HiddenPosition = new(0, 14);

    public Vector2 ArrivalPosition;

    /// <summary>The components that start once the enemy has arrived.</summary>
    IEnumerable<Component> Behaviours =>
        [.. GetAll<WanderingEnemy>(), .. GetAll<SpinningTurret>(), .. GetAll<TeleportingShooter>()];

    Collider Shape => Get<Collider>()!;

    public void Hide()
    {
        ArrivalPosition = Transform.LocalPosition;
        Transform.LocalPosition = HiddenPosition;
        Shape.Enabled = false;
        foreach (Component behaviour in Behaviours)
            behaviour.Enabled = false;
        GameObject.SetActive(false);
    }

    public void Arrive() => StartRoutine(ArriveAfterWarning(ArrivalPosition));

    IEnumerator ArriveAfterWarning(Vector2 place)
    {
        float warning = GameRandom.Range(MinWarningSeconds, MaxWarningSeconds);
        // The pool removes the marker, because a bomb may destroy the enemy before it appears.
        Pools.Despawn(Pools.Spawn("Traps/Mark", place), warning);
        yield return Wait.Seconds(warning);
        BattleEffects.Spawn("Teleport", place);
        yield return Wait.Seconds(FlashSeconds);
        Transform.Position = place;
        Shape.Enabled = true;
        if (Get<EnemyFlight>() is { } flight)
            flight.CanBeStunned = true;
        yield return Wait.Seconds(FightDelay);
        foreach (Component behaviour in Behaviours)
            behaviour.Enabled = true;
    }
}
