using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>What the quests of the seven days count. The stored names are part of save keys.</summary>
public enum SevenDaysQuestKind
{
    None = 0,

    [JsonStringEnumMemberName("Consume_Energy")]
    UseEnergy = 1,

    [JsonStringEnumMemberName("Campaign")]
    FlyCampaign = 2,

    [JsonStringEnumMemberName("Boss")]
    FightBoss = 3,

    /// <summary>Not used any more.</summary>
    Heroic = 4,

    [JsonStringEnumMemberName("Upgrade_Ship")]
    UpgradeShip = 5,

    [JsonStringEnumMemberName("Spin")]
    SpinWheel = 6,

    [JsonStringEnumMemberName("Open_Rare_Chest")]
    OpenRareChest = 7,

    [JsonStringEnumMemberName("Open_Epic_Chest")]
    OpenEpicChest = 8,

    [JsonStringEnumMemberName("Watch_Video")]
    ClaimFreeReward = 9,

    /// <summary>Not used any more.</summary>
    [JsonStringEnumMemberName("Fusion_Equiment")]
    FuseStones = 10,

    [JsonStringEnumMemberName("Endless")]
    FlyEndless = 11,

    [JsonStringEnumMemberName("PVP")]
    FlyMatch = 12,

    [JsonStringEnumMemberName("Login")]
    LogIn = 100,

    [JsonStringEnumMemberName("Complete_Campaign_LV")]
    CompleteCampaignLevel = 101,
}
