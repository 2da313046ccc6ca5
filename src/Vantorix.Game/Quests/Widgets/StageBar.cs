namespace Vantorix.Game;

/// <summary>A prize on a progress bar, and the points that it needs.</summary>
public sealed record Stage(int Mark, Prize Prize, bool IsOpened, bool CanOpen)
{
    /// <summary>Text to show instead of the prize's amount.</summary>
    public string Label { get; init; } = "";

    /// <summary>Text key of the explanation for players who tap the prize too early.</summary>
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

    public Meter Bar = null!;
    public Image PointIcon = null!;
    public Text PointsText = null!;
    public GameObject CellContainer = null!;

    readonly List<StageCell> stageCells = [];

    public void Show(int points, IReadOnlyList<Stage> stages, Action<int> open)
    {
        PointsText.Value = Number(points);
        Bar.Show(FilledShare(points, [.. stages.Select(static stage => stage.Mark)]), colour: "gold");
        while (stageCells.Count < stages.Count)
            stageCells.Add(Templates.Create(CellTemplate, parent: CellContainer.Transform).Get<StageCell>()!);
        for (int i = 0; i < stageCells.Count; i++)
        {
            stageCells[i].GameObject.SetActive(i < stages.Count);
            if (i >= stages.Count)
                continue;
            int index = i;
            UIRect rect = stageCells[i].GameObject.Get<UIRect>()!;
            Vector2 anchor = new((i + 1f) / stages.Count, 0.5f);
            rect.AnchorMin = anchor;
            rect.AnchorMax = anchor;
            stageCells[i].Frame.Rect.SizeDelta = new Vector2(
                Math.Min(MaxCellSize, CellContainer.Get<UIRect>()!.Width / stages.Count - 1)
            );
            Stage stage = stages[i];
            stageCells[i].Show(stage.Prize, stage.State, () => ClaimOrExplain(stage, index, open), Number(stage.Mark));
            if (stage.Label != "")
                stageCells[i].PrizeTag.AmountText.Value = stage.Label;
        }
    }

    static void ClaimOrExplain(Stage stage, int index, Action<int> open)
    {
        if (stage.State == TaskState.Claimable)
            open(index);
        else
            ItemInfoPopup.ShowFuturePrize(stage.Prize, Localize(stage.LockedTextKey, stage.Mark, stage.Prize.Amount));
    }

    /// <summary>
    /// Returns the filled share of the bar, where all sections between two marks have the same length.
    /// </summary>
    public static float FilledShare(int points, int[] marks)
    {
        int next = Array.FindIndex(marks, mark => points < mark);
        if (next < 0)
            return 1;
        int from = next > 0 ? marks[next - 1] : 0;
        float filledOfSection = (points - from) / (float)(marks[next] - from);
        return (next + filledOfSection) / marks.Length;
    }
}
