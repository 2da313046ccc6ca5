using System.Collections;

namespace Vantorix.Game;

/// <summary>Spits out small mouths in volleys. All of them go when it does.</summary>
public sealed class HeroEnemyMouth : Component
{
    const float BeforeVolley = 3, Opening = 1;

    /// <summary>Which small mouths it spits: 1, 2 or 3.</summary>
    public int typeMouth = 1;
    public Transform posSpawn = null!;

    /// <summary>In a volley, and in all.</summary>
    public int numMini = 2, maxMini = 6;

    /// <summary>Volleys in this life, and those that are over.</summary>
    public int timeSpawn, countSpawn;

    public Animator? anim;
    public List<HeroEnemyMouthMini> miniList = [];

    protected override void OnEnable()
    {
        if (GameManager.Instance is { isUniverseX: true })
            return;
        miniList = [];
        (timeSpawn, countSpawn) = (numMini == 0 ? 0 : maxMini / numMini, 0);
        StartRoutine(SpitAll());
    }

    IEnumerator SpitAll()
    {
        do
        {
            yield return Wait.Seconds(BeforeVolley);
            anim?.SetTrigger("isAttack");
            yield return Wait.Seconds(Opening);
            for (int i = 0; i < numMini; i++)
                SpawnMini();
        }
        while (++countSpawn < timeSpawn);
    }

    public void SpawnMini() =>
        miniList.Add(Pools.Spawn<HeroEnemyMouthMini>("HeroEnemyMouthMini" + (typeMouth == 1 ? "" : typeMouth), posSpawn.Position));

    protected override void OnDisable() => miniList.ForEach(static mini => mini.BeDestroy());
}
