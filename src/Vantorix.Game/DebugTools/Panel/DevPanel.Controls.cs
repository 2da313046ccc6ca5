/*
 * Declares every row of the developer panel as data: a label, a delegate that reads the current
 * value and one that applies a new value. CreateControls collects the rows into named groups, each
 * with the situation in which it is visible, and the order of its list is the order on the screen.
 * The delegates run later, when a row is read or used, so they must cope with a ship or bot that
 * does not exist at that time. Rows for the ship therefore go through ShipValue, ShipFlag and
 * ChangeShip, while most others use fields of the panel or static settings.
 */
namespace Vantorix.Game;

// The controls of the panel. What they do is in the other files of this class.
public partial class DevPanel
{
    /// <summary>
    /// Holds "Ship 1", "Ship 2" and so on up to the ship count. EveryBattleControls puts "as
    /// chosen" in front, so that the position in the dropdown equals the ship's number: position 0
    /// forces none and position 3 is "Ship 3". Keep the names in ascending order and without gaps,
    /// or ForcedShip will mean another ship.
    /// </summary>
    static readonly string[] ShipNames =
    [
        .. Enumerable.Range(1, GameNumbers.ShipCount).Select(static ship => $"Ship {ship}"),
    ];

    /// <summary>All controls of the panel in display order.</summary>
    (GroupVisibility Visibility, DevGroup Group)[] CreateControls() =>
        [
            (GroupVisibility.Battle, new("Battle", BattleControls())),
            (GroupVisibility.Always, new("Time", TimeControls())),
            (GroupVisibility.Battle, new("Ship", ShipControls())),
            (GroupVisibility.Battle, new("Evolve", EvolveControls(), isFolded: true)),
            (GroupVisibility.Battle, new("Weapons", WeaponControls(), isFolded: true)),
            (GroupVisibility.Menu, new("Home", HomeControls(), isFolded: true)),
            (GroupVisibility.Always, new("Bot", BotControls())),
            (GroupVisibility.Always, new("Boss", BossControls(), isFolded: true)),
            (GroupVisibility.Always, new("Every battle", EveryBattleControls(), isFolded: true)),
            (GroupVisibility.Battle, new("Expert items", ExpertControls(), isFolded: true)),
            (GroupVisibility.Always, new("Roguelite", UniverseControls(), isFolded: true)),
            (GroupVisibility.Always, new("Boss rush", BossRushControls(), isFolded: true)),
            (GroupVisibility.Always, new("Levels", LevelControls(), isFolded: true)),
            (GroupVisibility.Always, new("Skin variants", VariantControls(), isFolded: true)),
            (GroupVisibility.Always, new("Data", DataControls(), isFolded: true)),
        ];

    /// <summary>
    /// "Deaths" and "Last error" are only displays: their setters are empty, so typed text is
    /// dropped. The two buttons for items call the same method with opposite values, which makes
    /// them a pair that sets a state and not a toggle.
    /// </summary>
    DevControl[] BattleControls() =>
        [
            DevControl.Buttons(("Bomb", DropBomb), ("Kill boss", KillBoss), ("Shield", ActivateShield)),
            DevControl.Buttons(("Drop power", DropPower), ("Drop super", DropSuperMode), ("Drop ship", DropShip)),
            DevControl.Buttons(
                ("Drop bomb", static () => DropRarePickup(BombOrShipPickup.Bomb)),
                ("Drop strong ship", static () => DropRarePickup(BombOrShipPickup.StrongShip))
            ),
            DevControl.Buttons(("Super mode", StartSuperMode), ("Evolve", EvolveNow), ("Die", KillShip)),
            DevControl.Switch("Bomb leaves 1 HP", () => DoBombsOnlyWound, on => DoBombsOnlyWound = on),
            DevControl.Buttons(
                ("Fill slow motion", FillSlowMotion),
                ("Items at the edge", () => SetItemsDocked(true)),
                ("Items follow ship", () => SetItemsDocked(false))
            ),
            DevControl.TextField("Deaths", () => DeathCountText, static _ => { }),
            DevControl.TextField("Last error", () => LastError, static _ => { }),
        ];

    /// <summary>
    /// The speed slider holds a position from 0 to SliderEnd, not the time scale. TimeScaleToSlider
    /// converts for reading and SliderToTimeScale for the label, so the two must stay inverse to
    /// each other. The label rounds up, so a scale of 0.004 is shown as 1% and only a real
    /// standstill as 0%. "Count updates" has no field of its own but is on while the counter object
    /// exists. "Pause" shows only the request made under PauseOwner, not pauses by others. "Use
    /// server clock" is the negation of UsesDeviceTime, both in reading and in writing.
    /// </summary>
    DevControl[] TimeControls() =>
        [
            DevControl.Slider(
                "Speed",
                0,
                SliderEnd,
                () => TimeScaleToSlider(TargetTimeScale),
                SelectTimeScale,
                slider => $"{MathF.Ceiling(SliderToTimeScale(slider) * 100)}%"
            ),
            DevControl.Switch("Keep this speed", () => ShouldKeepTimeScale, on => ShouldKeepTimeScale = on),
            DevControl.Switch("Count updates", static () => FrameRateCounter.Instance.Exists(), MeasurePerformance),
            DevControl.TextField("Updates/second", static () => FrameRateText, static _ => { }),
            DevControl.Switch("Pause", static () => GameSpeed.IsRequestedBy(PauseOwner), SetPause),
            DevControl.Switch(
                "Use server clock",
                static () => !TrustedTime.UsesDeviceTime,
                static on => TrustedTime.UsesDeviceTime = !on
            ),
        ];

    /// <summary>
    /// Ship and power are stored from 0 but shown from 1, so the getters add 1: index 0 appears as
    /// ship 1, and the highest power level as MaxLevel + 1. SwitchShip and SetWeaponPower receive
    /// the number on the slider, not the index. The shield slider shows the numeric value of the
    /// enum, so its range of 0 to 2 has to match the enum's values. "Collides" is off both when the
    /// collider is disabled and when there is none. "Collects ships" is a static setting and can be
    /// changed without a ship.
    /// </summary>
    DevControl[] ShipControls() =>
        [
            DevControl.Slider(
                "Ship",
                1,
                GameNumbers.ShipCount,
                static () => ShipValue(static s => s.CurrentShipIndex + 1),
                SwitchShip
            ),
            DevControl.Slider(
                "Power",
                1,
                WeaponPower.MaxLevel + 1,
                static () => ShipValue(static s => s.Power.Level + 1),
                SetWeaponPower
            ),
            DevControl.Slider("Skin", 0, MaxSkin, static () => CurrentSkin(), SetCurrentSkin),
            DevControl.Slider(
                "Damage factor",
                1,
                100,
                static () => ShipValue(static s => s.Damage.TeamFactor),
                static value => ChangeShip(s => s.Damage.TeamFactor = value)
            ),
            DevControl.Switch("Can die", static () => ShipFlag(static s => s.Ship.CanDie), SetCanDie),
            DevControl.Switch(
                "Collides",
                static () => ShipFlag(static s => s.Ship.HitCollider is { Enabled: true }),
                SetHittable
            ),
            DevControl.Switch(
                "Collects ships",
                static () => PlayerShip.CanPickUpShips,
                static on => PlayerShip.CanPickUpShips = on
            ),
            DevControl.Slider(
                "Shield type",
                0,
                2,
                static () => ShipValue(static s => (int)s.ShieldType),
                SetShieldType
            ),
            DevControl.Buttons(("Reload ship", ReloadShip), ("Show pivots", TogglePivots)),
            DevControl.Buttons(("Save position", RememberPlace), ("Restore position", RestorePlace)),
        ];

    /// <summary>
    /// Duration and interval are two separate factors, the second belonging to the wait of the
    /// evolution. Both sliders start at 0.1 and not at 0, so neither time can be scaled down to
    /// nothing from here.
    /// </summary>
    DevControl[] EvolveControls() =>
        [
            DevControl.Slider("Level", 0, 3, static () => ShipValue(static s => s.Ship.EvolveStage), SetEvolveStage),
            DevControl.Slider(
                "Duration",
                0.1f,
                2,
                static () => ShipValue(static s => s.Ship.Evolution.DurationFactor),
                SetEvolveDurationFactor,
                FormatFactor
            ),
            DevControl.Slider(
                "Interval",
                0.1f,
                2,
                static () => ShipValue(static s => s.Ship.Evolution.Wait.DurationFactor),
                SetEvolveIntervalFactor,
                FormatFactor
            ),
        ];

    /// <summary>
    /// These switches write to the current ship controller, except the one for ship 6, which is a
    /// static setting and so needs no ship. The bomb switch knows two states: it is on for Electro
    /// alone, and turning it off writes Basic, whatever type was set before.
    /// </summary>
    static DevControl[] WeaponControls() =>
        [
            DevControl.Switch(
                "Electro bomb",
                static () => ShipFlag(static s => s.BombType == BombType.Electro),
                static on => ChangeShip(s => s.BombType = on ? BombType.Electro : BombType.Basic)
            ),
            DevControl.Switch(
                "Ship 5: splash",
                static () => ShipFlag(static s => s.Weapons.Get<Ship5Weapon>().CanLaserSplash),
                static on => ChangeShip(s => s.Weapons.Get<Ship5Weapon>().CanLaserSplash = on)
            ),
            DevControl.Switch(
                "Ship 5: burn",
                static () => ShipFlag(static s => s.Weapons.Get<Ship5Weapon>().CanLaserBurn),
                static on => ChangeShip(s => s.Weapons.Get<Ship5Weapon>().CanLaserBurn = on)
            ),
            DevControl.Switch(
                "Ship 6: no fragments",
                static () => Ship6Weapon.AreFragmentsDisabled,
                static on => Ship6Weapon.AreFragmentsDisabled = on
            ),
            DevControl.Switch(
                "Ship 9: repeated hits",
                static () => ShipFlag(static s => s.Weapons.Get<Ship9Weapon>().Fireballs.CanHitAgain),
                static on => ChangeShip(s => s.Weapons.Get<Ship9Weapon>().Fireballs.CanHitAgain = on)
            ),
        ];

    /// <summary>
    /// Only the first switch reads the bot itself, and it shows off while there is no bot. The
    /// others read the panel's fields, so a choice can be made before a bot exists; SetBotEnabled
    /// copies the three behaviour settings to the bot before enabling it. "On in every battle" just
    /// stores a flag and does not start a bot at once.
    /// </summary>
    DevControl[] BotControls() =>
        [
            DevControl.Switch("Bot plays", static () => PlayerBot.Instance is { Enabled: true }, SetBotEnabled),
            DevControl.Switch("On in every battle", () => ShouldStartBot, on => ShouldStartBot = on),
            DevControl.Switch("Stay near enemies", () => ShouldBotStayClose, SetBotStayingClose),
            DevControl.Switch("Evade bullets", () => CanBotEvade, SetBotEvading),
            DevControl.Switch("Use sensors", () => ShouldBotUseSafeZones, SetBotSafeZones),
        ];

    /// <summary>
    /// Both dropdowns store positions, not values. If the existing levels were 4, 5 and 7, position
    /// 2 would mean level 7, which StartBossBattle gets by parsing the option's text. For the
    /// difficulty it adds 1 to the position, so these labels must stay in ascending order from 1.
    /// With a typed ID, StartBossBattle leaves level and difficulty as they were.
    /// </summary>
    DevControl[] BossControls() =>
        [
            DevControl.Dropdown("Boss", BossOptions, () => SelectedBossIndex, SelectBoss),
            DevControl.Dropdown(
                "Difficulty",
                ["1", "2", "3"],
                () => SelectedDifficultyIndex,
                value => SelectedDifficultyIndex = value
            ),
            DevControl.TextField("Other boss ID", () => CustomBossId, SetCustomBossId),
            DevControl.Switch("Old version", () => ShouldUseOldBoss, on => ShouldUseOldBoss = on),
            DevControl.Buttons(("Start battle", StartBossBattle), ("Inspect", ToggleBossEditor)),
        ];

    /// <summary>
    /// The drone rows are integer fields that are given a range, whereas the text fields pass raw
    /// text to a setter that has to parse it. Text that is not a number gives a health factor of 1
    /// and a first tested ship of 0, which means no test.
    /// </summary>
    DevControl[] EveryBattleControls() =>
        [
            DevControl.Dropdown("Ship", ["as chosen", .. ShipNames], () => ForcedShip, SetForcedShip),
            DevControl.TextField("Power (0: none)", () => $"{StartPower}", SetStartPower, ContentType.Integer),
            DevControl.TextField("Skin of all ships", () => $"{ForcedSkin}", SetForcedSkin, ContentType.Integer),
            DevControl.IntegerField(
                "Drone",
                0,
                GameNumbers.DroneCount,
                () => TestDroneNumber,
                value => TestDroneNumber = value
            ),
            DevControl.IntegerField("Drone skin", 0, MaxDroneSkin, () => TestDroneSkin, value => TestDroneSkin = value),
            DevControl.IntegerField(
                "Drone power",
                0,
                DroneController.MaxPower,
                () => TestDronePower,
                value => TestDronePower = value
            ),
            DevControl.IntegerField(
                "Drone evolve level",
                0,
                3,
                () => TestDroneEvolveStage,
                value => TestDroneEvolveStage = value
            ),
            DevControl.TextField("Dummy health", () => $"{BossHealthFactor}", SetBossHealthFactor, ContentType.Decimal),
            DevControl.TextField(
                "Dummy test from",
                () => $"{FirstTestedShip}",
                SetFirstTestedShip,
                ContentType.Integer
            ),
        ];

    /// <summary>
    /// The scene is loaded by the name of the WaveSketch class, so whoever renames the class must
    /// rename the scene too.
    /// </summary>
    static DevControl[] LevelControls() =>
        [
            DevControl.Buttons(
                ("Draw a wave", static () => Scenes.Load(nameof(WaveSketch))),
                ("Copy wave", CopyWave),
                ("Find duplicates", static () => DevWindow.Open<DuplicatePathsWindow>())
            ),
        ];

    /// <summary>
    /// The fields for encoding and decoding are inputs only: they read as empty, and the result
    /// goes to the clipboard or into a toast. Text that is not a number is encoded as 0. The two
    /// test texts use different stores, SavedValues for the plain one and SaveData for the
    /// encrypted one, and each has its own save button. In each of these rows, getter and setter
    /// must name the same key, or the field would not show what was typed.
    /// </summary>
    DevControl[] DataControls() =>
        [
            DevControl.Buttons(("Copy data", CopyPlainData), ("Paste data", PastePlainData)),
            DevControl.Buttons(("Add stones", AddEvolveStones), ("Max out ships", MaxOutShips)),
            DevControl.Buttons(("Edit data", OpenDataEditor), ("Profile log", OpenProfileLog), ("Log", OpenLog)),
            DevControl.Buttons(
                ("Decompress", SupportDecoder.Decompress),
                ("Compress", SupportDecoder.Compress),
                ("Extract log", SupportDecoder.ExtractProfileLog)
            ),
            DevControl.Buttons(
                ("Convert times", SupportDecoder.ConvertTimestamps),
                ("Reset boss record", SupportDecoder.ResetBossRecord)
            ),
            DevControl.TextField(
                "Number to encode",
                static () => "",
                static text => Input.Clipboard = ProtectedData.EncodeValue(ParseNumberOr(text, 0)),
                ContentType.Integer
            ),
            DevControl.TextField(
                "Code to decode",
                static () => "",
                static text => ToastManager.Instance.Show($"{ProtectedData.DecodeValue(text)}"),
                ContentType.Any
            ),
            DevControl.TextField(
                "Plain test text",
                static () => SavedValues.GetString("TestPla1"),
                static text => SavedValues.SetString("TestPla1", text)
            ),
            DevControl.TextField(
                "Encrypted test text",
                static () => SaveData.GetString("TestEnc1"),
                static text => SaveData.SetString("TestEnc1", text)
            ),
            DevControl.Buttons(
                ("Save plain data", SavedValues.Save),
                ("Save encrypted data", static () => SaveData.Save())
            ),
            DevControl.Buttons(("Test profile log", TestProfileLog), ("Sign in", OpenSignIn)),
            DevControl.Switch(
                "Warn of many saves",
                static () => ShouldWarnOfFrequentSaves,
                static on => ShouldWarnOfFrequentSaves = on
            ),
            DevControl.Switch("Disable profile log", () => IsProfileLogDisabled, on => IsProfileLogDisabled = on),
        ];

    /// <summary>
    /// Rounds the label only; the setter still gets the exact slider value. A factor of 0.96 reads
    /// as 1.0.
    /// </summary>
    static string FormatFactor(float factor) => $"{factor:0.0}";

    /// <summary>
    /// Looks up the controller at each call, so a row follows a change of ship without being
    /// rebuilt. Without a ship the result is 0. Whole numbers convert to float by themselves, but
    /// an enum needs a cast in the delegate.
    /// </summary>
    static float ShipValue(Func<PlayerController, float> read) => Controller is { } ship ? read(ship) : 0;

    /// <summary>
    /// Without a ship the delegate is not called and the switch shows off, which looks the same as
    /// a setting that is off.
    /// </summary>
    static bool ShipFlag(Func<PlayerController, bool> read) => Controller is { } ship && read(ship);

    /// <summary>
    /// Without a ship the change is dropped and not kept for the next one. A setting that must
    /// outlast the ship needs a field of the panel, as the bot's settings have.
    /// </summary>
    static void ChangeShip(Action<PlayerController> write)
    {
        if (Controller is { } ship)
            write(ship);
    }

    /// <summary>
    /// Empty or unreadable text becomes 0 and so turns the damage test off. The number is not
    /// checked against the ship count here.
    /// </summary>
    void SetFirstTestedShip(string text) => FirstTestedShip = ParseNumberOr(text, 0);
}
