namespace Vantorix.Game;

public static partial class MatchEntries
{
    public static readonly MatchEntry Arena = new("txt_arena", "tiles/match-arena", MatchHubSlot.Tile, 40)
    {
        Rules = "match_rules_Arena",
        NeedsFirstMatch = true,
        Scene = ArenaHome.Scene,
        News = static () =>
            ArenaRun.State is ArenaState.WinFinish or ArenaState.LoseFinish && !ArenaRun.IsUndecided ? 1 : 0,
        Note = static () =>
            ArenaRun.State != ArenaState.Joinable ? Localize("arena_note", ArenaRun.Wins)
            : ArenaRun.IsClosed ? Localize("arena_opens", EventTime.Text(ArenaRun.UntilOpen))
            : "",
    };
}
