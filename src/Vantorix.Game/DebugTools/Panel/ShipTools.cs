using System.Globalization;

namespace Vantorix.Game;

/// <summary>The controls that change the ship during a battle.</summary>
public sealed class ShipTools(DevPanel panel)
{
    internal const int MaxSkin = 6;

    /// <summary>
    /// Key of the setting that allows the ship to die. Unless it is set, the ship survives everything while the panel
    /// exists.
    /// </summary>
    public const string CanDieKey = "enableHitBox";
    const string HittableKey = "playerColEnabled";
    const string EvolveIntervalKey = "evolveIntervalMult";

    SavedTransform? rememberedPlace;

    internal DevControl[] CreateControls() =>
        [
            DevControl.CreateSlider(
                "Ship",
                1,
                GameNumbers.ShipCount,
                static () => ReadShipValue(static s => s.CurrentShip),
                SwitchShip
            ),
            DevControl.CreateSlider(
                "Power",
                1,
                WeaponPower.MaxLevel + 1,
                static () => ReadShipValue(static s => s.Power.Level + 1),
                SetWeaponPower
            ),
            DevControl.CreateSlider("Skin", 0, MaxSkin, static () => GetCurrentSkin(), SetCurrentSkin),
            DevControl.CreateSlider(
                "Damage factor",
                1,
                100,
                static () => ReadShipValue(static s => s.Damage.TeamFactor),
                static value => ChangeShip(s => s.Damage.TeamFactor = value)
            ),
            DevControl.CreateSwitch("Can die", static () => ReadShipFlag(static s => s.Ship.CanDie), SetCanDie),
            DevControl.CreateSwitch(
                "Collides",
                static () => ReadShipFlag(static s => s.Ship.HitCollider is { Enabled: true }),
                SetHittable
            ),
            DevControl.CreateSwitch(
                "Collects ships",
                static () => PlayerShip.CanPickUpShips,
                static on => PlayerShip.CanPickUpShips = on
            ),
            DevControl.CreateSlider(
                "Shield type",
                0,
                2,
                static () => ReadShipValue(static s => (int)s.ShieldType),
                SetShieldType
            ),
            DevControl.CreateButtons(("Reload ship", ReloadShip), ("Show pivots", TogglePivots)),
            DevControl.CreateButtons(("Save position", RememberPlace), ("Restore position", RestorePlace)),
        ];

    internal DevControl[] CreateEvolveControls() =>
        [
            DevControl.CreateSlider(
                "Level",
                0,
                3,
                static () => ReadShipValue(static s => s.Ship.EvolveStage),
                SetEvolveStage
            ),
            DevControl.CreateSlider(
                "Duration",
                0.1f,
                2,
                static () => ReadShipValue(static s => s.Ship.Evolution.DurationFactor),
                SetEvolveDurationFactor,
                FormatFactor
            ),
            DevControl.CreateSlider(
                "Interval",
                0.1f,
                2,
                static () => ReadShipValue(static s => s.Ship.Evolution.Wait.DurationFactor),
                SetEvolveIntervalFactor,
                FormatFactor
            ),
        ];

    internal static DevControl[] CreateWeaponControls() =>
        [
            DevControl.CreateSwitch(
                "Electro bomb",
                static () => ReadShipFlag(static s => s.BombType == BombType.Electro),
                static on => ChangeShip(s => s.BombType = on ? BombType.Electro : BombType.Basic)
            ),
            DevControl.CreateSwitch(
                "Ship 5: splash",
                static () => ReadShipFlag(static s => s.Weapons.Get<Ship5Weapon>().CanLaserSplash),
                static on => ChangeShip(s => s.Weapons.Get<Ship5Weapon>().CanLaserSplash = on)
            ),
            DevControl.CreateSwitch(
                "Ship 5: burn",
                static () => ReadShipFlag(static s => s.Weapons.Get<Ship5Weapon>().CanLaserBurn),
                static on => ChangeShip(s => s.Weapons.Get<Ship5Weapon>().CanLaserBurn = on)
            ),
            DevControl.CreateSwitch(
                "Ship 6: no fragments",
                static () => Ship6Weapon.AreFragmentsDisabled,
                static on => Ship6Weapon.AreFragmentsDisabled = on
            ),
            DevControl.CreateSwitch(
                "Ship 9: repeated hits",
                static () => ReadShipFlag(static s => s.Weapons.Get<Ship9Weapon>().Fireballs.CanHitAgain),
                static on => ChangeShip(s => s.Weapons.Get<Ship9Weapon>().Fireballs.CanHitAgain = on)
            ),
        ];

    static string FormatFactor(float factor) => $"{factor:0.0}";

    static float ReadShipValue(Func<PlayerController, float> read) => DevPanel.Controller is { } ship ? read(ship) : 0;

    static bool ReadShipFlag(Func<PlayerController, bool> read) => DevPanel.Controller is { } ship && read(ship);

    static void ChangeShip(Action<PlayerController> write)
    {
        if (DevPanel.Controller is { } ship)
            write(ship);
    }

    public void TogglePivots()
    {
        if (DevPanel.Controller is not { } ship)
            return;
        SpriteGroupTinter tinter = ship.GameObject.GetOrAdd<SpriteGroupTinter>();
        if (tinter.IsShown)
            tinter.HideTints();
        else
            tinter.ShowTints();
    }

    public void RememberPlace() =>
        rememberedPlace = DevPanel.Controller is { } ship ? new SavedTransform(ship.Transform) : null;

    public void RestorePlace()
    {
        if (DevPanel.Controller is { } ship)
            rememberedPlace?.RestoreTo(ship.Transform, isLocal: false);
    }

    internal void RestoreBattleSettings(PlayerController ship)
    {
        ship.Ship.CanDie = SaveData.GetInt(CanDieKey) > 0;
        if (!panel.CanChangeShip)
            return;
        if (SaveData.HasKey(EvolveIntervalKey))
            ship.Ship.Evolution.Wait.DurationFactor = SaveData.GetFloat(EvolveIntervalKey);
        if (SaveData.HasKey(HittableKey))
            ship.Ship.SetHittable(SaveData.GetInt(HittableKey) > 0);
        if (panel.BattleStart.StartPower > 0)
            ship.Power.Level = ship.Power.CollectedLevel = panel.BattleStart.StartPower - 1;
    }

    public void SwitchShip(float shipNumber)
    {
        if (!panel.CanChangeShip || DevPanel.Controller is not { } ship)
            return;
        int number = (int)MathF.Floor(shipNumber);
        DeveloperLog.Log(LogChannel.Irvath, "Developer panel: ship " + number);
        ship.SetShipAndLimitPower(number);
        ship.Ship.ChangeShip(number);
        PowerDisplay.Refresh();
        SoundManager.Instance.PlayEffect(Sounds.Coin);
        ship.Ship.PlayPickupEffect();
    }

    public void ReloadShip()
    {
        if (DevPanel.Controller is { } ship)
            ship.Ship.ChangeShip(ship.CurrentShip);
    }

    public void StartSuperMode()
    {
        if (DevPanel.Controller is { } ship)
            ship.SuperMode.Start(0);
    }

    public void SetWeaponPower(float level)
    {
        if (!panel.CanChangeShip || DevPanel.Controller is not { } ship)
            return;
        ship.Power.Level = ship.Power.CollectedLevel = (int)MathF.Floor(level) - 1;
        PowerDisplay.Refresh();
    }

    /// <summary>Returns the skin of the current ship, or -1 if there is none.</summary>
    public static int GetCurrentSkin() =>
        DevPanel.Controller is { CurrentShip: <= 20 } ship ? BattleSkins.GetSkinRef(ship.CurrentShip) : -1;

    public static void SetShipSkin(int ship, int skinIndex) => BattleSkins.Store(ship, skinIndex);

    public static void SetAllShipSkins(int skinIndex)
    {
        for (int ship = 1; ship <= PlayerHangar.LastUnmergedShip; ship++)
            SetShipSkin(ship, skinIndex);
    }

    public void SetCurrentSkin(float skin) => DevPanel.Controller?.Ship.ChangeSkin((int)skin);

    public void SetShieldType(float type)
    {
        if (DevPanel.Controller is { } ship)
            ship.ShieldType = (ShieldType)(int)MathF.Round(type);
    }

    public void SetCanDie(bool canDie)
    {
        if (!DevPanel.IsPlaying)
            return;
        PlayerShip.Instance.CanDie = canDie;
        SaveData.SetInt(CanDieKey, canDie ? 1 : 0);
    }

    public void SetHittable(bool on)
    {
        DevPanel.Controller?.Ship.SetHittable(on);
        SaveData.SetInt(HittableKey, on ? 1 : 0);
    }

    /// <summary>Sets the evolve level. An evolution that is already running continues.</summary>
    public void SetEvolveStage(float level)
    {
        if (DevPanel.Controller is not { } ship)
            return;
        BattleEquipment.EvolveStages[ship.CurrentShip] = (int)MathF.Round(level);
        if (!ship.Ship.IsEvolved)
            ship.Ship.Evolution.RestartWait();
    }

    public void SetEvolveDurationFactor(float factor) =>
        SetEvolveFactor("evolveDurationMult", factor, static (ship, value) => ship.Evolution.DurationFactor = value);

    public void SetEvolveIntervalFactor(float factor) =>
        SetEvolveFactor(EvolveIntervalKey, factor, static (ship, value) => ship.Evolution.Wait.DurationFactor = value);

    static void SetEvolveFactor(string key, float factor, Action<PlayerShip, float> set)
    {
        factor = Math.Clamp(factor, 0.1f, 2);
        SaveData.SetFloat(key, factor);
        if (DevPanel.Controller is { } ship)
            set(ship.Ship, factor);
    }

    public void EvolveNow() => DevPanel.Controller?.Ship.Evolution.Start(true);
}
