using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Kind, stake and other terms of a match. Whoever opens the room sets them for everybody.</summary>
/// <param name="code">
/// Code of a private room that can only be found by it; empty for a room that is open to searches.
/// </param>
/// <param name="wins">Wins in this arena run before the match. Only players with equally many are matched.</param>
public sealed record MatchTerms(
    PVPType kind,
    int bet = 0,
    BetType currency = BetType.Gold,
    string code = "",
    int wins = 0
)
{
    /// <summary>Key of the terms among the room's values.</summary>
    public const string Key = "terms";

    [JsonIgnore]
    public MatchForm Form => MatchForm.Of(kind);

    /// <summary>Whether every player gets a random ship for the whole match.</summary>
    [JsonIgnore]
    public bool IsDrawn => kind is PVPType.PVP1vs1Random or PVPType.PVP1vs3Random;

    /// <summary>
    /// Whether all ships have full strength regardless of purchases and upgrades, so that only skill counts.
    /// </summary>
    [JsonIgnore]
    public bool IsSuper => kind is PVPType.PvP1vs1Super or PVPType.PvP1vs3Super or PVPType.PvP2vs2Super;
}
