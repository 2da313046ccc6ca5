namespace Vantorix.Game;

/// <summary>Where a quest is done.</summary>
public enum GoSceneQuest
{
    None = 0,
    Campain = 1,
    Boss = 2,
    Endless = 3,
    PVP = 4,
    Upgrade = 5,
    Spin = 6,
    Fanpage = 7,
    Invite = 8,
    Video = 9,
    Chest = 10,
    Shop = 11,
    Miniship = 12,
    Home = 13,
    Boss_World = 14,
    Chat = 15,
    FB_Group = 16,
    Rate = 17,
    Youtube = 18,
    Download_Other = 19,
    Clan = 20,
    Twitter = 21,
    Share_Invite = 22,
    HeroMode = 23,
    WatchVideoFreeGold = 24,
    WatchVideoItem = 25,
    WatchEnergy = 26,
    Daily_Event = 27,
}

/// <summary>
/// The quests of a board. The index of a quest in the list is the number under which its progress is stored.
/// </summary>
public sealed class SODailyQuest
{
    public List<DailyQuestInfo> listQuest = [];

    /// <summary>One reward for each chest.</summary>
    public List<Prize> rewardStage = [];
}

public sealed class DailyQuestInfo
{
    /// <summary>What the quest counts: the name of a constant in <see cref="NewQuestManager"/>.</summary>
    public string counts = "";

    /// <summary>Text key, where {0} is the target.</summary>
    public string content = "";

    public int target;
    public int questPoint;
    public GoSceneQuest goScene;
}
