namespace Vantorix.Engine;

/// <summary>The layers that decide which objects touch each other and what a cast can hit.</summary>
public static class CollisionLayers
{
    /// <summary>Each layer is a bit of a mask.</summary>
    internal const int MaxCount = 32;

    public const int Default = 0;
    public const int UI = 5;
    public const int Player = 8;
    public const int Enemy = 9;
    public const int PlayerBullet = 10;
    public const int EnemyBullet = 11;
    public const int Pickup = 12;
    public const int Wall = 13;
    public const int Ally = 14;
    public const int Shield = 15;
    public const int Skill = 16;
    public const int Zone = 17;

    static readonly Dictionary<string, int> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["Default"] = Default,
        ["UI"] = UI,
        ["Player"] = Player,
        ["Enemy"] = Enemy,
        ["PlayerBullet"] = PlayerBullet,
        ["EnemyBullet"] = EnemyBullet,
        ["Pickup"] = Pickup,
        ["Wall"] = Wall,
        ["Ally"] = Ally,
        ["Shield"] = Shield,
        ["Skill"] = Skill,
        ["Zone"] = Zone,
    };

    /// <summary>
    /// When two objects touch, the one whose layer comes first in this list counts as struck and is notified first.
    /// </summary>
    static readonly int[] StrikeOrder =
    [
        Player,
        Ally,
        Shield,
        Enemy,
        Wall,
        Default,
        Zone,
        Skill,
        Pickup,
        EnemyBullet,
        PlayerBullet,
    ];

    /// <summary>The rank of each layer in that list. Those that are not in it count as the default layer.</summary>
    static readonly int[] Ranks = [.. Enumerable.Range(0, MaxCount).Select(FindRank)];

    internal static int GetRank(int layer) => Ranks[ToIndex(layer)];

    /// <summary>Turns any number into a valid layer: 32 counts as 0 again, as in a bit shift.</summary>
    internal static int ToIndex(int layer) => layer & (MaxCount - 1);

    internal static bool IsInMask(int layer, int mask) => (mask & 1 << layer) != 0;

    static int FindRank(int layer)
    {
        int rank = Array.IndexOf(StrikeOrder, layer);
        return rank >= 0 ? rank : Array.IndexOf(StrikeOrder, Default);
    }

    public static bool Exists(string name) => Names.ContainsKey(name);

    /// <summary>
    /// Returns the layer with that name. An unknown name logs a warning and returns the default layer.
    /// </summary>
    public static int IndexOf(string name)
    {
        if (Names.TryGetValue(name, out int layer))
            return layer;
        Log.Warning($"There is no layer \"{name}\"");
        return Default;
    }

    /// <summary>Returns a mask that includes the layers with these names.</summary>
    public static int GetMask(params ReadOnlySpan<string> names)
    {
        int mask = 0;
        foreach (string name in names)
            mask |= 1 << IndexOf(name);
        return mask;
    }
}
