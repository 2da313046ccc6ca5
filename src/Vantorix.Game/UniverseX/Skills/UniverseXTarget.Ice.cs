namespace Vantorix.Game;

// Freezing. Normal enemies stop moving; bosses and other large enemies only fire slower bullets.
public sealed partial class UniverseXTarget
{
    FollowingEffect? slowEffect;

    bool IsBossLike => enemy!.IsBossOrPart || enemy.IsMiniBoss;

    bool Freeze()
    {
        // An enemy that is still shielded during its entry must not be frozen. Wind can prolong the ice again and
        // again, so that it could never be hurt.
        if (
            enemy!.IsProtectedByShield
            || enemy.IsFrozen
            || enemy.IsPrizeCarrier
            || enemy.HasTeleportAttack
            || !enemy.IsInsideScreen
            || !GameObject.Active
            || (!IsBossLike && enemyFly == null)
        )
            return false;
        if (enemy.SlowSecondsLeft > 0)
            enemy.RemoveSlow();
        BattleEffects.Spawn("EffHitBull8Skin1", Transform.Position + new Vector2(0, 0.5f));
        if (IsBossLike)
        {
            SlowBullets(true);
            slowEffect = AttachVisual("UniverseX/Effects/FreezeSlowEffect", -1);
        }
        else
        {
            Tweens.PauseAll(GameObject);
            enemy.ShowIce();
        }
        enemy.IsFrozen = true;
        enemy.RefreshGunPause();
        return true;
    }

    void SlowBullets(bool on) => Array.ForEach(enemy!.AllShots, shot => shot.SetSlowedByIce(on));

    void Thaw()
    {
        slowEffect?.Detach();
        slowEffect = null;
        // Also if the enemy has died, because the pool may reuse it.
        if (IsBossLike)
            SlowBullets(false);
        if (!enemy!.IsFrozen)
            return;
        enemy.IsFrozen = false;
        enemy.RefreshGunPause();
        if (!GameObject.Active)
            return;
        BattleManager.PlayExplosion("EffHitBull7", Transform.Position, false, 1);
        enemy.ResumeFire();
        if (IsBossLike)
            return;
        enemy.Ice?.SetActive(false);
        enemy.StartAnimation();
        Tweens.ResumeAll(GameObject);
    }
}
