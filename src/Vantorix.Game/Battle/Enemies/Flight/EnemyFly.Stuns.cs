/*
 * Turns a bullet's hit into a flinch and, depending on the bullet, a stun or a freeze. OnGetHit
 * chooses by bullet type first and by the shot's frozenDur otherwise. Stuns and freezes can
 * overlap, so each has its own flag, and the end of one resumes the tweens only if the other is
 * not active. Track reads both flags too, which keeps a move started meanwhile paused.
 */
namespace Vantorix.Game;

// Stuns and freezes by the ship's bullets. Their timers run on Enemy, because this component's own are cancelled with
// its flight.
public partial class EnemyFly
{
    public bool checkStun;

    protected override void OnContactBegin(Contact contact) => OnGetHit(contact.Object);

    public void OnGetHit(GameObject other)
    {
        if (other.Tag != "bull" || other.Get<BulletController>() is not { } shot || !GameObject.Active)
            return;
        Flinch();
        switch (shot.typeBull)
        {
            // Until startCheckStun is set, this case does not match, and the shot goes on to the
            // frozenDur check below.
            case BulletController.BULLET_MAIN_7 when startCheckStun:
                float seconds = ItemManager.SkinOf(7) switch
                {
                    1 => 1,
                    2 => 1.5f,
                    _ => 0.5f,
                };
                Stun(seconds);
                return;
            case BulletController.BULLET_SUB_11 when startCheckStun:
                Stun(1);
                return;
            case BulletController.BULLET_MINISHIP6 or BulletController.BULLET_ROCKET_11:
                BeFrozen(enemy.boss ? 2 : 3);
                return;
        }
        bool isSpared = shot.noFreezeBottom && Transform.Position.Y <= GameManager.noFreezeBottomY;
        if (shot.frozenDur > 0 && !isSpared)
            BeFrozen(enemy.boss ? shot.frozenDur * 2 / 3 : shot.frozenDur);
    }

    public void Stun(float delay)
    {
        // A further stun neither extends nor restarts the running one.
        if (checkStun)
            return;
        checkStun = true;
        Tweens.PauseAll(GameObject);
        enemy.Invoke(CancelStun, delay);
    }

    public void CancelStun()
    {
        checkStun = false;
        // If a 1-second stun ends within a 3-second freeze, the enemy stays paused until the
        // freeze ends.
        if (!enemy.checkFrozen)
            Tweens.PlayAll(GameObject);
    }

    public void BeFrozen(float delay)
    {
        if (enemy.checkFrozen || enemy.isLucky || enemy.isTeleporting || !enemy.isInsideScreen || !GameObject.Active)
            return;
        if (enemy.slowedDuration > 0)
            enemy.RemoveSlowed();
        BattleEffects.Spawn("EffHitBull8Skin1", Transform.Position + new Vector2(0, 0.5f));
        Tweens.PauseAll(MovedObject);
        if (!enemy.boss)
            enemy.ShowFrozen();
        enemy.checkFrozen = true;
        enemy.RefreshGunPause();
        enemy.Invoke(CancelFrozen, delay);
    }

    /// <summary>
    /// A boss with a live bossMove has its tweens paused and resumed on that object.
    /// </summary>
    GameObject MovedObject => enemy.boss && enemy.bossMove.IsAlive() ? enemy.bossMove.GameObject : GameObject;

    public void CancelFrozen()
    {
        // Does nothing unless a freeze is active, so a repeated call does not replay the effect.
        if (!GameObject.Active || !enemy.checkFrozen)
            return;
        enemy.checkFrozen = false;
        enemy.RefreshGunPause();
        if (!checkStun)
            Tweens.PlayAll(MovedObject);
        GameManager.PlayOneShotExplosion("EffHitBull7", Transform.Position, false, 1);
        enemy.ActivateFire();
        // BeFrozen calls ShowFrozen only for other enemies, so a boss skips the steps below.
        if (enemy.boss)
            return;
        enemy.frozenObj?.SetActive(false);
        enemy.StartAnim();
    }
}
