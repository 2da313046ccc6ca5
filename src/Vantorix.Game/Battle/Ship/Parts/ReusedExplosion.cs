using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The object that plays all explosions of one kind. It is never removed, but moved to wherever the next explosion is
/// requested. A few clones help it if several are requested in the same frame. If there are still too many, chance
/// decides which of them happen.
/// </summary>
public class ReusedExplosion : Component
{
    public string[] Sounds = [];
    public float Volume = 1;
    public ParticleSystem? Particles;

    /// <summary>Whether each request explodes immediately, however many there are.</summary>
    public bool ShouldExplodeAtOnce;

    /// <summary>Maximum number of explosions per frame, including the one of this object.</summary>
    public int MaxExplosionsPerFrame = 3;

    /// <summary>Radius in which the explosion damages enemies; 0 for none.</summary>
    public float DamageRadius;
    public float Damage;

    /// <summary>Percentage of its health that a boss loses instead; 0 for the usual damage.</summary>
    public float BossHealthPercent;

    static readonly Color DefaultDebrisColor = Color.FromHex("#8D9AC4");

    readonly List<(Vector2 Position, Color DebrisColor)> requests = [];
    ReusedExplosion[] clones = [];
    bool isClone;

    /// <summary>Whose turn it is to explode: 0 for this object, then one number for each clone.</summary>
    int turn;

    protected override void Start()
    {
        if (isClone || ShouldExplodeAtOnce)
            return;
        clones = new ReusedExplosion[Math.Max(0, MaxExplosionsPerFrame - 1)];
        for (int i = 0; i < clones.Length; i++)
        {
            clones[i] = Templates.Clone(GameObject, Transform.Parent).Get<ReusedExplosion>()!;
            clones[i].isClone = true;
        }
    }

    /// <summary>
    /// Requests an explosion for the end of the frame. Until then, the caller can still set the <see cref="Damage"/>.
    /// </summary>
    /// <param name="debrisColor">Colour of the splinters: usually that of the destroyed object.</param>
    public void RequestExplosion(Vector2 position, Color? debrisColor = null)
    {
        if (ShouldExplodeAtOnce)
            Explode(position, debrisColor ?? DefaultDebrisColor, Damage);
        else
            requests.Add((position, debrisColor ?? DefaultDebrisColor));
    }

    protected override void EndOfFrame()
    {
        for (int i = 0; i <= clones.Length && requests.Count > 0; i++)
        {
            // This object and its clones take turns, because restarting an effect removes the splinters that are still
            // flying.
            turn = (turn + 1) % (clones.Length + 1);
            ReusedExplosion next = turn == 0 ? this : clones[turn - 1];
            next.Transform.LocalScale = Transform.LocalScale;
            (Vector2 position, Color debrisColor) = TakeRandomRequest();
            next.Explode(position, debrisColor, Damage);
        }
        requests.Clear();
    }

    (Vector2 Position, Color DebrisColor) TakeRandomRequest()
    {
        int index = GameRandom.Range(0, requests.Count);
        (Vector2 Position, Color DebrisColor) taken = requests[index];
        // Filling the gap with the last request saves moving all others.
        requests[index] = requests[^1];
        requests.RemoveAt(requests.Count - 1);
        return taken;
    }

    void Explode(Vector2 position, Color debrisColor, float damage)
    {
        Transform.Position = position;
        if (Particles != null)
        {
            Particles.DebrisColor = debrisColor;
            Particles.Play();
        }
        if (Sounds.Length > 0)
        {
            string sound = Sounds.Length == 1 ? Sounds[0] : GameRandom.Pick(Sounds);
            SoundManager.Instance.PlayEffect(sound, Volume, side: SoundManager.GetSide(position));
        }
        if (DamageRadius > 0)
            ShotTargets.DamageAround(position, DamageRadius, damage, DamageType.Explosion, BossHealthPercent);
    }
}
