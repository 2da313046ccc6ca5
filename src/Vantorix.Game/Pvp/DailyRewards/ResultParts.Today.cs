namespace Vantorix.Game;

public static partial class ResultParts
{
    /// <summary>Not shown after arena matches, because the arena has rewards of its own.</summary>
    public static readonly ResultPart Today = new("UI/ResultToday", 12)
    {
        IsWanted = static match => match.Gain is { Worth.MovesPoints: true } && match.Terms.kind != PVPType.PVPArena,
    };
}

/// <summary>Progress towards the day's next reward after a match.</summary>
public sealed class ResultToday : Component
{
    public Meter bar = null!;
    public PrizeTag prize = null!;

    protected override void Start()
    {
        DailyTrackStep next = DailyTrack.Steps[DailyTrack.Next];
        bar.Show(
            DailyTrack.Points / (float)next.Points,
            $"{Number(DailyTrack.Points)} / {Number(next.Points)}",
            "green"
        );
        prize.Show(next.Prize, isLocked: !DailyTrack.IsOpen(DailyTrack.Next));
    }
}
