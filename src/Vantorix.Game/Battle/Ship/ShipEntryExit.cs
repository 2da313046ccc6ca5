using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Flies the ship into the battle and out of it. <see cref="BattleManager.FlightPhase"/> is the current phase.
/// </summary>
public sealed class ShipEntryExit(PlayerController controller)
{
    /// <summary>How far below its place the ship starts.</summary>
    const float FlyInOffset = 5;

    /// <summary>How far the ship pulls back before it leaves.</summary>
    const float PullBackDistance = 1;

    /// <summary>The height at which the ship has left the screen.</summary>
    const float ExitHeight = 15;

    bool hasPulledBack;
    bool isLeaving;

    /// <summary>Whether the ship has flown in. The tutorial battle waits for it.</summary>
    public bool HasFlownIn { get; private set; }

    Transform Transform => controller.Transform;

    /// <summary>Moves the ship below its place, and sends it there after a second.</summary>
    internal void Start()
    {
        Vector2 place = Transform.LocalPosition;
        Transform.LocalPosition = place - new Vector2(0, FlyInOffset);
        controller.CallLater(() => FlyIn(place.Y), 1);
    }

    void FlyIn(float height) =>
        Transform
            .TweenLocalY(height, 0.5f)
            .OnComplete(() =>
            {
                BattleManager.Instance.FlightPhase = FlightPhase.InPlay;
                controller.CurrentSkin?.SetLasersActive(true);
                HasFlownIn = true;
            });

    /// <summary>Starts what belongs to the current phase.</summary>
    internal void Update()
    {
        BattleManager battle = BattleManager.Instance;
        if (battle.FlightPhase == FlightPhase.Outro && !hasPulledBack)
            PullBack();
        if (battle.FlightPhase == FlightPhase.Leaving && !isLeaving)
            LeaveField();
    }

    /// <summary>Moves the ship back a little, as a run-up for its departure.</summary>
    void PullBack()
    {
        hasPulledBack = true;
        Transform
            .TweenLocalY(Transform.LocalPosition.Y - PullBackDistance, 0.8f)
            .Ease(Ease.Linear)
            .OnComplete(static () => BattleManager.Instance.FlightPhase = FlightPhase.Leaving);
    }

    void LeaveField()
    {
        isLeaving = true;
        PlayDepartureBoost();
        Transform
            .TweenLocalY(ExitHeight, 1)
            .Ease(Ease.InCubic)
            .OnComplete(static () => BattleManager.Instance.FlightPhase = FlightPhase.Gone);
    }

    /// <summary>Plays the boost with which the ship leaves, and speeds up the stars.</summary>
    void PlayDepartureBoost()
    {
        const float StarSpeedFactor = 7;
        SoundManager.Instance.PlayEffect("ship-fly");
        BattleEffects.PlayImpact("Explosion", Transform.Position - new Vector2(0, 0.8f), ImpactType.DeadExplosion);
        BattleCamera.Instance?.ShakeContainer(seconds: 0.4f, distance: 0.15f, swingsPerSecond: 14);
        StarField.Instance?.SetSpeedFactor(StarSpeedFactor);
    }
}
