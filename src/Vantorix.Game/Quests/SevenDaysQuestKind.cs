using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>What the quests of the seven days count. The stored names are part of save keys.</summary>
public enum SevenDaysQuestKind
{
    None = 0,

    [JsonStringEnumMemberName("Consume_Energy")]
    UseEnergy = 1,
    Campaign = 2,
    Boss = 3,
    Heroic = 4,

    [JsonStringEnumMemberName("Upgrade_Ship")]
    UpgradeShip = 5,
    Spin = 6,

    [JsonStringEnumMemberName("Open_Rare_Chest")]
    OpenRareChest = 7,

    [JsonStringEnumMemberName("Open_Epic_Chest")]
    OpenEpicChest = 8,

    [JsonStringEnumMemberName("Watch_Video")]
    ClaimFreeReward = 9,

    [JsonStringEnumMemberName("Fusion_Equiment")]
    FuseStones = 10,
    Endless = 11,

    [JsonStringEnumMemberName("PVP")]
    Match = 12,
    Login = 100,

    [JsonStringEnumMemberName("Complete_Campaign_LV")]
    CompleteCampaignLevel = 101,
}

public sealed class SevenDaysQuest
{
    /// <summary>Text key, where {0} is the target.</summary>
    public string TextKey = "";

    public SevenDaysQuestKind Type;
    public int Target;
    public int Points;
    public int Crystals;
}

public sealed class SevenDaysDay
{
    public List<SevenDaysQuest> Quests = [];
}

/// <summary>A chest that opens when the player has enough points.</summary>
public sealed class SevenDaysChest
{
    public int NeededPoints;
    public Prize Prize = null!;
}

public sealed class SevenDaysTable
{
    public List<SevenDaysDay> Days = [];
    public List<SevenDaysChest> Chests = [];
}
