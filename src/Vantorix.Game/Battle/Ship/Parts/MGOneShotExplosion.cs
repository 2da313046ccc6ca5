using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A cached explosion that serves all requests of a frame, with a few clones for simultaneous ones. It explodes at the
/// end of the frame, so that the caller can still set the damage.
/// </summary>
public class MGOneShotExplosion : Component
{
    public string[] acExp = [];
    public float volume = 1;
    public ParticleSystem? psExp;

    /// <summary>Whether to explode immediately at every request, without a limit per frame.</summary>
    public bool useMultiFx;

    /// <summary>Maximum number of explosions per frame, including the one of this object.</summary>
    public int maxInstanceCount = 3;

    /// <summary>Radius in which the explosion deals damage; 0 for none.</summary>
    public float castExpRadius;
    public float castExpDamage;
    public float bossMultPerc;

    static readonly Color DefaultDebrisColor = Color.Hex("#8D9AC4");

    readonly List<(Vector2 Position, Color DebrisColor)> positions = [];
    MGOneShotExplosion[] clones = [];
    bool isClone;
    int turn;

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

    /// <summary>Requests an explosion whose splinters have the colour of the destroyed object.</summary>
    public void ExplodeAt(Vector2 pos, Color? debrisColor = null)
    {
        if (useMultiFx)
            ActualExplodeAt(pos, debrisColor ?? DefaultDebrisColor, castExpDamage);
        else
            positions.Add((pos, debrisColor ?? DefaultDebrisColor));
    }

    protected override void EndOfFrame()
    {
        for (int i = 0; i <= clones.Length && positions.Count > 0; i++)
        {
            // Take turns: restarting an effect that has just begun would remove its splinters, and one effect cannot
            // hold those of many explosions.
            turn = (turn + 1) % (clones.Length + 1);
            MGOneShotExplosion next = turn == 0 ? this : clones[turn - 1];
            next.Transform.LocalScale = Transform.LocalScale;
            (Vector2 position, Color debrisColor) = TakeRandomPosition();
            next.ActualExplodeAt(position, debrisColor, castExpDamage);
        }
        positions.Clear();
    }

    (Vector2 Position, Color DebrisColor) TakeRandomPosition()
    {
        int index = Rng.Range(0, positions.Count);
        (Vector2 Position, Color DebrisColor) taken = positions[index];
        positions[index] = positions[^1];
        positions.RemoveAt(positions.Count - 1);
        return taken;
    }

    void ActualExplodeAt(Vector2 position, Color debrisColor, float damage)
    {
        Transform.Position = position;
        if (psExp != null)
        {
            psExp.DebrisColor = debrisColor;
            psExp.Play();
        }
        if (acExp.Length > 0)
        {
            string sound = acExp.Length == 1 ? acExp[0] : Rng.Pick(acExp);
            SoundManager.instance.PlaySoundFx(sound, volume, side: SoundManager.PanOf(position));
        }
        if (castExpRadius > 0)
            PlayerController.Instance.DealDamageInCircle(
                position,
                castExpRadius,
                damage,
                bossMultPerc,
                DamageType.Explosion,
                1
            );
    }
}
