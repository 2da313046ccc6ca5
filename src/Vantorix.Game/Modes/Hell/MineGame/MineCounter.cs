namespace Vantorix.Game;

/// <summary>Shows the remaining mines, with a hint at the start and a warning when few are left.</summary>
public sealed class MineCounter : Component
{
    const int HintThreshold = 8;
    const int WarningThreshold = 3;

    static readonly Color Warning = Color.Hex("#FF5A4A");

    public GameObject[] bulletCircle = [];
    public Text txtTutorial = null!;

    public void Show(int left)
    {
        for (int i = 0; i < bulletCircle.Length; i++)
            bulletCircle[i].SetActive(i < left);
        txtTutorial.GameObject.SetActive(left is > HintThreshold or <= WarningThreshold);
        if (left > WarningThreshold)
            return;
        txtTutorial.Color = Warning;
        txtTutorial.Key = left > 0 ? "circle_few" : "circle_out";
    }
}

public partial class UIGameplay
{
    MineCounter? mines;

    public void ShowBulletCircle(bool active)
    {
        if (mines.IsAlive())
            mines.GameObject.Destroy();
        mines = active ? Templates.Create("MG/MineCounter").Get<MineCounter>() : null;
    }

    public void UpdateBulletCircle() => mines?.Show(--numBulletCircle);
}
