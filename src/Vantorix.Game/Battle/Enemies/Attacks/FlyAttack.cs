using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The enemy leaves its slot, flies once through the field, and fires on the way. <see cref="FlyAttackPlanner"/>
/// decides which enemies do this.
/// </summary>
public sealed class FlyAttack(FormationAttacks attacks) : FormationAttack(attacks)
{
    /// <summary>
    /// How high above the ship the enemy must be to fire. Players cannot react to aimed shots from near, beside or
    /// behind them.
    /// </summary>
    const float MinFireHeight = 4;

    /// <summary>Seconds that the enemy waits in its formation before each flight.</summary>
    public float SecondsBeforeFlight;
    public Vector2[] Path = new Vector2[5];

    PatternGun Gun => Attacks.FlyingGun;

    /// <summary>Whether fly attacks are disabled, as in a player's first matches.</summary>
    static bool IsDisabled =>
        BeginnerMoveLimits.Current is { } limits && !limits.CanEnemiesStartFlyAttacks(LevelManager.CurrentWaveNumber);

    /// <summary>Sets how fast the gun's bullets fly, and how often it fires.</summary>
    internal void SetUpGun(float bulletSpeed, float secondsBetweenBullets)
    {
        ShotEntry entry = Gun.Shots[0];
        entry.Shot!.BulletSpeed = bulletSpeed;
        entry.DelayAfterShot = secondsBetweenBullets;
    }

    public override void Begin()
    {
        if (!IsDisabled && FlyAttackPlanner.Instance != null)
            base.Begin();
    }

    protected override IEnumerator Repeat()
    {
        FlyAttackPlanner planner = FlyAttackPlanner.Instance!;
        while (true)
        {
            Attacks.IsBackInFormation = false;
            yield return Wait.Seconds(SecondsBeforeFlight);
            Gun.GameObject.SetActive(true);
            Gun.StartShooting();
            Attacks
                .TrackMove(Transform.TweenPath(Path, planner.FlightSeconds).Ease(Ease.Linear))
                .OnComplete(ReturnToSlot);
            yield return Wait.Seconds(planner.FlightSeconds + planner.SecondsBetweenFlights);
            while (!Attacks.IsBackInFormation)
                yield return null;
        }
    }

    void ReturnToSlot() =>
        Attacks
            .TrackMove(Transform.TweenPosition(Attacks.SlotPosition, 1.5f).Ease(Ease.Linear))
            .OnComplete(() =>
            {
                Attacks.IsBackInFormation = true;
                Gun.GameObject.SetActive(false);
            });

    /// <summary>
    /// Pauses the gun while the enemy must not fire. Without a planned attack, the gun is never switched on.
    /// </summary>
    internal void RefreshGunPause()
    {
        if (IsPlanned)
            Gun.IsPaused = Enemy.Guns.IsFireHeld || !Enemy.Fire.IsAboveShip(MinFireHeight);
    }
}
