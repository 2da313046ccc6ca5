using System.Collections;

namespace Vantorix.Game;

// The end of a boss: its die animation if it has one, then the parts that fly apart.
public partial class MGBossController
{
    const float PiecesLast = 4;

    /// <summary>Dies by the state "Die", whose event ends it.</summary>
    public bool hasDieAnim;
    public bool isPlayingDieAnim, isBossDestroyed;

    /// <summary>He takes seconds to fall apart or to flee, and nothing can save him. The last of a pair may still give way to a greater one.</summary>
    bool IsBeaten => (isPlayingDieAnim || isBossDestroyed || objFlyAway is { body: not null }) && !(griefed && grief_clone is { ActiveSelf: false });

    /// <summary>All who came are: from then on the ship is safe, also from whom they called or hatched.</summary>
    public static bool AreBeaten => instances.Exists(static boss => boss.IsBeaten) && instances.TrueForAll(static boss => boss.IsBeaten || !boss.GameObject.Active || boss.Get<MGEggSpawn>() != null);

    /// <summary>At once, where nobody waits for it.</summary>
    internal static void EndBeaten() => instances.FindAll(static boss => boss is { IsBeaten: true, isBossDestroyed: false }).ForEach(static boss => boss.ForceKill());

    public List<GameObject> deadExpPieces = [];

    /// <summary>Copies fly apart, and the boss itself stays whole until it goes.</summary>
    public bool instDeadPieces;
    public float[] expTorque = [2, 3];
    public float expForce = 6, expGrav = 1;
    public Vector2 deadExpDirOffset = new(0, 2);
    public List<SpriteRenderer> removeMaskOnDes = [];
    public string templateDeadExplosion = "";
    public ParticleSystem? effectDeadExplosion;

    /// <summary>Seconds after which a die animation that never says its end is over all the same.</summary>
    float dieAnimLeft;

    public override void BossDes()
    {
        if (isBossDestroyed)
            return;
        if (hasDieAnim)
            PlayDieAnim();
        else if (!isPlayingDieAnim)
            base.BossDes();
        if (sibling is { isBossDestroyed: false, isPlayingDieAnim: false } other && other.IsAlive())
            other.OnSiblingDies(this);
    }

    /// <summary>Once he is gone the battle still needs a moment to notice: an endless run has its next wave to look for.</summary>
    const float UntilDecided = 2;

    public void PlayDieAnim()
    {
        if (isPlayingDieAnim)
            return;
        isPlayingDieAnim = isUsingBeam = true;
        dieAnimLeft = anim is { } player ? player.Length("Die") + 1 : 0;
        StopShots();
        mover?.StopMoving(true);
        StopAllMovements();
        anim?.Play("Die");
        StartRoutine(EndDieAnim());
        if (!AreBeaten)
            return;
        TheShip.Body?.SetInvul(dieAnimLeft + UntilDecided);
        BulletSweep.From(Transform.Position);
    }

    /// <summary>Whatever happens to the animation, the boss goes.</summary>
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

    /// <summary>The pieces outlive the boss, on an object of their own.</summary>
    void FlyApart()
    {
        removeMaskOnDes.ForEach(static picture => picture.Mask = null);
        GameObject remains = new("Remains of " + Name);
        foreach (GameObject piece in deadExpPieces.ToArray())
        {
            if (piece.IsAlive() && piece.Active)
                Throw(instDeadPieces ? Templates.Clone(piece, piece.Transform.Parent) : piece);
        }
        Explode(remains.Transform);
        remains.Destroy(PiecesLast);
    }

    void Throw(GameObject piece)
    {
        SpriteRenderer? picture = piece.GetInChildren<SpriteRenderer>();
        GameObject holder = new("Fragment - " + piece.Name);
        holder.Transform.Position = picture?.Bounds.Center ?? piece.Transform.Position;
        piece.Transform.SetParent(holder.Transform);
        foreach (Component part in piece.GetAllInChildren<Component>(inactive: true))
        {
            if (part is Collider or Enemy or MGObstructor)
                part.Enabled = false;
        }
        Vector2 way = deadExpDirOffset + new Vector2(Wreckage.Either(Rng.Range(0.5f, 1)), Wreckage.Either(Rng.Range(0.5f, 1)));
        Wreckage.Throw(holder, way * Wreckage.Force(expForce), expTorque, expGrav);
        holder.ShrinkAway(PiecesLast);
    }

    void Explode(Transform remains)
    {
        if (effectDeadExplosion == null && templateDeadExplosion != "")
            effectDeadExplosion = Templates.Create(templateDeadExplosion, Transform.Position, parent: remains).GetInChildren<ParticleSystem>(inactive: true);
        if (effectDeadExplosion == null)
            return;
        effectDeadExplosion.Transform.SetParent(remains);
        effectDeadExplosion.GameObject.SetActive(true);
        effectDeadExplosion.Play();
    }
}
