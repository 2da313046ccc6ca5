using System.Collections;

namespace Vantorix.Game;

/// <summary>Applies what hits an enemy: the ship's bullets, drones and guard balls.</summary>
public sealed partial class EnemyHits(Enemy enemy)
{
    const float BeamInterval = 0.5f;

    /// <summary>
    /// Whether the enemy is still hopping from the last hit. If it is one that never hops, this stays true from the
    /// first hit on.
    /// </summary>
    public bool IsFlinching;

    /// <summary>Whether a drone's beam has hurt the enemy in the last <see cref="BeamInterval"/>.</summary>
    bool isImmuneToBeam;

    /// <summary>Resets what the last life has left.</summary>
    internal void Reset()
    {
        IsFlinching = false;
        isImmuneToBeam = false;
    }

    /// <summary>Handles an object that has begun to touch the enemy.</summary>
    internal void OnTouch(GameObject other)
    {
        switch (other.Tag)
        {
            case ContactTags.DroneBombExplosion:
                TakeHit(other.Get<DroneBombExplosion>()?.Damage ?? 0);
                break;
            case ContactTags.DivingDrone:
                BattleEffects.PlayImpact("BossHit", enemy.Transform.Position);
                TakeHit(other.Get<DivingDrone>()?.Damage ?? 0);
                break;
            case ContactTags.PlayerShot:
                HandleShot(other.Get<PlayerBullet>());
                break;
            case ContactTags.GuardBall when !enemy.IsPassableByShots:
                HandleGuardBall(other);
                break;
            case ContactTags.ClearingBlast when enemy.Get<BossMove>() == null:
                enemy.PlaySmallExplosion();
                enemy.Despawn();
                break;
            case ContactTags.WeakeningBlast when enemy.Get<BossMove>() == null:
                HandleWeakeningBlast();
                break;
        }
    }

    /// <summary>Takes damage from a drone's beam twice a second for as long as it touches the enemy.</summary>
    internal void OnTouchStay(GameObject other)
    {
        if (other.Tag != ContactTags.DroneBeam || !BattleManager.IsPlaying || enemy.Health <= 0)
            return;
        ShowHit();
        if (isImmuneToBeam || other.Get<DroneSweepingBeam>() is not { } beam)
            return;
        BattleEffects.PlayImpact("VioletHit", enemy.Transform.Position);
        isImmuneToBeam = true;
        enemy.StartRoutine(EndBeamImmunityLater());
        TakeHit(beam.Damage);
    }

    IEnumerator EndBeamImmunityLater()
    {
        yield return Wait.Seconds(BeamInterval);
        isImmuneToBeam = false;
    }

    /// <summary>Applies the damage of a hit by something other than a bullet.</summary>
    void TakeHit(float damage)
    {
        enemy.ChangeHealth(-damage, DamageType.None);
        enemy.DieIfOutOfHealth();
    }

    void HandleShot(PlayerBullet? shot)
    {
        bool isDead = enemy.Health <= 0 && enemy.CanDie;
        if (shot == null || !BattleManager.IsPlaying || enemy.IsPassableByShots || isDead)
            return;
        bool isBlocked = enemy.Shield.IsUp && !RollChance(shot.ShieldPiercingChance);
        if (isBlocked)
            shot.HandleBlockedHit();
        else
            TakeShot(shot);
    }

    static bool RollChance(float chance) => chance > 0 && GameRandom.Fraction <= chance;

    /// <summary>
    /// Handles a guard ball of ship 10. It is used up, and destroys an ordinary enemy or damages a boss.
    /// </summary>
    void HandleGuardBall(GameObject ballObject)
    {
        BattleEffects.PlayBurst(enemy.Transform.Position, enemy.Look);
        Ship10GuardBall? ball = ballObject.Get<Ship10GuardBall>();
        ballObject.SetActive(false);
        if (TheShip.Player?.Ship10Guard is { } guard)
        {
            guard.BallsLeft--;
            guard.HideRingIfEmpty();
        }
        if (ball is { CanThrowPulses: true })
            TheShip.Controller?.Weapons.Get<Ship10Weapon>().FireGuardChain(enemy.Transform.Position, 10);
        if (!enemy.IsBossOrPart && enemy.Get<BossMove>() == null)
        {
            enemy.Despawn();
            return;
        }
        enemy.ChangeHealth(-DamageBonuses.Apply(ball?.Damage ?? 0), DamageType.None);
        ShowHit();
        enemy.DieIfOutOfHealth();
    }

    /// <summary>Destroys a weak enemy, and takes a tenth of the health of any other.</summary>
    void HandleWeakeningBlast()
    {
        const float MaxHealthOfWeakEnemies = 10;
        if (BattleMode.Current.BossRules.IsDamageScored)
            return;
        if (TheShip.Player is { BorrowedDrone.MissionDrone: not null })
            enemy.ChangeHealth(-0.6f * enemy.Health, DamageType.None);
        else if (enemy.Health <= MaxHealthOfWeakEnemies)
            enemy.SetHealth(0);
        else
            enemy.ChangeHealth(-0.1f * enemy.Health, DamageType.None);
        enemy.DieIfOutOfHealth();
    }

    /// <summary>Shows that the enemy was hit: it flashes, and hops unless it is still doing so.</summary>
    internal void ShowHit()
    {
        enemy.Look?.Flash();
        if (!IsFlinching)
            Flinch();
    }

    /// <summary>Lets the enemy hop, and plays the effect that the ship's weapon has for this.</summary>
    public void Flinch()
    {
        IsFlinching = true;
        if (enemy.Transform.ChildCount == 0 || !enemy.GameObject.IsActive)
            return;
        if (enemy.ShouldHopOnHit && !enemy.IsBossOrPart)
        {
            Transform body = enemy.Transform.GetChild(0);
            body.TweenLocalJump(body.LocalPosition, height: body.LocalPosition.Y + 0.1f, jumps: 1, seconds: 0.2f)
                .OnComplete(EndFlinch);
        }
        if (TheShip.Weapon?.FlinchEffect is { } effect)
            BattleEffects.PlayImpact(effect, enemy.Transform.Position);
    }

    void EndFlinch() => IsFlinching = false;
}
