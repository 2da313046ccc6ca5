using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Decides what the player's ship does in each update: fly in or out, follow the player's steering, and fire. Each
/// topic has a class of its own. Every battle has one controller, on the same object as <see cref="PlayerShip"/>.
/// </summary>
public sealed class PlayerController : Component
{
    static PlayerController? foundInstance;

    /// <summary>The active controller. Outside a battle, there is none.</summary>
    public static PlayerController Instance
    {
        get
        {
            if (!foundInstance.Exists())
                foundInstance = GameObject.FindFirst<PlayerController>();
            return foundInstance!;
        }
    }

    public static bool HasInstance => foundInstance.Exists();

    /// <summary>The rented ship. During a battle, the one that was rented when it began.</summary>
    public static int RentedShipNumber => HasInstance ? Instance.rentedShipAtStart : RentedShip.CurrentShip;

    public readonly ShipSteering Steering;
    public readonly WeaponPower Power;
    public readonly SuperMode SuperMode;
    public readonly ShotDamage Damage;
    public readonly ShipDebuffs Debuffs;
    public readonly ShipStun Stun;
    public readonly ClearingBeam ClearingBeam;
    public readonly ShipWeapons Weapons;
    public readonly FiringBan FiringBan;

    public PlayerShip Ship = null!;

    /// <summary>The ship that the player flies.</summary>
    public int CurrentShip = 1;
    public ShipSkin? CurrentSkin;

    /// <summary>Whether the ship is transforming. It neither fires nor can be hit meanwhile.</summary>
    public bool IsTransforming;

    /// <summary>The element of the shield that the player has brought into the battle.</summary>
    public ShieldType ShieldType;

    /// <summary>The bat with which the ship plays against a boss. See <see cref="PongGame"/>.</summary>
    public Shield? FrontShield;

    readonly ShipEntryExit entryExit;
    bool isTutorial;
    BombType bombType;

    /// <summary>
    /// The ship that was rented when the battle began. It stays available to the end, even if the rental expires
    /// meanwhile.
    /// </summary>
    int rentedShipAtStart;

    public PlayerController()
    {
        Steering = new(this);
        Power = new(this);
        SuperMode = new(this);
        Damage = new(this);
        Debuffs = new(this);
        Stun = new(this);
        ClearingBeam = new(this);
        Weapons = new(this);
        FiringBan = new(this);
        entryExit = new(this);
    }

    /// <summary>The bomb that the player has brought into the battle.</summary>
    public BombType BombType
    {
        get => bombType;
        set
        {
            bombType = value;
            BattleEffects.SetPlaying(Weapons.ElectroBomb.Glow, value == BombType.Electro);
        }
    }

    /// <summary>For controls in templates, which can only call methods of components.</summary>
    public void MoveTo(Vector2 position) => Steering.FlyTo(position);

    public int GetCurrentShipSkin() => BattleSkins.GetSkin(CurrentShip);

    protected override void Wake()
    {
        foundInstance = this;
        Ship = Get<PlayerShip>()!;
        isTutorial = GameContext.Instance.IsTutorial;
        rentedShipAtStart = RentedShip.CurrentShip;
        Damage.ReadUpgrades();
        if (BattleTutorial.Instance.Exists())
        {
            BattleTutorial.Instance.GameObject.SetActive(isTutorial);
            BattleTutorial.Instance.ShowLevelName(!isTutorial);
        }
    }

    protected override void Start()
    {
        BattleManager battle = BattleManager.Instance;
        Damage.EvolveRankPercent = 0.5f * PlayerHangar.GetEvolveRank();
        RetryGift.ApplyBooster(Ship);
        battle.Mode.PrepareShip(Ship);
        UpdateBoosterTypes();
        Ship.ShieldPulses.Start();
        SuperMode.ApplyWingBonuses();
        battle.FlightPhase = FlightPhase.FlyingIn;
        entryExit.Start();
        if (isTutorial)
            LevelLoader.CreateCampaignLevel(1);
    }

    /// <summary>
    /// Sets the types of the bomb and shield the player holds, because special ones take effect before they are used.
    /// </summary>
    internal void UpdateBoosterTypes()
    {
        if (ActiveBoosters.HasBomb)
            BombType = (BombType)ActiveBoosters.BombType;
        if (ActiveBoosters.HasShield)
            ShieldType = (ShieldType)ActiveBoosters.ShieldType;
    }

    protected override void Update()
    {
        if (isTutorial && OpenScreens.IsRestartPopupOpen)
        {
            GameObject.SetActive(false);
            return;
        }
        if (isTutorial && !entryExit.HasFlownIn)
            return;
        entryExit.Update();
        Weapons.UpdateSoundTimer();
        Steering.Update();
        if (isTutorial && BattleTutorial.Instance is { } tutorial && tutorial.WaitForFirstSteering(Steering))
            return;
        if (BattleManager.IsShipGone)
        {
            // FireWhenDue, which usually updates the ban, is not called any more. Lasers and the guns of ship 14 fire
            // by themselves, and only the ban stops them.
            if (BattleManager.IsDecided)
                FiringBan.Update();
            return;
        }
        Weapons.UpdateTimers();
        SuperMode.Update();
        Weapons.ReleaseDelayedShots();
        if (BattleManager.Instance.FlightPhase == FlightPhase.InPlay)
            Weapons.FireWhenDue();
        Debuffs.Update();
        Stun.Update();
        ClearingBeam.Update();
    }

    /// <summary>Resets everything that must not carry over from a lost ship to the next life.</summary>
    internal void ClearLifeState()
    {
        ScreenEffects.HideAll();
        ClearingBeam.Stop();
        Stun.End();
        SuperMode.EndDamageBoost();
        Weapons.Reset();
        Steering.Reset();
    }
}
