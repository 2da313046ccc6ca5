using System.Collections;

namespace Vantorix.Game;

// The death of a boss. Defeat begins it. A boss with a death animation plays it first, and an event at its end calls
// KillWithoutAnimation. RemoveBossObject then lets the pieces fly apart and removes the boss.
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

    /// <summary>Whether the pieces have flown apart. The boss itself is gone by then.</summary>
    bool hasFallenApart;

    public bool IsPlayingDeathAnimation { get; private set; }

    /// <summary>Whether the boss plays its death animation or is already gone.</summary>
    public bool IsDying => IsPlayingDeathAnimation || hasFallenApart;

    /// <summary>
    /// Whether the boss is dying, gone or fleeing, so that nothing can save it any more. If a stronger clone is about
    /// to take its place, it does not count as beaten yet.
    /// </summary>
    bool IsBeaten => (IsDying || Escape is { HasBegun: true }) && Get<BossPair>() is not { IsWaitingForClone: true };

    /// <summary>Whether the player has to beat the boss. Bosses that hatched from eggs do not count.</summary>
    bool IsOpponent => GameObject.IsActive && Get<HatchedUnit>() == null;

    /// <summary>
    /// Whether all bosses are beaten. From then on the ship is safe, also from remaining minions.
    /// </summary>
    public static bool AreAllBeaten =>
        AllBosses.Exists(static boss => boss.IsBeaten)
        && AllBosses.TrueForAll(static boss => boss.IsBeaten || !boss.IsOpponent);

    /// <summary>Destroys dying bosses at once, for when the battle ends and nobody waits for their animation.</summary>
    internal static void DestroyBeatenBosses()
    {
        List<BossController> dyingBosses = AllBosses.FindAll(static boss =>
            boss is { IsBeaten: true, hasFallenApart: false }
        );
        dyingBosses.ForEach(static boss => boss.KillWithoutAnimation());
    }

    public override void Defeat()
    {
        if (hasFallenApart)
            return;
        if (HasDeathAnimation)
            PlayDeathAnimation();
        else if (!IsPlayingDeathAnimation)
            base.Defeat();
        Get<BossPair>()?.OnDeath();
    }

    public void PlayDeathAnimation()
    {
        if (IsPlayingDeathAnimation)
            return;
        IsPlayingDeathAnimation = IsHeldInPlace = true;
        deathAnimationSecondsLeft = BodyAnimator is { } animator ? animator.GetDuration("Die") + 1 : 0;
        StopFiring();
        Mover?.StopMoving(shouldMoveOn: true);
        DisableMovement();
        BodyAnimator?.Play("Die");
        StartRoutine(EndOverdueDeathAnimation());
        if (!AreAllBeaten)
            return;
        ProtectShip(deathAnimationSecondsLeft);
        BulletSweep.StartAt(Transform.Position);
    }

    /// <summary>
    /// Protects the ship while the beaten boss leaves the field, and until the battle has noticed it.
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

    /// <summary>Lets the boss fall apart. It is always hidden at once, whatever the arguments say.</summary>
    public override void RemoveBossObject(bool hide, float destroyDelay)
    {
        if (hasFallenApart)
            return;
        hasFallenApart = true;
        try
        {
            DisableAllShots();
            DisableMovement();
            Get<BossDebris>()?.FlyApart();
        }
        catch (Exception error)
        {
            Log.Error($"The boss {Name} cannot fall apart: {error}");
            DevPanel.Instance?.LastError = $"The boss {Name} cannot fall apart: {error.Message}";
        }
        base.RemoveBossObject(hide: true, destroyDelay: 0.01f);
    }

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
