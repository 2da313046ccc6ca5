namespace Vantorix.Game;

// Freezing. Normal enemies stop moving; bosses and other large enemies only fire slower bullets.
public sealed partial class UniverseXTarget
{
    const string FreezeEffect = "PooledBlueHit";
    const string ThawExplosion = "VioletHit";

    FollowingEffect? slowEffect;

    bool IsBossLike => Bearer.IsBossOrPart || Bearer.IsMiniBoss;

    bool CanFreeze
    {
        get
        {
            // An enemy that is still arriving has a shield. Frozen there, it could not be destroyed, and the wave would
            // not end.
            bool isArriving = Bearer.Shield.IsUp;
            if (
                isArriving
                || Bearer.Status.IsFrozen
                || Bearer.IsPrizeCarrier
                || Bearer.FormationAttacks is { Teleport.IsPlanned: true }
            )
                return false;
            return Bearer.IsInsideScreen && GameObject.IsActive && (IsBossLike || flight != null);
        }
    }

    bool TryFreeze()
    {
        if (!CanFreeze)
            return false;
        if (Bearer.Status.SlowSecondsLeft > 0)
            Bearer.Status.RemoveSlow();
        BattleEffects.Spawn(FreezeEffect, Transform.Position + new Vector2(0, 0.5f));
        if (IsBossLike)
        {
            SetBulletsSlowed(true);
            slowEffect = AttachVisual("UniverseX/Effects/Slowed", -1);
        }
        else
        {
            Tweens.PauseAll(GameObject);
            Bearer.ShowIce();
        }
        Bearer.Guns.CanFireWhileFrozen = Bearer.IsMiniBoss;
        Bearer.Status.IsFrozen = true;
        Bearer.Guns.RefreshPause();
        return true;
    }

    void SetBulletsSlowed(bool areSlowed) => Array.ForEach(Bearer.Guns.Shots, shot => shot.SetSlowedByIce(areSlowed));

    void Thaw()
    {
        slowEffect?.Detach();
        slowEffect = null;
        // This is also necessary if the enemy has died, because the pool may reuse it.
        if (IsBossLike)
            SetBulletsSlowed(false);
        if (!Bearer.Status.IsFrozen)
            return;
        Bearer.Status.IsFrozen = false;
        Bearer.Guns.RefreshPause();
        if (!GameObject.IsActive)
            return;
        Explosions.Play(ThawExplosion, Transform.Position);
        Bearer.Fire.Resume();
        if (IsBossLike)
            return;
        Bearer.Ice?.Hide();
        Bearer.StartAnimation();
        Tweens.ResumeAll(GameObject);
    }
}
