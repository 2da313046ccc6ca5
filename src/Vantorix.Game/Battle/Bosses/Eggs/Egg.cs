using System.Collections;

namespace Vantorix.Game;

/// <summary>An egg that falls once it is dropped, and hatches after a few seconds.</summary>
public class Egg : Component
{
    /// <summary>Given to the hatched units, see <see cref="EggNest.BroodId"/>.</summary>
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

    /// <summary>
    /// Whether the units would be dead already, because they die with their nest and that is gone.
    /// </summary>
    bool HasDiedWithNest => Nest is { DoUnitsDieWithNest: true } && !(Nest.Exists() && Nest.GameObject.IsActive);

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
        int count = HasDiedWithNest ? 0 : UnitCountRange.GetRandomIntWithin();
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
