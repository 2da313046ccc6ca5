namespace Vantorix.Game;

public static partial class ResultParts
{
    public static readonly ResultPart Stake = new("UI/ResultStake", 5)
    {
        IsWanted = static match => ResultStake.ChangeOf(match.Gain, match.Terms.currency) != 0,
    };

    public static readonly ResultPart Points = new("UI/ResultPoints", 10)
    {
        IsWanted = static match => match.Gain is { Worth.MovesPoints: true },
    };

    public static readonly ResultPart Streak = new("UI/ResultStreak", 20)
    {
        IsWanted = static match =>
            match.Gain is { Worth.IsByCode: false } gain && (gain.Prizes.Length > 0 || WinStreak.Next != null),
    };

    public static readonly ResultPart Found = new("UI/ResultFound", 25)
    {
        IsWanted = static match => ResultFound.ItemsOf(match.Gain, match.Terms.currency).Length > 0,
    };

    public static readonly ResultPart Pilots = new("UI/ResultPilots", 27)
    {
        IsWanted = static _ => UIPilotAddEXP.CanAnyPilotLearn,
    };

    public static readonly ResultPart Best = new("UI/ResultBest", 15)
    {
        IsWanted = static match => match.Gain is { IsWon: true, Worth.Best: > 0 },
    };

    public static readonly ResultPart Score = new("UI/ResultScore", 30)
    {
        IsWanted = static match => match.Gain is { Worth.Rivals.Length: 1 },
    };
}
