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
    public static int Index(string name)
    {
        int index = Array.IndexOf(Names, name);
        if (index >= 0)
            return index;
        Log.Warning($"There is no sorting layer \"{name}\"");
        return Array.IndexOf(Names, "Default");
    }

    /// <summary>
    /// Returns the sort key: layer first, then order. Renderers in a sorting group take both from the group and are
    /// then sorted by their own order.
    /// </summary>
    public static ulong SortKey(int layer, int order, int group = 0, int inner = 0)
    {
        // Added to each order, because a negative number in the key would sort after the positive ones.
        const int OrderOffset = 32768;
        return (ulong)(byte)layer << 48
            | (ulong)(ushort)(order + OrderOffset) << 32
            | (ulong)(ushort)group << 16
            | (ushort)(inner + OrderOffset);
    }
}
