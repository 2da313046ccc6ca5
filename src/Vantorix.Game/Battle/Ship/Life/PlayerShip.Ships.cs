using System.Numerics;

namespace Vantorix.Game;

/// <summary>The ship bodies, of which only one is visible, and the drone beside the ship.</summary>
public partial class PlayerShip
{
    /// <summary>Whether a pickup may switch the ship.</summary>
    public static bool CanPickUpShips = true;

    const int FirstMergedShipIndex = ShipIndex.Ship11;

    /// <summary>Merged ships start with super mode, but without its first seconds.</summary>
    const float SuperSecondsSkippedByMergedShips = 5;

    /// <summary>Lifetime in seconds of a drone that stays for the whole battle.</summary>
    const float UnlimitedDroneSeconds = 100000;

    /// <summary>By ship index.</summary>
    public List<GameObject> ShipBodies = [];

    /// <summary>By ship index.</summary>
    public ShipSkinController?[] SkinControllers = [];
    public int ShownShipIndex;

    /// <summary>Begins with drone 1.</summary>
    public List<GameObject> Drones = [];

    /// <summary>The drone that the player flies with in a drone mission.</summary>
    public DroneController? MissionDrone;

    /// <summary>
    /// Power levels that the mission's drone has gained in this battle. It keeps them when the ship is lost.
    /// </summary>
    public int MissionDronePowerGained;
    public GameObject? UniverseXShip;
    public GameObject? TopSkinEffect;
    public ParticleSystem? PickupEffect;
    public GameObject? PowerUpFlash;

    public float TrialDroneSeconds = 27;

    /// <summary>Seconds until a drone on trial may restart.</summary>
    float secondsToTrialDroneRestart;

    ShipSkinController? SkinControllerOf(int shipIndex) =>
        shipIndex < SkinControllers.Length ? SkinControllers[shipIndex] : null;

    void InitialiseBodies()
    {
        SkinControllers = new ShipSkinController?[ShipBodies.Count];
        for (int i = 0; i < ShipBodies.Count; i++)
        {
            bool isInTutorial = i is ShipIndex.Ship1 or ShipIndex.Ship7;
            if (GameContext.Instance.IsTutorial && !isInTutorial)
                continue;
            SkinControllers[i] = ShipBodies[i].Get<ShipSkinController>();
            SkinControllers[i]?.Initialise();
        }
    }

    /// <summary>Sets the ship together with its power level, as when a run is resumed.</summary>
    public void SetShipAndPower(int shipIndex, int power)
    {
        Controller.CurrentShipIndex = shipIndex;
        Controller.WeaponPower = Controller.CollectedPower = power;
        ChangeShip(shipIndex);
        if (shipIndex == ShipIndex.Ship5)
            ResizeShip5Laser(isSuper: false, forced: true);
        if (shipIndex == ShipIndex.Ship10)
            ResizeShip10Lasers(isSuper: false);
        if (shipIndex == ShipIndex.Ship9)
            ResizeShip9Laser(isSuper: false);
    }

    /// <summary>
    /// Shows the body and the skin of a ship, and prepares its weapons. Also called for the same ship with another
    /// skin.
    /// </summary>
    public void ChangeShip(int shipIndex)
    {
        BattleManager battle = BattleManager.Instance;
        if (battle.GetModeId() == BattleModeId.UniverseX)
        {
            UniverseXShip?.SetActive(true);
            return;
        }
        Cloak.Remove();
        Ship12ShieldLightning?.SetActive(false);
        Controller.EndWeaponFreeze();
        if (shipIndex == ShipIndex.Ship9 && Ship9LaserHolder != null)
            Ship9LaserHolder.LocalPosition = Vector2.Zero;
        ReadSkinPowers(shipIndex);
        CountTimeOfLastShip(battle, shipIndex);
        bool isDifferentShip = Controller.CurrentSkin == null || shipIndex != ShownShipIndex;
        ShownShipIndex = Controller.CurrentShipIndex = shipIndex;
        ShowBody(shipIndex);
        if (isDifferentShip)
            BattleScreen.Instance?.PrepareGoldenShipGauge();
        else
            BattleScreen.Instance?.RestoreGoldenLook();
        ResetWeaponsFor(shipIndex);
        if (!IsEvolved || shipIndex != LastEvolvedShipIndex)
            RestartEvolveWait();
        Controller.IsTransforming = false;
        Controller.StopBulletSweep();
        NotifyShipSwitch(battle, shipIndex);
    }

    void ReadSkinPowers(int shipIndex)
    {
        Controller.Skin1Power = BattleEquipment.Skin1Levels[shipIndex];
        Controller.Skin2Power = BattleEquipment.Skin2Levels[shipIndex];
        Controller.Skin3Power = BattleEquipment.Skin3Levels[shipIndex];
        Controller.Skin4Power = BattleEquipment.Skin4Levels[shipIndex];
        Controller.Skin5Power = BattleEquipment.Skin5Levels[shipIndex];
        Controller.Skin6Power = BattleEquipment.Skin6Levels[shipIndex];
    }

    void CountTimeOfLastShip(BattleManager battle, int newShipIndex)
    {
        battle.AddFlownSeconds(ShownShipIndex);
        battle.ShipFlightSeconds = 0;
        int wave = LevelManager.HasInstance ? Math.Max(1, LevelManager.Instance.WaveNumber) : 1;
        battle.FirstWaveByShip[newShipIndex] = wave;
    }

    void ShowBody(int shipIndex)
    {
        for (int i = 0; i < ShipBodies.Count; i++)
        {
            if (i != shipIndex)
                ShipBodies[i].SetActive(false);
        }
        if (shipIndex >= ShipBodies.Count)
            return;
        ShipBodies[shipIndex].SetActive(true);
        SkinControllerOf(shipIndex)?.ChangeSkin(Controller.GetCurrentShipSkin());
    }

    void ResetWeaponsFor(int shipIndex)
    {
        if (shipIndex >= FirstMergedShipIndex)
        {
            ShowMergeFlash();
            SoundManager.SharedInstance.PlayEffect(Sounds.DroneSpawn);
            StartSuperMode(SuperSecondsSkippedByMergedShips);
        }
        if (shipIndex == ShipIndex.Ship13)
        {
            Controller.CancelFireballCharge();
            return;
        }
        Controller.HideBlades();
        switch (shipIndex)
        {
            case ShipIndex.Ship5:
                ResizeShip5Laser(isSuper: false, forced: true);
                break;
            case ShipIndex.Ship10:
                ResizeShip10Lasers(isSuper: false);
                break;
            case ShipIndex.Ship9:
                ResizeShip9Laser(isSuper: false);
                Controller.StartThrowingFireballs(shouldRestart: true);
                break;
            default:
                Controller.CancelFireballCharge();
                break;
        }
    }

    /// <summary>Tells everything outside the ship about the switch: expert items, displays, bosses and hints.</summary>
    void NotifyShipSwitch(BattleManager battle, int shipIndex)
    {
        Inventory.EquipBattleWithItemsOf(shipIndex + 1);
        battle.RestartItemsOfNewShip();
        if (PowerDisplay.HasInstance)
            PowerDisplay.Instance.ShowExtraPower(Controller.ExtraPower);
        RematchHelp.OnShipChanged();
        ShipMergeHint.Refresh();
        bool hasSquad = BattleScreen.Instance is { ActivePilotSquad: > 0 };
        if (hasSquad && Inventory.IsEquippedInBattle(ExpertItemId.ChampionSquad))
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
        BattleSkins.OfShip(shipIndex + 1) = skinIndex;
        if (shipIndex == ShipIndex.Ship7)
            Ship7OrbLook.RefreshAll();
    }

    void EquipMissionDrone()
    {
        int number = CurrentMission.DroneMissionNumber;
        MissionDrone = number <= Drones.Count ? Drones[number - 1].Get<DroneController>() : null;
        ShowDrone(number);
    }

    /// <summary>
    /// Shows the drone with the given number, counted from 1, and hides the others. 0 changes nothing.
    /// </summary>
    public void ShowDrone(int number)
    {
        if (number == 0 || number > Drones.Count)
            return;
        // This drone is hidden, too, so that it restarts even if it is just leaving.
        foreach (GameObject other in Drones)
            other.SetActive(false);
        GameObject droneObject = Drones[number - 1];
        droneObject.SetActive(true);
        if (droneObject.Get<DroneController>() is not { } drone)
            return;
        drone.PlaceSide = DroneController.Left;
        BattleManager.Instance.LeftDrone = number;
        if (IsTryingDroneThatLeaves && !CurrentMission.IsForDrone)
            drone.SecondsLeft = TrialDroneSeconds;
        else if (IsTrial || CurrentMission.IsForDrone)
            drone.SecondsLeft = UnlimitedDroneSeconds;
    }

    /// <summary>
    /// Whether the player tries one of the two drones that do something when they leave. The trial must show that.
    /// </summary>
    static bool IsTryingDroneThatLeaves =>
        CurrentTrial.Drone is DroneController.Winged or DroneController.SelfDestructor;

    /// <summary>Brings the drone on trial back some time after it has left.</summary>
    void UpdateTrialDrone()
    {
        if (!IsTryingDroneThatLeaves || CurrentMission.IsForDrone || !IsTrial)
            return;
        secondsToTrialDroneRestart -= Time.Delta;
        bool isStillThere = Drones.ElementAtOrDefault(CurrentTrial.Drone - 1) is { IsActive: true };
        if (secondsToTrialDroneRestart > 0 || isStillThere)
            return;
        ShowDrone(CurrentTrial.Drone);
        secondsToTrialDroneRestart = TrialDroneSeconds;
    }

    /// <summary>In a drone mission, the drone gains a power level whenever the ship does.</summary>
    internal void PowerUpMissionDrone()
    {
        if (!CurrentMission.IsForDrone || MissionDrone is not { PowerLevel: < DroneController.MaxPower })
            return;
        MissionDronePowerGained++;
        MissionDrone.PowerLevel++;
        MissionDrone.CalculateAttack();
    }

    public void PlayPickupEffect() => PickupEffect?.Play();
}
