using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The state of the player's ship: its visible body and protections, hits, death and revive, temperature and goo,
/// evolves and shields. Every battle has one, on the same object as <see cref="PlayerController"/>.
/// </summary>
public partial class Player : Component
{
    public const float MAX_MOVE_X = 3.1f;
    public const float MAX_MOVE_Y = 5.9f;

    /// <summary>Damage per second of each ship relative to the others, by ship index.</summary>
    [ByShip(from: 0)]
    public static readonly float[] relativeDpsSingle =
    [
        0,
        0.1f,
        0.3f,
        0.4f,
        0.6f,
        0.7f,
        0.8f,
        1,
        1.2f,
        1.4f,
        1.6f,
        1.8f,
        2,
        2.2f,
        2.4f,
    ];

    static Player? mInstance;

    public static Player Instance => (mInstance.IsAlive() ? mInstance : mInstance = GameObject.FindFirst<Player>())!;

    /// <summary>Whether a ship exists. Never searches the scene, unlike <see cref="Instance"/>.</summary>
    public static bool instanceExists => mInstance.IsAlive();

    public PlayerController playerCtrl = null!;
    public Vector2 savePosition;

    /// <summary>Whether this is an endless battle, in which the ship has several lives.</summary>
    public bool endless;

    /// <summary>Templates to preload for the ship's weapons, with the number of copies.</summary>
    public Dictionary<string, int> objsToPool = [];

    Routine? corSquadBigBoy;

    public int GetPower() => playerCtrl.levelBull;

    public int GetTypeShip() => (playerCtrl.IsAlive() ? playerCtrl : playerCtrl = PlayerController.Instance).typeBull;

    /// <summary>Number of the ship that started the battle.</summary>
    public int FirstShip { get; private set; }

    protected override void Wake()
    {
        mInstance = this;
        playerCtrl = Get<PlayerController>()!;
        col2D ??= Get<Collider>();
        InitBodies();
    }

    protected override void OnEnable() => MGTimeBody.isPlayingRewind = false;

    protected override void Start()
    {
        GameManager battle = GameManager.Instance;
        InitPool();
        ChooseStartShip(battle);
        endless = battle.endless;
        if (!battle.bossCampaign && !battle.multiPlayer && !battle.fourPvP && !battle.isEvent)
            ApplyStartShip();
        else
            ChangePlayer(playerCtrl.typeBull);
        savePosition = Transform.LocalPosition;
        SetUpExtraLife(battle);
        ApplyStartPower(battle);
        SkinControllerOf(currentPlayerType)?.PlayIntro();
        timeDown = isTrialBattle ? timeTrynowMini : 0;
        if (ItemManager.isPvpFullSkill)
            playerCtrl.levelBull = playerCtrl.levelBulletSave = 6;
        if (ItemManager.IsPVPRandomShip())
            ChangePlayer(ItemManager.pvpRandomShip);
        QueueEvolve(false);
        StopEvade();
        FirstShip = GetTypeShip() + 1;
        Inventory.UpdateItemUsingByShip(FirstShip);
        StartBigBoySquad();
    }

    public void InitPool()
    {
        foreach ((string template, int count) in objsToPool)
            Pools.Preload(template, count);
    }

    void ChooseStartShip(GameManager battle)
    {
        if (battle.survival)
        {
            ItemManager.life = false;
            ItemManager.startShip = 0;
            SurvivalRun.ResetLooks();
        }
        if (ItemManager.isSpecialMode)
        {
            if (!ItemManager.isSpecialSkin && !ItemManager.isSpecialDrone)
                SurvivalRun.ResetSkins();
            if (ItemManager.isSpecialDrone)
                EquipSpecialDrone();
            ItemManager.startShip =
                (ItemManager.isSpecialDrone ? ItemManager.levelDroneSpecial : ItemManager.levelSpecial) - 1;
        }
        else if (isTrialBattle && ItemManager.shipTryNow != 0)
        {
            ItemManager.startShip = ItemManager.shipTryNow - 1;
        }
        else if (ItemManager.retryShip > 0)
        {
            battle.UseRetryShip();
        }
    }

    /// <summary>Whether this is the campaign battle for trying out a ship or drone.</summary>
    internal static bool isTrialBattle => GameManager.Instance.isCampaign && GameManager.levelScene == 0;

    void ApplyStartShip()
    {
        if (ItemManager.startShip != 0 && GameManager.levelScene != 0)
            CountBooster();
        playerCtrl.UpdateLevelBull(ItemManager.startShip);
        ChangePlayer(ItemManager.startShip);
        ChangeMiniShip(ItemManager.miniShipTryNow);
        ItemManager.startShip = 0;
    }

    void SetUpExtraLife(GameManager battle)
    {
        if (!ItemManager.life)
            return;
        if (battle.multiPlayer || battle.fourPvP || battle.bossCampaign || battle.isEvent || ItemManager.isSpecialDrone)
        {
            ItemManager.life = false;
            return;
        }
        safeZone?.SetActive(true);
        CountBooster();
    }

    static void CountBooster()
    {
        AchievementManager.coutBoosterUse++;
        AchievementManager.UpdateData();
    }

    const int MiniBossStartPower = 4;
    const int SurvivalStartPower = 2;

    void ApplyStartPower(GameManager battle)
    {
        // All ships look alike at power 1, so a trial starts at full power.
        if (isTrialBattle)
        {
            playerCtrl.LevelBullUp(PlayerController.MaxPower);
            return;
        }
        bool startsEqual = ItemManager.isPvpFullSkill || battle.bossCampaign || battle.survival;
        // A race offers power only as one of several gifts. Those who take others first must still be able to advance.
        if (battle.survival)
            playerCtrl.LevelBullUp(SurvivalStartPower);
        playerCtrl.LevelBullUp(startsEqual ? 0 : Math.Clamp(battle.talentPowerUpValue - 1, 0, 4));
        // No wave comes before the first mini-boss, so there are no power pickups until then.
        if (battle.miniBossMode)
            playerCtrl.LevelBullUp(MiniBossStartPower);
        if (PlayerController.HasSquad(PilotSquad.Ranger) && playerCtrl.levelBull <= 3)
            playerCtrl.LevelBullUp(1);
    }

    /// <summary>
    /// The pilot squad "Big Boy" raises the power level every 30 seconds. Deactivating the ship ends the routine, so a
    /// revive restarts it.
    /// </summary>
    void StartBigBoySquad()
    {
        if (!PlayerController.HasSquad(PilotSquad.BigBoy))
            return;
        StopRoutine(corSquadBigBoy);
        corSquadBigBoy = StartRoutine(WaitActiveSquadBigBoy());
    }

    IEnumerator WaitActiveSquadBigBoy()
    {
        while (true)
        {
            yield return Wait.Seconds(30);
            ShowMergeFlash();
            playerCtrl.LevelBullUp(1);
            PlayerController.RefreshPowerDisplay();
        }
    }

    protected override void Update()
    {
        UpdateTrialDrone();
        UpdateSafeZone();
        UpdateTemperature();
        UpdateEvolve();
    }

    protected override void LateUpdate()
    {
        ApplyTemperature();
        ApplyGoo();
    }

    internal void ShowMergeFlash() => Flash(playerCtrl.fxMerge);

    internal void ShowUpgradeFlash() => Flash(fxUpgradeBullet);

    /// <summary>Restarts an effect that plays when it is activated.</summary>
    static void Flash(GameObject? effect)
    {
        if (!effect.IsAlive())
            return;
        effect.SetActive(false);
        effect.SetActive(true);
    }
}
