using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Kind, stake and other terms of a match. The player who opens the room sets them for everybody.</summary>
/// <param name="RoomCode">
/// Code of a private room that can only be found by it; empty for a room that is open to searches.
/// </param>
/// <param name="ArenaWins">Wins in this arena run before the match. Only players with equally many are matched.</param>
public sealed record MatchTerms(
    [property: JsonPropertyName("kind")] MatchKind Kind,
    [property: JsonPropertyName("bet")] int Stake = 0,
    [property: JsonPropertyName("currency")] StakeCurrency Currency = StakeCurrency.Gold,
    [property: JsonPropertyName("code")] string RoomCode = "",
    [property: JsonPropertyName("wins")] int ArenaWins = 0
)
{
    /// <summary>Key of the terms among the room's values.</summary>
    public const string Key = "terms";

    [JsonIgnore]
    public MatchFormat Format => MatchFormat.ForKind(Kind);

    /// <summary>Whether every player gets a random ship for the whole match.</summary>
    [JsonIgnore]
    public bool HasRandomShips => Kind is MatchKind.PvP1vs1Random or MatchKind.PvP1vs3Random;

    /// <summary>
    /// Whether all ships have full strength regardless of purchases and upgrades, so that only skill counts.
    /// </summary>
    [JsonIgnore]
    public bool IsSuperLeague => Kind is MatchKind.PvP1vs1Super or MatchKind.PvP1vs3Super or MatchKind.PvP2vs2Super;
}
