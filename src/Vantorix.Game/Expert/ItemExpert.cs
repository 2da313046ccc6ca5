namespace Vantorix.Game;

/// <summary>An expert item that the player owns.</summary>
public partial class ItemExpert
{
    public int id;

    /// <summary>Its tier.</summary>
    public int type;
}
