using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>What a match is about. Who opens the room says it, and all others take it from there.</summary>
/// <param name="code">Of a room that is found by it alone: nobody comes there by himself.</param>
/// <param name="wins">Of this run of the arena, before the match: who has come equally far meets.</param>
public sealed record MatchTerms(PVPType kind, int bet = 0, BetType currency = BetType.Gold, string code = "", int wins = 0)
{
    /// <summary>Under this name they stand in the room.</summary>
    public const string Key = "terms";

    [JsonIgnore]
    public MatchForm Form => MatchForm.Of(kind);

    /// <summary>Everybody's ship is drawn, and he keeps it for the whole match.</summary>
    [JsonIgnore]
    public bool IsDrawn => kind is PVPType.PVP1vs1Random or PVPType.PVP1vs3Random;

    /// <summary>All fly at full strength, whatever they have bought: only skill counts.</summary>
    [JsonIgnore]
    public bool IsSuper => kind is PVPType.PvP1vs1Super or PVPType.PvP1vs3Super or PVPType.PvP2vs2Super;
}
