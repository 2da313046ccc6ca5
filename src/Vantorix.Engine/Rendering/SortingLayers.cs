namespace Vantorix.Engine;

/// <summary>Back to front. The player's fire hides nobody, and neither does what the game has to say meanwhile.</summary>
public static class SortingLayers
{
    static readonly string[] Names =
    [
        "Background", "Far", "Default", "PlayerBullets", "Notices", "Enemies", "Player", "Effects", "Pickups", "EnemyBullets",
        "Hud", "Screen", "Popups", "Overlay",
    ];

    /// <summary>An unknown name is reported and counts as "Default".</summary>
    public static int Index(string name)
    {
        int index = Array.IndexOf(Names, name);
        if (index >= 0)
            return index;
        Log.Warning($"There is no sorting layer \"{name}\"");
        return Array.IndexOf(Names, "Default");
    }

    /// <summary>Layer first, then order; inside a group the group's own order, and then the place in it.</summary>
    public static ulong Key(int layer, int order, int group = 0, int inner = 0) =>
        (ulong)(byte)layer << 48 | (ulong)(ushort)(order + 32768) << 32 | (ulong)(ushort)group << 16 | (ushort)(inner + 32768);
}
