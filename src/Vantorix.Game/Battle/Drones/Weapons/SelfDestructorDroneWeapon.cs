using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Drone 8 sweeps a slanted beam that does damage on contact. When its time is up, it flies to the upper part of the
/// field and explodes.
/// </summary>
public sealed class SelfDestructorDroneWeapon(DroneController drone) : DroneWeapon(drone, Attack)
{
    const float FirstSweepDelay = 2;
    const float SweepSeconds = 1;
    const float SweepAngle = 5;
    const float LastFlightSeconds = 1;

    /// <summary>Above this height the drone explodes on the spot.</summary>
    const float ExplosionHeight = 1;

    static readonly DroneAttack Attack = new(
        VolleyDelay: 0,
        DelayReduction: 0,
        Damage: [6.7f, 7.8f, 8.9f, 10, 11.1f, 12.1f, 13.2f, 14.3f, 15.4f, 16.5f, 17.6f]
    );

    public DroneSweepingBeam? Beam;
    public ShipBeam[] BeamLooks = [];
    public ParticleSystem? LastFlightTrail;
    public bool IsOnLastFlight;

    // What the last explosion takes from each enemy, rock and boss.
    float explosionDamageToEnemies;
    float explosionDamageToRocks;
    float explosionBossHealthPercent;

    Routine? sweepRoutine;

    public override void Restart()
    {
        base.Restart();
        IsOnLastFlight = false;
    }

    protected override void UpdateOtherAttacks()
    {
        // Each power level adds a tenth of the damage at level 0.
        explosionDamageToEnemies = 75 + 7.5f * PowerLevel;
        explosionDamageToRocks = 50 + 5 * PowerLevel;
        explosionBossHealthPercent = 2 + 0.2f * PowerLevel;
        Beam!.Damage = Damage;
        sweepRoutine ??= Drone.StartRoutine(SweepRepeatedly());
    }

    IEnumerator SweepRepeatedly()
    {
        yield return Wait.Seconds(FirstSweepDelay);
        while (true)
        {
            yield return Wait.Seconds(1.5f - PowerLevel / 20f);
            PlaySound(Sounds.ThunderDroneShot);
            ShowBeam();
            yield return Wait.Seconds(SweepSeconds);
            Beam!.GameObject.SetActive(false);
        }
    }

    void ShowBeam()
    {
        for (int i = 0; i < BeamLooks.Length; i++)
        {
            BeamLooks[i].Width = 0.2f + 0.06f * VolleyLevel;
            BeamLooks[i].GameObject.SetActive(i == 0 || IsFullyUpgraded);
        }
        bool isLeftOfShip = Transform.Position.X < PlayerShip.Instance.Transform.Position.X;
        Beam!.Transform.LocalRotation = isLeftOfShip ? -SweepAngle : SweepAngle;
        Beam.GameObject.SetActive(true);
    }

    /// <summary>Does nothing, because the beam sweeps all the time.</summary>
    protected override void Fire() { }

    public override void HoldFire()
    {
        sweepRoutine?.Stop();
        sweepRoutine = null;
        Beam?.GameObject.SetActive(false);
    }

    public override bool TryStartLastAttack()
    {
        if (BattleManager.IsDecided)
            return false;
        FlyToExplode();
        return true;
    }

    void FlyToExplode()
    {
        if (IsOnLastFlight)
            return;
        IsOnLastFlight = true;
        HoldFire();
        if (Transform.Position.Y > ExplosionHeight)
        {
            ExplodeAndLeave();
            return;
        }
        LastFlightTrail?.Play();
        Drone.Look.Charge(LastFlightSeconds);
        Transform
            .TweenPosition(new Vector2(Transform.Position.X, GameRandom.Range(4f, 5f)), LastFlightSeconds)
            .Ease(Ease.InOutQuart)
            .OnComplete(ExplodeAndLeave);
    }

    public void ExplodeAndLeave()
    {
        ImpactEffects.Spawn("EnemyBombExplosion", Transform.Position, oneShot: false, scale: 1.6f);
        PlaySound(Sounds.Bomb, 1);
        BattleCamera.LastInstance?.ShakeCamera();
        if (!BattleMode.Current.BossRules.IsDamageScored)
            DamageEverything();
        LastFlightTrail?.Stop();
        Drone.GameObject.SetActive(false);
    }

    void DamageEverything()
    {
        List<Enemy> enemies = Battlefield.Enemies;
        for (int i = enemies.Count - 1; i >= 0; i--)
        {
            // An enemy that dies leaves the list, and may take others with it.
            if (i < enemies.Count)
                enemies[i].TakeAreaDamage(explosionDamageToEnemies, DamageType.None, explosionBossHealthPercent);
        }
        foreach (Rock rock in GameObject.FindAll<Rock>().ToArray())
            rock.TakeAreaDamage(explosionDamageToRocks, DamageType.None);
    }
}
