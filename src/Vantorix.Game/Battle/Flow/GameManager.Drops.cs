namespace Vantorix.Game;

// What kills and pickups of a battle share.
public partial class GameManager
{
    public static readonly List<Stone> aliveStones = [];

    public float perDropSuperWing;

    /// <summary>Other colours of the enemies, by kind; -1 for their own.</summary>
    public int[] indexSprEnemyPvP = [.. Enumerable.Repeat(-1, 10)];

    /// <summary>A drone has just dropped.</summary>
    public bool isDropMini;
    public bool bossRushDied;

    /// <summary>What falls now, for those who look for it.</summary>
    public readonly List<Component> droppingBonuses = [];
    public BonusController? lastBonusDropped;
    public int numWavesNoShip;

    /// <summary>The drones beside the ship, by number; which side gives way next.</summary>
    public int miniRight, replaceTurn;
    public int bossCurrent, bossDifficult, cacheBoss, bossMedal;

    /// <summary>Binds what the daily challenge pays in this battle.</summary>
    public string upb_dailyChallengeBT = "";

    public int GetLevelBullPlayer() => PlayerController.Instance is { } ship ? ship.levelBull : 0;

    /// <summary>Two drones never drop together.</summary>
    public void ReCheckDropMini()
    {
        CancelInvoke(nameof(AllowDropMini));
        Invoke(nameof(AllowDropMini), 2);
    }

    public void AllowDropMini() => isDropMini = false;
}
