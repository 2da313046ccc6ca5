using System.Numerics;

namespace Vantorix.Game;

/// <summary>The ship bodies, of which only one is visible, and the drone beside the ship.</summary>
public partial class Player
{
    /// <summary>Whether a pickup may switch the ship.</summary>
    public static bool canTakeShip = true;

    const int FirstMergedShip = ShipIndex.Ship11;

    /// <summary>Lifetime in seconds of a drone that stays for the whole battle.</summary>
    const float UnlimitedDroneTime = 100000;

    /// <summary>One body per ship, by ship index.</summary>
    public List<GameObject> playerType = [];
    public MGShipSkinController?[] mgSkinCtrls = [];
    public int currentPlayerType;

    /// <summary>One per drone, from drone 1.</summary>
    public List<GameObject> miniShip = [];
    public MiniShipController? currentDrone;

    /// <summary>
    /// Power levels that a mission's drone has gained in this battle. It keeps them when the ship is lost.
    /// </summary>
    public int savePowerDrone;
    public GameObject? UniverseXShip;
    public GameObject? skinEffect;
    public ParticleSystem? fxTakeBonus;
    public GameObject? fxUpgradeBullet;

    public float timeTrynowMini = 27;

    /// <summary>Seconds until a drone on trial may restart.</summary>
    float timeDown;

    MGShipSkinController? SkinControllerOf(int type) => type < mgSkinCtrls.Length ? mgSkinCtrls[type] : null;

    /// <summary>Initialises the ship bodies, of which the tutorial only needs two.</summary>
    void InitBodies()
    {
        mgSkinCtrls = new MGShipSkinController?[playerType.Count];
        for (int i = 0; i < playerType.Count; i++)
        {
            if (GameContext.Instance.isTutorial && i is not (ShipIndex.Ship1 or ShipIndex.Ship7))
                continue;
            mgSkinCtrls[i] = playerType[i].Get<MGShipSkinController>();
            mgSkinCtrls[i]?.Init();
        }
    }

    /// <summary>Sets the ship together with its power level, as when a run is resumed.</summary>
    public void SetShip(int type, int power)
    {
        playerCtrl.typeBull = type;
        playerCtrl.levelBull = playerCtrl.levelBulletSave = power;
        ChangePlayer(type);
        if (type == ShipIndex.Ship5)
            SetLevelLaser5(false, true);
        if (type == ShipIndex.Ship10)
            SetLevelLaser10(false);
        if (type == ShipIndex.Ship9)
            SetLevelLaser9(false);
    }

    public void ChangePlayer(int type)
    {
        GameManager battle = GameManager.Instance;
        if (battle.GetGameMode() == GamePlayMode.UniverseX)
        {
            UniverseXShip?.SetActive(true);
            return;
        }
        StopEvade();
        thunderFx?.SetActive(false);
        playerCtrl.BreakFrozen();
        if (type == ShipIndex.Ship9 && ship9LaserContainer != null)
            ship9LaserContainer.LocalPosition = Vector2.Zero;
        ReadSkinPowers(type);
        CountTimeOfLastShip(battle, type);
        bool isDifferentShip = playerCtrl.currentMGShipSkin == null || type != currentPlayerType;
        currentPlayerType = playerCtrl.typeBull = type;
        ShowBody(type);
        if (isDifferentShip)
            UIGameplay.instance?.CheckHextechPower();
        else
            UIGameplay.instance?.RestoreGoldenLook();
        ResetWeaponsFor(type);
        if (!IsEvolving || type != lastEvolveShipType)
            QueueEvolve(false);
        playerCtrl.isPlayingTransAnim = false;
        playerCtrl.StopDestroyEbullByRaycast();
        NotifyShipSwitch(battle, type);
    }

    void ReadSkinPowers(int type)
    {
        playerCtrl.skinPowerUpgrade1 = ItemManager.upgradeSkin1[type];
        playerCtrl.skinPowerUpgrade2 = ItemManager.upgradeSkin2[type];
        playerCtrl.skinPowerUpgrade3 = ItemManager.upgradeSkin3[type];
        playerCtrl.skinPowerUpgrade4 = ItemManager.upgradeSkin4[type];
        playerCtrl.skinPowerUpgrade5 = ItemManager.upgradeSkin5[type];
        playerCtrl.skinPowerUpgrade6 = ItemManager.upgradeSkin6[type];
    }

    void CountTimeOfLastShip(GameManager battle, int type)
    {
        battle.AddTimeShipUsed(currentPlayerType);
        battle.playTime = 0;
        battle.waveShipPlay[type] = LevelManager.instanceExists ? Math.Max(1, LevelManager.Instance.countWave) : 1;
    }

    void ShowBody(int type)
    {
        for (int i = 0; i < playerType.Count; i++)
        {
            if (i != type)
                playerType[i].SetActive(false);
        }
        if (type >= playerType.Count)
            return;
        playerType[type].SetActive(true);
        SkinControllerOf(type)?.ChangeSkin(playerCtrl.GetCurrentShipSkin());
    }

    void ResetWeaponsFor(int type)
    {
        if (type >= FirstMergedShip)
        {
            ShowMergeFlash();
            SoundManager.instance.PlaySoundFx(Sounds.SOUND_DRONE_SPAWN);
            SuperPower(5);
        }
        if (type == ShipIndex.Ship13)
        {
            playerCtrl.StopPrepShieldBomb();
            return;
        }
        playerCtrl.HideBlades13();
        switch (type)
        {
            case ShipIndex.Ship5:
                SetLevelLaser5(false, true);
                break;
            case ShipIndex.Ship10:
                SetLevelLaser10(false);
                break;
            case ShipIndex.Ship9:
                SetLevelLaser9(false);
                playerCtrl.Fire9_ShieldWave(true);
                break;
            default:
                playerCtrl.StopPrepShieldBomb();
                break;
        }
    }

    void NotifyShipSwitch(GameManager battle, int type)
    {
        Inventory.UpdateItemUsingByShip(type + 1);
        battle.OnShipSwitched();
        if (PowerController.instanceExists)
            PowerController.Instance.SetExtraLevel(playerCtrl.pvpLevelBullExtra);
        MGBossController.OnPlayerChangeShip();
        UIShipMerge.ShowUIMerge();
        if (
            Inventory.IsUsingNewExpertItem(ExpertItemId.ChampionSquad)
            && UIGameplay.instance is { pilotSquadActive: > 0 }
        )
            StartRoutine(WaitExpertItemChampionSquad());
    }

    public void SetShipSkin(int skinIndex)
    {
        SetShipSkinIndex(playerCtrl.typeBull, skinIndex);
        ChangePlayer(currentPlayerType);
        if (IsEvolving)
            RefreshEvolveDroneSkins();
    }

    public static void SetShipSkinIndex(int shipIndex, int skinIndex)
    {
        if (shipIndex is >= 0 and < 20)
            ItemManager.SkinOf(shipIndex + 1) = skinIndex;
        if (shipIndex == ShipIndex.Ship7)
            MGBull7Sub.RefreshAll();
    }

    void EquipSpecialDrone()
    {
        int drone = ItemManager.levelDroneSpecial;
        currentDrone = drone <= miniShip.Count ? miniShip[drone - 1].Get<MiniShipController>() : null;
        ChangeMiniShip(drone);
    }

    /// <summary>
    /// Shows the drone with the given number, counted from 1, and hides the others. 0 changes nothing.
    /// </summary>
    public void ChangeMiniShip(int type)
    {
        if (type == 0 || type > miniShip.Count)
            return;
        // Hide it first, so that it restarts even if it is just leaving.
        miniShip.ForEach(static drone => drone.SetActive(false));
        miniShip[type - 1].SetActive(true);
        if (miniShip[type - 1].Get<MiniShipController>() is not { } drone)
            return;
        drone.posOrder = MiniShipController.Left;
        GameManager.Instance.miniLeft = type;
        if (isTryingDrone && !ItemManager.isSpecialDrone)
            drone.timeLife = timeTrynowMini;
        else if (isTrialBattle || ItemManager.isSpecialDrone)
            drone.timeLife = UnlimitedDroneTime;
    }

    static bool isTryingDrone =>
        ItemManager.miniShipTryNow is MiniShipController.Winged or MiniShipController.SelfDestructor;

    /// <summary>
    /// Lets a drone on trial fly to the end of its time, so that the player sees how it leaves, and then restarts it.
    /// </summary>
    void UpdateTrialDrone()
    {
        if (!isTryingDrone || ItemManager.isSpecialDrone || !isTrialBattle)
            return;
        timeDown -= Time.Delta;
        if (timeDown > 0 || miniShip.ElementAtOrDefault(ItemManager.miniShipTryNow - 1) is { Active: true })
            return;
        ChangeMiniShip(ItemManager.miniShipTryNow);
        timeDown = timeTrynowMini;
    }

    /// <summary>In a special drone mission, the drone gains a power level whenever the ship does.</summary>
    internal void PowerUpSpecialDrone()
    {
        if (!ItemManager.isSpecialDrone || currentDrone is not { levelPower: <= 9 })
            return;
        savePowerDrone++;
        currentDrone.levelPower++;
        currentDrone.CheckState();
    }

    public void SpawnEffectTakeBonus() => fxTakeBonus?.Play();
}
