/*
 * Describes the whole debug panel as data: groups of controls, each paired with the situation in
 * which it is visible. Most controls hold delegates instead of values, one to read the current
 * state and one to apply an input, so they follow changes made elsewhere in the game. Option lists
 * such as bossIds and the groups from HomeControls or BossRushControls are evaluated once, when
 * Controls runs. Access to the ship goes through ShipValue, ShipFlag and ChangeShip, which
 * tolerate a missing ship. Text fields with an empty setter are there for display, and input in
 * them is dropped.
 */
namespace Vantorix.Game;

public partial class MGDebugHotkey
{
    /// <summary>
    /// Range takes a start and a count, and as the start is 1, the count is also the last number:
    /// the names run from "Ship 1" to the ship numbered MAX_SHIP. The dropdown for every battle
    /// puts "as chosen" in front of them, which makes the option index equal to the ship number:
    /// option 0 is "as chosen" and option 3 is "Ship 3". Adding, removing or reordering entries
    /// breaks that match. The array is built once and copied into the dropdown's own list.
    /// </summary>
    static readonly string[] ShipNames =
    [
        .. Enumerable.Range(1, GameNumbers.MAX_SHIP).Select(static ship => $"Ship {ship}"),
    ];

    /// <summary>All controls of the panel in display order.</summary>
    (GroupVisibility Visibility, DevGroup Group)[] Controls() =>
        [
            (
                GroupVisibility.Battle,
                new(
                    "Battle",
                    [
                        DevControl.Buttons(("Bomb", DropBomb), ("Kill boss", KillBoss), ("Shield", Shield)),
                        DevControl.Buttons(
                            ("Drop power", OnDropPower),
                            ("Drop super", OnDropSuper),
                            ("Drop ship", OnDropShipMerge)
                        ),
                        DevControl.Buttons(
                            ("Drop bomb", static () => DropRarePickup(BonusBomb.Bomb)),
                            ("Drop strong ship", static () => DropRarePickup(BonusBomb.StrongShip))
                        ),
                        DevControl.Buttons(
                            ("Super mode", OnActivateSuper),
                            ("Evolve", OnInstantEvolve),
                            ("Die", Suicide)
                        ),
                        DevControl.Switch("Bomb leaves 1 HP", () => bombTo1HP, on => bombTo1HP = on),
                        DevControl.Buttons(
                            ("Fill slow motion", OnClickTimeFuel),
                            ("Items at the edge", () => OnSwitchDockItems(1)),
                            ("Items follow ship", () => OnSwitchDockItems(0))
                        ),
                        DevControl.TextField("Deaths", () => txtDeaths, static _ => { }),
                        DevControl.TextField("Last error", () => txtError, static _ => { }),
                    ]
                )
            ),
            (
                GroupVisibility.Always,
                new(
                    "Time",
                    [
                        DevControl.Slider(
                            "Speed",
                            0,
                            SliderEnd,
                            () => TimeScaleToSlider(targetTimeScale),
                            OnSetTimeScale,
                            slider => $"{MathF.Ceiling(SliderToTimeScale(slider) * 100)}%"
                        ),
                        DevControl.Switch(
                            "Keep this speed",
                            () => togConstantTimeScale,
                            on => togConstantTimeScale = on
                        ),
                        DevControl.Switch(
                            "Count updates",
                            static () => FPSCounter.instance.IsAlive(),
                            MeasurePerformance
                        ),
                        DevControl.TextField("Updates/second", static () => Speed, static _ => { }),
                        DevControl.Switch("Pause", static () => TimeScale.IsHeldBy(PauseOwner), SetPause),
                        DevControl.Switch(
                            "Use server clock",
                            static () => !TrustedTime.usesDeviceTime,
                            static on => TrustedTime.usesDeviceTime = !on
                        ),
                    ]
                )
            ),
            (
                GroupVisibility.Battle,
                new(
                    "Ship",
                    [
                        DevControl.Slider(
                            "Ship",
                            1,
                            GameNumbers.MAX_SHIP,
                            static () => ShipValue(static s => s.typeBull + 1),
                            OnSetGunType
                        ),
                        DevControl.Slider(
                            "Power",
                            1,
                            PlayerController.MaxPower + 1,
                            static () => ShipValue(static s => s.levelBull + 1),
                            OnSetBulletLevel
                        ),
                        DevControl.Slider("Skin", 0, MaxSkin, static () => GetShipSkin(), OnSetShipSkin),
                        DevControl.Slider(
                            "Damage factor",
                            1,
                            100,
                            static () => ShipValue(static s => s.damageMult),
                            static value => ChangeShip(s => s.damageMult = value)
                        ),
                        DevControl.Switch("Can die", static () => ShipFlag(static s => s.player.canDie), SetHitbox),
                        DevControl.Switch(
                            "Collides",
                            static () => ShipFlag(static s => s.player.col2D is { Enabled: true }),
                            OnPlayerColSet
                        ),
                        DevControl.Switch(
                            "Collects ships",
                            static () => Player.canTakeShip,
                            static on => Player.canTakeShip = on
                        ),
                        DevControl.Slider(
                            "Shield type",
                            0,
                            2,
                            static () => ShipValue(static s => (int)s.shieldType),
                            OnSetShieldType
                        ),
                        DevControl.Buttons(("Reload ship", OnResetGunType), ("Show pivots", ShowPivots)),
                        DevControl.Buttons(("Save position", RememberPlace), ("Restore position", RestorePlace)),
                    ]
                )
            ),
            (
                GroupVisibility.Battle,
                new(
                    "Evolve",
                    [
                        DevControl.Slider(
                            "Level",
                            0,
                            3,
                            static () => ShipValue(static s => s.player.evolveLevel),
                            OnEvolveLevelChanged
                        ),
                        DevControl.Slider(
                            "Duration",
                            0.1f,
                            2,
                            static () => ShipValue(static s => s.player.evolveActiveDurMult),
                            OnEvolveDurationMultChanged,
                            Factor
                        ),
                        DevControl.Slider(
                            "Interval",
                            0.1f,
                            2,
                            static () => ShipValue(static s => s.player.evolveIntervalMult),
                            OnEvolveIntervalChanged,
                            Factor
                        ),
                    ],
                    isFolded: true
                )
            ),
            (
                GroupVisibility.Battle,
                new(
                    "Weapons",
                    [
                        DevControl.Switch(
                            "Electro bomb",
                            static () => ShipFlag(static s => s.bombType == BombType.Electro),
                            static on => ChangeShip(s => s.bombType = on ? BombType.Electro : BombType.Basic)
                        ),
                        DevControl.Switch(
                            "Ship 5: splash",
                            static () => ShipFlag(static s => s.laser5splashDmgEnabled),
                            static on => ChangeShip(s => s.laser5splashDmgEnabled = on)
                        ),
                        DevControl.Switch(
                            "Ship 5: burn",
                            static () => ShipFlag(static s => s.laser5UseDoT),
                            static on => ChangeShip(s => s.laser5UseDoT = on)
                        ),
                        DevControl.Switch(
                            "Ship 6: no fragments",
                            static () => PlayerController.ship6_noFrags,
                            static on => PlayerController.ship6_noFrags = on
                        ),
                        DevControl.Switch(
                            "Ship 9: repeated hits",
                            static () => ShipFlag(static s => s.bull9canReHit),
                            static on => ChangeShip(s => s.bull9canReHit = on)
                        ),
                    ],
                    isFolded: true
                )
            ),
            (GroupVisibility.Menu, new("Home", HomeControls(), isFolded: true)),
            (
                GroupVisibility.Always,
                new(
                    "Bot",
                    [
                        DevControl.Switch(
                            "Bot plays",
                            static () => MGPlayerAI.instance is { Enabled: true },
                            OnClickToggleAI
                        ),
                        DevControl.Switch("On in every battle", () => togglePreEnableAI, on => togglePreEnableAI = on),
                        DevControl.Switch("Stay near enemies", () => toggleAImelee, OnToggleAiMelee),
                        DevControl.Switch("Evade bullets", () => toggleAIevade, OnToggleAiEvade),
                        DevControl.Switch("Use sensors", () => toggleAIsensors, OnToggleAiSensors),
                    ]
                )
            ),
            (
                GroupVisibility.Always,
                new(
                    "Boss",
                    [
                        DevControl.Dropdown("Boss", bossIds, () => ddBoss, OnEditDD),
                        DevControl.Dropdown("Difficulty", ["1", "2", "3"], () => ddBossDif, value => ddBossDif = value),
                        DevControl.TextField("Other boss ID", () => txtBossIdOverride, OnEndEditCustomBossId),
                        DevControl.Switch("Old version", () => tglUseOldBoss, on => tglUseOldBoss = on),
                        DevControl.Buttons(("Start battle", LoadBossLevel), ("Inspect", EditBoss)),
                    ],
                    isFolded: true
                )
            ),
            (
                GroupVisibility.Always,
                new(
                    "Every battle",
                    [
                        DevControl.Dropdown("Ship", ["as chosen", .. ShipNames], () => ddShip, OnDdShipChange),
                        DevControl.TextField(
                            "Power (0: none)",
                            () => $"{tasPower}",
                            OnEndEditTasPower,
                            TypedContent.Integer
                        ),
                        DevControl.TextField(
                            "Skin of all ships",
                            () => $"{tasSkin}",
                            OnEndEditTasSkin,
                            TypedContent.Integer
                        ),
                        DevControl.Count(
                            "Drone",
                            0,
                            GameNumbers.MAX_DRONE,
                            () => testDrone,
                            value => testDrone = value
                        ),
                        DevControl.Count(
                            "Drone skin",
                            0,
                            MaxDroneSkin,
                            () => testDroneSkin,
                            value => testDroneSkin = value
                        ),
                        DevControl.Count(
                            "Drone power",
                            0,
                            MiniShipController.MaxPower,
                            () => testDronePower,
                            value => testDronePower = value
                        ),
                        DevControl.Count(
                            "Drone evolve level",
                            0,
                            3,
                            () => testDroneEvolve,
                            value => testDroneEvolve = value
                        ),
                        DevControl.TextField("Dummy health", () => $"{hpMult}", OnSetHpMult, TypedContent.Decimal),
                        DevControl.TextField(
                            "Dummy test from",
                            () => $"{if_TestAllIndex}",
                            StartDummyTestAt,
                            TypedContent.Integer
                        ),
                    ],
                    isFolded: true
                )
            ),
            (GroupVisibility.Battle, new("Expert items", ExpertControls(), isFolded: true)),
            (GroupVisibility.Always, new("Roguelite", RogueliteControls(), isFolded: true)),
            (GroupVisibility.Always, new("Boss rush", BossRushControls(), isFolded: true)),
            (
                GroupVisibility.Always,
                new(
                    "Levels",
                    [
                        DevControl.Buttons(
                            ("Draw a wave", static () => Scenes.Load(nameof(WaveSketch))),
                            ("Copy wave", CopyWave),
                            ("Find duplicates", static () => DevWindow.Open<DuplicatePathsWindow>())
                        ),
                    ],
                    isFolded: true
                )
            ),
            (GroupVisibility.Always, new("Skin variants", VariantControls(), isFolded: true)),
            (
                GroupVisibility.Always,
                new(
                    "Data",
                    [
                        DevControl.Buttons(("Copy data", CopyPlainData), ("Paste data", PastePlainData)),
                        DevControl.Buttons(("Add stones", OnClickAddStone), ("Max out ships", OnClickMaxShips)),
                        DevControl.Buttons(
                            ("Edit data", OnClickDataEditor),
                            ("Profile log", OnClickUpbVisualizer),
                            ("Log", OnShowReporter)
                        ),
                        DevControl.Buttons(
                            ("Decompress", MGSupportTest.Decompress),
                            ("Compress", MGSupportTest.Compress),
                            ("Extract log", MGSupportTest.ExtractUPC)
                        ),
                        DevControl.Buttons(
                            ("Convert times", MGSupportTest.ExtractT),
                            ("Reset boss record", MGSupportTest.ResetBossWinLoss)
                        ),
                        DevControl.TextField(
                            "Number to encode",
                            static () => "",
                            static text => Input.Clipboard = DecodeData.EncodeValue(ParseNumberOr(text, 0)),
                            TypedContent.Integer
                        ),
                        DevControl.TextField(
                            "Code to decode",
                            static () => "",
                            static text => ToastManager.instance.Show($"{DecodeData.DecodeValue(text)}"),
                            TypedContent.Any
                        ),
                        DevControl.TextField(
                            "Plain test text",
                            static () => Prefs.GetString("TestPla1"),
                            static text => Prefs.SetString("TestPla1", text)
                        ),
                        DevControl.TextField(
                            "Encrypted test text",
                            static () => MGEncryptedData.GetString("TestEnc1"),
                            static text => MGEncryptedData.SetString("TestEnc1", text)
                        ),
                        DevControl.Buttons(
                            ("Save plain data", Prefs.Save),
                            ("Save encrypted data", static () => MGEncryptedData.Save(false))
                        ),
                        DevControl.Buttons(("Test profile log", OnClickTestRandom), ("Sign in", OnClickAuthGG)),
                        DevControl.Switch(
                            "Warn of many saves",
                            static () => WarnsOfSaves,
                            static on => WarnsOfSaves = on
                        ),
                        DevControl.Switch("Disable profile log", () => toggleHack, on => toggleHack = on),
                    ],
                    isFolded: true
                )
            ),
        ];

    /// <summary>
    /// Label for the evolve sliders for duration and interval, whose range is 0.1 to 2. It shows
    /// one decimal, so 2 reads "2.0" and 1.26 reads "1.3". The rounding affects the label alone, so
    /// the factor in use can be finer than the text. The decimal separator follows the current
    /// culture, which means the result is meant for display and not for parsing.
    /// </summary>
    static string Factor(float factor) => $"{factor:0.0}";

    /// <summary>
    /// Reader for the ship's sliders, returning 0 while there is no ship. Sliders for fields that
    /// count from 0 add 1 in their delegate, which keeps the two cases apart: a levelBull of 0
    /// reads as power 1, while a missing ship reads as 0. That 0 lies below the lower end of
    /// several sliders, such as Ship, Power and Damage factor, so it must be expected as a value
    /// outside their range. Enum fields need a cast in the delegate, as shieldType shows, because
    /// the result is a float.
    /// </summary>
    static float ShipValue(Func<PlayerController, float> read) => Ship is { } ship ? read(ship) : 0;

    /// <summary>
    /// Counterpart of ShipValue for switches. Without a ship the second operand is not evaluated
    /// and the result is false, so a switch that is off can mean either that the flag is off or
    /// that there is no ship. The delegate may therefore rely on a ship, but has to check for
    /// itself whatever else can be missing, as "Collides" does with its pattern on the collider.
    /// </summary>
    static bool ShipFlag(Func<PlayerController, bool> read) => Ship is { } ship && read(ship);

    /// <summary>
    /// Writing counterpart of ShipValue and ShipFlag, for fields that need nothing beyond an
    /// assignment. The change applies to the ship that exists at that moment. Without one the input
    /// is dropped and not kept for the next ship, and the control reads 0 or off again. Settings
    /// that must hold without a ship are static and bypass this method, such as ship6_noFrags and
    /// canTakeShip. Callers capture the new input in an inner lambda: switching "Electro bomb" off
    /// passes a delegate that sets BombType.Basic.
    /// </summary>
    static void ChangeShip(Action<PlayerController> write)
    {
        // Ship is read once into a local, so the delegate gets the same object that passed the
        // null check.
        if (Ship is { } ship)
            write(ship);
    }

    /// <summary>In the next boss battle, tests all ships from this one on. 0 switches the test off.</summary>
    void StartDummyTestAt(string index) => if_TestAllIndex = ParseNumberOr(index, 0);
}
