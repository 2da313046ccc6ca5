using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The state of the player's ship: its visible body and protections, hits, death and revive, temperature and acid,
/// evolves and shields. Every battle has one, on the same object as <see cref="PlayerController"/>.
/// </summary>
public partial class PlayerShip : Component
{
    public const float MaxX = 3.1f;
    public const float MaxY = 5.9f;

    const int SuperLeaguePower = 6;
    const int PowerUpsForMiniBosses = 4;
    const int PowerUpsForSurvival = 2;
    const int MaxPowerUpsFromTalent = 4;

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
    public readonly SafeZone SafeZone;
    public readonly ShipTemperature Temperature;
    public readonly ShipAcid Acid;
    public readonly IceBlock IceBlock;
    public readonly ShipCloak Cloak;
    public readonly Chronosphere Chronosphere;

    public PlayerController Controller = null!;
    public Vector2 TutorialRevivePosition;

    /// <summary>Whether this is an endless battle, in which the ship has several lives.</summary>
    public bool IsEndlessBattle;

    /// <summary>Templates to preload for the ship's weapons, with the number of copies.</summary>
    public Dictionary<string, int> PreloadCounts = [];

    Routine? bigBoySquadRoutine;

    public PlayerShip()
    {
        SafeZone = new SafeZone(this);
        Temperature = new ShipTemperature(this);
        Acid = new ShipAcid(this);
        IceBlock = new IceBlock(this);
        Cloak = new ShipCloak(this);
        Chronosphere = new Chronosphere(this);
    }

    public int GetWeaponPower() => Controller.WeaponPower;

    public int GetShipIndex()
    {
        if (!Controller.Exists())
            Controller = PlayerController.Instance;
        return Controller.CurrentShipIndex;
    }

    /// <summary>Number of the ship that started the battle.</summary>
    public int StartingShipNumber { get; private set; }

    protected override void Wake()
    {
        foundInstance = this;
        Controller = Get<PlayerController>()!;
        HitCollider ??= Get<Collider>();
        InitialiseBodies();
    }

    protected override void OnEnable() => MovementRecorder.IsRewindActive = false;

    protected override void Start()
    {
        BattleManager battle = BattleManager.Instance;
        PreloadWeaponTemplates();
        ChooseStartingShip(battle);
        IsEndlessBattle = battle.Mode.IsEndless;
        bool isShipFixed =
            battle.Mode.IsBossCampaign
            || battle.Mode.IsTwoPlayerMatch
            || battle.Mode.IsFourPlayerMatch
            || battle.Mode.IsEvent;
        if (isShipFixed)
            ChangeShip(Controller.CurrentShipIndex);
        else
            SwitchToStartingShip();
        TutorialRevivePosition = Transform.LocalPosition;
        SetUpExtraLife(battle);
        ApplyStartingPower(battle);
        SkinControllerOf(ShownShipIndex)?.ResumeAnimation();
        secondsToTrialDroneRestart = IsTrial ? TrialDroneSeconds : 0;
        if (CurrentBattle.IsSuperLeagueMatch)
        {
            Controller.CollectedPower = SuperLeaguePower;
            Controller.WeaponPower = SuperLeaguePower;
        }
        if (MatchRecords.IsRandomShipMatch())
            ChangeShip(MatchRecords.RandomShipIndex);
        RestartEvolveWait();
        Cloak.Remove();
        StartingShipNumber = GetShipIndex() + 1;
        Inventory.EquipBattleWithItemsOf(StartingShipNumber);
        StartBigBoySquad();
    }

    public void PreloadWeaponTemplates()
    {
        foreach ((string template, int count) in PreloadCounts)
            Pools.Preload(template, count);
    }

    void ChooseStartingShip(BattleManager battle)
    {
        if (battle.Mode.IsSurvival)
        {
            ActiveBoosters.HasExtraLife = false;
            BattleEquipment.StartShipIndex = 0;
            SurvivalGifts.ResetLooks();
        }
        if (CurrentMission.IsRunning)
            ChooseMissionShip();
        else if (IsTrial && CurrentTrial.Ship != 0)
            BattleEquipment.StartShipIndex = CurrentTrial.Ship - 1;
        else if (RetryGift.Ship > 0)
            battle.UseRetryShip();
    }

    void ChooseMissionShip()
    {
        if (CurrentMission.IsForDrone)
        {
            EquipMissionDrone();
            BattleEquipment.StartShipIndex = CurrentMission.DroneMissionNumber - 1;
            return;
        }
        if (!CurrentMission.IsForSkin)
            SurvivalGifts.ResetSkins();
        BattleEquipment.StartShipIndex = CurrentMission.Number - 1;
    }

    /// <summary>Whether this is the campaign battle for trying out a ship or drone.</summary>
    internal static bool IsTrial => BattleManager.Instance.Mode.IsCampaign && CurrentBattle.Level == 0;

    void SwitchToStartingShip()
    {
        if (BattleEquipment.StartShipIndex != 0 && CurrentBattle.Level != 0)
            CountBoosterUse();
        Controller.SetShipAndLimitPower(BattleEquipment.StartShipIndex);
        ChangeShip(BattleEquipment.StartShipIndex);
        ShowDrone(CurrentTrial.Drone);
        BattleEquipment.StartShipIndex = 0;
    }

    void SetUpExtraLife(BattleManager battle)
    {
        if (!ActiveBoosters.HasExtraLife)
            return;
        bool isForbidden =
            battle.Mode.IsTwoPlayerMatch
            || battle.Mode.IsFourPlayerMatch
            || battle.Mode.IsBossCampaign
            || battle.Mode.IsEvent
            || CurrentMission.IsForDrone;
        if (isForbidden)
        {
            ActiveBoosters.HasExtraLife = false;
            return;
        }
        SafeZone.Ring?.SetActive(true);
        CountBoosterUse();
    }

    static void CountBoosterUse()
    {
        AchievementManager.BoostersUsed++;
        AchievementManager.Save();
    }

    void ApplyStartingPower(BattleManager battle)
    {
        // All ships look alike at power 1, so a trial starts at full power.
        if (IsTrial)
        {
            Controller.RaisePower(PlayerController.MaxPower);
            return;
        }
        // A race offers power only as one of several gifts. Those who take others first must still be able to advance.
        if (battle.Mode.IsSurvival)
            Controller.RaisePower(PowerUpsForSurvival);
        bool startsEqual = CurrentBattle.IsSuperLeagueMatch || battle.Mode.IsBossCampaign || battle.Mode.IsSurvival;
        int talentPowerUps = Math.Clamp(battle.StartPowerTalentBonus - 1, 0, MaxPowerUpsFromTalent);
        Controller.RaisePower(startsEqual ? 0 : talentPowerUps);
        // No wave comes before the first mini-boss, so there are no power pickups until then.
        if (battle.Mode.IsMiniBossMode)
            Controller.RaisePower(PowerUpsForMiniBosses);
        if (BattlePilots.HasSquad(PilotSquad.Ranger) && Controller.WeaponPower <= 3)
            Controller.RaisePower(1);
    }

    /// <summary>
    /// The pilot squad "Big Boy" raises the power level every 30 seconds. Deactivating the ship ends the routine, so a
    /// revive restarts it.
    /// </summary>
    void StartBigBoySquad()
    {
        if (!BattlePilots.HasSquad(PilotSquad.BigBoy))
            return;
        StopRoutine(bigBoySquadRoutine);
        bigBoySquadRoutine = StartRoutine(RaisePowerPeriodically());
    }

    IEnumerator RaisePowerPeriodically()
    {
        while (true)
        {
            yield return Wait.Seconds(30);
            ShowMergeFlash();
            Controller.RaisePower(1);
            PowerDisplay.Refresh();
        }
    }

    protected override void Update()
    {
        UpdateTrialDrone();
        SafeZone.CountDownRevive();
        Temperature.ReturnToNeutral();
        UpdateEvolve();
    }

    protected override void LateUpdate()
    {
        Temperature.ApplyPendingChange();
        Acid.ApplyPendingChange();
    }

    /// <summary>Stops the skin's animations if the ship or its weapon is frozen, and resumes them otherwise.</summary>
    internal void StopAnimationsWhileFrozen()
    {
        bool isFrozen = Controller.IsWeaponFrozen || Temperature.State == TemperatureState.Frozen;
        Controller.CurrentSkin?.SetAnimationSpeed(isFrozen ? 0 : 1);
    }

    internal void ShowMergeFlash() => RestartEffect(Controller.MergeFlash);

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
