namespace Vantorix.Game;

public static partial class MatchEntries
{
    public static readonly MatchEntry Arena = new("txt_arena", "tiles/match-arena", MatchHubSlot.Tile, 40)
    {
        RulesKey = "match_rules_Arena",
        NeedsFirstMatch = true,
        Scene = ArenaScreen.Scene,
        ClaimableCount = static () =>
            ArenaRun.State is ArenaState.Won or ArenaState.Lost && !ArenaRun.IsLastMatchUndecided ? 1 : 0,
        Note = static () =>
            ArenaRun.State != ArenaState.Joinable ? Localize("arena_note", ArenaRun.Wins)
            : ArenaRun.IsClosed ? Localize("arena_opens", EventTime.FormatTimeLeft(ArenaRun.TimeUntilOpen))
            : "",
    };
}
