using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Controls the player's ship: steering, power level, super mode, shot timer, debuffs, and the weapons of all ships.
/// Every battle has one, on the same object as <see cref="PlayerShip"/>.
/// </summary>
public partial class PlayerController : Component
{
    static PlayerController? foundInstance;

    /// <summary>The active controller; null outside a battle.</summary>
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

    public readonly WeaponPower Power;
    public readonly SuperMode SuperMode;
    public readonly ShotDamage Damage;

    public PlayerShip Ship = null!;

    /// <summary>The current ship: one of the constants of <see cref="ShipIndex"/>.</summary>
    public int CurrentShipIndex;
    public ShipSkin? CurrentSkin;
    public bool IsTutorial;

    public Shield? FrontShield;
    public Transform? FrontShieldContainer;
    public string? FrontShieldTemplate;

    /// <summary>The flash of a ship merge and of other big changes.</summary>
    public GameObject? MergeFlash;
    public GameObject? FrostPulseEffect;

    /// <summary>The ship last set by a special skin mission.</summary>
    int missionShipIndex;

    /// <summary>
    /// The ship that was rented when the battle began. It stays available to the end, even if the rental expires
    /// meanwhile.
    /// </summary>
    int rentedShipAtStart;

    public PlayerController()
    {
        Power = new(this);
        SuperMode = new(this);
        Damage = new(this);
    }

    public bool HasLaserWeapon => CurrentShipIndex is ShipIndex.Ship5 or ShipIndex.Ship9 or ShipIndex.Ship10;

    public bool HasHomingWeapon =>
        CurrentShipIndex is ShipIndex.Ship4 or ShipIndex.Ship7 or ShipIndex.Ship9 or ShipIndex.Ship10;

    /// <summary>Only this combination can collect power beyond its cap, and block some attacks.</summary>
    internal bool IsShip10WithSkin5 => CurrentShipIndex == ShipIndex.Ship10 && GetCurrentShipSkin() == 5;

    public int GetCurrentShipSkin() => BattleSkins.OfShip(CurrentShipIndex + 1);

    protected override void Wake()
    {
        foundInstance = this;
        Ship = Get<PlayerShip>()!;
        ShotAudioSource = Get<AudioSource>();
        IsTutorial = GameContext.Instance.IsTutorial;
        rentedShipAtStart = RentedShip.CurrentShip;
        Damage.ReadUpgrades();
        CreateFrontShield();
        if (BattleTutorial.Instance.Exists())
        {
            BattleTutorial.Instance.GameObject.SetActive(IsTutorial);
            BattleTutorial.Instance.ShowLevelName(!IsTutorial);
        }
    }

    void CreateFrontShield()
    {
        if (FrontShield != null || FrontShieldTemplate == null || FrontShieldContainer == null)
            return;
        GameObject shield = Templates.Create(FrontShieldTemplate, parent: FrontShieldContainer);
        shield.Tag = FrontShieldContainer.GameObject.Tag;
        shield.Layer = FrontShieldContainer.GameObject.Layer;
        FrontShield = shield.Get<Shield>();
    }

    protected override void Start()
    {
        BattleManager battle = BattleManager.Instance;
        Damage.EvolveRankPercent = 0.5f * PlayerHangar.GetEvolveRank();
        ApplyBoosters(battle);
        SuperMode.ApplyWingBonuses();
        if (battle.Mode.IsBossCampaign || battle.Mode.IsBossRush)
        {
            Power.Level = WeaponPower.CapOf(1);
            Power.CollectedLevel = WeaponPower.MaxLevel;
        }
        battle.FlightPhase = FlightPhase.FlyingIn;
        PrepareFlyIn();
        if (IsTutorial)
            BattleManager.CreateLevel(1);
    }

    void ApplyBoosters(BattleManager battle)
    {
        ApplyRetryBooster();
        if (battle.Mode.IsEvent && battle.Mode.CanUseBoosters)
            GrantEventShield();
        UpdateBoosterTypes();
        Ship.ShieldPulses.Start();
    }

    /// <summary>
    /// Sets the types of the bomb and shield the player holds, because special ones take effect before they are used.
    /// </summary>
    internal void UpdateBoosterTypes()
    {
        if (SessionRunner.HasUnusedBomb)
            BombType = (BombType)ActiveBoosters.BombType;
        if (SessionRunner.HasUnusedShield)
            ShieldType = (ShieldType)ActiveBoosters.ShieldType;
    }

    /// <summary>
    /// Applies the booster won after the last defeat. If the player already has the same one, or plays another mode, it
    /// goes into the inventory.
    /// </summary>
    public void ApplyRetryBooster()
    {
        if (!RetryOfferPopup.IsUsableInBattle)
            RetryOfferPopup.MovePrizeToStock();
        switch (RetryGift.Booster)
        {
            case RetryOfferPopup.Shield when !SessionRunner.HasUnusedShield:
                SessionRunner.HasUnusedShield = true;
                ActiveBoosters.ShieldType = (int)ShieldType.Basic;
                break;
            case RetryOfferPopup.Bomb when !SessionRunner.HasUnusedBomb:
                SessionRunner.HasUnusedBomb = true;
                break;
            case RetryOfferPopup.Life when !ActiveBoosters.HasExtraLife:
                ActiveBoosters.HasExtraLife = true;
                Ship.SafeZone.Ring?.SetActive(true);
                break;
            default:
                RetryOfferPopup.MovePrizeToStock();
                break;
        }
        RetryGift.Booster = 0;
    }

    /// <summary>
    /// Gives players who own an elemental shield one in event battles, if boosters are allowed there.
    /// </summary>
    static void GrantEventShield()
    {
        bool hasIce = ProtectedData.Get(SaveKeys.IceShields, 0) != 0;
        bool hasFire = ProtectedData.Get(SaveKeys.FireShields, 0) != 0;
        if (!hasIce && !hasFire)
            return;
        ShieldType type = hasIce ? ShieldType.Ice : ShieldType.Fire;
        if (hasIce && hasFire)
            type = GameRandom.Pick([ShieldType.Ice, ShieldType.Fire]);
        ActiveBoosters.ShieldType = (int)type;
        SessionRunner.HasUnusedShield = true;
    }

    protected override void Update()
    {
        if (IsTutorial && GameContext.Instance.IsRestartPopupOpen)
        {
            GameObject.SetActive(false);
            return;
        }
        if (IsTutorial && !HasFlownIn)
            return;
        HandlePhaseChange();
        SwitchToMissionShip();
        SecondsToShotSound -= Time.Delta;
        Steer();
        if (IsTutorial && WaitForFirstSteering())
            return;
        if (BattleManager.IsShipGone)
        {
            // Lasers and ship 14's weapons fire on their own and must be stopped here.
            if (BattleManager.IsDecided)
                UpdateFiringBan();
            return;
        }
        UpdateShip7SideGunTimer();
        SuperMode.Update();
        UpdateShotTimers();
        UpdateDelayedShots();
        if (BattleManager.Instance.FlightPhase == FlightPhase.InPlay)
            ShootWhenDue();
        UpdateDebuffs();
        UpdateStunAndFreeze();
    }

    public void SetShipAndLimitPower(int shipIndex)
    {
        DropCounters.ShipDropCounts[CurrentShipIndex] = 0;
        CurrentShipIndex = shipIndex;
        if (!BattleManager.Instance.Mode.IsSurvival || BattleManager.Instance.IsMasterLeague)
            Power.LimitToCap();
    }

    /// <summary>Special skin missions are played with the ship of that skin.</summary>
    void SwitchToMissionShip()
    {
        if (!CurrentMission.IsRunning || CurrentMission.IsForDrone)
            return;
        CurrentShipIndex = CurrentMission.Number - 1;
        if (CurrentShipIndex == missionShipIndex)
            return;
        missionShipIndex = CurrentShipIndex;
        Ship.ChangeShip(CurrentShipIndex);
    }

    /// <summary>
    /// Starts the waves of the first battle as soon as the player has steered once. Returns true until then.
    /// </summary>
    bool WaitForFirstSteering()
    {
        const float MaxPauseSeconds = 10;
        BattleTutorial? tutorial = BattleTutorial.Instance;
        double pauseSeconds = Time.NowIncludingPauses - GameContext.Instance.TutorialPauseTime;
        if (GameContext.Instance.IsTutorialPaused && pauseSeconds > MaxPauseSeconds)
            tutorial?.EndIntroduction();
        if (tutorial is not { IsWaitingForFirstTouch: true })
            return false;
        bool hasSteered = HasPressedField || hasMovedMouse || Input.Steering != Vector2.Zero;
        if (!hasSteered)
            return true;
        tutorial.IsWaitingForFirstTouch = false;
        tutorial.EndIntroduction();
        CallLater(nameof(StartTutorialWaves), 1.5f);
        return false;
    }

    public void StartTutorialWaves() => LevelManager.Instance.ShowCampaignWave();
}
