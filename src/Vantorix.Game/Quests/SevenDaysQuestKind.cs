namespace Vantorix.Game;

/// <summary>
/// What the quests of the seven days count. Do not rename the members, because their names are part of stored keys.
/// </summary>
public enum SevenDaysQuestKind
{
    None = 0,
    Consume_Energy = 1,
    Campaign = 2,
    Boss = 3,
    Heroic = 4,
    Upgrade_Ship = 5,
    Spin = 6,
    Open_Rare_Chest = 7,
    Open_Epic_Chest = 8,
    Watch_Video = 9,
    Fusion_Equiment = 10,
    Endless = 11,
    PVP = 12,
    Login = 100,
    Complete_Campaign_LV = 101,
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
