using System.Numerics;

namespace Vantorix.Game;

/// <summary>The ship bodies, of which only one is visible, and the drone beside the ship.</summary>
public partial class PlayerShip
{
    /// <summary>Whether a pickup may switch the ship.</summary>
    public static bool CanPickUpShips = true;

    const int FirstMergedShipIndex = ShipIndex.Ship11;

    /// <summary>Lifetime in seconds of a drone that stays for the whole battle.</summary>
    const float UnlimitedDroneSeconds = 100000;

    /// <summary>One body per ship, by ship index.</summary>
    public List<GameObject> ShipBodies = [];
    public ShipSkinController?[] SkinControllers = [];
    public int ShownShipIndex;

    /// <summary>One per drone, from drone 1.</summary>
    public List<GameObject> Drones = [];
    public DroneController? MissionDrone;

    /// <summary>
    /// Power levels that a mission's drone has gained in this battle. It keeps them when the ship is lost.
    /// </summary>
    public int MissionDronePowerGained;
    public GameObject? UniverseXShip;
    public GameObject? TopSkinEffect;
    public ParticleSystem? PickupEffect;
    public GameObject? PowerUpFlash;

    public float TrialDroneSeconds = 27;

    /// <summary>Seconds until a drone on trial may restart.</summary>
    float secondsToTrialDroneRestart;

    ShipSkinController? SkinControllerOf(int type) => type < SkinControllers.Length ? SkinControllers[type] : null;

    /// <summary>Initialises the ship bodies, of which the tutorial only needs two.</summary>
    void InitialiseBodies()
    {
        SkinControllers = new ShipSkinController?[ShipBodies.Count];
        for (int i = 0; i < ShipBodies.Count; i++)
        {
            if (GameContext.Instance.IsTutorial && i is not (ShipIndex.Ship1 or ShipIndex.Ship7))
                continue;
            SkinControllers[i] = ShipBodies[i].Get<ShipSkinController>();
            SkinControllers[i]?.Initialise();
        }
    }

    /// <summary>Sets the ship together with its power level, as when a run is resumed.</summary>
    public void SetShipAndPower(int type, int power)
    {
        Controller.CurrentShipIndex = type;
        Controller.WeaponPower = Controller.CollectedPower = power;
        ChangeShip(type);
        if (type == ShipIndex.Ship5)
            ResizeLaser5(false, true);
        if (type == ShipIndex.Ship10)
            ResizeLaser10(false);
        if (type == ShipIndex.Ship9)
            ResizeLaser9(false);
    }

    public void ChangeShip(int type)
    {
        BattleManager battle = BattleManager.Instance;
        if (battle.GetGameMode() == GamePlayMode.UniverseX)
        {
            UniverseXShip?.SetActive(true);
            return;
        }
        StopEvading();
        Shield12Lightning?.SetActive(false);
        Controller.EndWeaponFreeze();
        if (type == ShipIndex.Ship9 && Ship9LaserHolder != null)
            Ship9LaserHolder.LocalPosition = Vector2.Zero;
        ReadSkinPowers(type);
        CountTimeOfLastShip(battle, type);
        bool isDifferentShip = Controller.CurrentSkin == null || type != ShownShipIndex;
        ShownShipIndex = Controller.CurrentShipIndex = type;
        ShowBody(type);
        if (isDifferentShip)
            BattleScreen.Instance?.SwitchGoldenShipGauge();
        else
            BattleScreen.Instance?.RestoreGoldenLook();
        ResetWeaponsFor(type);
        if (!IsEvolved || type != LastEvolvedShipIndex)
            RestartEvolveWait(false);
        Controller.IsTransforming = false;
        Controller.StopBulletSweep();
        NotifyShipSwitch(battle, type);
    }

    void ReadSkinPowers(int type)
    {
        Controller.Skin1Power = PlayerState.Skin1Powers[type];
        Controller.Skin2Power = PlayerState.Skin2Powers[type];
        Controller.Skin3Power = PlayerState.Skin3Powers[type];
        Controller.Skin4Power = PlayerState.Skin4Powers[type];
        Controller.Skin5Power = PlayerState.Skin5Powers[type];
        Controller.Skin6Power = PlayerState.Skin6Powers[type];
    }

    void CountTimeOfLastShip(BattleManager battle, int type)
    {
        battle.AddFlownSeconds(ShownShipIndex);
        battle.ShipFlightSeconds = 0;
        battle.FirstWaveByShip[type] = LevelManager.InstanceExists ? Math.Max(1, LevelManager.Instance.WaveNumber) : 1;
    }

    void ShowBody(int type)
    {
        for (int i = 0; i < ShipBodies.Count; i++)
        {
            if (i != type)
                ShipBodies[i].SetActive(false);
        }
        if (type >= ShipBodies.Count)
            return;
        ShipBodies[type].SetActive(true);
        SkinControllerOf(type)?.ChangeSkin(Controller.GetCurrentShipSkin());
    }

    void ResetWeaponsFor(int type)
    {
        if (type >= FirstMergedShipIndex)
        {
            ShowMergeFlash();
            SoundManager.SharedInstance.PlayEffect(Sounds.DroneSpawn);
            StartSuperMode(5);
        }
        if (type == ShipIndex.Ship13)
        {
            Controller.CancelWaveCharge();
            return;
        }
        Controller.HideBlades();
        switch (type)
        {
            case ShipIndex.Ship5:
                ResizeLaser5(false, true);
                break;
            case ShipIndex.Ship10:
                ResizeLaser10(false);
                break;
            case ShipIndex.Ship9:
                ResizeLaser9(false);
                Controller.StartShieldWaves(true);
                break;
            default:
                Controller.CancelWaveCharge();
                break;
        }
    }

    void NotifyShipSwitch(BattleManager battle, int type)
    {
        Inventory.EquipBattleWithItemsOf(type + 1);
        battle.RestartItemsOfNewShip();
        if (PowerDisplay.HasInstance)
            PowerDisplay.Instance.ShowExtraPower(Controller.ExtraPower);
        BossController.OnShipChanged();
        ShipMergeHint.Refresh();
        if (
            Inventory.IsEquippedInBattle(ExpertItemId.ChampionSquad)
            && BattleScreen.Instance is { ActivePilotSquad: > 0 }
        )
            StartRoutine(TriggerChampionSquad());
    }

    public void ChangeSkin(int skinIndex)
    {
        StoreSkin(Controller.CurrentShipIndex, skinIndex);
        ChangeShip(ShownShipIndex);
        if (IsEvolved)
            RefreshEvolveDroneSkins();
    }

    public static void StoreSkin(int shipIndex, int skinIndex)
    {
        if (shipIndex is >= 0 and < 20)
            PlayerState.SkinOf(shipIndex + 1) = skinIndex;
        if (shipIndex == ShipIndex.Ship7)
            Ship7OrbLook.RefreshAll();
    }

    void EquipMissionDrone()
    {
        int drone = PlayerState.DroneMissionNumber;
        MissionDrone = drone <= Drones.Count ? Drones[drone - 1].Get<DroneController>() : null;
        ShowDrone(drone);
    }

    /// <summary>
    /// Shows the drone with the given number, counted from 1, and hides the others. 0 changes nothing.
    /// </summary>
    public void ShowDrone(int type)
    {
        if (type == 0 || type > Drones.Count)
            return;
        // Hide it first, so that it restarts even if it is just leaving.
        Drones.ForEach(static drone => drone.SetActive(false));
        Drones[type - 1].SetActive(true);
        if (Drones[type - 1].Get<DroneController>() is not { } drone)
            return;
        drone.PlaceSide = DroneController.Left;
        BattleManager.Instance.LeftDrone = type;
        if (IsTryingDrone && !PlayerState.IsDroneMission)
            drone.SecondsLeft = TrialDroneSeconds;
        else if (IsShipTrialBattle || PlayerState.IsDroneMission)
            drone.SecondsLeft = UnlimitedDroneSeconds;
    }

    static bool IsTryingDrone => PlayerState.TrialDrone is DroneController.Winged or DroneController.SelfDestructor;

    /// <summary>
    /// Lets a drone on trial fly to the end of its time, so that the player sees how it leaves, and then restarts it.
    /// </summary>
    void UpdateTrialDrone()
    {
        if (!IsTryingDrone || PlayerState.IsDroneMission || !IsShipTrialBattle)
            return;
        secondsToTrialDroneRestart -= Time.Delta;
        if (secondsToTrialDroneRestart > 0 || Drones.ElementAtOrDefault(PlayerState.TrialDrone - 1) is { Active: true })
            return;
        ShowDrone(PlayerState.TrialDrone);
        secondsToTrialDroneRestart = TrialDroneSeconds;
    }

    /// <summary>In a special drone mission, the drone gains a power level whenever the ship does.</summary>
    internal void PowerUpMissionDrone()
    {
        if (!PlayerState.IsDroneMission || MissionDrone is not { PowerLevel: <= 9 })
            return;
        MissionDronePowerGained++;
        MissionDrone.PowerLevel++;
        MissionDrone.CalculateAttack();
    }

    public void PlayPickupEffect() => PickupEffect?.Play();
}
