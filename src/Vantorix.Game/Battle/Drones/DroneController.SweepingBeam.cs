/*
 * Runs drone 8's beam in a repeating routine and ends its stay with an explosion. CalculateAttack
 * reaches StartSweeping through PrepareWeapon, once Damage is known; the routine then switches the
 * beam on and off until StopSweeping. FlyToExplode stops the beam for good and leads to
 * ExplodeAndLeave, at once or after a short flight, which uses the explosion values that
 * StartSweeping stored.
 */
using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Drone 8 sweeps a slanted beam that does damage on contact. When its time is up, it flies to the upper part of the
/// field and explodes.
/// </summary>
public partial class DroneController
{
    const float FirstSweepDelay = 2;
    const float SweepSeconds = 1;
    const float SweepAngle = 5;
    const float LastFlightSeconds = 1;

    /// <summary>Above this height the drone explodes on the spot.</summary>
    const float ExplosionHeight = 1;

    public DroneSweepingBeam? SweepingBeam;
    public ShipBeam[] SweepingBeamLooks = [];
    public ParticleSystem? LastFlightTrail;

    public float ExplosionDamageToEnemies;
    public float ExplosionDamageToRocks;

    /// <summary>Percentage of its health that the explosion takes from a boss.</summary>
    public float ExplosionPercentOfBoss;
    public bool IsOnLastFlight;

    Routine? sweepRoutine;

    void StartSweeping()
    {
        ExplosionDamageToEnemies = 75 + 7.5f * PowerLevel;
        ExplosionDamageToRocks = 50 + 5 * PowerLevel;
        ExplosionPercentOfBoss = 2 + 0.2f * PowerLevel;
        SweepingBeam!.Damage = Damage;
        // A change of power runs this method again. The routine in progress is kept, so the rhythm
        // doesn't restart and no second loop runs beside it.
        sweepRoutine ??= StartRoutine(SweepRepeatedly());
    }

    IEnumerator SweepRepeatedly()
    {
        yield return Wait.Seconds(FirstSweepDelay);
        while (true)
        {
            // The pause shrinks from 1.5 seconds at power level 0 to 1 second at level 10, and is
            // worked out anew in each round.
            yield return Wait.Seconds(1.5f - PowerLevel / 20f);
            PlaySound(Sounds.ThunderDrone);
            ShowSweepingBeam();
            yield return Wait.Seconds(SweepSeconds);
            SweepingBeam!.GameObject.SetActive(false);
        }
    }

    void ShowSweepingBeam()
    {
        for (int i = 0; i < SweepingBeamLooks.Length; i++)
        {
            SweepingBeamLooks[i].Width = 0.2f + 0.06f * VolleyLevel;
            SweepingBeamLooks[i].GameObject.SetActive(i == 0 || IsFullyUpgraded);
        }
        bool isLeftOfShip = Transform.Position.X < PlayerShip.Instance.Transform.Position.X;
        // Chosen anew for each sweep, from the side of the ship on which the drone is just then.
        SweepingBeam!.Transform.LocalRotation = isLeftOfShip ? -SweepAngle : SweepAngle;
        SweepingBeam.GameObject.SetActive(true);
    }

    void StopSweeping()
    {
        StopRoutine(sweepRoutine);
        // Without this, StartSweeping would take the stopped routine for a running one and start
        // none.
        sweepRoutine = null;
        // HoldFire comes here with every kind of drone, so there may be no beam.
        SweepingBeam?.GameObject.SetActive(false);
    }

    void FlyToExplode()
    {
        if (IsOnLastFlight)
            return;
        // Makes further calls return at once, so that no second flight or explosion is started
        // from here.
        IsOnLastFlight = true;
        StopSweeping();
        if (Transform.Position.Y > ExplosionHeight)
        {
            ExplodeAndLeave();
            return;
        }
        LastFlightTrail?.Play();
        Look.Charge(LastFlightSeconds);
        Transform
            .TweenPosition(new Vector2(Transform.Position.X, GameRandom.Range(4f, 5f)), LastFlightSeconds)
            .Ease(Ease.InOutQuart)
            .OnComplete(ExplodeAndLeave);
    }

    public void ExplodeAndLeave()
    {
        PlayerBullet.SpawnImpact("FxEnemyBombDestroy", Transform.Position, oneShot: false, scale: 1.6f);
        PlaySound(Sounds.Bomb, 1);
        BattleCamera.LastInstance?.ShakeCamera(shouldProtectShip: true, seconds: 1, distance: 0.5f);
        // In these modes, the explosion is only shown and heard; it does no damage.
        bool isBossMode =
            Battle is { Mode.IsWorldBoss: true } or { Mode.IsClanBoss: true } or { Mode.IsBossRush: true };
        if (!isBossMode)
            DamageEverything();
        LastFlightTrail?.Stop();
        GameObject.SetActive(false);
    }

    void DamageEverything()
    {
        // Enemies that die are removed from the list during the loop.
        for (int i = Battlefield.Enemies.Count - 1; i >= 0; i--)
        {
            // One hit may remove several enemies: if five shrink to two at index 4, indexes 3 and
            // 2 are skipped.
            if (i < Battlefield.Enemies.Count)
                Battlefield
                    .Enemies[i]
                    .TakeAreaDamage(ExplosionDamageToEnemies, DamageType.None, ExplosionPercentOfBoss);
        }
        foreach (Rock rock in GameObject.FindAll<Rock>().ToArray())
            rock.TakeAreaDamage(ExplosionDamageToRocks, DamageType.None);
    }
}
