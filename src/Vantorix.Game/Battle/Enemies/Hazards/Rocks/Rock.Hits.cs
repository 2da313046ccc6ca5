using System.Collections;

namespace Vantorix.Game;

// What hits the rock, and what that does to it. Shots do not hurt iron rocks, but everything else does. If the rock is
// in fact the creature (see IsCreature), it also hops when it is hit.
public partial class Rock
{
    /// <summary>Whether the creature is still hopping from a hit.</summary>
    public bool IsFlinching;

    /// <summary>Whether a drone's beam has hurt the rock in the last second.</summary>
    public bool IsImmuneToBeam;

    protected override void OnContactBegin(Contact contact) => OnHitBy(contact.Object);

    public void OnHitBy(GameObject other)
    {
        switch (other.Tag)
        {
            case ContactTags.ClearingBlast:
                Despawn();
                break;
            case ContactTags.DroneBombExplosion:
                TakeHit(other.Get<DroneBombExplosion>()?.Damage ?? 0, DamageType.None);
                break;
            case ContactTags.DivingDrone:
                TakeHit(other.Get<DivingDrone>()?.Damage ?? 0, DamageType.None);
                break;
            case ContactTags.GuardBall:
                HandleGuardBall(other);
                break;
            case ContactTags.PlayerShot when Health > 0 && !IsIron && other.Get<PlayerBullet>() is { } shot:
                HandleShot(shot);
                break;
        }
    }

    /// <summary>Takes the damage of a hit, which the player's bonuses increase.</summary>
    void TakeHit(float damage, DamageType damageType)
    {
        float lostHealth = HitDamage.ApplyBonuses(damage, damageType);
        Health -= lostHealth;
        Battlefield.TotalDamage += lostHealth;
        ShowHit();
        DieIfOutOfHealth();
    }

    /// <summary>Handles a guard ball of ship 10. It is used up and destroys the rock.</summary>
    void HandleGuardBall(GameObject ball)
    {
        ball.SetActive(false);
        if (TheShip.Player?.Ship10Guard is { } guard)
        {
            guard.BallsLeft--;
            guard.HideRingIfEmpty();
        }
        PlayExplosion();
        Despawn();
    }

    void HandleShot(PlayerBullet shot)
    {
        if (!shot.TryHit(GameObject))
            return;
        shot.OnHitAccepted(GameObject);
        TakeHit(shot.Damage, shot.DamageType);
        EndShot(shot);
    }

    /// <summary>Lets the shot fly on, split or end, depending on its type.</summary>
    void EndShot(PlayerBullet shot)
    {
        switch (shot.BulletType)
        {
            case PlayerBulletType.Ship13LeftHeavyShot or PlayerBulletType.Ship13RightHeavyShot:
                TheShip
                    .Controller?.Weapons.Get<Ship13Weapon>()
                    .FireFan(shot.BulletType == PlayerBulletType.Ship13LeftHeavyShot, shot.Transform);
                shot.SurviveHitOrEnd();
                break;
            case PlayerBulletType.Ship11PiercingShot:
                shot.WeakenShip11Bullet();
                BattleEffects.Spawn("PooledBlueHit", Transform.Position);
                break;
            case PlayerBulletType.Ship9Fireball or PlayerBulletType.Ship13ThrownBlade:
                break;
            default:
                if (!shot.IsInvisible && !shot.IsShip10GuardArrow)
                    shot.SurviveHitOrEnd();
                break;
        }
    }

    /// <summary>Takes damage from a drone's beam once a second for as long as it touches the rock.</summary>
    protected override void OnContactStay(Contact contact)
    {
        if (
            contact.Tag != ContactTags.DroneBeam
            || !BattleManager.IsPlaying
            || Health <= 0
            || contact.Object.Get<DroneSweepingBeam>() is not { } beam
        )
            return;
        if (IsCreature)
        {
            BattleEffects.PlayImpact("VioletHit", Transform.Position);
            ShowHit();
        }
        if (IsImmuneToBeam)
            return;
        IsImmuneToBeam = true;
        StartRoutine(EndBeamImmunityLater());
        TakeHit(beam.Damage, DamageType.None);
    }

    IEnumerator EndBeamImmunityLater()
    {
        yield return Wait.Seconds(1);
        IsImmuneToBeam = false;
    }

    /// <summary>Takes the damage of a beam or an explosion, just as that of a hit.</summary>
    public void TakeAreaDamage(float damage, DamageType damageType)
    {
        if (GameObject.IsActive && Health > 0)
            TakeHit(damage, damageType);
    }

    /// <summary>
    /// Takes exactly this damage, without any bonus, and without counting it as dealt by the player. Returns the
    /// remaining health.
    /// </summary>
    public float TakePureDamage(int damage)
    {
        Health = Math.Max(0, Health - damage);
        DieIfOutOfHealth();
        return Health;
    }

    void ShowHit()
    {
        if (IsCreature && !IsFlinching)
            Flinch();
    }

    /// <summary>Makes the first two parts of the creature hop.</summary>
    public void Flinch()
    {
        IsFlinching = true;
        for (int i = 0; i < Math.Min(2, Transform.ChildCount); i++)
        {
            Transform part = Transform.GetChild(i);
            Tween hop = part.TweenLocalJump(part.LocalPosition, height: 0.1f, jumps: 1, seconds: 0.2f);
            if (i == 0)
                hop.OnComplete(EndFlinch);
        }
        if (TheShip.Weapon?.FlinchEffect is { } effect)
            BattleEffects.PlayImpact(effect, Transform.Position + new Vector2(0, 0.5f));
    }

    public void EndFlinch() => IsFlinching = false;
}
