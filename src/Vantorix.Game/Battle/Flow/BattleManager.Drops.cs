namespace Vantorix.Game;

// State shared by the drops and pickups of a battle.
public partial class BattleManager
{
    public static readonly List<Rock> AliveRocks = [];

    public float SuperWingDropBonus;

    /// <summary>Colour variant by enemy type; -1 for the default colours.</summary>
    public int[] EnemyColorVariants = [.. Enumerable.Repeat(-1, 10)];

    /// <summary>Whether a drone has dropped in the last 2 seconds.</summary>
    public bool HasDroneJustDropped;
    public bool HasRushBossDied;

    /// <summary>Pickups currently falling.</summary>
    public readonly List<Component> FallingPickups = [];
    public Pickup? LastDroppedPickup;
    public int WavesWithoutShipDrop;

    /// <summary>
    /// The drone on the ship's right by number (0 for none), and the side whose drone is replaced next: 0 left, 1
    /// right.
    /// </summary>
    public int RightDrone;
    public int NextReplacedSide;
    public int CurrentBoss;
    public int CurrentBossDifficulty;
    public int LastRewardedBoss;
    public int EarnedBossMedals;

    /// <summary>Binding token shared by all rewards that the daily challenge pays in this battle.</summary>
    public string ChallengeRewardToken = "";

    public int GetWeaponPower() => PlayerController.Instance is { } ship ? ship.WeaponPower : 0;

    /// <summary>Allows the next drone to drop in 2 seconds, so that two never drop together.</summary>
    public void AllowNextDroneLater()
    {
        CancelCalls(nameof(AllowDroneDrop));
        CallLater(nameof(AllowDroneDrop), 2);
    }

    public void AllowDroneDrop() => HasDroneJustDropped = false;
}
