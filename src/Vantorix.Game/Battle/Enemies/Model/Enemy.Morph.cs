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
    public bool morphIntoLarva;
    public bool morphPassSpawn;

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
        GameObject newObject = Pools.Spawn(morphTemplate, Transform.Position, Transform.Rotation);
        newObject.Transform.SetParent(parent);
        Enemy? newEnemy = newObject.GetInChildren<Enemy>(inactive: true);
        newEnemy?.morphFx?.Play();
        if (morphHealth > 0)
            newEnemy?.SetHp(maxHp * morphHealth);
        if (newEnemy != null && WaveTracker.Has(this))
            WaveTracker.Enter(newEnemy);
        if (morphIntoLarva && newObject.GetInChildren<MGBossController>(inactive: true) is { } larva)
        {
            newObject.Transform.Position = SkarvelUtil.Direction(Rng.Range(0f, 360f)) * Rng.Range(0f, 2f);
            larva.Transform.Position = Transform.Position;
            larva.SetLarva();
        }
        if (morphPassSpawn && Get<MGEggSpawn>() is { } eggSpawn)
            MGEggSpawnManager.Replace(eggSpawn, newObject.GetOrAdd<MGEggSpawn>());
        PoolUtils.Despawn(Transform);
    }
}
