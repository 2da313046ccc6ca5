/*
 * Registers the arena in the match hub; its delegates read ArenaRun at each call, so count and
 * note follow the run.
 */
namespace Vantorix.Game;

public static partial class MatchEntries
{
    public static readonly MatchEntry Arena = new("arena_title", "tiles/match-arena", MatchHubSlot.Tile, order: 40)
    {
        RulesKey = "match_rules_Arena",
        NeedsFirstMatch = true,
        Scene = ArenaScreen.Scene,
        ClaimableCount = static () =>
        {
            // A finished run counts as claimable only once its last match is decided, since
            // EndAndClaim returns null until then.
            bool isOver = ArenaRun.State is ArenaState.Won or ArenaState.Lost;
            return isOver && !ArenaRun.IsLastMatchUndecided ? 1 : 0;
        },
        Note = static () =>
        {
            if (ArenaRun.State != ArenaState.NotJoined)
                return Localize("arena_note", ArenaRun.Wins);
            if (ArenaRun.IsClosedToday)
                return Localize("arena_opens", EventTime.FormatTimeLeft(ArenaRun.TimeUntilOpen));
            return "";
        },
    };
}
