namespace Vantorix.Game;

/// <summary>Shows the remaining mines, with a hint at the start and a warning when few are left.</summary>
public sealed class MineCounter : Component
{
    const int HintThreshold = 8;
    const int WarningThreshold = 3;

    static readonly Color WarningColor = Color.FromHex("#FF5A4A");

    public GameObject[] MineIcons = [];
    public Text HintText = null!;

    public void Show(int minesLeft)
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

public partial class BattleScreen
{
    MineCounter? mineCounter;

    /// <summary>Shows a new counter, or removes the old one.</summary>
    public void SetMineCounterShown(bool isShown)
    {
        if (mineCounter.Exists())
            mineCounter.GameObject.Destroy();
        mineCounter = isShown ? Templates.Create("Battle/MineCounter").Get<MineCounter>() : null;
    }

    /// <summary>Drops a mine at the ship. Outside the mine game, there are none, and this does nothing.</summary>
    public void DropMine()
    {
        if (MinesLeft <= 0)
            return;
        Pools.Spawn("HeroMine", PlayerController.Instance.Transform.Position);
        if (mineCounter == null)
            return;
        MinesLeft--;
        mineCounter.Show(MinesLeft);
    }
}
