using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// Kinds of level whose first win is recorded in the profile log. The server knows them by the names in the attributes.
/// </summary>
public enum LoggedLevelKind
{
    [JsonStringEnumMemberName("PlayCampaign")]
    Campaign = 0,

    [JsonStringEnumMemberName("PlayShipLevel")]
    ShipMission = 1,

    [JsonStringEnumMemberName("PlayShipSkinLevel")]
    SkinMission = 2,

    [JsonStringEnumMemberName("PlayDroneLevel")]
    DroneMission = 3,

    [JsonStringEnumMemberName("PlayHeroLevel")]
    Planet = 4,

    [JsonStringEnumMemberName("PlayMiniBossLevel")]
    MiniBoss = 5,
}
