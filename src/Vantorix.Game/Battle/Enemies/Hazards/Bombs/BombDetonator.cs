/*
 * Keeps a list of the bombs that BombLauncher creates and works through it in a routine. Wake
 * subscribes RegisterBomb to the launcher, and DetonateAll starts DetonateInTurn, which takes
 * bombs from the front of the list and waits for Strike on each. Bombs can disappear at any time,
 * so IsWaiting is asked again before each use.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Sets off the bombs scattered by a shot, one after another, with a harmless beam.</summary>
public class BombDetonator : Component
{
    public BaseShot? BombLauncher;
    public List<RemoteBomb> Bombs = [];

    /// <summary>Seconds that the beam stays on each bomb.</summary>
    public float SecondsPerBomb = 0.05f;

    /// <summary>Shortens that time as a boss gets faster.</summary>
    public float DurationFactor = 1;
    public string LaserSound = "";
    public LineRenderer? LaserLine;
    public InstantExplosion? ImpactExplosion;

    protected override void Wake() => BombLauncher?.BulletCreated.Add(RegisterBomb);

    /// <summary>Also removes the bombs that have not been set off yet.</summary>
    protected override void OnDisable()
    {
        HideLaser();
        // Bombs that have already gone off or been released are skipped, so they are not released
        // twice.
        foreach (RemoteBomb bomb in Bombs.Where(IsWaiting))
            PatternPool.Release(bomb.GameObject);
        Bombs.Clear();
    }

    static bool IsWaiting(RemoteBomb bomb) => bomb.Exists() && bomb.GameObject.IsActive;

    public void RegisterBomb(BulletHandle bullet)
    {
        if (bullet.Object?.GetInChildren<RemoteBomb>(inactive: true) is { } bomb)
            Bombs.AddDistinct(bomb);
    }

    public void DetonateAll() => StartRoutine(DetonateInTurn());

    IEnumerator DetonateInTurn()
    {
        // The count is read again after each strike, so bombs registered in the meantime are set
        // off as well.
        while (Bombs.Count > 0)
        {
            RemoteBomb bomb = Bombs[0];
            Bombs.RemoveAt(0);
            if (IsWaiting(bomb))
                yield return Strike(bomb);
        }
    }

    IEnumerator Strike(RemoteBomb bomb)
    {
        SoundManager.Instance.PlayEffect(LaserSound);
        // With 0.05 seconds and frames of 0.02, the beam shows for three frames; a factor of 0.5
        // makes it two. At zero the bomb explodes without a beam.
        float secondsLeft = SecondsPerBomb * DurationFactor;
        while (secondsLeft > 0 && IsWaiting(bomb))
        {
            // Drawn again in each frame, so that the beam follows a moving bomb.
            DrawLaserTo(bomb.Transform.Position);
            yield return null;
            secondsLeft -= Time.Delta;
        }
        HideLaser();
        // The bomb may have gone while the beam was on it, and then there is nothing to explode.
        if (!IsWaiting(bomb))
            yield break;
        ImpactExplosion?.ExplodeAt(bomb.Transform.Position);
        bomb.Explode();
    }

    void DrawLaserTo(Vector2 target)
    {
        if (!LaserLine.Exists())
            return;
        LaserLine.WorldSpace = true;
        LaserLine.SetPoints(Transform.Position, target);
        LaserLine.Enabled = true;
    }

    void HideLaser()
    {
        if (LaserLine.Exists())
            LaserLine.Enabled = false;
    }
}
