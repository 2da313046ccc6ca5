using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Flies the ship into the battle and out of it. <see cref="BattleManager.FlightPhase"/> is the current phase.
/// </summary>
public partial class PlayerController
{
    /// <summary>How far below its place the ship starts.</summary>
    const float FlyInOffset = 5;

    /// <summary>How far the ship pulls back before it leaves.</summary>
    const float PullBackDistance = 1;

    /// <summary>The height at which the ship has left the screen.</summary>
    const float ExitHeight = 15;

    public Vector2 FlyInTarget;
    public float FlyInSeconds = 0.5f;

    /// <summary>Set when the ship has flown in. The tutorial battle waits for it.</summary>
    public bool HasFlownIn;
    public bool IsPlayingOutro;

    bool isLeaving;

    void PrepareFlyIn()
    {
        FlyInTarget = Transform.LocalPosition;
        Transform.LocalPosition = FlyInTarget - new Vector2(0, FlyInOffset);
        CallLater(nameof(FlyIn), 1);
    }

    public void FlyIn() =>
        Transform
            .TweenLocalY(FlyInTarget.Y, FlyInSeconds)
            .OnComplete(() =>
            {
                BattleManager.Instance.FlightPhase = FlightPhase.InPlay;
                CurrentSkin?.SetLasersActive(true);
                HasFlownIn = true;
            });

    void HandlePhaseChange()
    {
        BattleManager battle = BattleManager.Instance;
        if (battle.FlightPhase == FlightPhase.NotStarted)
            battle.FlightPhase = FlightPhase.InPlay;
        if (battle.FlightPhase == FlightPhase.Outro && !IsPlayingOutro)
            StartOutro();
        if (battle.FlightPhase == FlightPhase.Leaving && !isLeaving)
            LeaveField();
    }

    void StartOutro()
    {
        IsPlayingOutro = true;
        if (CurrentSkin.Exists() && CurrentSkin.PlayOutro())
            StartRoutine(PullBackAfterDelay(CurrentSkin.OutroDelay));
        else
            PullBackAndLeave();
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

    public IEnumerator PullBackAfterDelay(float delay)
    {
        IsPlayingOutro = true;
        yield return Wait.Seconds(delay);
        PullBackAndLeave();
    }

    void PullBackAndLeave() =>
        Transform
            .TweenLocalY(Transform.LocalPosition.Y - PullBackDistance, 0.8f)
            .Ease(Ease.Linear)
            .OnComplete(static () => BattleManager.Instance.FlightPhase = FlightPhase.Leaving);
}
