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

    public PlayerShip Ship = null!;
    public ShipSkin? CurrentSkin;
    public bool IsTutorial;

    public Shield? FrontShield;
    public Transform? FrontShieldContainer;
    public string? FrontShieldTemplate;

    /// <summary>The flash of a ship merge and of other big changes.</summary>
    public GameObject? MergeFlash;
    public GameObject? FrostPulseEffect;

    protected override void Wake()
    {
        foundInstance = this;
        Ship = Get<PlayerShip>()!;
        ShotAudioSource = Get<AudioSource>();
        IsTutorial = GameContext.Instance.IsTutorial;
        ReadWeaponUpgrades();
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
        EvolveRankDamagePercent = 0.5f * PlayerHangar.GetEvolveRank();
        ApplyBoosters(battle);
        ApplySuperWingBonuses();
        if (battle.Mode.IsBossCampaign || battle.Mode.IsBossRush)
        {
            WeaponPower = PowerCapOf(1);
            CollectedPower = MaxPower;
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
        UpdateSuper();
        UpdateShotTimers();
        UpdateDelayedShots();
        if (BattleManager.Instance.FlightPhase == FlightPhase.InPlay)
            ShootWhenDue();
        UpdateDebuffs();
        UpdateStunAndFreeze();
    }

    /// <summary>Special skin missions are played with the ship of that skin.</summary>
    void SwitchToMissionShip()
    {
        if (!CurrentMission.IsRunning || CurrentMission.IsForDrone)
            return;
        CurrentShipIndex = CurrentMission.Number - 1;
        if (CurrentShipIndex == MissionShipIndex)
            return;
        MissionShipIndex = CurrentShipIndex;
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
