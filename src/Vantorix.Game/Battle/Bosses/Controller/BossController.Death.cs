using System.Collections;

namespace Vantorix.Game;

// The death of a boss: first its death animation, if it has one, then its parts fly apart.
public partial class BossController
{
    const float PieceLifetime = 4;

    /// <summary>
    /// Whether the boss dies by playing the animator state "Die", which destroys it by an event at its end.
    /// </summary>
    public bool HasDeathAnimation;
    public bool IsPlayingDeathAnimation;
    public bool HasFallenApart;

    /// <summary>
    /// Whether the boss is dying or fleeing and cannot be saved. False while the survivor of a pair is about to be
    /// replaced by its stronger clone.
    /// </summary>
    bool IsBeaten =>
        (IsPlayingDeathAnimation || HasFallenApart || Escape is { FleeingBody: not null })
        && !(IsBeingReplaced && StrongerClone is { IsActiveItself: false });

    /// <summary>
    /// Whether every active boss is beaten, apart from those that hatched from eggs. From then on the ship is safe,
    /// also from remaining minions.
    /// </summary>
    public static bool AreAllBeaten =>
        AllBosses.Exists(static boss => boss.IsBeaten)
        && AllBosses.TrueForAll(static boss =>
            boss.IsBeaten || !boss.GameObject.Active || boss.Get<HatchedUnit>() != null
        );

    /// <summary>Destroys dying bosses at once, for when the battle ends and nobody waits for their animation.</summary>
    internal static void DestroyBeatenBosses() =>
        AllBosses
            .FindAll(static boss => boss is { IsBeaten: true, HasFallenApart: false })
            .ForEach(static boss => boss.KillWithoutAnimation());

    public List<GameObject> DeathPieces = [];

    /// <summary>
    /// Whether copies of the pieces fly apart, while the boss itself stays whole until it is removed.
    /// </summary>
    public bool ShouldThrowCopiesOfPieces;
    public float[] PieceSpinRange = [2, 3];
    public float PieceForce = 6;
    public float PieceGravity = 1;
    public Vector2 PieceDirectionOffset = new(0, 2);
    public List<SpriteRenderer> UnmaskedOnDeath = [];
    public string DeathExplosionTemplate = "";
    public ParticleSystem? DeathExplosionEffect;

    /// <summary>Seconds until the death animation ends, even if its end event never arrives.</summary>
    float deathAnimationSecondsLeft;

    public override void EndBoss()
    {
        if (HasFallenApart)
            return;
        if (HasDeathAnimation)
            PlayDeathAnimation();
        else if (!IsPlayingDeathAnimation)
            base.EndBoss();
        if (Sibling is { HasFallenApart: false, IsPlayingDeathAnimation: false } survivor && survivor.IsAlive())
            survivor.OnSiblingDies(this);
    }

    /// <summary>
    /// Extra seconds of invulnerability after the boss is gone. The battle needs them to notice its end, or to find the
    /// next wave in an endless run.
    /// </summary>
    const float ExtraInvulnerableSeconds = 2;

    public void PlayDeathAnimation()
    {
        if (IsPlayingDeathAnimation)
            return;
        IsPlayingDeathAnimation = IsHeldInPlace = true;
        deathAnimationSecondsLeft = BodyAnimator is { } animator ? animator.SecondsOf("Die") + 1 : 0;
        StopFiring();
        mover?.StopMoving(true);
        DisableMovement();
        BodyAnimator?.Play("Die");
        StartRoutine(EndOverdueDeathAnimation());
        if (!AreAllBeaten)
            return;
        TheShip.Player?.ExtendInvulnerability(deathAnimationSecondsLeft + ExtraInvulnerableSeconds);
        BulletSweep.StartAt(Transform.Position);
    }

    /// <summary>Destroys the boss when its time is up, in case the animation was interrupted.</summary>
    IEnumerator EndOverdueDeathAnimation()
    {
        for (; deathAnimationSecondsLeft > 0; deathAnimationSecondsLeft -= Time.Delta)
            yield return null;
        if (IsPlayingDeathAnimation)
            KillWithoutAnimation();
    }

    internal void KillWithoutAnimation()
    {
        HasDeathAnimation = IsPlayingDeathAnimation = false;
        CanDie = true;
        Hp = 0;
        DieIfOutOfHp();
    }

    void StopFiring()
    {
        StopAllGuns();
        foreach (BaseShot shot in AllShots)
        {
            if (shot.IsAlive())
                shot.StopAllRoutines();
        }
    }

    public override void RemoveBossObject(bool disableOnly, float destroyDelay)
    {
        if (HasFallenApart)
            return;
        HasFallenApart = true;
        try
        {
            foreach (BossPart module in PartsById.Values)
                module.ReleaseWreck();
            DisableAllShots();
            DisableMovement();
            foreach (Animator animator in animators)
                animator.Enabled = false;
            FlyApart();
        }
        catch (Exception error)
        {
            Log.Error($"EXCEPTION > ObjBossDes: {Name} :: {error}");
            DevPanel.Instance?.LastError = $"ObjBossDes: {Name} :: {error.Message}";
        }
        base.RemoveBossObject(true, 0.01f);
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
            if (piece.IsAlive() && piece.Active)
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
