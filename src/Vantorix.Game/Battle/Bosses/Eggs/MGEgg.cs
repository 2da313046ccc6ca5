using System.Collections;

namespace Vantorix.Game;

/// <summary>An egg that falls once it is dropped, and hatches after a few seconds.</summary>
public class MGEgg : Component
{
    /// <summary>Key under which the hatched units are counted.</summary>
    public string spawnId = "";
    public string unitTemplate = "";
    public int[] spawnCount = [1, 1];
    public float[] spawnTime = [3, 4];

    /// <summary>Health of each unit, as a fraction of the boss's; 0 keeps the unit's own.</summary>
    public float healthShare;

    /// <summary>Whether the egg contains a boss, which starts as a larva.</summary>
    public bool hatchesBoss;
    public GameObject visualContainer = null!;
    public ParticleSystem? psSpawn;
    public float speed = 2;
    public bool isDropping;

    internal MGEggSlotGroup? nest;

    /// <summary>Whether the nest is gone already. Units that die with their nest must not hatch after it.</summary>
    bool IsNestGone => nest is { brood: not "" } && !(nest.IsAlive() && nest.GameObject.Active);

    protected override void OnEnable()
    {
        isDropping = false;
        visualContainer.SetActive(true);
    }

    public void Drop()
    {
        isDropping = true;
        StartRoutine(Ripen());
    }

    IEnumerator Ripen()
    {
        yield return Wait.Seconds(spawnTime.GetRandomWithin());
        SpawnUnits();
        yield return Wait.Seconds(2);
        PoolUtils.Despawn(Transform);
    }

    protected override void Update()
    {
        if (isDropping)
            Transform.Position -= new Vector2(0, speed * Time.Delta);
    }

    public void SpawnUnits()
    {
        int count = IsNestGone ? 0 : Rng.Range(spawnCount[0], spawnCount[1] + 1);
        for (int i = 0; i < count; i++)
            SpawnUnit();
        visualContainer.SetActive(false);
        isDropping = false;
        psSpawn?.Play();
    }

    public void SpawnUnit()
    {
        // Bosses keep too much state to be pooled.
        GameObject unit = hatchesBoss
            ? Templates.Create(unitTemplate, Transform.Position)
            : Pools.Spawn(unitTemplate, Transform.Position);
        MGEggSpawn spawn = unit.GetOrAdd<MGEggSpawn>();
        spawn.id = spawnId;
        MGEggSpawnManager.AddSpawn(spawn);
        float health =
            healthShare > 0 && MGBossController.instances.MaxBy(static boss => boss.maxHp) is { } mother
                ? mother.HelperHealth(healthShare)
                : 0;
        if (unit.Get<MGBossController>() is { } larva)
        {
            if (health > 0)
                larva.hp = health;
            larva.SetLarva();
        }
        else if (health > 0)
        {
            unit.Get<Enemy>()?.SetHp(health);
        }
    }
}

/// <summary>Holds one egg at a boss, and grows a new one soon after it has dropped.</summary>
public class MGEggSlot : Component
{
    public string[] eggTemplates = [];
    public float loadTime = 0.5f;
    public MGEgg? loadedEgg;
    public MGEggSlotGroup? group;

    protected override void OnEnable() => Load();

    public void Load()
    {
        if (loadedEgg == null)
            StartRoutine(Grow());
    }

    IEnumerator Grow()
    {
        yield return Wait.Seconds(loadTime);
        loadedEgg = Pools.Spawn<MGEgg>(
            eggTemplates.GetRandomElement(),
            Transform.Position,
            Transform.Rotation,
            Transform
        );
        loadedEgg.Transform.LocalScale = new Vector2(0.2f);
        loadedEgg.Transform.TweenScale(1, 0.4f).Ease(Ease.OutBack);
        group?.availSlots.AddDistinct(this);
    }

    public void Launch()
    {
        if (loadedEgg is not { } egg)
            return;
        egg.Transform.SetParent(null);
        egg.nest = group;
        egg.Drop();
        loadedEgg = null;
        group?.availSlots.Remove(this);
        Load();
    }

    /// <summary>An egg that has not dropped disappears with the boss.</summary>
    protected override void OnDisable()
    {
        if (loadedEgg is { } egg && egg.IsAlive())
            PoolUtils.Despawn(egg.Transform, resetParent: true);
        loadedEgg = null;
        group?.availSlots.Remove(this);
    }
}

/// <summary>Drops one of the ripe eggs when a boss's animation clip calls "Launch".</summary>
public class MGEggSlotGroup : Component
{
    public readonly List<MGEggSlot> availSlots = [];

    /// <summary>
    /// Key of the units that belong to this nest: it drops no egg while <see cref="maxAlive"/> of them live, and they
    /// die with it. Empty for no such limit.
    /// </summary>
    public string brood = "";
    public int maxAlive = 2;

    List<MGEggSpawn> LivingUnits => MGEggSpawnManager.spawned.GetValueOrDefault(brood) ?? [];

    public void Launch()
    {
        if (availSlots.Count > 0 && (brood == "" || LivingUnits.Count < maxAlive))
            availSlots[Rng.Range(0, availSlots.Count)].Launch();
    }

    protected override void OnDisable()
    {
        foreach (MGEggSpawn unit in LivingUnits.ToArray())
            unit.Get<Enemy>()?.Kill();
    }
}
