using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>What other players see of a player before and during a match.</summary>
/// <param name="RecentWinPoints">
/// Points for recent wins, from -100 to 100; a measure of how hard the player is to beat.
/// </param>
/// <param name="Captain">Number of the crew's captain; 0 for none.</param>
/// <param name="LastSeasonTitle">Title earned last season; 0 for none.</param>
/// <param name="ArenaHearts">Hearts left in the arena run.</param>
/// <param name="StrengthPercent">Strength of the ship at the start of a match, in percent of a basic ship.</param>
/// <param name="Costume">Costume of the ship; 0 for none.</param>
/// <param name="EvolveLevel">Number of times the ship has evolved.</param>
/// <param name="ClanEmblem">-1 if unknown.</param>
public sealed record MatchCard(
    [property: JsonPropertyName("name")] string Name,
    [property: JsonPropertyName("face")] int Avatar,
    [property: JsonPropertyName("country")] string CountryCode,
    [property: JsonPropertyName("level")] int CampaignLevel,
    [property: JsonPropertyName("power")] int CombatPower,
    [property: JsonPropertyName("points")] int MatchPoints,
    [property: JsonPropertyName("ship")] int Ship,
    [property: JsonPropertyName("skin")] int Skin,
    [property: JsonPropertyName("userLevel")] int PlayerLevel = 1,
    [property: JsonPropertyName("wins")] int WinPercent = 0,
    [property: JsonPropertyName("winPoint")] int RecentWinPoints = 0,
    [property: JsonPropertyName("clan")] string ClanName = "",
    [property: JsonPropertyName("vip")] int VipLevel = 0,
    [property: JsonPropertyName("pilot")] int Captain = 0,
    [property: JsonPropertyName("title")] int LastSeasonTitle = 0,
    [property: JsonPropertyName("hearts")] int ArenaHearts = 0,
    [property: JsonPropertyName("strength")] int StrengthPercent = 100,
    [property: JsonPropertyName("costume")] int Costume = 0,
    [property: JsonPropertyName("evolve")] int EvolveLevel = 0,
    [property: JsonPropertyName("emblem")] int ClanEmblem = -1
)
{
    /// <summary>Key of the card among the player's values.</summary>
    public const string Key = "card";
}
