using System.Collections;

namespace Vantorix.Game;

// The death of a boss: first its death animation, if it has one, then its parts fly apart.
public partial class MGBossController
{
    const float PieceLifetime = 4;

    /// <summary>
    /// Whether the boss dies by playing the animator state "Die", which destroys it by an event at its end.
    /// </summary>
    public bool hasDieAnim;
    public bool isPlayingDieAnim;
    public bool isBossDestroyed;

    /// <summary>
    /// Whether the boss is dying or fleeing and cannot be saved. False while the survivor of a pair is about to be
    /// replaced by its stronger clone.
    /// </summary>
    bool IsBeaten =>
        (isPlayingDieAnim || isBossDestroyed || objFlyAway is { body: not null })
        && !(griefed && grief_clone is { ActiveSelf: false });

    /// <summary>
    /// Whether every active boss is beaten, apart from those that hatched from eggs. From then on the ship is safe,
    /// also from remaining minions.
    /// </summary>
    public static bool AreBeaten =>
        instances.Exists(static boss => boss.IsBeaten)
        && instances.TrueForAll(static boss =>
            boss.IsBeaten || !boss.GameObject.Active || boss.Get<MGEggSpawn>() != null
        );

    /// <summary>Destroys dying bosses at once, for when the battle ends and nobody waits for their animation.</summary>
    internal static void DestroyBeatenBosses() =>
        instances
            .FindAll(static boss => boss is { IsBeaten: true, isBossDestroyed: false })
            .ForEach(static boss => boss.ForceKill());

    public List<GameObject> deadExpPieces = [];

    /// <summary>
    /// Whether copies of the pieces fly apart, while the boss itself stays whole until it is removed.
    /// </summary>
    public bool instDeadPieces;
    public float[] expTorque = [2, 3];
    public float expForce = 6;
    public float expGrav = 1;
    public Vector2 deadExpDirOffset = new(0, 2);
    public List<SpriteRenderer> removeMaskOnDes = [];
    public string templateDeadExplosion = "";
    public ParticleSystem? effectDeadExplosion;

    /// <summary>Seconds until the death animation ends, even if its end event never arrives.</summary>
    float dieAnimLeft;

    public override void BossDes()
    {
        if (isBossDestroyed)
            return;
        if (hasDieAnim)
            PlayDieAnim();
        else if (!isPlayingDieAnim)
            base.BossDes();
        if (sibling is { isBossDestroyed: false, isPlayingDieAnim: false } survivor && survivor.IsAlive())
            survivor.OnSiblingDies(this);
    }

    /// <summary>
    /// Extra seconds of invulnerability after the boss is gone. The battle needs them to notice its end, or to find the
    /// next wave in an endless run.
    /// </summary>
    const float ExtraInvulSeconds = 2;

    public void PlayDieAnim()
    {
        if (isPlayingDieAnim)
            return;
        isPlayingDieAnim = isUsingBeam = true;
        dieAnimLeft = anim is { } animator ? animator.Length("Die") + 1 : 0;
        StopShots();
        mover?.StopMoving(true);
        StopAllMovements();
        anim?.Play("Die");
        StartRoutine(EndDieAnim());
        if (!AreBeaten)
            return;
        TheShip.Player?.SetInvul(dieAnimLeft + ExtraInvulSeconds);
        BulletSweep.StartAt(Transform.Position);
    }

    /// <summary>Destroys the boss when its time is up, in case the animation was interrupted.</summary>
    IEnumerator EndDieAnim()
    {
        for (; dieAnimLeft > 0; dieAnimLeft -= Time.Delta)
            yield return null;
        if (isPlayingDieAnim)
            ForceKill();
    }

    internal void ForceKill()
    {
        hasDieAnim = isPlayingDieAnim = false;
        canDie = true;
        hp = 0;
        CheckDie();
    }

    void StopShots()
    {
        StopAllShotCtrls();
        foreach (SkarvelBaseShot shot in allShots)
        {
            if (shot.IsAlive())
                shot.StopAllRoutines();
        }
    }

    public override void ObjBossDes(bool disableOnly, float destroyDelay)
    {
        if (isBossDestroyed)
            return;
        isBossDestroyed = true;
        try
        {
            foreach (MGBaseModule module in allModules.Values)
                module.ReleaseAnimOverride();
            StopAllWeapons();
            StopAllMovements();
            foreach (Animator animator in animators)
                animator.Enabled = false;
            FlyApart();
        }
        catch (Exception error)
        {
            Log.Error($"EXCEPTION > ObjBossDes: {Name} :: {error}");
            MGDebugHotkey.instance?.txtError = $"ObjBossDes: {Name} :: {error.Message}";
        }
        base.ObjBossDes(true, 0.01f);
    }

    /// <summary>
    /// Throws the boss's pieces apart. They belong to an object of their own, because they outlive the boss.
    /// </summary>
    void FlyApart()
    {
        removeMaskOnDes.ForEach(static renderer => renderer.Mask = null);
        GameObject remains = new("Remains of " + Name);
        foreach (GameObject piece in deadExpPieces.ToArray())
        {
            if (piece.IsAlive() && piece.Active)
                Throw(instDeadPieces ? Templates.Clone(piece, piece.Transform.Parent) : piece);
        }
        Explode(remains.Transform);
        remains.Destroy(PieceLifetime);
    }

    void Throw(GameObject piece)
    {
        SpriteRenderer? renderer = piece.GetInChildren<SpriteRenderer>();
        GameObject holder = new("Fragment - " + piece.Name);
        holder.Transform.Position = renderer?.Bounds.Center ?? piece.Transform.Position;
        piece.Transform.SetParent(holder.Transform);
        foreach (Component component in piece.GetAllInChildren<Component>(inactive: true))
        {
            if (component is Collider or Enemy or MGObstructor)
                component.Enabled = false;
        }
        float x = Wreckage.RandomSign(Rng.Range(0.5f, 1));
        float y = Wreckage.RandomSign(Rng.Range(0.5f, 1));
        Vector2 direction = deadExpDirOffset + new Vector2(x, y);
        Wreckage.Throw(holder, direction * Wreckage.Force(expForce), expTorque, expGrav);
        holder.ShrinkAway(PieceLifetime);
    }

    void Explode(Transform remains)
    {
        if (effectDeadExplosion == null && templateDeadExplosion != "")
            effectDeadExplosion = Templates
                .Create(templateDeadExplosion, Transform.Position, parent: remains)
                .GetInChildren<ParticleSystem>(inactive: true);
        if (effectDeadExplosion == null)
            return;
        effectDeadExplosion.Transform.SetParent(remains);
        effectDeadExplosion.GameObject.SetActive(true);
        effectDeadExplosion.Play();
    }
}
