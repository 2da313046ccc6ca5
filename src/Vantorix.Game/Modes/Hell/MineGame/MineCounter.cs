namespace Vantorix.Game;

/// <summary>
/// The mines that the player can still place. Shows their number, with a hint at the start and a warning when few are
/// left.
/// </summary>
public sealed class MineCounter : Component
{
    const int HintThreshold = 8;
    const int WarningThreshold = 3;

    static readonly Color WarningColor = Color.FromHex("#FF5A4A");

    static MineCounter? current;

    public GameObject[] MineIcons = [];
    public Text HintText = null!;

    int count;

    /// <summary>0 outside the mine game. The ship does not fire until all mines are placed.</summary>
    public static int MinesLeft => current.Exists() ? current.count : 0;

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
        Pools.Spawn("HeroMine", PlayerController.Instance.Transform.Position);
        current!.count--;
        current.Show(current.count);
    }

    void Show(int minesLeft)
    {
        for (int i = 0; i < MineIcons.Length; i++)
            MineIcons[i].SetActive(i < minesLeft);
        bool shouldShowHint = minesLeft > HintThreshold;
        bool shouldWarn = minesLeft <= WarningThreshold;
        HintText.GameObject.SetActive(shouldShowHint || shouldWarn);
        if (!shouldWarn)
            return;
        HintText.Color = WarningColor;
        HintText.Key = minesLeft > 0 ? "circle_few" : "circle_out";
    }
}
