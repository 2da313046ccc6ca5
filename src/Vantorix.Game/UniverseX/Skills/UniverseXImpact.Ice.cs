namespace Vantorix.Game;

// Freezing. Normal enemies stop moving; bosses and other large enemies only fire slower bullets.
public sealed partial class UniverseXImpact
{
    MGEffectAttacher? slowEffect;

    bool IsBossLike => enemy!.boss || enemy.enemyOld;

    bool Freeze()
    {
        // An enemy that is still shielded during its entry must not be frozen. Wind can prolong the ice again and
        // again, so that it could never be hurt.
        if (
            enemy!.protectByShield
            || enemy.checkFrozen
            || enemy.isLucky
            || enemy.isTeleAttack
            || !enemy.isInsideScreen
            || !GameObject.Active
            || (!IsBossLike && enemyFly == null)
        )
            return false;
        if (enemy.slowedDuration > 0)
            enemy.RemoveSlowed();
        BattleEffects.Spawn("EffHitBull8Skin1", Transform.Position + new Vector2(0, 0.5f));
        if (IsBossLike)
        {
            SlowBullets(true);
            slowEffect = Attach("UniverseX/Effects/FreezeSlowEffect", -1);
        }
        else
        {
            Tweens.PauseAll(GameObject);
            enemy.ShowFrozen();
        }
        enemy.checkFrozen = true;
        enemy.RefreshGunPause();
        return true;
    }

    void SlowBullets(bool on) => Array.ForEach(enemy!.allShots, shot => shot.SetSlowedByIce(on));

    void Thaw()
    {
        slowEffect?.Detach();
        slowEffect = null;
        // Also if the enemy has died, because the pool may reuse it.
        if (IsBossLike)
            SlowBullets(false);
        if (!enemy!.checkFrozen)
            return;
        enemy.checkFrozen = false;
        enemy.RefreshGunPause();
        if (!GameObject.Active)
            return;
        GameManager.PlayOneShotExplosion("EffHitBull7", Transform.Position, false, 1);
        enemy.ActivateFire();
        if (IsBossLike)
            return;
        enemy.frozenObj?.SetActive(false);
        enemy.StartAnim();
        Tweens.PlayAll(GameObject);
    }
}
