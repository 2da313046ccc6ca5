/*
 * Declares three MatchWay rows that search for opponents, each with its own PVPType. As IsFlight
 * is set, MatchWay.Go hands them to MatchGate.Enter instead of running Open directly.
 */
namespace Vantorix.Game;

// Matches against any opponent.
public static partial class MatchWays
{
    const int PowerOfFour = 70_000;

    public static readonly MatchWay Duel = new("txt_online_pvp1vs1", "tiles/match-duel", MatchPlace.Wide, 10)
    {
        Rules = "match_rules_Duel",
        IsFlight = true,
        Open = static () => MatchFlow.Search(new(PVPType.PvP1vs1)),
    };

    /// <summary>
    /// Missing checks the first duel before combat power, so a newcomer with less than 70,000 is
    /// told only about the duel.
    /// </summary>
    public static readonly MatchWay Four = new("txt_online_pvp1vs3", "tiles/match-four", MatchPlace.Tile, 10)
    {
        Rules = "match_rules_Four",
        IsFlight = true,
        IsForFlyers = true,
        Power = PowerOfFour,
        Open = static () => MatchFlow.Search(new(PVPType.PvP1vs3)),
    };

    public static readonly MatchWay Teams = new("match_teams", "tiles/match-teams", MatchPlace.Tile, 20)
    {
        Rules = "match_rules_Teams",
        IsFlight = true,
        IsForFlyers = true,
        Power = PowerOfFour,
        Open = static () => MatchFlow.Search(new(PVPType.PvP2vs2)),
    };
}
