namespace Vantorix.Game;

/// <summary>
/// The mines that the player can still place. Shows their number. The text below explains the game at first, and later
/// warns that few mines are left.
/// </summary>
public sealed class MineCounter : Component
{
    /// <summary>The explanation stays until the player has placed two of the ten mines.</summary>
    const int MinMinesForHint = 9;
    const int MaxMinesForWarning = 3;

    static readonly Color WarningColor = Color.FromHex("#FF5A4A");

    static MineCounter? current;

    public GameObject[] MineIcons = [];
    public Text HintText = null!;

    int count;

    /// <summary>0 outside the mine game. The ship does not fire until all mines are placed.</summary>
    public static int MinesLeft => current.Exists() ? current.count : 0;

    /// <summary>Shows the counter. Its template already has ten mines, and the text that explains the game.</summary>
    public static void Begin(int mineCount)
    {
        current = Templates.Create("Battle/MineCounter").Get<MineCounter>()!;
        current.count = mineCount;
    }

    public static void End()
    {
        if (current.Exists())
            current.GameObject.Destroy();
        current = null;
    }

    /// <summary>Drops a mine at the ship. Outside the mine game, there are none, and this does nothing.</summary>
    public static void DropMine()
    {
        if (MinesLeft <= 0)
            return;
        Pools.Spawn("ShipMine", PlayerController.Instance.Transform.Position);
        current!.count--;
        current.Show(current.count);
    }

    void Show(int minesLeft)
    {
        for (int i = 0; i < MineIcons.Length; i++)
            MineIcons[i].SetActive(i < minesLeft);
        bool isWarning = minesLeft <= MaxMinesForWarning;
        HintText.GameObject.SetActive(isWarning || minesLeft >= MinMinesForHint);
        if (!isWarning)
            return;
        HintText.Color = WarningColor;
        HintText.Key = minesLeft > 0 ? "hell_mines_few" : "hell_mines_out";
    }
}
