/*
 * Each field pairs a UI template with a sort order and a condition, and GetShownParts collects the
 * fields through the ResultParts type. The conditions also guard the panels, some of which read
 * the gain without checking it fully.
 */
namespace Vantorix.Game;

public static partial class ResultParts
{
    /// <summary>
    /// A null gain counts as a change of 0, so a shown section has the gain that
    /// StakeResultPanel.Start takes for granted.
    /// </summary>
    public static readonly ResultPart Stake = new("UI/StakeResultPanel", order: 5)
    {
        ShouldShow = static match => StakeResultPanel.CalculateChange(match.Gain, match.Terms.Currency) != 0,
    };

    public static readonly ResultPart Points = new("UI/PointsResultPanel", order: 10)
    {
        ShouldShow = static match => match.Gain is { PointsAtStake.ChangesPoints: true },
    };

    public static readonly ResultPart BestPlayer = new("UI/BestPlayerResultPanel", order: 15)
    {
        ShouldShow = static match => match.Gain is { IsWon: true, PointsAtStake.IncludedBestPlayerBonus: > 0 },
    };

    /// <summary>
    /// An earned prize is enough by itself, so the section still appears when NextStep is null
    /// after the last reward.
    /// </summary>
    public static readonly ResultPart WinStreak = new("UI/WinStreakResultPanel", order: 20)
    {
        ShouldShow = static match =>
            match.Gain is { PointsAtStake.HasRoomCode: false } gain
            && (gain.Prizes.Length > 0 || WinStreakRewards.NextStep != null),
    };

    public static readonly ResultPart FoundItems = new("UI/FoundItemsResultPanel", order: 25)
    {
        ShouldShow = static match => FoundItemsResultPanel.GetFoundItems(match.Gain, match.Terms.Currency).Length > 0,
    };

    public static readonly ResultPart Pilots = new("UI/PilotsResultPanel", order: 27)
    {
        ShouldShow = static _ => PilotExperiencePanel.CanAnyPilotLearn,
    };

    /// <summary>
    /// The pattern fails for a null gain and for several opponents, as the panel reads only the
    /// first ID.
    /// </summary>
    public static readonly ResultPart OpponentScore = new("UI/OpponentScoreResultPanel", order: 30)
    {
        ShouldShow = static match => match.Gain is { PointsAtStake.OpponentIds.Length: 1 },
    };
}
