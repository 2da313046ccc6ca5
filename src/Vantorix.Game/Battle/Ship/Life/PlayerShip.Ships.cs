namespace Vantorix.Game;

/// <summary>Switches between the ships and their skins during a battle.</summary>
public partial class PlayerShip
{
    /// <summary>Whether a pickup may switch the ship.</summary>
    public static bool CanPickUpShips = true;

    /// <summary>Merged ships start with super mode, but without its first seconds.</summary>
    const float SuperSecondsSkippedByMergedShips = 5;

    /// <summary>
    /// Switches to another ship during a battle. The collected power counts only up to the maximum of the new ship.
    /// </summary>
    public void ChangeShipAndLimitPower(int shipIndex)
    {
        Controller.SetShipAndLimitPower(shipIndex);
        ChangeShip(shipIndex);
        PowerDisplay.Refresh();
    }

    /// <summary>Sets the ship together with its power level, as when a run is resumed.</summary>
    public void SetShipAndPower(int shipIndex, int power)
    {
        Controller.CurrentShipIndex = shipIndex;
        Controller.Power.Level = Controller.Power.CollectedLevel = power;
        ChangeShip(shipIndex);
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
            Bodies.UniverseXBody?.SetActive(true);
            return;
        }
        Cloak.Remove();
        Shields.Ship12Lightning?.SetActive(false);
        Controller.Stun.EndWeaponFreeze();
        Controller.Damage.ReadSkinPowers(shipIndex);
        battle.Experience.OnShipChanged(Bodies.ShownIndex, shipIndex);
        bool isDifferentShip = Controller.CurrentSkin == null || shipIndex != Bodies.ShownIndex;
        Bodies.ShownIndex = Controller.CurrentShipIndex = shipIndex;
        Bodies.Refresh(Controller.GetCurrentShipSkin());
        if (isDifferentShip)
            BattleScreen.Instance?.GoldenShip.PrepareGauge();
        else
            BattleScreen.Instance?.GoldenShip.RestoreLook();
        ResetWeaponsFor(shipIndex);
        if (!IsEvolved || shipIndex != Evolution.LastShipIndex)
            Evolution.RestartWait();
        Controller.IsTransforming = false;
        Controller.ClearingBeam.Stop();
        NotifyShipSwitch(battle, shipIndex);
    }

    void ResetWeaponsFor(int shipIndex)
    {
        if (Ships.IsMerged(shipIndex + 1))
        {
            ShowMergeFlash();
            SoundManager.SharedInstance.PlayEffect(Sounds.DroneSpawn);
            Controller.SuperMode.Start(SuperSecondsSkippedByMergedShips);
        }
        Controller.Weapons.PrepareCurrent();
    }

    /// <summary>Tells everything outside the ship about the switch: expert items, displays, bosses and hints.</summary>
    void NotifyShipSwitch(BattleManager battle, int shipIndex)
    {
        Inventory.EquipForBattle(shipIndex + 1);
        battle.ExpertItems.RestartSoon();
        if (PowerDisplay.HasInstance)
            PowerDisplay.Instance.ShowExtraPower(Controller.Power.ExtraLevels);
        RematchHelp.OnShipChanged();
        ShipMergeHint.Refresh();
        ChampionSquad.OnShipSwitched(this);
    }

    public void ChangeSkin(int skinIndex)
    {
        BattleSkins.Store(Controller.CurrentShipIndex, skinIndex);
        ChangeShip(Bodies.ShownIndex);
        if (IsEvolved)
            Evolution.Drones.RefreshSkins();
    }
}
