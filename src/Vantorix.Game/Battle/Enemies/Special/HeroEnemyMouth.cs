using System.Collections;

namespace Vantorix.Game;

/// <summary>Spits out volleys of small mouths, which are destroyed together with it.</summary>
public sealed class HeroEnemyMouth : Component
{
    const float VolleyDelay = 3;
    const float OpeningSeconds = 1;

    /// <summary>Kind of small mouth that it spits: 1, 2 or 3.</summary>
    public int typeMouth = 1;
    public Transform posSpawn = null!;

    /// <summary>Small mouths per volley, and in total.</summary>
    public int numMini = 2;
    public int maxMini = 6;

    /// <summary>Number of volleys in this life, and how many are done.</summary>
    public int timeSpawn;
    public int countSpawn;

    public Animator? anim;
    public List<HeroEnemyMouthMini> miniList = [];

    protected override void OnEnable()
    {
        if (GameManager.Instance is { isUniverseX: true })
            return;
        miniList = [];
        timeSpawn = numMini == 0 ? 0 : maxMini / numMini;
        countSpawn = 0;
        StartRoutine(SpitAll());
    }

    IEnumerator SpitAll()
    {
        do
        {
            yield return Wait.Seconds(VolleyDelay);
            anim?.SetTrigger("isAttack");
            yield return Wait.Seconds(OpeningSeconds);
            for (int i = 0; i < numMini; i++)
                SpawnMini();
        } while (++countSpawn < timeSpawn);
    }

    public void SpawnMini()
    {
        string template = typeMouth == 1 ? "HeroEnemyMouthMini" : "HeroEnemyMouthMini" + typeMouth;
        miniList.Add(Pools.Spawn<HeroEnemyMouthMini>(template, posSpawn.Position));
    }

    protected override void OnDisable() => miniList.ForEach(static mini => mini.BeDestroy());
}
