/*
 * Declares the duel, four-player and team modes, which differ in the MatchKind that they pass to
 * MatchFlow.SearchOpponents. MatchEntries.All collects these fields and stores each field's name
 * in its entry. Renaming a field therefore also changes its description key, such as
 * match_about_Duel.
 */
namespace Vantorix.Game;

// Matches against any opponent.
public static partial class MatchEntries
{
    const int MinPowerForFourPlayers = 70_000;

    public static readonly MatchEntry Duel = new(
        "txt_online_pvp1vs1",
        "tiles/match-duel",
        MatchHubSlot.WideTile,
        order: 10
    )
    {
        RulesKey = "match_rules_Duel",
        StartsMatch = true,
        OpenAction = static () => MatchFlow.SearchOpponents(new(MatchKind.PvP1vs1)),
    };

    /// <summary>
    /// Shares order 10 with Duel, but the two slots have separate parents in the hub, so they do
    /// not compete for a position.
    /// </summary>
    public static readonly MatchEntry Four = new("txt_online_pvp1vs3", "tiles/match-four", MatchHubSlot.Tile, order: 10)
    {
        RulesKey = "match_rules_Four",
        StartsMatch = true,
        NeedsFirstMatch = true,
        MinCombatPower = MinPowerForFourPlayers,
        OpenAction = static () => MatchFlow.SearchOpponents(new(MatchKind.PvP1vs3)),
    };

    public static readonly MatchEntry Teams = new("match_teams", "tiles/match-teams", MatchHubSlot.Tile, order: 20)
    {
        RulesKey = "match_rules_Teams",
        StartsMatch = true,
        NeedsFirstMatch = true,
        MinCombatPower = MinPowerForFourPlayers,
        OpenAction = static () => MatchFlow.SearchOpponents(new(MatchKind.PvP2vs2)),
    };
}
