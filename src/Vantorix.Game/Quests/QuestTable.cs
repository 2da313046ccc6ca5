namespace Vantorix.Game;

/// <summary>What the daily quests count. Saves contain these numbers, so a new value has to be the last one.</summary>
public enum DailyQuest
{
    OpenQuests,
    FlyCampaign,
    FlyMatch,
    FlyEndless,
    FightBoss,
    OpenChest,
    TakeFreeReward,
    Upgrade,
    Buy,
    FlyModeOfTheDay,
    PlayMinutes,
    HelpClan,
}

/// <summary>What the weekly quests count. Here, too, a new value has to be the last one.</summary>
public enum WeeklyQuest
{
    WinPoints,
    ShootEnemies,
    DefeatBosses,
    CollectGold,
    CollectCrystals,
    OpenChests,
}

/// <summary>Where a quest is done. Its "Go" button leads there, see <see cref="QuestDestinations"/>.</summary>
public enum QuestPlace
{
    /// <summary>The quest has no "Go" button.</summary>
    None,
    Campaign,
    Boss,
    Endless,
    Pvp,
    ModeOfTheDay,

    /// <summary>The hangar, with a ship that can be upgraded.</summary>
    Upgrade,
    Drones,
    Spin,
    Chest,
    Shop,

    /// <summary>The part of the shop that sells gold.</summary>
    GoldShop,
    FreeRewards,
    FreeEnergy,
    Clan,
    InviteFriends,
    Home,
}

/// <summary>
/// The quests of a board. The index of a quest in the list is the number under which its progress is stored.
/// </summary>
public sealed class QuestTable
{
    public List<QuestInfo> Quests = [];

    /// <summary>One reward for each chest.</summary>
    public List<Prize> ChestPrizes = [];
}

public sealed class QuestInfo
{
    /// <summary>
    /// What the quest counts: the name of a <see cref="DailyQuest"/> or <see cref="WeeklyQuest"/>. An unknown name is
    /// an error in the table.
    /// </summary>
    public string CounterName = "";

    /// <summary>Text key, where {0} is the target.</summary>
    public string TextKey = "";

    public int Target;
    public int Points;
    public QuestPlace Place;
}
