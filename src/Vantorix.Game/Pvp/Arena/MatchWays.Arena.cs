/*
 * Describes the arena as a way to play, with news and a note computed from ArenaRun on each call.
 */
namespace Vantorix.Game;

public static partial class MatchWays
{
    /// <summary>
    /// In News, the undecided check applies to won and lost runs alike.
    /// </summary>
    public static readonly MatchWay Arena = new("txt_arena", "tiles/match-arena", MatchPlace.Tile, 40)
    {
        Rules = "match_rules_Arena",
        IsForFlyers = true,
        Scene = ArenaHome.Scene,
        News = static () => ArenaRun.State is ArenaState.WinFinish or ArenaState.LoseFinish && !ArenaRun.IsUndecided ? 1 : 0,
        Note = static () => ArenaRun.State != ArenaState.Joinable ? Say("arena_note", ArenaRun.Wins) : ArenaRun.IsClosed ? Say("arena_opens", EventTime.Text(ArenaRun.UntilOpen)) : "",
    };
}
