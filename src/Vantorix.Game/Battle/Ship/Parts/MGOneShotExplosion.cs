using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// One object per kind of explosion serves all requests of a frame, with a few copies for those that come together.
/// It explodes at the end of the frame, so that whoever asked can still set the damage.
/// </summary>
public class MGOneShotExplosion : Component
{
    public string[] acExp = [];
    public float volume = 1;
    public ParticleSystem? psExp;

    /// <summary>Burst at every request at once, without a cap.</summary>
    public bool useMultiFx;

    /// <summary>How many can play in one frame, this one included.</summary>
    public int maxInstanceCount = 3;

    /// <summary>0 for no damage.</summary>
    public float castExpRadius;
    public float castExpDamage;
    public float bossMultPerc;

    readonly List<Vector2> positions = [];
    MGOneShotExplosion[] clones = [];
    bool isClone;

    protected override void Start()
    {
        if (isClone || useMultiFx)
            return;
        clones = new MGOneShotExplosion[Math.Max(0, maxInstanceCount - 1)];
        for (int i = 0; i < clones.Length; i++)
        {
            clones[i] = Templates.Clone(GameObject, Transform.Parent).Get<MGOneShotExplosion>()!;
            clones[i].isClone = true;
        }
    }

    public void ExplodeAt(Vector2 pos)
    {
        if (useMultiFx)
            ActualExplodeAt(pos, castExpDamage);
        else
            positions.Add(pos);
    }

    protected override void EndOfFrame()
    {
        if (positions.Count == 0)
            return;
        ActualExplodeAt(TakeAny(), castExpDamage);
        foreach (MGOneShotExplosion clone in clones)
        {
            if (positions.Count == 0)
                break;
            clone.ActualExplodeAt(TakeAny(), castExpDamage);
        }
        positions.Clear();
    }

    Vector2 TakeAny()
    {
        int at = Rng.Range(0, positions.Count);
        Vector2 position = positions[at];
        positions[at] = positions[^1];
        positions.RemoveAt(positions.Count - 1);
        return position;
    }

    void ActualExplodeAt(Vector2 at, float damage)
    {
        Transform.Position = at;
        psExp?.Play();
        if (acExp.Length > 0)
            SoundManager.instance.PlaySoundFx(acExp.Length == 1 ? acExp[0] : Rng.Pick(acExp), volume, side: SoundManager.SideOf(at));
        if (castExpRadius > 0)
            PlayerController.Instance.DealDamageInCircle(at, castExpRadius, damage, bossMultPerc, DamageType.Explosion, 1);
    }
}
