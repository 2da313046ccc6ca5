using System.Collections;

namespace Vantorix.Game;

/// <summary>A bomb that only explodes when its detonator sets it off.</summary>
public partial class RemoteBomb : Component
{
    public string ExplosionTemplate = "";
    public GameObject? PooledRoot;

    public void Explode()
    {
        if (ExplosionTemplate != "")
            Pools.Spawn(ExplosionTemplate, Transform.Position);
        PatternPool.Release(PooledRoot ?? GameObject);
    }
}

/// <summary>
/// Sets off the bombs scattered by a shot, one after another, with a beam that can kill the ship on its way.
/// </summary>
public partial class BombDetonator : Component
{
    public bool LaserCanKill = true;
    public BaseShot? BombLauncher;
    public List<RemoteBomb> Bombs = [];

    /// <summary>Seconds that the beam stays on each bomb, before <see cref="TimeFactor"/> is applied.</summary>
    public float SecondsPerBomb = 0.05f;
    public float TimeFactor = 1;
    public string LaserSound = "";
    public AudioSource? LaserSoundSource;
    public ParticleSystem? MuzzleEffect;
    public ParticleSystem? ImpactEffect;
    public LineRenderer? LaserLine;
    public float LaserRadius = 0.1f;
    public InstantExplosion? ImpactExplosion;
    public Animator? Animator;
    public string EndState = "";

    protected override void Wake() => BombLauncher?.BulletCreated.Add(RegisterBomb);

    /// <summary>Also removes the bombs that have not been set off yet.</summary>
    protected override void OnDisable()
    {
        ShowLaser(false);
        foreach (RemoteBomb bomb in Bombs.Where(IsWaiting))
            PatternPool.Release(bomb.PooledRoot ?? bomb.GameObject);
        Bombs.Clear();
    }

    static bool IsWaiting(RemoteBomb bomb) => bomb.IsAlive() && bomb.GameObject.Active;

    public void RegisterBomb(PatternBullet bullet)
    {
        if (bullet.Object?.GetInChildren<RemoteBomb>(inactive: true) is { } bomb)
            Bombs.AddDistinct(bomb);
    }

    public void DetonateAll() => DetonateAll(null);

    public void DetonateAll(Action? onDone) => StartRoutine(DetonateInTurn(onDone));

    IEnumerator DetonateInTurn(Action? onDone)
    {
        while (Bombs.Count > 0)
        {
            RemoteBomb bomb = Bombs[0];
            Bombs.RemoveAt(0);
            if (IsWaiting(bomb))
                yield return Strike(bomb);
        }
        if (Animator.IsAlive() && EndState != "")
            Animator.Play(EndState);
        onDone?.Invoke();
    }

    IEnumerator Strike(RemoteBomb bomb)
    {
        if (LaserSoundSource.IsAlive())
            LaserSoundSource.Play();
        else
            SoundManager.Instance.PlayEffect(LaserSound);
        MuzzleEffect?.Play();
        float secondsLeft = SecondsPerBomb * TimeFactor;
        while (secondsLeft > 0 && IsWaiting(bomb))
        {
            Vector2 from = Transform.Position;
            Vector2 toBomb = bomb.Transform.Position - from;
            if (LaserCanKill)
                BattleManager.KillShipInPath(from, LaserRadius, toBomb, toBomb.Length());
            DrawLaser(from, from + toBomb);
            yield return null;
            secondsLeft -= Time.Delta;
        }
        ShowLaser(false);
        if (!IsWaiting(bomb))
            yield break;
        if (ImpactEffect.IsAlive())
        {
            ImpactEffect.Transform.Position = bomb.Transform.Position;
            ImpactEffect.Play();
        }
        ImpactExplosion?.ExplodeAt(bomb.Transform.Position);
        bomb.Explode();
    }

    void DrawLaser(Vector2 from, Vector2 to)
    {
        if (!LaserLine.IsAlive())
            return;
        LaserLine.WorldSpace = true;
        LaserLine.SetPoints(from, to);
        ShowLaser(true);
    }

    void ShowLaser(bool isOn)
    {
        if (LaserLine.IsAlive())
            LaserLine.Enabled = isOn;
    }
}
