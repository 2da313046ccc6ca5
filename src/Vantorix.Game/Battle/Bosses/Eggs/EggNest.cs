namespace Vantorix.Game;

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

    internal bool DoUnitsDieWithNest => BroodId != "";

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
