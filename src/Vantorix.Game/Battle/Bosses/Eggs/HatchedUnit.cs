namespace Vantorix.Game;

/// <summary>Marks a unit that hatched from an egg, with the egg's brood id.</summary>
public partial class HatchedUnit : Component
{
    public string BroodId = "";

    protected override void OnDisable() => HatchedUnits.Remove(this);
}

/// <summary>Keeps track of the hatched units that are alive.</summary>
public static class HatchedUnits
{
    public static readonly Dictionary<string, List<HatchedUnit>> UnitsByBrood = [];

    static HatchedUnits() => World.OnSceneEnd(UnitsByBrood.Clear);

    public static void Add(HatchedUnit unit)
    {
        if (!UnitsByBrood.TryGetValue(unit.BroodId, out List<HatchedUnit>? brood))
            UnitsByBrood[unit.BroodId] = brood = [];
        brood.AddDistinct(unit);
    }

    public static void Remove(HatchedUnit unit)
    {
        if (UnitsByBrood.TryGetValue(unit.BroodId, out List<HatchedUnit>? brood))
            brood.Remove(unit);
    }
}
