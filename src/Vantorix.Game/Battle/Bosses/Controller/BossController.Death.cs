using System.Collections;

namespace Vantorix.Game;

// The death of a boss. Defeat is called when its health or its last part is gone. It removes the boss at once, unless
// there is a death animation. That is played first, and its last event calls KillWithoutAnimation.
public partial class BossController
{
    /// <summary>
    /// Extra seconds of invulnerability after the boss is gone. The battle needs them to notice its end, or to find the
    /// next wave in an endless run.
    /// </summary>
    const float ExtraInvulnerableSeconds = 2;

    /// <summary>Whether the boss plays the animator state "Die" before it is removed.</summary>
    public bool HasDeathAnimation;

    /// <summary>Seconds until the death animation ends, even if its end event never arrives.</summary>
    float deathAnimationSecondsLeft;

    /// <summary>Whether the boss is removed from the battle. Only its pieces are still flying apart.</summary>
    bool isGone;

    public bool IsPlayingDeathAnimation { get; private set; }

    /// <summary>Whether the boss plays its death animation or is already gone.</summary>
    public bool IsDying => IsPlayingDeathAnimation || isGone;

    /// <summary>
    /// Whether the boss is dying, gone or fleeing, so that nothing can save it any more. If a stronger clone is about
    /// to take its place, it does not count as defeated yet.
    /// </summary>
    bool IsDefeated => (IsDying || Escape is { HasBegun: true }) && Get<BossPair>() is not { IsWaitingForClone: true };

    /// <summary>Whether the player has to defeat the boss. Bosses that hatched from eggs do not count.</summary>
    bool IsOpponent => GameObject.IsActive && Get<HatchedUnit>() == null;

    /// <summary>
    /// Whether all bosses are defeated. From then on the ship is safe, also from remaining minions.
    /// </summary>
    public static bool AreAllDefeated =>
        AllBosses.Exists(static boss => boss.IsDefeated)
        && AllBosses.TrueForAll(static boss => boss.IsDefeated || !boss.IsOpponent);

    /// <summary>
    /// Removes defeated bosses at once, for when the battle ends and nobody waits for their animation.
    /// </summary>
    internal static void RemoveDefeatedBosses()
    {
        List<BossController> remainingBosses = AllBosses.FindAll(static boss =>
            boss is { IsDefeated: true, isGone: false }
        );
        remainingBosses.ForEach(static boss => boss.KillWithoutAnimation());
    }

    public override void Defeat()
    {
        if (isGone)
            return;
        if (HasDeathAnimation)
            PlayDeathAnimation();
        else if (!IsPlayingDeathAnimation && CanDie)
            RewardAndRemove();
        Get<BossPair>()?.OnDeath();
    }

    public void PlayDeathAnimation()
    {
        if (IsPlayingDeathAnimation)
            return;
        IsPlayingDeathAnimation = IsHeldInPlace = true;
        deathAnimationSecondsLeft = BodyAnimator is { } animator ? animator.GetDuration("Die") + 1 : 0;
        StopFiring();
        Mover?.SkipMove();
        DisableMovement();
        BodyAnimator?.Play("Die");
        StartRoutine(EndOverdueDeathAnimation());
        if (!AreAllDefeated)
            return;
        ProtectShip(deathAnimationSecondsLeft);
        BulletSweep.StartAt(Transform.Position);
    }

    /// <summary>
    /// Protects the ship while the defeated boss leaves the field, and until the battle has noticed it.
    /// </summary>
    internal static void ProtectShip(float seconds) =>
        TheShip.Player?.Protection.ExtendInvulnerability(seconds + ExtraInvulnerableSeconds);

    /// <summary>Removes the boss when its time is up, in case the animation was interrupted.</summary>
    IEnumerator EndOverdueDeathAnimation()
    {
        for (; deathAnimationSecondsLeft > 0; deathAnimationSecondsLeft -= Time.Delta)
            yield return null;
        if (IsPlayingDeathAnimation)
            KillWithoutAnimation();
    }

    /// <summary>Kills the boss and removes it at once. If it is playing its death animation, this ends it.</summary>
    internal void KillWithoutAnimation()
    {
        HasDeathAnimation = IsPlayingDeathAnimation = false;
        CanDie = true;
        Health = 0;
        DieIfOutOfHealth();
    }

    void RewardAndRemove()
    {
        isGone = true;
        BattleCamera.LastInstance?.ShakeCamera(shouldProtectShip: false);
        BossDrops.RewardKill();
        FallApart();
        RemovalRoot.SetActive(false);
        RemovalRoot.Destroy(0.01f);
        BattleExpertItems.Report(ExpertItemConditionId.OnBossKill, enemy: this);
        WaveTracker.Leave(this);
        KillChildParts();
    }

    void FallApart()
    {
        try
        {
            DisableAllShots();
            DisableMovement();
            Get<BossDebris>()?.FlyApart();
        }
        catch (Exception error)
        {
            // The boss has to be removed in any case, or the battle would never end.
            Log.Error($"The boss {Name} cannot fall apart: {error}");
            DevPanel.Instance?.LastError = $"The boss {Name} cannot fall apart: {error.Message}";
        }
    }

    /// <summary>
    /// The object that disappears with the boss. It also contains the boss's health bar and waypoints.
    /// </summary>
    internal GameObject RemovalRoot => (Transform.Parent ?? Transform).GameObject;

    public void StopAllGuns()
    {
        foreach (PatternGun gun in Guns.All)
            gun.StopShooting();
    }

    /// <summary>Stops all guns, even in the middle of a volley.</summary>
    internal void StopFiring()
    {
        StopAllGuns();
        foreach (BaseShot shot in Guns.Shots)
        {
            if (shot.Exists())
                shot.StopAllRoutines();
        }
    }

    void DisableAllShots()
    {
        foreach (BaseShot shot in Guns.Shots)
        {
            if (!shot.Exists())
                continue;
            shot.StopAllRoutines();
            shot.Enabled = false;
        }
    }

    void DisableMovement()
    {
        if (Mover != null)
            Mover.Enabled = false;
        if (Turner != null)
            Turner.Enabled = false;
    }
}
