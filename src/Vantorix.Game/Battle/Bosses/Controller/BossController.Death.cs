using System.Collections;

namespace Vantorix.Game;

// The death of a boss. EndBoss begins it. A boss with a death animation plays it first, and an event at its end calls
// KillWithoutAnimation. RemoveBossObject then lets the pieces fly apart and removes the boss.
public partial class BossController
{
    /// <summary>Seconds until the pieces have disappeared.</summary>
    const float PieceLifetime = 4;

    /// <summary>
    /// Extra seconds of invulnerability after the boss is gone. The battle needs them to notice its end, or to find the
    /// next wave in an endless run.
    /// </summary>
    const float ExtraInvulnerableSeconds = 2;

    /// <summary>Whether the boss plays the animator state "Die" before it is removed.</summary>
    public bool HasDeathAnimation;
    public bool IsPlayingDeathAnimation;

    /// <summary>Whether the pieces have flown apart. The boss itself is gone by then.</summary>
    public bool HasFallenApart;

    /// <summary>What flies apart when the boss is removed.</summary>
    public List<GameObject> DeathPieces = [];

    /// <summary>
    /// Whether copies of the pieces fly apart, while the boss itself stays whole until it is removed.
    /// </summary>
    public bool ShouldThrowCopiesOfPieces;
    public float[] PieceSpinRange = [2, 3];
    public float PieceForce = 6;
    public float PieceGravity = 1;

    /// <summary>Added to the random direction of each piece.</summary>
    public Vector2 PieceDirectionOffset = new(0, 2);

    /// <summary>Sprites that are no longer clipped by their mask when the pieces fly apart.</summary>
    public List<SpriteRenderer> UnmaskedOnDeath = [];

    /// <summary>Template of the final explosion, unless <see cref="DeathExplosionEffect"/> is set.</summary>
    public string DeathExplosionTemplate = "";
    public ParticleSystem? DeathExplosionEffect;

    /// <summary>Seconds until the death animation ends, even if its end event never arrives.</summary>
    float deathAnimationSecondsLeft;

    /// <summary>Whether the boss is dying, gone or fleeing, so that nothing can save it any more.</summary>
    bool IsBeaten
    {
        get
        {
            // The survivor of a pair leaves the fight too, but its stronger clone goes on in its place.
            bool isCloneStillToCome = IsBeingReplaced && StrongerClone is { IsActiveItself: false };
            if (isCloneStillToCome)
                return false;
            bool isFleeing = Escape is { FleeingBody: not null };
            return IsPlayingDeathAnimation || HasFallenApart || isFleeing;
        }
    }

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
            boss is { IsBeaten: true, HasFallenApart: false }
        );
        dyingBosses.ForEach(static boss => boss.KillWithoutAnimation());
    }

    public override void EndBoss()
    {
        if (HasFallenApart)
            return;
        if (HasDeathAnimation)
            PlayDeathAnimation();
        else if (!IsPlayingDeathAnimation)
            base.EndBoss();
        if (Sibling is { HasFallenApart: false, IsPlayingDeathAnimation: false } survivor && survivor.Exists())
            survivor.OnSiblingDies(this);
    }

    public void PlayDeathAnimation()
    {
        if (IsPlayingDeathAnimation)
            return;
        IsPlayingDeathAnimation = IsHeldInPlace = true;
        deathAnimationSecondsLeft = BodyAnimator is { } animator ? animator.SecondsOf("Die") + 1 : 0;
        StopFiring();
        mover?.StopMoving(shouldMoveOn: true);
        DisableMovement();
        BodyAnimator?.Play("Die");
        StartRoutine(EndOverdueDeathAnimation());
        if (!AreAllBeaten)
            return;
        TheShip.Player?.Protection.ExtendInvulnerability(deathAnimationSecondsLeft + ExtraInvulnerableSeconds);
        BulletSweep.StartAt(Transform.Position);
    }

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

    void StopFiring()
    {
        StopAllGuns();
        foreach (BaseShot shot in AllShots)
        {
            if (shot.Exists())
                shot.StopAllRoutines();
        }
    }

    /// <summary>Lets the boss fall apart. It is always hidden at once, whatever the arguments say.</summary>
    public override void RemoveBossObject(bool hide, float destroyDelay)
    {
        if (HasFallenApart)
            return;
        HasFallenApart = true;
        try
        {
            DisableAllShots();
            DisableMovement();
            foreach (Animator animator in animators)
                animator.Enabled = false;
            FlyApart();
        }
        catch (Exception error)
        {
            Log.Error($"The boss {Name} cannot fall apart: {error}");
            DevPanel.Instance?.LastError = $"The boss {Name} cannot fall apart: {error.Message}";
        }
        base.RemoveBossObject(hide: true, destroyDelay: 0.01f);
    }

    /// <summary>
    /// Throws the boss's pieces apart. They belong to an object of their own, because they outlive the boss.
    /// </summary>
    void FlyApart()
    {
        UnmaskedOnDeath.ForEach(static renderer => renderer.Mask = null);
        GameObject remains = new("Remains of " + Name);
        foreach (GameObject piece in DeathPieces.ToArray())
        {
            if (piece.Exists() && piece.IsActive)
                ThrowPiece(ShouldThrowCopiesOfPieces ? Templates.Clone(piece, piece.Transform.Parent) : piece);
        }
        Explode(remains.Transform);
        remains.Destroy(PieceLifetime);
    }

    void ThrowPiece(GameObject piece)
    {
        SpriteRenderer? renderer = piece.GetInChildren<SpriteRenderer>();
        GameObject holder = new("Fragment - " + piece.Name);
        holder.Transform.Position = renderer?.Bounds.Center ?? piece.Transform.Position;
        piece.Transform.SetParent(holder.Transform);
        foreach (Component component in piece.GetAllInChildren<Component>(inactive: true))
        {
            if (component is Collider or Enemy or BossArmour)
                component.Enabled = false;
        }
        float x = Wreckage.RandomSign(GameRandom.Range(0.5f, 1));
        float y = Wreckage.RandomSign(GameRandom.Range(0.5f, 1));
        Vector2 direction = PieceDirectionOffset + new Vector2(x, y);
        Wreckage.Throw(holder, direction * Wreckage.VaryForce(PieceForce), PieceSpinRange, PieceGravity);
        holder.ShrinkAway(PieceLifetime);
    }

    void Explode(Transform remains)
    {
        if (DeathExplosionEffect == null && DeathExplosionTemplate != "")
            DeathExplosionEffect = Templates
                .Create(DeathExplosionTemplate, Transform.Position, parent: remains)
                .GetInChildren<ParticleSystem>(inactive: true);
        if (DeathExplosionEffect == null)
            return;
        DeathExplosionEffect.Transform.SetParent(remains);
        DeathExplosionEffect.GameObject.SetActive(true);
        DeathExplosionEffect.Play();
    }
}
