namespace Vantorix.Game;

public enum NewbieQuest { Consume_Energy = 1, Upgrade_Ship = 5, Watch_Video = 9, Login = 100, Complete_Campaign_LV = 101 }

public enum BossRushType { BigBoss = 0, MiniBoss = 1 }

/// <summary>One boss of the boss rush.</summary>
public sealed class BossInfo
{
    public BossRushType typeBoss;
    public int index, rewardType, quantity;
    public string name = "";
}

[Unbuilt("the seven-day quests and the boss rush")]
public partial class NewbieEventManager : Component
{
    public static int bossRushNum = 1, bossRushLevel = 1;
    public static BossRushType bossRushType;

    /// <summary>In order, and the health by rush level.</summary>
    public static readonly List<BossInfo> listBossRush = [];
    public static readonly List<int> bossHP = [];

    public static void CompleteQuest(NewbieQuest type, int value) { }

    /// <summary>Opens the next of the seven days.</summary>
    public static void AddDayTime(int days) { }

    public static void CompleteConsumeEnergyQuest(int value) { }

    /// <summary>The league's server counts them.</summary>
    public static void AddRaidPoints(int points) { }

    /// <summary>Fills the boss-rush shop anew.</summary>
    public static void RenewBRShop() { }
}
