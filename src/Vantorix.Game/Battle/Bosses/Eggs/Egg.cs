using System.Collections;

namespace Vantorix.Game;

/// <summary>An egg that falls once it is dropped, and hatches after a few seconds.</summary>
public class Egg : Component
{
    /// <summary>The hatched units are counted together with all others that have the same id.</summary>
    public string BroodId = "";
    public string UnitTemplate = "";
    public int[] UnitCountRange = [1, 1];
    public float[] HatchDelayRange = [3, 4];

    /// <summary>Health of each unit, as a fraction of the boss's; 0 keeps the unit's own.</summary>
    public float HealthShare;

    /// <summary>Whether the egg contains a boss, which starts as a larva.</summary>
    public bool HatchesBoss;
    public GameObject Visual = null!;
    public ParticleSystem? HatchEffect;
    public float FallSpeed = 2;
    public bool IsFalling;

    internal EggNest? Nest;

    /// <summary>Whether the nest is gone already. Units that die with their nest must not hatch after it.</summary>
    bool IsNestGone => Nest is { BroodId: not "" } && !(Nest.Exists() && Nest.GameObject.IsActive);

    protected override void OnEnable()
    {
        IsFalling = false;
        Visual.SetActive(true);
    }

    public void Drop()
    {
        IsFalling = true;
        StartRoutine(HatchLater());
    }

    IEnumerator HatchLater()
    {
        yield return Wait.Seconds(HatchDelayRange.GetRandomFloatWithin());
        HatchUnits();
        yield return Wait.Seconds(2);
        BattlePool.Despawn(Transform);
    }

    protected override void Update()
    {
        if (IsFalling)
            Transform.Position -= new Vector2(0, FallSpeed * Time.Delta);
    }

    public void HatchUnits()
    {
        int count = IsNestGone ? 0 : GameRandom.Range(UnitCountRange[0], UnitCountRange[1] + 1);
        for (int i = 0; i < count; i++)
            HatchUnit();
        Visual.SetActive(false);
        IsFalling = false;
        HatchEffect?.Play();
    }

    public void HatchUnit()
    {
        // Bosses keep too much state to be pooled.
        GameObject unit = HatchesBoss
            ? Templates.Create(UnitTemplate, Transform.Position)
            : Pools.Spawn(UnitTemplate, Transform.Position);
        HatchedUnit hatched = unit.GetOrAdd<HatchedUnit>();
        hatched.BroodId = BroodId;
        HatchedUnits.Add(hatched);
        float health = GetHealthFromBoss();
        if (unit.Get<BossController>() is { } boss)
        {
            if (health > 0)
                boss.Health = health;
            boss.Get<BossLarva>()?.Begin();
        }
        else if (health > 0)
        {
            unit.Get<Enemy>()?.SetFullHealth(health);
        }
    }

    /// <summary>Returns the health that a unit gets from its boss; 0 if it keeps its own.</summary>
    float GetHealthFromBoss()
    {
        if (HealthShare <= 0)
            return 0;
        BossController? mother = BossController.AllBosses.MaxBy(static boss => boss.MaxHealth);
        return mother?.CalculateHelperHealth(HealthShare) ?? 0;
    }
}

/// <summary>Holds one egg at a boss, and grows a new one soon after it has dropped.</summary>
public class EggSlot : Component
{
    public string[] EggTemplates = [];
    public float GrowthDelay = 0.5f;
    public Egg? HeldEgg;
    public EggNest? Nest;

    protected override void OnEnable() => StartGrowing();

    public void StartGrowing()
    {
        if (HeldEgg == null)
            StartRoutine(Grow());
    }

    IEnumerator Grow()
    {
        yield return Wait.Seconds(GrowthDelay);
        HeldEgg = Pools.Spawn<Egg>(EggTemplates.GetRandomElement(), Transform.Position, Transform.Rotation, Transform);
        HeldEgg.Transform.LocalScale = new Vector2(0.2f);
        HeldEgg.Transform.TweenScale(1, 0.4f).Ease(Ease.OutBack);
        Nest?.RipeSlots.AddDistinct(this);
    }

    public void DropEgg()
    {
        if (HeldEgg is not { } egg)
            return;
        egg.Transform.SetParent(null);
        egg.Nest = Nest;
        egg.Drop();
        HeldEgg = null;
        Nest?.RipeSlots.Remove(this);
        StartGrowing();
    }

    /// <summary>An egg that has not dropped disappears with the boss.</summary>
    protected override void OnDisable()
    {
        if (HeldEgg is { } egg && egg.Exists())
            BattlePool.Despawn(egg.Transform);
        HeldEgg = null;
        Nest?.RipeSlots.Remove(this);
    }
}

/// <summary>Drops one of the ripe eggs when a boss's animation clip calls "Launch".</summary>
public class EggNest : Component
{
    public readonly List<EggSlot> RipeSlots = [];

    /// <summary>
    /// Id of the units that hatch from this nest's eggs. They die with the nest, and <see cref="MaxLivingUnits"/>
    /// limits their number. If it is empty, neither applies.
    /// </summary>
    public string BroodId = "";

    /// <summary>The nest drops no egg while this many of its units live.</summary>
    public int MaxLivingUnits = 2;

    List<HatchedUnit> LivingUnits => HatchedUnits.UnitsByBrood.GetValueOrDefault(BroodId) ?? [];

    public void DropEgg()
    {
        if (RipeSlots.Count > 0 && (BroodId == "" || LivingUnits.Count < MaxLivingUnits))
            RipeSlots[GameRandom.Range(0, RipeSlots.Count)].DropEgg();
    }

    protected override void OnDisable()
    {
        foreach (HatchedUnit unit in LivingUnits.ToArray())
            unit.Get<Enemy>()?.Kill();
    }
}
