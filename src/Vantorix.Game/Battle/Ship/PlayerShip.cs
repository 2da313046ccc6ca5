using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The player's ship: it takes hits, dies, is revived, and switches between the ships that the player can fly. What
/// else can happen to it has classes of its own. Every battle has one, on the same object as <see
/// cref="PlayerController"/>.
/// </summary>
public partial class PlayerShip : Component
{
    public const float MaxX = 3.1f;
    public const float MaxY = 5.9f;

    static PlayerShip? foundInstance;

    public static PlayerShip Instance
    {
        get
        {
            if (!foundInstance.Exists())
                foundInstance = GameObject.FindFirst<PlayerShip>();
            return foundInstance!;
        }
    }

    /// <summary>Whether a ship exists. Never searches the scene, unlike <see cref="Instance"/>.</summary>
    public static bool HasInstance => foundInstance.Exists();

    public readonly ShipProtection Protection = new();
    public readonly ShipBodies Bodies = new();
    public readonly ShipBars Bars = new();
    public readonly SafeZone SafeZone;
    public readonly ShipShields Shields;
    public readonly ShieldPulses ShieldPulses;
    public readonly HawkShield HawkShield;
    public readonly ShipTemperature Temperature;
    public readonly ShipAcid Acid;
    public readonly IceBlock IceBlock;
    public readonly ShipCloak Cloak;
    public readonly ShipEvolution Evolution;
    public readonly Chronosphere Chronosphere;
    public readonly PowerLoss PowerLoss;
    public readonly BorrowedDrone BorrowedDrone;
    public readonly TutorialRespawn TutorialRespawn;

    public PlayerController Controller = null!;

    /// <summary>Begins with drone 1.</summary>
    public List<GameObject> Drones = [];

    /// <summary>Positions for drones and blades, nearest first.</summary>
    public Transform[] LeftDronePlaces = [];
    public Transform[] RightDronePlaces = [];

    public Ship10Guard? Ship10Guard;
    public GameObject? TopSkinEffect;
    public ParticleSystem? PickupEffect;
    public GameObject? PowerUpFlash;

    /// <summary>The flash of a ship merge and of other big changes.</summary>
    public GameObject? MergeFlash;

    /// <summary>The shield that a partner of ship 10 gives this ship in a match.</summary>
    public Animator? Ship10ShieldAnimator;

    /// <summary>Templates that the ship needs often, with the number of copies to create before the battle.</summary>
    public Dictionary<string, int> PreloadCounts = [];

    readonly MergedShipSplits mergedShipSplits;
    readonly BigBoySquad bigBoySquad;

    public PlayerShip()
    {
        SafeZone = new SafeZone(this);
        Shields = new ShipShields(this);
        ShieldPulses = new ShieldPulses(this);
        HawkShield = new HawkShield(this);
        Temperature = new ShipTemperature(this);
        Acid = new ShipAcid(this);
        IceBlock = new IceBlock(this);
        Cloak = new ShipCloak(this);
        Evolution = new ShipEvolution(this);
        Chronosphere = new Chronosphere(this);
        PowerLoss = new PowerLoss(this);
        BorrowedDrone = new BorrowedDrone(this);
        TutorialRespawn = new TutorialRespawn(this);
        mergedShipSplits = new MergedShipSplits(this);
        bigBoySquad = new BigBoySquad(this);
    }

    public bool IsEvolved => Evolution.IsEvolved;

    /// <summary>Returns the drone with this number, whether it is in use or not; null if there is none.</summary>
    public GameObject? FindDrone(int drone) => Drones.ElementAtOrDefault(drone - 1);

    /// <summary>Evolve stage of the current ship, 1 to 3; 0 if the player has not unlocked it.</summary>
    public int EvolveStage => Evolution.Stage;

    public int GetWeaponPower() => Controller.Power.Level;

    /// <summary>The number of the ship with which the player started the battle.</summary>
    public int StartingShipNumber { get; private set; }

    /// <summary>Returns the number of the ship that the player flies now.</summary>
    public int GetCurrentShipNumber()
    {
        if (!Controller.Exists())
            Controller = PlayerController.Instance;
        return Controller.CurrentShip;
    }

    protected override void Wake()
    {
        foundInstance = this;
        Controller = Get<PlayerController>()!;
        HitCollider ??= Get<Collider>();
        Bodies.Initialise();
    }

    protected override void OnEnable() => MovementRecorder.IsRewindActive = false;

    protected override void Start()
    {
        foreach ((string template, int count) in PreloadCounts)
            Pools.Preload(template, count);
        StartingShip.Prepare(this, BattleManager.Instance);
        Evolution.RestartCycle();
        Cloak.Remove();
        StartingShipNumber = GetCurrentShipNumber();
        Inventory.EquipForBattle(StartingShipNumber);
        bigBoySquad.Start();
    }

    protected override void Update()
    {
        BorrowedDrone.Update();
        Temperature.DriftToNeutral();
        Evolution.Update();
    }

    protected override void PhysicsStep() => Acid.TrackSwings();

    protected override void LateUpdate()
    {
        Temperature.ApplyPendingChange();
        Acid.ApplyPendingChange();
    }

    /// <summary>
    /// Removes the shields that a boss or a hazard can disrupt. Only the shield item stops protecting the ship at once.
    /// The others disappear, but the ship remains protected for the rest of their time.
    /// </summary>
    public void RemoveShieldsAndItem()
    {
        EndTimedShields();
        BombAndShield.ExistingInstance?.DeactivateShield();
    }

    /// <summary>Ends the shields that the ship gets from its weapon, an evolve or its super wing.</summary>
    void EndTimedShields()
    {
        HawkShield.End();
        Shields.End();
    }

    public void ShowShip10Shield(bool isOn)
    {
        if (isOn)
            Ship10ShieldAnimator?.GameObject.SetActive(true);
        Ship10ShieldAnimator?.Play(isOn ? "Intro" : "Outro");
    }

    public Vector2 GetNearestDronePlace(bool isLeft)
    {
        Transform[] places = isLeft ? LeftDronePlaces : RightDronePlaces;
        return places.Length > 0 ? places[0].Position : Transform.Position;
    }

    public void PlayPickupEffect() => PickupEffect?.Play();

    internal void ShowMergeFlash() => RestartEffect(MergeFlash);

    internal void ShowUpgradeFlash() => RestartEffect(PowerUpFlash);

    /// <summary>Restarts an effect that plays when it is activated.</summary>
    static void RestartEffect(GameObject? effect)
    {
        if (!effect.Exists())
            return;
        effect.SetActive(false);
        effect.SetActive(true);
    }
}
