/*
 * Builds the rows for the ship, its evolving and its weapons, and carries out what they change.
 * The rows look up the controller anew at each read or change, so they follow the ship of the
 * current battle. Some handlers also save their value under a key, and RestoreBattleSettings
 * applies saved values to the controller it is given. Switching the ship and setting its power
 * also need panel.CanChangeShip.
 */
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

    /// <summary>
    /// Null until a position is saved, and again after saving without a ship. RestorePlace then
    /// moves nothing.
    /// </summary>
    SavedTransform? rememberedPlace;

    /// <summary>Null outside a battle. The controls then show 0 or "off", and change nothing.</summary>
    static PlayerController? Controller => DevPanel.ShipController;

    /// <summary>
    /// Power levels count from 0 and the slider from 1, so level 4 shows as 5. Without a
    /// controller, null + 1 stays null and ?? turns it into 0.
    /// </summary>
    internal DevRow[] CreateRows() =>
        [
            DevRow.CreateSlider(
                "Ship",
                1,
                GameNumbers.ShipCount,
                static () => Controller?.CurrentShip ?? 0,
                SwitchShip
            ),
            DevRow.CreateSlider(
                "Power",
                1,
                WeaponPower.MaxLevel + 1,
                static () => Controller?.Power.Level + 1 ?? 0,
                SetWeaponPower
            ),
            DevRow.CreateSlider("Skin", 0, MaxSkin, static () => GetCurrentSkin(), SetCurrentSkin),
            DevRow.CreateSlider(
                "Damage factor",
                1,
                100,
                static () => Controller?.Damage.TeamFactor ?? 0,
                static value => Controller?.Damage.TeamFactor = value
            ),
            DevRow.CreateSwitch("Can die", static () => Controller is { Ship.CanDie: true }, SetCanDie),
            DevRow.CreateSwitch("Collides", static () => Controller is { Ship.HitCollider.Enabled: true }, SetHittable),
            DevRow.CreateSwitch(
                "Collects ships",
                static () => PlayerShip.CanPickUpShips,
                static on => PlayerShip.CanPickUpShips = on
            ),
            DevRow.CreateSlider("Shield type", 0, 2, static () => (int?)Controller?.ShieldType ?? 0, SetShieldType),
            DevRow.CreateButtons(("Reload ship", ReloadShip), ("Show pivots", ToggleTintsAndPivots)),
            DevRow.CreateButtons(("Save position", RememberPlace), ("Restore position", RestorePlace)),
        ];

    /// <summary>
    /// Both factor sliders span 0.1 to 2, the same range to which SetEvolveFactor clamps. Keep the
    /// two in step, or the slider offers values that are not applied.
    /// </summary>
    internal DevRow[] CreateEvolveRows() =>
        [
            DevRow.CreateSlider("Stage", 0, 3, static () => Controller?.Ship.EvolveStage ?? 0, SetEvolveStage),
            DevRow.CreateSlider(
                "Duration",
                0.1f,
                2,
                static () => Controller?.Ship.Evolution.DurationFactor ?? 0,
                SetEvolveDurationFactor,
                FormatFactor
            ),
            DevRow.CreateSlider(
                "Interval",
                0.1f,
                2,
                static () => Controller?.Ship.Evolution.Wait.DurationFactor ?? 0,
                SetEvolveIntervalFactor,
                FormatFactor
            ),
        ];

    /// <summary>
    /// Comparing with == true makes a missing controller read as off, and the ?. assignments then
    /// do nothing. The Ship 6 switch uses a static property, so it also works without a controller.
    /// None of these handlers writes to SaveData.
    /// </summary>
    internal static DevRow[] CreateWeaponRows() =>
        [
            DevRow.CreateSwitch(
                "Electro bomb",
                static () => Controller is { BombType: BombType.Electro },
                static on => Controller?.BombType = on ? BombType.Electro : BombType.Basic
            ),
            DevRow.CreateSwitch(
                "Ship 5: splash",
                static () => Controller?.Weapons.Get<Ship5Weapon>().CanLaserSplash == true,
                static on => Controller?.Weapons.Get<Ship5Weapon>().CanLaserSplash = on
            ),
            DevRow.CreateSwitch(
                "Ship 5: burn",
                static () => Controller?.Weapons.Get<Ship5Weapon>().CanLaserBurn == true,
                static on => Controller?.Weapons.Get<Ship5Weapon>().CanLaserBurn = on
            ),
            DevRow.CreateSwitch(
                "Ship 6: no fragments",
                static () => Ship6Weapon.AreFragmentsDisabled,
                static on => Ship6Weapon.AreFragmentsDisabled = on
            ),
            DevRow.CreateSwitch(
                "Ship 9: repeated hits",
                static () => Controller?.Weapons.Get<Ship9Weapon>().Fireballs.CanHitAgain == true,
                static on => Controller?.Weapons.Get<Ship9Weapon>().Fireballs.CanHitAgain = on
            ),
        ];

    /// <summary>
    /// Shows one decimal, so 2 appears as "2.0". The separator follows the current culture.
    /// </summary>
    static string FormatFactor(float factor) => $"{factor:0.0}";

    /// <summary>
    /// Applies saved choices to the ship of a battle. Whether it can die is set before the check,
    /// so that choice counts even when the panel may not change the ship.
    /// </summary>
    internal void RestoreBattleSettings(PlayerController controller)
    {
        controller.Ship.CanDie = SaveData.GetInt(CanDieKey) > 0;
        if (!panel.CanChangeShip)
            return;
        // The key is checked first so that a ship keeps its own interval if none was ever saved.
        // The same holds for the collider below.
        if (SaveData.HasKey(EvolveIntervalKey))
            controller.Ship.Evolution.Wait.DurationFactor = SaveData.GetFloat(EvolveIntervalKey);
        if (SaveData.HasKey(HittableKey))
            controller.Ship.SetHittable(SaveData.GetInt(HittableKey) > 0);
        // The starting power counts from 1, and 0 leaves the ship's power as it is. A value of 5
        // sets both levels to 4.
        if (panel.BattleStart.Power > 0)
            controller.Power.Level = controller.Power.CollectedLevel = panel.BattleStart.Power - 1;
    }

    // Ship, weapon and skin

    public void SwitchShip(float shipNumber)
    {
        if (!panel.CanChangeShip || Controller is not { Ship: var ship })
            return;
        // The slider passes a float, and the fraction is dropped: 3.9 selects ship 3.
        int number = (int)MathF.Floor(shipNumber);
        DeveloperLog.Log(Developer.Irvath, "Developer panel: ship " + number);
        ship.ChangeShipAndLimitPower(number);
        SoundManager.Instance.PlayEffect(Sounds.Coin);
        ship.PlayPickupEffect();
    }

    /// <summary>
    /// Changes to the ship that is already in use, by its own number. Unlike SwitchShip, it does
    /// not ask panel.CanChangeShip and does not go through the call that limits the power.
    /// </summary>
    public void ReloadShip()
    {
        if (Controller is { } controller)
            controller.Ship.ChangeShip(controller.CurrentShip);
    }

    public void StartSuperMode() => Controller?.SuperMode.Start(0);

    public void SetWeaponPower(float level)
    {
        if (!panel.CanChangeShip || Controller is not { Power: var power })
            return;
        // Turns the slider's 1-based value into a 0-based level, so 5.7 gives 4. Level and
        // CollectedLevel are set together to keep them equal.
        power.Level = power.CollectedLevel = (int)MathF.Floor(level) - 1;
        PowerDisplay.Refresh();
    }

    /// <summary>Returns the skin of the current ship, or -1 if there is none.</summary>
    public static int GetCurrentSkin() => Controller is { CurrentShip: var ship } ? BattleSkins.GetSkin(ship) : -1;

    /// <summary>
    /// The cast cuts off the fraction, so 2.9 selects skin 2.
    /// </summary>
    public void SetCurrentSkin(float skin) => Controller?.Ship.ChangeSkin((int)skin);

    /// <summary>Changes the skin of all ships that are not merged from others.</summary>
    public static void SetSkins(int skinIndex)
    {
        // Ship numbers start at 1, and the last unmerged ship is included.
        for (int ship = 1; ship <= PlayerHangar.LastUnmergedShip; ship++)
            BattleSkins.SetSkinInBattle(ship, skinIndex);
    }

    // Damage to the ship

    public void SetShieldType(float type) => Controller?.ShieldType = (ShieldType)(int)MathF.Round(type);

    public void SetCanDie(bool canDie)
    {
        // Outside of play, neither the ship nor the saved setting changes. The check also comes
        // first because PlayerShip.Instance is used below without a null check.
        if (!DevPanel.IsPlaying)
            return;
        PlayerShip.Instance.CanDie = canDie;
        SaveData.SetInt(CanDieKey, canDie ? 1 : 0);
    }

    /// <summary>
    /// Saves the choice even when there is no ship, unlike SetCanDie, so that RestoreBattleSettings
    /// can apply it to a later one.
    /// </summary>
    public void SetHittable(bool on)
    {
        Controller?.Ship.SetHittable(on);
        SaveData.SetInt(HittableKey, on ? 1 : 0);
    }

    // Evolving

    public void EvolveNow() => Controller?.Ship.Evolution.Start(true);

    /// <summary>Sets how far the ship evolves. An evolution that is already running continues.</summary>
    public void SetEvolveStage(float stage)
    {
        if (Controller is not { } controller)
            return;
        // The stage is stored under the ship's number, so each ship has its own. The slider value
        // is rounded, not cut off: 1.6 gives stage 2.
        BattleEquipment.EvolveStages[controller.CurrentShip] = (int)MathF.Round(stage);
        if (!controller.Ship.IsEvolved)
            controller.Ship.Evolution.RestartCycle();
    }

    public void SetEvolveDurationFactor(float factor) =>
        SetEvolveFactor("evolveDurationMult", factor, static (ship, value) => ship.Evolution.DurationFactor = value);

    public void SetEvolveIntervalFactor(float factor) =>
        SetEvolveFactor(EvolveIntervalKey, factor, static (ship, value) => ship.Evolution.Wait.DurationFactor = value);

    /// <summary>
    /// Shared by both factors: the key says where the value is saved, and the delegate which
    /// property of the ship receives it. The value is saved even without a ship.
    /// </summary>
    static void SetEvolveFactor(string key, float factor, Action<PlayerShip, float> set)
    {
        // The public setters can be called with values outside the slider's range. 0 becomes 0.1
        // and 3 becomes 2, both in the save and on the ship.
        factor = Math.Clamp(factor, 0.1f, 2);
        SaveData.SetFloat(key, factor);
        if (Controller is { Ship: var ship })
            set(ship, factor);
    }

    // Position and picture

    public void RememberPlace() =>
        rememberedPlace = Controller is { Transform: var place } ? new SavedTransform(place) : null;

    /// <summary>
    /// Needs both a saved position and a ship. The saved position is kept, so it can be restored
    /// repeatedly.
    /// </summary>
    public void RestorePlace()
    {
        if (Controller is { Transform: var place })
            rememberedPlace?.RestoreTo(place, isLocal: false);
    }

    /// <summary>Shows each sprite of the ship in a colour of its own, with its pivot, or as usual again.</summary>
    public void ToggleTintsAndPivots()
    {
        if (Controller is not { } controller)
            return;
        // The tinter is added on first use and stays on the ship's object. It holds whether the
        // tints are shown, so no field here has to track that.
        SpriteGroupTinter tinter = controller.GameObject.GetOrAdd<SpriteGroupTinter>();
        if (tinter.IsShown)
            tinter.HideTints();
        else
            tinter.ShowTints();
    }
}
