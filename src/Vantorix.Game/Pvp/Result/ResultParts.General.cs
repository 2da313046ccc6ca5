namespace Vantorix.Game;

public static partial class ResultParts
{
    public static readonly ResultPart Stake = new("UI/ResultStake", 5)
    {
        ShouldShow = static match => StakeResultPanel.ChangeOf(match.Gain, match.Terms.Currency) != 0,
    };

    public static readonly ResultPart Points = new("UI/ResultPoints", 10)
    {
        ShouldShow = static match => match.Gain is { Worth.ChangesPoints: true },
    };

    public static readonly ResultPart Streak = new("UI/ResultStreak", 20)
    {
        ShouldShow = static match =>
            match.Gain is { Worth.IsByCode: false } gain
            && (gain.Prizes.Length > 0 || WinStreakRewards.NextStep != null),
    };

    public static readonly ResultPart Found = new("UI/ResultFound", 25)
    {
        ShouldShow = static match => FoundItemsResultPanel.ItemsOf(match.Gain, match.Terms.Currency).Length > 0,
    };

    public static readonly ResultPart Pilots = new("UI/ResultPilots", 27)
    {
        ShouldShow = static _ => PilotExperiencePanel.CanAnyPilotLearn,
    };

    public static readonly ResultPart Best = new("UI/ResultBest", 15)
    {
        ShouldShow = static match => match.Gain is { IsWon: true, Worth.BestPlayerBonus: > 0 },
    };

    public static readonly ResultPart Score = new("UI/ResultScore", 30)
    {
        ShouldShow = static match => match.Gain is { Worth.RivalIds.Length: 1 },
    };
}
