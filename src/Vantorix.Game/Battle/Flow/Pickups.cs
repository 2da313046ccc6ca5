namespace Vantorix.Game;

public partial class BonusController
{
    /// <summary>Whether enough time has passed since the last pickup of that kind; asking counts as taking.</summary>
    [Unbuilt("pickups")]
    public static bool IsDropBonusTimePass(int kind, bool isStone) => true;

    /// <summary>What drops for a ship of that strength; -1 for nothing.</summary>
    [Unbuilt("pickups")]
    public static int GetRandomType(int ship, int power) => 10;
}

[Unbuilt("pickups")]
public partial class BonusMiniController : Component
{
    public void SetType(int type) { }
}

[Unbuilt("pickups")]
public partial class ItemEvolveController : Component
{
    public void SetInfoStone(bool isDropByBoss) { }
}

[Unbuilt("pickups")]
public partial class ItemDropRewarDailyChalenge : Component
{
    public void SetReward(TypeChallenge typeChallenge, int totalGold) { }
}
