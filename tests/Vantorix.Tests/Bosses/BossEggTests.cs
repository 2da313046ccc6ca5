/*
 * Follows brood eggs and boss eggs from growth in a nest to hatching, and through the death of a
 * unit, nest or boss. Each test builds or loads a nest, lets simulated time pass, and reads the
 * results from shared registries such as HatchedUnits and BossController. The constructor sets the
 * ship and random seed first, so hatching counts repeat.
 */
namespace Vantorix.Tests;

public class BossEggTests : GameTest
{
    public BossEggTests()
    {
        TestShip.CreateIdle(new Vector2(0, -5));
        GameRandom.Seed(3);
    }

    [Fact]
    public void Each_ripe_egg_drops_once_and_is_replaced_and_its_hatched_units_are_counted_while_they_live()
    {
        EggNest group = new GameObject("Eggs").Add<EggNest>();
        for (int i = 0; i < 2; i++)
        {
            // The slot stays inactive until its templates, nest and delay are set, so it never
            // starts with defaults.
            EggSlot slot = new GameObject("Slot", active: false)
            {
                Transform = { Position = new Vector2(i, 4) },
            }.Add<EggSlot>();
            slot.EggTemplates = ["Bosses/Common/BroodEgg"];
            slot.Nest = group;
            slot.GrowthDelay = 1;
            slot.GameObject.SetActive(true);
        }
        Run(1.1f);
        // Three drops are requested from two ripe slots, so the last call has nothing to drop.
        for (int i = 0; i < 3; i++)
            group.DropEgg();
        Assert.Empty(group.RipeSlots);
        Run(4.2f);
        Assert.Equal(2, group.RipeSlots.Count);
        int hatched = HatchedUnits.UnitsByBrood["brood"].Count;
        // Two eggs were dropped, so this range means one or two units per egg.
        Assert.InRange(hatched, 2, 4);
        HatchedUnits.UnitsByBrood["brood"][0].Get<Enemy>()!.Kill();
        Assert.Equal(hatched - 1, HatchedUnits.UnitsByBrood["brood"].Count);
    }

    /// <summary>
    /// The egg hatches a boss. As a larva it takes several times the damage; later it grows up with full health. It
    /// dies with its nest.
    /// </summary>
    [Fact]
    public void Boss_larva_grows_up_with_full_health_and_dies_with_its_nest()
    {
        TinyBoss tiny = new([1]);
        GameObject nest = Templates.Create("Bosses/Common/Nest", parent: tiny.Boss.Transform);
        nest.SetActive(true);
        RunUntil(static () => BossController.AllBosses.Count >= 2);
        BossController young = Assert.Single(BossController.AllBosses, boss => boss != tiny.Boss);
        Run(0.1f);
        Assert.Equal((true, 50), (young.Get<BossLarva>()!.IsLarva, young.MaxHealth));
        young.Phases[0].Parts[0].TakePureDamage(5);
        // Five damage costs 20 health, from 50 to 30: a larva takes four times the damage.
        Assert.Equal(30, young.Health);
        Run(6.2f);
        Assert.Equal((false, 50), (young.Get<BossLarva>()!.IsLarva, young.Health));
        nest.SetActive(false);
        Run(0.1f);
        Assert.True(young.IsDying);
    }

    [Fact]
    public void Dropped_egg_does_not_hatch_after_the_boss_has_died()
    {
        TinyBoss tiny = new([1]);
        Templates.Create("Bosses/Common/Nest", parent: tiny.Boss.Transform).SetActive(true);
        RunUntil(static () => GameObject.FindAll<Egg>().Any(static egg => egg.IsFalling));
        Egg egg = Assert.Single(GameObject.FindAll<Egg>(), static egg => egg.IsFalling);
        // This is the boss's only part, so killing it defeats the boss while the egg is still
        // falling.
        tiny.GetPart(0).Kill();
        Run(3);
        Assert.False(egg.IsFalling);
        Assert.Empty(BossController.AllBosses);
    }
}
