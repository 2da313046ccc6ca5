namespace Vantorix.Game;

/// <summary>Where a quest is done.</summary>
public enum QuestPlace
{
    None = 0,
    Campaign = 1,
    Boss = 2,
    Endless = 3,
    Pvp = 4,
    Upgrade = 5,
    Spin = 6,
    Fanpage = 7,
    Invite = 8,
    FreeGold = 9,
    Chest = 10,
    Shop = 11,
    Drones = 12,
    Home = 13,
    BossWorld = 14,
    Chat = 15,
    FbGroup = 16,
    Rate = 17,
    Youtube = 18,
    DownloadOther = 19,
    Clan = 20,
    Twitter = 21,
    ShareInvite = 22,
    HeroMode = 23,
    WatchVideoFreeGold = 24,
    FreeRewards = 25,
    FreeEnergy = 26,
    ModeOfTheDay = 27,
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
    /// <summary>What the quest counts: the name of a constant in <see cref="QuestManager"/>.</summary>
    public string CounterName = "";

    /// <summary>Text key, where {0} is the target.</summary>
    public string TextKey = "";

    public int Target;
    public int Points;
    public QuestPlace Place;
}
