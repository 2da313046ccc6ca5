using System.Collections;

namespace Vantorix.Game;

public partial class Enemy
{
    /// <summary>Template of the enemy that this one turns into after <see cref="morphLifeTime"/> seconds.</summary>
    public string morphTemplate = "";
    public float morphLifeTime = 10;
    public ParticleSystem? morphFx;

    /// <summary>
    /// Health of the new enemy, as a multiple of this one's full health; 0 keeps the template's value.
    /// </summary>
    public float morphHealth;
    public bool morphIntoLarva,
        morphPassSpawn;

    IEnumerator WaitMorph()
    {
        yield return Wait.Seconds(morphLifeTime);
        Morph();
    }

    public void Morph()
    {
        if (morphTemplate == "")
            return;
        Transform? parent = Transform.Parent;
        GameObject next = Pools.Spawn(morphTemplate, Transform.Position, Transform.Rotation);
        next.Transform.SetParent(parent);
        Enemy? grown = next.GetInChildren<Enemy>(inactive: true);
        grown?.morphFx?.Play();
        if (morphHealth > 0)
            grown?.SetHp(maxHp * morphHealth);
        if (grown != null && WaveTracker.Has(this))
            WaveTracker.Enter(grown);
        if (morphIntoLarva && next.GetInChildren<MGBossController>(inactive: true) is { } larva)
        {
            next.Transform.Position = SkarvelUtil.Direction(Rng.Range(0f, 360f)) * Rng.Range(0f, 2f);
            larva.Transform.Position = Transform.Position;
            larva.SetLarva();
        }
        if (morphPassSpawn && Get<MGEggSpawn>() is { } mark)
            MGEggSpawnManager.Replace(mark, next.GetOrAdd<MGEggSpawn>());
        PoolUtils.Despawn(Transform);
    }
}
