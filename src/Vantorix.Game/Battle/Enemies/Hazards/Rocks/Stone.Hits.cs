/*
 * Turns contacts with weapons into lost health. OnGetHit sorts a new contact by tag; bombs and
 * shots go on to TakeHit, which applies the damage multipliers, lets the creature flinch and calls
 * CheckDie. Lasting contact with the beam comes through OnContactStay instead, where a lock spaces
 * out the damage. Iron stops only the shots tagged "bull"; the other sources work on iron rocks
 * too.
 */
using System.Collections;

namespace Vantorix.Game;

public partial class Stone
{
    /// <summary>Whether the creature is still hopping from a hit.</summary>
    public bool checkTake;
    /// <summary>
    /// While this is true, the beam does no damage. SetInfo clears it, so that a reused rock does
    /// not start with the lock on.
    /// </summary>
    public bool checkStayDmg;

    protected override void OnContactBegin(Contact contact) => OnGetHit(contact.Object);

    public void OnGetHit(GameObject other)
    {
        switch (other.Tag)
        {
            case "destroyall":
                Destroy();
                break;
            case "BombDrone9Explose":
                TakeHit(other.Get<BombDrone9Explose>()?.damage ?? 0, DamageType._NONE);
                break;
            case "BulletDrone10":
                TakeHit(other.Get<BulletDrone10>()?.damage ?? 0, DamageType._NONE);
                break;
            case "protect10":
                HandleGuardBall(other);
                break;
            // When the rock is iron or its health is gone, no case matches, so the shot is neither
            // used up nor noted as a hit.
            case "bull" when hp > 0 && !isIron && other.Get<BulletController>() is { } shot:
                HandleShot(shot);
                break;
        }
    }

    void TakeHit(float damage, DamageType kind)
    {
        TakeDamage(GameManager.ApplyDmgMults(damage, kind, null, this));
        ShowHit();
        CheckDie();
    }

    void HandleGuardBall(GameObject ball)
    {
        ball.SetActive(false);
        if (TheShip.Player?.ship10Controller is { } guard)
        {
            guard.countBall--;
            guard.CheckBallState();
        }
        SpawnFxExplosion();
        // Goes past CheckDie, so health and iron do not matter and nothing is paid out.
        Destroy();
    }

    void HandleShot(BulletController shot)
    {
        // A shot that flies on could touch the same rock again; the list lets it hurt each target
        // once.
        if (!shot.reHitSameTarget)
        {
            if (shot.hitTargets.Contains(GameObject))
                return;
            shot.hitTargets.Add(GameObject);
        }
        shot.OnHitAccepted(GameObject);
        TakeHit(shot.dmg, shot.damageType);
        switch (shot.typeBull)
        {
            case BulletController.BULLET_MAIN_13_LEFT or BulletController.BULLET_MAIN_13_RIGHT:
                TheShip.Controller?.Fire13_Sub(shot.typeBull == BulletController.BULLET_MAIN_13_LEFT, shot.Transform);
                shot.Destroy();
                break;
            case BulletController.BULLET_MAIN_11:
                // Comes after TakeHit, so this rock still takes the damage from before the
                // reduction.
                shot.ReduceDmgMain11();
                BattleEffects.Spawn("EffHitBull8Skin1", Transform.Position);
                break;
            case BulletController.NIGHT_MARE or BulletController.BULLET_MAIN_9 or BulletController.BULLET_BLADE_13:
                break;
            default:
                if (!shot.InvisibleBullet && !shot.isSkill10)
                    shot.Destroy();
                break;
        }
    }

    protected override void OnContactStay(Contact contact)
    {
        if (
            contact.Tag != "bullDrone8"
            || !GameManager.isPlaying
            || hp <= 0
            || contact.Object.Get<BulletDrone8>() is not { } beam
        )
            return;
        // Stands before the lock, so the creature shows the contact even while the beam does no
        // damage.
        if (pluvet)
        {
            BattleEffects.Impact("EffHitBull7", Transform.Position);
            ShowHit();
        }
        if (checkStayDmg)
            return;
        checkStayDmg = true;
        StartRoutine(WaitReStayDmg());
        // With levelBull at 4 the factor is 5; without a ship it is 1.
        float powerFactor = beam.multWithBullLvl ? (TheShip.Controller?.levelBull ?? 0) + 1 : 1;
        TakeDamage(GameManager.ApplyDmgMults(beam.damage, DamageType._NONE, null, this) * powerFactor);
        hp = Math.Max(0, hp);
        CheckDie();
    }

    IEnumerator WaitReStayDmg()
    {
        yield return Wait.Seconds(1);
        checkStayDmg = false;
    }

    /// <summary>Applies damage by beams and areas, which hurts iron rocks too.</summary>
    public void TakeDamageByLaser(float dmg, DamageType type)
    {
        if (GameObject.Active && hp > 0)
            TakeHit(dmg, type);
    }

    /// <summary>
    /// Does not check for death, so the caller must call CheckDie. The total takes the full damage:
    /// a hit of 20 on 5 health adds 20.
    /// </summary>
    public void TakeDamage(float damage)
    {
        hp -= damage;
        GameManager.totalDamageDealt += damage;
    }

    /// <summary>
    /// Skips the multipliers, the damage total and the flinch, and returns the health left, never
    /// below 0.
    /// </summary>
    public float TakePureDamage(int damage)
    {
        hp = Math.Max(0, hp - damage);
        CheckDie();
        return hp;
    }

    public void UpHp(int amount) => hp += amount;

    void ShowHit()
    {
        if (pluvet && !checkTake)
            Flinch();
    }

    public void Flinch()
    {
        checkTake = true;
        for (int i = 0; i < Math.Min(2, Transform.ChildCount); i++)
        {
            Transform part = Transform.Child(i);
            Tween hop = part.TweenLocalJump(part.LocalPosition, 0.1f, 1, 0.2f);
            // Only the first child's hop clears checkTake, so the object needs at least one child.
            if (i == 0)
                hop.OnComplete(EndTake);
        }
        if (TheShip.Index == ShipIndex.Ship9)
            BattleEffects.Impact("EffHitBull8", Transform.Position + new Vector2(0, 0.5f));
    }

    public void EndTake() => checkTake = false;
}
