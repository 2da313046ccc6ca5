namespace Vantorix.Game;

public enum BossRushType { BigBoss = 0, MiniBoss = 1 }

/// <summary>One boss of the boss rush.</summary>
public sealed class BossInfo
{
    public BossRushType typeBoss;
    public int index, rewardType, quantity;
    public string name = "";
}

/// <summary>The quest groups that come and go, and the store of the boss rush.</summary>
public static partial class NewbieEventManager
{
    public static int bossRushNum = 1, bossRushLevel = 1;
    public static BossRushType bossRushType;

    /// <summary>In order, and the health by rush level.</summary>
    public static readonly List<BossInfo> listBossRush = [];
    public static readonly List<int> bossHP = [];

    /// <summary>The league's server counts them.</summary>
    [Unbuilt("points of the boss rush's league")]
    public static void AddRaidPoints(int points) { }

    /// <summary>Fills the boss-rush shop anew.</summary>
    [Unbuilt("the boss rush's shop")]
    public static void RenewBRShop() { }
}
