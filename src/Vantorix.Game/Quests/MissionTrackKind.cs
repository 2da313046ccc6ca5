using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>What the quests of the <see cref="MissionTrack"/> count. The save and the statistics contain it.</summary>
public enum MissionTrackKind
{
    [JsonStringEnumMemberName("CampaignQuest")]
    Campaign = 0,

    [JsonStringEnumMemberName("EndlessQuest")]
    Endless = 1,

    [JsonStringEnumMemberName("BossQuest")]
    Boss = 2,

    [JsonStringEnumMemberName("PvpQuest")]
    Match = 3,

    /// <summary>Not a quest, but a gift for completing half or all of them.</summary>
    [JsonStringEnumMemberName("DoneQuest")]
    Gift = 4,
}
