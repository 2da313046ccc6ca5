namespace Vantorix.Game;

// State shared by the drops and pickups of a battle.
public partial class BattleManager
{
    /// <summary>0.2 for each star of the ship's wing. It makes super mode more frequent among the power-ups.</summary>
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

    /// <summary>Number of the drone on the ship's right; 0 for none.</summary>
    public int RightDrone;

    /// <summary>The side whose drone is replaced next: 0 for the left, 1 for the right.</summary>
    public int NextReplacedSide;
    public int CurrentBoss;
    public int CurrentBossDifficulty;
    public int LastRewardedBoss;
    public int EarnedBossMedals;

    /// <summary>
    /// Identifies the rewards that the daily challenge pays in this battle, in reports and transactions. Empty before
    /// the first one.
    /// </summary>
    public string ChallengeRewardToken = "";

    public int GetWeaponPower() => PlayerController.Instance is { } ship ? ship.Power.Level : 0;

    /// <summary>Allows the next drone to drop in 2 seconds.</summary>
    public void AllowNextDroneLater()
    {
        CancelCalls(nameof(AllowDroneDrop));
        CallLater(nameof(AllowDroneDrop), 2);
    }

    public void AllowDroneDrop() => HasDroneJustDropped = false;
}
