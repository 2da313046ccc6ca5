namespace Vantorix.Game;

public static partial class ResultParts
{
    /// <summary>The arena has rewards of its own.</summary>
    public static readonly ResultPart Today = new("UI/ResultToday", 12) { IsWanted = static match => match.Gain is { Worth.MovesPoints: true } && match.Terms.kind != PVPType.PVPArena };
}

/// <summary>Progress towards the day's next reward after a match.</summary>
public sealed class ResultToday : Component
{
    public Meter bar = null!;
    public PrizeTag prize = null!;

    protected override void Start()
    {
        TodayStep next = TodayLadder.Steps[TodayLadder.Next];
        bar.Show(TodayLadder.Points / (float)next.Points, $"{Number(TodayLadder.Points)} / {Number(next.Points)}", "green");
        prize.Show(next.Prize, isLocked: !TodayLadder.IsOpen(TodayLadder.Next));
    }
}
