namespace Vantorix.Game;

// State shared by the drops and pickups of a battle.
public partial class GameManager
{
    public static readonly List<Stone> aliveStones = [];

    public float perDropSuperWing;

    /// <summary>Colour variant by enemy type; -1 for the default colours.</summary>
    public int[] indexSprEnemyPvP = [.. Enumerable.Repeat(-1, 10)];

    /// <summary>Whether a drone has dropped in the last 2 seconds.</summary>
    public bool isDropMini;
    public bool bossRushDied;

    /// <summary>Pickups currently falling.</summary>
    public readonly List<Component> droppingBonuses = [];
    public BonusController? lastBonusDropped;
    public int numWavesNoShip;

    /// <summary>
    /// The drone on the ship's right by number (0 for none), and the side whose drone is replaced next: 0 left, 1
    /// right.
    /// </summary>
    public int miniRight;
    public int replaceTurn;
    public int bossCurrent;
    public int bossDifficult;
    public int cacheBoss;
    public int bossMedal;

    /// <summary>Binding token shared by all rewards that the daily challenge pays in this battle.</summary>
    public string upb_dailyChallengeBT = "";

    public int GetLevelBullPlayer() => PlayerController.Instance is { } ship ? ship.levelBull : 0;

    /// <summary>Allows the next drone to drop in 2 seconds, so that two never drop together.</summary>
    public void ReCheckDropMini()
    {
        CancelInvoke(nameof(AllowDropMini));
        Invoke(nameof(AllowDropMini), 2);
    }

    public void AllowDropMini() => isDropMini = false;
}
