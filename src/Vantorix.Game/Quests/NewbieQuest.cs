namespace Vantorix.Game;

/// <summary>
/// What the quests of the seven days count. Do not rename the members, because their names are part of stored keys.
/// </summary>
public enum NewbieQuest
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

public sealed class QuestData7DaySO
{
    /// <summary>Text key, where {0} is the target.</summary>
    public string questText = "";

    public NewbieQuest type;
    public int totalProgress;
    public int eventItem;
    public int crystalItem;
}

public sealed class NewbieDay
{
    public List<QuestData7DaySO> quests = [];
}

/// <summary>A chest that opens when the player has enough points.</summary>
public sealed class ChestSO
{
    public int requirementValue;
    public Prize prize = null!;
}

public sealed class NewbieEvent
{
    public List<NewbieDay> days = [];
    public List<ChestSO> chests = [];
}
