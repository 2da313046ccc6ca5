namespace Vantorix.Game;

public enum BossRushType { BigBoss = 0, MiniBoss = 1 }

/// <summary>One boss of the boss rush.</summary>
public sealed class BossInfo
{
    public BossRushType typeBoss;
    public int index;

    public string Name => typeBoss == BossRushType.MiniBoss ? NameBossView.listNameNews[index - 1] : BossBook.NameOf(index);

    public Sprite Portrait => typeBoss == BossRushType.MiniBoss ? BossBook.PortraitOfMini(index) : BossBook.PortraitOf(index);
}

/// <summary>The quest groups that come and go, and the store of the boss rush.</summary>
public static partial class NewbieEventManager
{
    public static int bossRushNum = 1, bossRushLevel = 1;
    public static bool isBossRushVideo;
    public static BossRushType bossRushType;

    /// <summary>In order, and the health by rush level.</summary>
    public static IReadOnlyList<BossInfo> listBossRush => RushBook.Bosses;
    public static IReadOnlyList<int> bossHP => RushBook.Health;
}
