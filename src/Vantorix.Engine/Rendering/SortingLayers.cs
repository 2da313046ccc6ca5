namespace Vantorix.Engine;

/// <summary>
/// The layers from back to front. The player's bullets and notices shown in battle are behind the enemies, so that they
/// do not hide them.
/// </summary>
public static class SortingLayers
{
    static readonly string[] Names =
    [
        "Background",
        "Far",
        "Default",
        "PlayerBullets",
        "Notices",
        "Enemies",
        "Player",
        "Effects",
        "Pickups",
        "EnemyBullets",
        "Hud",
        "Screen",
        "Popups",
        "Overlay",
    ];

    /// <summary>Returns the index of a layer. An unknown name logs a warning and returns the default layer.</summary>
    public static int IndexOf(string name)
    {
        int index = Array.IndexOf(Names, name);
        if (index >= 0)
            return index;
        Log.Warning($"There is no sorting layer \"{name}\"");
        return Array.IndexOf(Names, "Default");
    }

    /// <summary>
    /// Returns a number by which renderers are sorted: by layer, and within a layer by order. Renderers in a sorting
    /// group pass the layer and the order of the group.
    /// </summary>
    /// <param name="group">Number of the sorting group, which keeps its renderers together.</param>
    /// <param name="orderInGroup">Order of the renderer among those of its group.</param>
    public static ulong CreateSortKey(int layer, int order, int group = 0, int orderInGroup = 0)
    {
        // Added to each order, because a negative number in the key would sort after the positive ones.
        const int OrderOffset = 32768;
        return (ulong)(byte)layer << 48
            | (ulong)(ushort)(order + OrderOffset) << 32
            | (ulong)(ushort)group << 16
            | (ushort)(orderInGroup + OrderOffset);
    }
}
