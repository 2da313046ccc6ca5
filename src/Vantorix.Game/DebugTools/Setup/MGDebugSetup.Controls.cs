/*
 * Describes the controls of the developers' start screen as groups of labels with delegates that
 * read and write the state behind them. Battle settings go through StoreBattle and are in the
 * store as soon as they change. Player fields and switches change only in memory: Edit marks the
 * screen as unsaved, and OnSave later writes them to the save data. The preset and data buttons
 * call methods of this class directly, and some of those write to the save data at once. Fight
 * starts the selected battle, while LoadNextScene starts the whole game.
 */
namespace Vantorix.Game;

public sealed partial class MGDebugSetup
{
    /// <summary>
    /// Holds defaults only until LoadFields replaces it with DevBattle.Stored, which happens
    /// whenever the component is enabled. The record is not modified in place: each control makes a
    /// copy with "with", and StoreBattle puts that copy both here and in the store.
    /// </summary>
    DevBattle battle = new();

    /// <summary>
    /// Does not look at txtOutput as LoadNextScene does, so no warning appears for unsaved edits.
    /// Player fields that were edited but not saved are not yet in the save data when the battle
    /// loads.
    /// </summary>
    public void Fight()
    {
        // Copies the switches into the static options before the battle loads. Without this call
        // the battle would run with the values from the last time they were applied.
        ApplySettings();
        screen.Loading.SetActive(true);
        battle.Begin();
    }

    /// <summary>Stores every change at once, so that it is still there at the next start.</summary>
    void StoreBattle(DevBattle changed) => DevBattle.Stored = battle = changed;

    /// <summary>
    /// The delegates capture this component, not the current battle object, so they still read the
    /// right values after StoreBattle, LoadFields or a preset has replaced them. The "Device" text
    /// discards input, whereas "Use data of ID" hands its text straight to ForceLoadId with no save
    /// step in between.
    /// </summary>
    internal DevGroup[] Controls() =>
        [
            new(
                "Battle",
                [
                    DevControl.Count(
                        "Level",
                        1,
                        GameNumbers.MAX_LEVEL,
                        () => battle.Level,
                        value => StoreBattle(battle with { Level = value })
                    ),
                    DevControl.Dropdown(
                        "Difficulty",
                        ["Normal", "Hard", "Hell"],
                        () => battle.Difficulty,
                        value => StoreBattle(battle with { Difficulty = value })
                    ),
                    DevControl.Count(
                        "First wave",
                        1,
                        30,
                        () => battle.Wave,
                        value => StoreBattle(battle with { Wave = value })
                    ),
                    DevControl.Count(
                        "Ship",
                        0,
                        GameNumbers.MAX_SHIP,
                        () => battle.Ship,
                        value => StoreBattle(battle with { Ship = value }),
                        zeroHint: "the player's"
                    ),
                    DevControl.Count(
                        "Power",
                        0,
                        PlayerController.MaxPower + 1,
                        () => battle.Power,
                        value => StoreBattle(battle with { Power = value }),
                        zeroHint: "as usual"
                    ),
                    DevControl.Count(
                        "Skin",
                        0,
                        SkinsOfShip,
                        () => battle.Skin,
                        value => StoreBattle(battle with { Skin = value }),
                        zeroHint: "the player's"
                    ),
                    DevControl.Count(
                        "Speed",
                        1,
                        20,
                        () => battle.Speed,
                        value => StoreBattle(battle with { Speed = value })
                    ),
                    DevControl.Switch("The bot plays", () => battle.Bot, on => StoreBattle(battle with { Bot = on })),
                    DevControl.Switch(
                        "The ship cannot die",
                        () => battle.Immortal,
                        on => StoreBattle(battle with { Immortal = on })
                    ),
                ]
            ),
            new(
                "Player",
                [
                    DevControl.Buttons(("Everything unlocked", OnClickSetTest), ("Mid-game player", OnClickUnlockSafe)),
                    DevControl.Buttons(
                        ("Max out ships", OnClickMaxShips),
                        ("Evolved ships", OnClickMaxEvolve),
                        ("Average ships", OnClickMidShips)
                    ),
                    DevControl.Buttons(("All wings", UnlockAllWings)),
                    .. Fields.Select(field =>
                        DevControl.TextField(
                            field.Label,
                            () => field.Value,
                            text => Edit(() => field.Value = text, field.Value != text),
                            field.IsList ? TypedContent.Any : TypedContent.Integer
                        )
                    ),
                ]
            ),
            new(
                "Switches",
                [
                    .. Switches.Select(toggle =>
                        DevControl.Switch(
                            toggle.Label,
                            () => toggle.IsOn,
                            on => Edit(() => toggle.IsOn = on, toggle.IsOn != on)
                        )
                    ),
                ],
                isFolded: true
            ),
            new(
                "Data and device",
                [
                    DevControl.Buttons(
                        ("Copy the data", CopyData),
                        ("Paste the data", PasteData),
                        ("Edit", OnClickEditor)
                    ),
                    DevControl.TextField("Data to paste", () => ifPasteData, text => ifPasteData = text),
                    DevControl.TextField("Device", static () => SyncUtils.GetDeviceId(), static _ => { }),
                    DevControl.Buttons(("New device id", OnClickGenDeviceId), ("New game", OnClickNewGame)),
                    DevControl.TextField("Use data of ID", () => ifForceId, ForceLoadId),
                ],
                isFolded: true
            ),
        ];

    /// <summary>
    /// Callers compare the old and new value in the argument for isChange, which C# evaluates
    /// before this method runs and so before change overwrites the old value. With "100" in the
    /// field, entering "100" gives false and the status stays as it is, while "200" gives true and
    /// the status becomes NOT SAVED. Comparing after change() would find both equal. Typing the old
    /// value again does not bring back SAVED; that takes OnSave or LoadFields.
    /// </summary>
    void Edit(Action change, bool isChange)
    {
        change();
        if (isChange)
            OnEdit("");
    }
}
