namespace Vantorix.Game;

/// <summary>Marks a unit that hatched from an egg, with the egg's spawn id.</summary>
public partial class MGEggSpawn : Component
{
    public string id = "";

    protected override void OnDisable() => MGEggSpawnManager.RemoveSpawn(this);
}

/// <summary>Keeps track of the hatched units that are alive.</summary>
public static class MGEggSpawnManager
{
    public static readonly Dictionary<string, List<MGEggSpawn>> spawned = [];

    static MGEggSpawnManager() => World.OnSceneEnd(spawned.Clear);

    public static void AddSpawn(MGEggSpawn spawn)
    {
        if (!spawned.TryGetValue(spawn.id, out List<MGEggSpawn>? units))
            spawned[spawn.id] = units = [];
        units.AddDistinct(spawn);
    }

    public static void RemoveSpawn(MGEggSpawn spawn)
    {
        if (spawned.TryGetValue(spawn.id, out List<MGEggSpawn>? units))
            units.Remove(spawn);
    }

    /// <summary>Replaces a unit by the one that it turns into.</summary>
    public static void Replace(MGEggSpawn from, MGEggSpawn to)
    {
        RemoveSpawn(from);
        to.id = from.id;
        AddSpawn(to);
    }
}
