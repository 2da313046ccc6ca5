using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Fires the same shot once from each of several muzzles, in random order. Each time, it points where the muzzle does.
/// </summary>
public partial class MuzzleBarrage : Component
{
    public BaseShot Shot = null!;
    public List<Transform> Muzzles = [];
    public float BarrageSeconds = 2;

    public void StartShooting()
    {
        StopAllRoutines();
        if (Muzzles.Count > 0)
            StartRoutine(FireBarrage());
    }

    public void StopShooting() => StopAllRoutines();

    /// <summary>Fires from one muzzle after another. The turn of an inactive one passes without a shot.</summary>
    IEnumerator FireBarrage()
    {
        List<Transform> shuffledMuzzles = [.. Muzzles];
        GameRandom.Shuffle(shuffledMuzzles);
        foreach (Transform muzzle in shuffledMuzzles)
        {
            if (muzzle.Exists() && muzzle.GameObject.IsActive)
                ShootFrom(muzzle);
            yield return Wait.Seconds(BarrageSeconds / Muzzles.Count);
        }
    }

    void ShootFrom(Transform muzzle)
    {
        Shot.Transform.Position = muzzle.Position;
        Shot.Transform.Rotation = muzzle.Rotation;
        Shot.FireShot();
    }
}
