namespace Vantorix.Game;

/// <summary>A prize on a progress bar, and the points that it needs.</summary>
public sealed record Stage(int NeededPoints, Prize Prize, bool IsOpened, bool CanOpen)
{
    /// <summary>Replaces the prize's amount, if set.</summary>
    public string Label { get; init; } = "";

    /// <summary>
    /// Key of the text that says how the prize is earned. A tap shows it until the prize can be claimed.
    /// </summary>
    public string LockedTextKey { get; init; } = "quests_chest_at";

    public TaskState State =>
        IsOpened ? TaskState.Claimed
        : CanOpen ? TaskState.Claimable
        : TaskState.Open;
}

/// <summary>A progress bar with a prize at each mark. The marks are evenly spaced, whatever their values.</summary>
public sealed class StageBar : Component
{
    const string CellTemplate = "UI/StageCell";
    const float MaxCellSize = 84;
    const float CellGap = 1;

    public Meter Bar = null!;
    public Image PointIcon = null!;
    public Text PointsText = null!;
    public GameObject CellContainer = null!;

    readonly List<StageCell> stageCells = [];

    public void Show(int points, IReadOnlyList<Stage> stages, Action<int> open)
    {
        PointsText.Value = FormatNumber(points);
        Bar.Show(CalculateFilledShare(points, [.. stages.Select(static stage => stage.NeededPoints)]), color: "gold");
        while (stageCells.Count < stages.Count)
            stageCells.Add(Templates.Create(CellTemplate, parent: CellContainer.Transform).Get<StageCell>()!);
        float availableWidth = CellContainer.Get<UIRect>()!.Width / stages.Count;
        for (int i = 0; i < stageCells.Count; i++)
        {
            stageCells[i].GameObject.SetActive(i < stages.Count);
            if (i >= stages.Count)
                continue;
            PlaceCell(stageCells[i], (i + 1f) / stages.Count, availableWidth);
            ShowStage(stageCells[i], stages[i], i, open);
        }
    }

    static void ShowStage(StageCell cell, Stage stage, int index, Action<int> open)
    {
        cell.Show(stage.Prize, stage.State, () => ClaimOrExplain(stage, index, open), FormatNumber(stage.NeededPoints));
        if (stage.Label != "")
            cell.PrizeTag.AmountText.Value = stage.Label;
    }

    /// <param name="position">Position on the bar, from 0 to 1.</param>
    static void PlaceCell(StageCell cell, float position, float availableWidth)
    {
        UIRect rect = cell.GameObject.Get<UIRect>()!;
        Vector2 anchor = new(position, 0.5f);
        rect.AnchorMin = anchor;
        rect.AnchorMax = anchor;
        cell.Frame.Rect.SizeDelta = new Vector2(Math.Min(MaxCellSize, availableWidth - CellGap));
    }

    static void ClaimOrExplain(Stage stage, int index, Action<int> open)
    {
        if (stage.State == TaskState.Claimable)
            open(index);
        else
            ItemInfoPopup.ShowFuturePrize(
                stage.Prize,
                Localize(stage.LockedTextKey, stage.NeededPoints, stage.Prize.Amount)
            );
    }

    /// <summary>Returns how much of the bar is filled, from 0 to 1.</summary>
    public static float CalculateFilledShare(int points, int[] marks)
    {
        int next = Array.FindIndex(marks, mark => points < mark);
        if (next < 0)
            return 1;
        int previousMark = next > 0 ? marks[next - 1] : 0;
        float filledSectionShare = (points - previousMark) / (float)(marks[next] - previousMark);
        return (next + filledSectionShare) / marks.Length;
    }
}
