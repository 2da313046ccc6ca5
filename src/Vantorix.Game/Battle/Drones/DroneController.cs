using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A drone that flies beside the ship for a while and attacks on its own. A battle has one of each kind, and two can
/// fly at the same time. It is not a child of the ship's object, so that it outlives the ship.
/// </summary>
public partial class DroneController : Component
{
    // The values of Side.
    public const int NoSide = 0;
    public const int Left = 1;
    public const int Right = 2;

    public const int MaxPower = 10;

    const float UnlimitedLifetime = 1_000_000;

    /// <summary>Additional seconds that the drone stays, by evolve stage.</summary>
    static readonly float[] EvolveBonusSeconds = [0, 10, 20, 30];

    public int DroneNumber { get; private set; }
    public DroneKind Kind => DroneKind.Of(DroneNumber);
    public DroneWeapon Weapon { get; private set; } = null!;

    /// <summary>From 0 to <see cref="MaxPower"/>.</summary>
    public int PowerLevel;
    public int EvolveStage;

    /// <summary>On which side of the ship the drone flies.</summary>
    public int Side;

    /// <summary>Seconds until the drone leaves.</summary>
    public float SecondsLeft;

    /// <summary>Seconds from the drone's arrival to its departure.</summary>
    public float LifetimeSeconds;
    public DroneLook Look = null!;
    public int ShownSkin = -1;

    public static int GetSkin(int drone) => BattleEquipment.DroneSkins[drone - 1];

    public static void SetSkin(int drone, int skin) => BattleEquipment.DroneSkins[drone - 1] = skin;

    internal int Skin => GetSkin(DroneNumber);

    static BattleManager Battle => BattleManager.Instance;

    /// <summary>
    /// Whether the battle is about a single drone, in a mission or on trial. Other drones can then only join it on its
    /// right.
    /// </summary>
    internal static bool IsSingleDroneBattle => PlayerShip.Instance.BorrowedDrone.Number != 0;

    /// <summary>Whether the battle shows what drones can do, so that they are not about to leave.</summary>
    internal static bool IsDemonstration => Battle.Mode.IsTrial || IsSingleDroneBattle;

    static bool FightsAtFullPower =>
        Battle.Mode.IsTrial
        || Battle.Mode.ShipRules.Upgrades == CountedUpgrades.None
        || BattleScreen.Instance is { ReviveDialog.ShouldStrengthenNewDrones: true };

    /// <summary>Called by the template, before anything else.</summary>
    public void SetKind(int number)
    {
        DroneNumber = number;
        Weapon = Kind.CreateWeapon(this);
    }

    protected override void OnEnable()
    {
        hasPlayedLeaveSound = isFlyingAway = false;
        EvolveStage = PlayerHangar.GetDroneEvolveStage(DroneNumber);
        PowerLevel = CalculatePowerLevel();
        ApplySkin(Skin);
        StartLifetime();
        Weapon.Restart();
        Arrive();
        Weapon.UpdateStrength();
    }

    int CalculatePowerLevel()
    {
        if (FightsAtFullPower)
            return MaxPower;
        int level = PlayerHangar.GetDroneLevel(DroneNumber) + PlayerShip.Instance.BorrowedDrone.PowerGained;
        return Math.Min(level, MaxPower);
    }

    void StartLifetime()
    {
        bool staysToEnd = Battle.Mode.ShipRules.KeepsDrones || PlayerShip.Instance.BorrowedDrone.Number == DroneNumber;
        if (!staysToEnd)
            LifetimeSeconds = CalculateLifetime();
        SecondsLeft = staysToEnd ? UnlimitedLifetime : LifetimeSeconds;
        Look.ShowTimeLeft(1);
    }

    /// <summary>Gives a drone that is already there its full time again.</summary>
    public void RenewLifetime()
    {
        LifetimeSeconds = CalculateLifetime();
        // In a mission or on trial, the drone may have more time left than that.
        SecondsLeft = IsSingleDroneBattle ? Math.Max(SecondsLeft, LifetimeSeconds) : LifetimeSeconds;
    }

    /// <summary>Returns how many seconds the drone stays if it arrives now.</summary>
    public float CalculateLifetime()
    {
        float seconds = GameNumbers.DroneLifetimeSeconds;
        if (CurrentBattle.IsSuperLeagueMatch)
            return seconds;
        seconds += Talent.Of(TalentId.DroneTime).Bonus;
        seconds += GetPilotBonus(PilotSkill.DroneTime);
        return EvolveStage is >= 0 and <= 3 ? seconds + EvolveBonusSeconds[EvolveStage] : seconds;
    }

    internal static float GetPilotBonus(PilotSkill skill) => PilotManager.Instance.SkillBonuses[(int)skill];

    public void ApplySkin(int skin)
    {
        if (skin == ShownSkin)
            return;
        ShownSkin = skin;
        DroneLooks.ApplySkin(this, skin);
    }

    protected override void Update()
    {
        float delta = Time.Delta;
        if (delta <= 0)
            return;
        SecondsLeft -= delta;
        if (SecondsLeft <= 0 || PlayerShip.Instance.IsDead)
        {
            Leave();
            return;
        }
        if (!IsDemonstration)
            Look.ShowTimeLeft(SecondsLeft / LifetimeSeconds);
        if (BattleManager.State == BattleState.ShipLost)
        {
            FlyAway();
            return;
        }
        FollowShip();
        if (BattleManager.IsDecided)
            Weapon.HoldFire();
        else
            Weapon.Update(delta);
    }

    protected override void OnDisable()
    {
        StopAllRoutines();
        Tweens.StopAll(Transform);
        Weapon.HoldFire();
        if (BattleManager.HasInstance)
            ReleasePlace();
        Side = NoSide;
    }

    void ReleasePlace()
    {
        BattleManager battle = Battle;
        if (Side == Right)
            battle.Drones.Right = 0;
        else if (Side == Left)
            battle.Drones.Left = 0;
        if (battle.Drones.Left == 0 && battle.Drones.Right == 0)
            battle.Drones.IsRightReplacedNext = false;
    }
}
