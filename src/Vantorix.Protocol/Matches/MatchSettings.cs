using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Opening times of the matches in which everybody flies a random ship.</summary>
public sealed class RandomShipMatchTimes
{
    [JsonPropertyName("enable")]
    public bool IsEnabled { get; set; }

    [JsonPropertyName("ontime")]
    public bool IsOpen { get; set; }

    [JsonPropertyName("tillEndMs")]
    public long MillisecondsUntilClosing { get; set; }

    [JsonPropertyName("tillNextMs")]
    public long MillisecondsUntilOpening { get; set; }
}

/// <summary>What a player needs to enter the champions' room.</summary>
public sealed class ChampionRoomTerms
{
    [JsonPropertyName("enable")]
    public bool IsEnabled { get; set; }

    [JsonPropertyName("pvpP")]
    public int RequiredMatchPoints { get; set; }

    [JsonPropertyName("cp")]
    public int RequiredCombatPower { get; set; }

    /// <summary>Weaker players do not see the room at all.</summary>
    [JsonPropertyName("vCp")]
    public int VisibleFromCombatPower { get; set; }
}

public sealed class ReadMatchSettingsRequest() : BaseRequest(GameRequestType.ReadMatchSettings);

public sealed class ReadMatchSettingsResponse : BaseResponse
{
    [JsonPropertyName("pvpR")]
    public RandomShipMatchTimes RandomShipMatches { get; set; } = new();

    [JsonPropertyName("champ")]
    public ChampionRoomTerms ChampionRoom { get; set; } = new();
}
