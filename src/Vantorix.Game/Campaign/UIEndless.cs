/*
 * Refreshes the endless panel each time it is enabled: first the texts, bar and buttons, then one
 * cell per entry of EndlessMilestone.All, and a moment later the scroll position. Stage numbers
 * start at 1, so stage N is at index N - 1 of both the array and the cell list. ShowCurrent needs
 * the cells that ShowStages has created.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The endless mode on the map: the current stage, its progress, and the rewards of all stages.</summary>
public sealed class UIEndless : Component
{
    public Text txtStage = null!;
    public Text txtProgress = null!;
    public Text txtPoints = null!;
    public Image progress = null!;
    public ScrollRect stages = null!;
    public Transform all = null!;
    public Button btnPlayEndless = null!;
    public Button btnRanking = null!;

    readonly List<StageCell> cells = [];

    protected override void OnEnable()
    {
        EndlessLevelGenerator.RepeatLastStage();
        EndlessMilestone stage = EndlessLevelGenerator.Current;
        // Capped at the target, so a highest wave of 57 with a target of 50 shows "50/50" and a
        // full bar.
        int highest = Math.Min(EndlessLevelGenerator.GetHighestWave(), stage.Target);
        txtStage.Value = Localize("stage_number", EndlessLevelGenerator.GetSaveMileStone);
        txtProgress.Value = string.Create(CultureInfo.InvariantCulture, $"{highest}/{stage.Target}");
        progress.Fill = (float)highest / stage.Target;
        txtPoints.Value = Localize("txt_endless_points", Number(EndlessLevelGenerator.Points));
        btnPlayEndless.OnClick.Set(ClickPlayEndless);
        btnRanking.OnClick.Set(static () =>
        {
            SoundManager.PlayClick();
            UITourLeaderboard.Instance.ShowEndless();
        });
        ShowStages(EndlessLevelGenerator.GetSaveMileStone);
        Invoke(nameof(ShowCurrent), 0.02f, unscaled: true);
    }

    void ShowStages(int current)
    {
        for (int number = 1; number <= EndlessMilestone.All.Length; number++)
        {
            // Cells outlive a closing of the panel, so a later opening creates only those still
            // missing and refills the others.
            if (cells.Count < number)
                cells.Add(Templates.Create("UI/StageCell", parent: all).Get<StageCell>()!);
            EndlessMilestone stage = EndlessMilestone.All[number - 1];
            TaskState state = number.CompareTo(current) switch
            {
                < 0 => TaskState.Done,
                0 => TaskState.Open,
                _ => TaskState.Locked,
            };
            StageCell cell = cells[number - 1];
            cell.Show(
                new Prize(stage.Reward, stage.Amount),
                state,
                () => UIItemInfo.Show(stage.Reward),
                number.ToString(CultureInfo.InvariantCulture)
            );
            if (number == current)
                cell.frame.Sprite = Sprite.Load("ui/frame-legend");
        }
    }

    /// <summary>
    /// Scrolls until the current stage and the next one are visible. Called a moment after opening, when the layout is
    /// done.
    /// </summary>
    void ShowCurrent()
    {
        // The cap keeps the last stage in range: with 10 cells and stage 10 current, 11 becomes
        // 10, which is index 9.
        int nextStage = Math.Min(EndlessLevelGenerator.GetSaveMileStone + 1, cells.Count);
        stages.Show(cells[nextStage - 1].Get<UIRect>()!);
    }

    static void ClickPlayEndless()
    {
        SoundManager.PlayClick();
        UILoadout.Instance.Show(true);
    }
}
