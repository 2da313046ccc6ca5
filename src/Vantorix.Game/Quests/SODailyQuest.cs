namespace Vantorix.Game;

/// <summary>Where a quest is done.</summary>
public enum GoSceneQuest
{
    None = 0, Campain = 1, Boss = 2, Endless = 3, PVP = 4, Upgrade = 5, Spin = 6, Fanpage = 7, Invite = 8, Video = 9, Chest = 10, Shop = 11, Miniship = 12,
    Home = 13, Boss_World = 14, Chat = 15, FB_Group = 16, Rate = 17, Youtube = 18, Download_Other = 19, Clan = 20, Twitter = 21, Share_Invite = 22,
    HeroMode = 23, WatchVideoFreeGold = 24, WatchVideoItem = 25, WatchEnergy = 26, Daily_Event = 27,
}

/// <summary>What stands on a quest board. The place of a quest in its list is the number under which it is counted.</summary>
public sealed class SODailyQuest
{
    public List<DailyQuestInfo> listQuest = [];

    /// <summary>One for each chest.</summary>
    public List<Prize> rewardStage = [];
}

public sealed class DailyQuestInfo
{
    /// <summary>What it counts, by its name in <see cref="NewQuestManager"/>.</summary>
    public string counts = "";

    /// <summary>The key of its text, in which {0} is the target.</summary>
    public string content = "";

    public int target, questPoint;
    public GoSceneQuest goScene;
}
