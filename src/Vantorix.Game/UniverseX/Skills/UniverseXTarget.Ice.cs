namespace Vantorix.Game;

// Freezing. Normal enemies stop moving; bosses and other large enemies only fire slower bullets.
public sealed partial class UniverseXTarget
{
    FollowingEffect? slowEffect;

    bool IsBossLike => enemy!.IsBossOrPart || enemy.IsMiniBoss;

    bool CanFreeze
    {
        get
        {
            // A shield protects enemies that are just arriving. They would keep it while they are frozen, and wind can
            // prolong that again and again.
            if (
                enemy!.Shield.IsUp
                || enemy.Status.IsFrozen
                || enemy.IsPrizeCarrier
                || enemy.FormationAttacks is { Teleport.IsPlanned: true }
            )
                return false;
            return enemy.IsInsideScreen && GameObject.IsActive && (IsBossLike || flight != null);
        }
    }

    bool TryFreeze()
    {
        if (!CanFreeze)
            return false;
        if (enemy!.Status.SlowSecondsLeft > 0)
            enemy.Status.RemoveSlow();
        BattleEffects.Spawn("EffHitBull8Skin1", Transform.Position + new Vector2(0, 0.5f));
        if (IsBossLike)
        {
            SetBulletsSlowed(true);
            slowEffect = AttachVisual("UniverseX/Effects/FreezeSlowEffect", -1);
        }
        else
        {
            Tweens.PauseAll(GameObject);
            enemy.ShowIce();
        }
        enemy.Guns.CanFireWhileFrozen = enemy.IsMiniBoss;
        enemy.Status.IsFrozen = true;
        enemy.Guns.RefreshPause();
        return true;
    }

    void SetBulletsSlowed(bool areSlowed) => Array.ForEach(enemy!.Guns.Shots, shot => shot.SetSlowedByIce(areSlowed));

    void Thaw()
    {
        slowEffect?.Detach();
        slowEffect = null;
        // This is also necessary if the enemy has died, because the pool may reuse it.
        if (IsBossLike)
            SetBulletsSlowed(false);
        if (!enemy!.Status.IsFrozen)
            return;
        enemy.Status.IsFrozen = false;
        enemy.Guns.RefreshPause();
        if (!GameObject.IsActive)
            return;
        Explosions.Play("EffHitBull7", Transform.Position);
        enemy.Fire.Resume();
        if (IsBossLike)
            return;
        enemy.Ice?.Hide();
        enemy.StartAnimation();
        Tweens.ResumeAll(GameObject);
    }
}
