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
    public void ChangeShipAndLimitPower(int ship)
    {
        // The ship that the player leaves can be dropped again.
        BattleDrops.ShipDropCounts[Controller.CurrentShip] = 0;
        // The maximum depends on the current ship.
        Controller.CurrentShip = ship;
        Controller.Power.LimitToCap();
        ChangeShip(ship);
        PowerDisplay.Refresh();
    }

    /// <summary>Sets the ship together with its power level, as when a run is resumed.</summary>
    public void ChangeShipAndSetPower(int ship, int power)
    {
        Controller.CurrentShip = ship;
        Controller.Power.Level = Controller.Power.CollectedLevel = power;
        ChangeShip(ship);
    }

    /// <summary>
    /// Changes the ship, but not its power level: shows its body and its skin, and prepares its weapons. Also called
    /// for the same ship with another skin.
    /// </summary>
    public void ChangeShip(int ship)
    {
        BattleManager battle = BattleManager.Instance;
        if (battle.Mode.ShipRules.IsReplaced)
        {
            Bodies.UniverseXBody?.SetActive(true);
            return;
        }
        Cloak.Remove();
        Shields.Ship12Lightning?.SetActive(false);
        Controller.Stun.EndWeaponFreeze();
        Controller.Damage.ReadSkinLevels(ship);
        battle.Experience.OnShipChanged(Bodies.ShownShip, ship);
        bool isDifferentShip = Controller.CurrentSkin == null || ship != Bodies.ShownShip;
        Bodies.ShownShip = Controller.CurrentShip = ship;
        Bodies.Refresh(Controller.GetCurrentShipSkin());
        if (isDifferentShip)
            BattleScreen.Instance?.GoldenForm.PrepareGauge();
        else
            BattleScreen.Instance?.GoldenForm.RestoreLook();
        if (Ships.IsMerged(ship))
            StartMergedShip();
        Controller.Weapons.PrepareCurrent();
        if (!IsEvolved || ship != Evolution.LastShip)
            Evolution.RestartCycle();
        Controller.IsTransforming = false;
        Controller.ClearingBeam.Stop();
        NotifyShipSwitch(battle, ship);
    }

    void StartMergedShip()
    {
        ShowMergeFlash();
        SoundManager.Instance.PlayEffect(Sounds.DroneSpawn);
        Controller.SuperMode.Start(SuperSecondsSkippedByMergedShips);
    }

    /// <summary>Tells everything outside the ship about the switch: expert items, displays, bosses and hints.</summary>
    void NotifyShipSwitch(BattleManager battle, int ship)
    {
        Inventory.EquipForBattle(ship);
        battle.ExpertItems.RestartSoon();
        if (PowerDisplay.HasInstance)
            PowerDisplay.Instance.ShowLevelsBeyondCap(Controller.Power.LevelsBeyondCap);
        RematchHelp.OnShipChanged();
        ShipMergeHint.Refresh();
        ChampionSquad.OnShipSwitched(this);
    }

    public void ChangeSkin(int skinIndex)
    {
        BattleSkins.SetSkinInBattle(Controller.CurrentShip, skinIndex);
        ChangeShip(Bodies.ShownShip);
        if (IsEvolved)
            Evolution.Drones.RefreshSkins();
    }
}
