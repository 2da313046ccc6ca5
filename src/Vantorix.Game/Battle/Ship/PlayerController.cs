using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Controls the player's ship: steering, power level, super mode, shot timer, debuffs, and the weapons of all ships.
/// Every battle has one, on the same object as <see cref="Player"/>.
/// </summary>
public partial class PlayerController : Component
{
    static PlayerController? mInstance;

    /// <summary>The active controller; null outside a battle.</summary>
    public static PlayerController Instance =>
        (mInstance.IsAlive() ? mInstance : mInstance = GameObject.FindFirst<PlayerController>())!;

    public static bool instanceExists => mInstance.IsAlive();

    public Player player = null!;
    public MGShipSkin? currentMGShipSkin;
    public bool isTutorial;

    public MGShield? frontShield;
    public Transform? frontShieldContainer;
    public string? frontShieldTemplate;

    /// <summary>The flash of a ship merge and of other big changes.</summary>
    public GameObject? fxMerge;
    public GameObject? fxShield11;

    protected override void Wake()
    {
        mInstance = this;
        player = Get<Player>()!;
        mAudioSource = Get<AudioSource>();
        isTutorial = GameContext.Instance.isTutorial;
        ReadPowerUpgrades();
        MakeFrontShield();
        if (TutorialManager.Instance.IsAlive())
        {
            TutorialManager.Instance.GameObject.SetActive(isTutorial);
            TutorialManager.Instance.ShowText(!isTutorial);
        }
    }

    void MakeFrontShield()
    {
        if (frontShield != null || frontShieldTemplate == null || frontShieldContainer == null)
            return;
        GameObject shield = Templates.Create(frontShieldTemplate, parent: frontShieldContainer);
        shield.Tag = frontShieldContainer.GameObject.Tag;
        shield.Layer = frontShieldContainer.GameObject.Layer;
        frontShield = shield.Get<MGShield>();
    }

    protected override void Start()
    {
        GameManager battle = GameManager.Instance;
        rankEvolve = 0.5f * ItemManager.GetEvolveRank();
        ApplyBoosters(battle);
        ApplySuperWingBonuses();
        if (battle.bossCampaign || battle.bossRush)
        {
            levelBull = PowerCapOf(1);
            levelBulletSave = MaxPower;
        }
        battle.countMove = ShipPhase.FlyingIn;
        PrepareFlyIn();
        if (isTutorial)
            GameManager.CreateLevel(1);
    }

    void ApplyBoosters(GameManager battle)
    {
        CheckRetryBooster();
        if (battle.isEvent && battle.canShowInGameItem)
            GrantEventShield();
        UpdateBoosterTypes();
        player.HideShieldBar();
        player.StartRoutine(player.ShieldPulse());
    }

    /// <summary>
    /// Sets the types of the bomb and shield the player holds, because special ones take effect before they are used.
    /// </summary>
    internal void UpdateBoosterTypes()
    {
        if (ItemManager.activeBoom)
            bombType = (BombType)ItemManager.typeActiveBomb;
        if (ItemManager.activeInvi)
            shieldType = (ShieldType)ItemManager.typeActiveInvi;
    }

    /// <summary>
    /// Applies the booster won after the last defeat. If the player already has the same one, or plays another mode, it
    /// goes into the inventory.
    /// </summary>
    public void CheckRetryBooster()
    {
        if (!UIRetryBooster.IsUsableInBattle)
            UIRetryBooster.MoveToStock();
        switch (ItemManager.retryBooster)
        {
            case UIRetryBooster.Shield when !ItemManager.activeInvi:
                ItemManager.activeInvi = true;
                ItemManager.typeActiveInvi = (int)ShieldType.Basic;
                break;
            case UIRetryBooster.Bomb when !ItemManager.activeBoom:
                ItemManager.activeBoom = true;
                break;
            case UIRetryBooster.Life when !ItemManager.life:
                ItemManager.life = true;
                player.safeZone?.SetActive(true);
                break;
            default:
                UIRetryBooster.MoveToStock();
                break;
        }
        ItemManager.retryBooster = 0;
    }

    /// <summary>
    /// Gives players who own an elemental shield one in event battles, if boosters are allowed there.
    /// </summary>
    static void GrantEventShield()
    {
        bool ice = DecodeData.Get(SaveKeys.ITEM_SHIELD_ICE, 0) != 0;
        bool fire = DecodeData.Get(SaveKeys.ITEM_SHIELD_FIRE, 0) != 0;
        if (!ice && !fire)
            return;
        ShieldType type = ice ? ShieldType.Ice : ShieldType.Fire;
        if (ice && fire)
            type = Rng.Pick([ShieldType.Ice, ShieldType.Fire]);
        ItemManager.typeActiveInvi = (int)type;
        ItemManager.activeInvi = true;
    }

    protected override void Update()
    {
        if (isTutorial && GameContext.Instance.isPopupRestartInstall)
        {
            GameObject.SetActive(false);
            return;
        }
        if (isTutorial && !enableTouchTutorial)
            return;
        TurnToMovement();
        UpdatePhase();
        SwitchToMissionShip();
        timeplaySound -= Time.Delta;
        TouchMove();
        if (isTutorial && IsWaitingForFirstTouch())
            return;
        if (GameManager.IsShipGone)
        {
            // Lasers and ship 14's weapons fire on their own and must be stopped here.
            if (GameManager.IsDecided)
                CheckShootBanned();
            return;
        }
        UpdateSideGunWindow();
        UpdateSuper();
        UpdateShotTimers();
        UpdateDelayedShots();
        if (GameManager.Instance.countMove == ShipPhase.InPlay)
            Shoot();
        UpdateDebuffs();
        UpdateStunAndFreeze();
    }

    /// <summary>Special skin missions are played with the ship of that skin.</summary>
    void SwitchToMissionShip()
    {
        if (!ItemManager.isSpecialMode || ItemManager.isSpecialDrone)
            return;
        typeBull = ItemManager.levelSpecial - 1;
        if (typeBull == currentTypeBullet)
            return;
        currentTypeBullet = typeBull;
        player.ChangePlayer(typeBull);
    }

    /// <summary>The first battle does not start until the player has steered once.</summary>
    bool IsWaitingForFirstTouch()
    {
        TutorialManager? tutorial = TutorialManager.Instance;
        if (GameContext.Instance.isPause && Time.UnscaledNow - GameContext.Instance.pauseTime > 10)
            tutorial?.HideTutorial();
        if (tutorial is not { checkFirstTouch: true })
            return false;
        if (!checkTouch && !hasMovedMouse && Input.Steering == Vector2.Zero)
            return true;
        tutorial.checkFirstTouch = false;
        tutorial.HideTutorial();
        Invoke(nameof(ShowWaveTutorial), 1.5f);
        return false;
    }

    public void ShowWaveTutorial() => LevelManager.Instance.ShowAllCampaignWave();
}
