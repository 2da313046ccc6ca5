/*
 * Builds the rows that developers see and routes their edits to two kinds of storage. Changes to
 * the battle are stored at once, whereas edits to the player's fields and switches stay in memory
 * and mark the screen as unsaved until SaveSettings writes them. DebugSetupView asks for the rows
 * once, while it is built. They hold getters rather than values, so they can exist before
 * LoadFields has read anything. Fight applies the switches and starts the configured battle.
 */
namespace Vantorix.Game;

// The rows of the screen, and the battle that they configure.
public sealed partial class DebugSetup
{
    /// <summary>
    /// Holds defaults only until LoadFields replaces it with the stored battle. The rows read it
    /// through this field, so they also see a later replacement.
    /// </summary>
    DevBattle battle = new();

    public void Fight()
    {
        // Must come before the start, so that the battle already begins with these options. They
        // are taken from the switches as they stand on the screen.
        ApplySettings();
        view.Loading.SetActive(true);
        battle.Start();
    }

    /// <summary>Stores every change at once, so that it is still there at the next start.</summary>
    void StoreBattle(DevBattle changed)
    {
        battle = changed;
        DevBattle.Stored = changed;
    }

    internal DevGroup[] CreateRows() =>
        [
            new("Battle", CreateBattleRows()),
            new("Player", CreatePlayerRows()),
            new("Switches", CreateSwitchRows(), isFolded: true),
            new("Data and device", CreateDataRows(), isFolded: true),
        ];

    /// <summary>
    /// Each setter copies the battle with one changed value and hands it to StoreBattle. In the
    /// rows with a zero hint, 0 means that nothing special is chosen, which is why their ranges
    /// start below 1.
    /// </summary>
    DevRow[] CreateBattleRows() =>
        [
            DevRow.CreateIntegerField(
                "Level",
                1,
                GameNumbers.CampaignLevelCount,
                () => battle.Level,
                value => StoreBattle(battle with { Level = value })
            ),
            DevRow.CreateDropdown(
                "Difficulty",
                ["Normal", "Hard", "Hell"],
                () => battle.StoredDifficulty,
                value => StoreBattle(battle with { StoredDifficulty = value })
            ),
            DevRow.CreateIntegerField(
                "First wave",
                1,
                30,
                () => battle.Wave,
                value => StoreBattle(battle with { Wave = value })
            ),
            DevRow.CreateIntegerField(
                "Ship",
                0,
                GameNumbers.ShipCount,
                () => battle.Ship,
                value => StoreBattle(battle with { Ship = value }),
                zeroHint: "the player's"
            ),
            DevRow.CreateIntegerField(
                "Power",
                0,
                WeaponPower.MaxLevel + 1,
                () => battle.Power,
                value => StoreBattle(battle with { Power = value }),
                zeroHint: "as usual"
            ),
            DevRow.CreateIntegerField(
                "Skin",
                0,
                ShipSkinController.SkinCount,
                () => battle.Skin,
                value => StoreBattle(battle with { Skin = value }),
                zeroHint: "the player's"
            ),
            DevRow.CreateIntegerField(
                "Speed",
                1,
                20,
                () => battle.Speed,
                value => StoreBattle(battle with { Speed = value })
            ),
            DevRow.CreateSwitch("The bot plays", () => battle.HasBot, on => StoreBattle(battle with { HasBot = on })),
            DevRow.CreateSwitch(
                "The ship cannot die",
                () => battle.IsImmortal,
                on => StoreBattle(battle with { IsImmortal = on })
            ),
        ];

    /// <summary>
    /// Lists need commas, as in "1,2,5", so their fields take any text, while the others take
    /// integers. SaveSettings checks the values later.
    /// </summary>
    DevRow[] CreatePlayerRows() =>
        [
            DevRow.CreateButtons(("Everything unlocked", UnlockEverything), ("Mid-game player", CreateMidGamePlayer)),
            DevRow.CreateButtons(
                ("Max out ships", MaxOutShips),
                ("Evolved ships", MaxOutEvolution),
                ("Average ships", UnlockAverageShips)
            ),
            DevRow.CreateButtons(("All wings", UnlockAllWings)),
            .. Fields.Select(field =>
                DevRow.CreateTextField(
                    field.Label,
                    () => field.Value,
                    text => EditField(field, text),
                    field.IsList ? ContentType.Any : ContentType.Integer
                )
            ),
        ];

    DevRow[] CreateSwitchRows() =>
        [
            .. Switches.Select(toggle =>
                DevRow.CreateSwitch(toggle.Label, () => toggle.IsOn, on => EditSwitch(toggle, on))
            ),
        ];

    /// <summary>
    /// Edits here bypass EditField, so they do not mark the screen as unsaved. The device row
    /// discards what is typed, and the last row switches the player as soon as its setter gets an
    /// id that is not empty.
    /// </summary>
    DevRow[] CreateDataRows() =>
        [
            DevRow.CreateButtons(
                ("Copy the data", DataTools.CopyData),
                ("Paste the data", PasteData),
                ("Edit", OpenDataEditor)
            ),
            DevRow.CreateTextField("Data to paste", () => TextToPaste, text => TextToPaste = text),
            DevRow.CreateTextField("Device", static () => ServerIdentity.GetDeviceId(), static _ => { }),
            DevRow.CreateButtons(("New device id", RandomizeDeviceId), ("New game", ClickNewGame)),
            DevRow.CreateTextField("Use data of ID", () => ForcedPlayerId, ContinueAsPlayer),
        ];

    void EditField(SetupField field, string text)
    {
        // If a row reports the text that it already has, such as "500" over "500", SAVED must not
        // turn into NOT SAVED.
        if (field.Value == text)
            return;
        field.Value = text;
        MarkUnsaved();
    }

    void EditSwitch(SetupSwitch toggle, bool on)
    {
        // MarkUnsaved also clears the last save error, so an unchanged switch must not get there.
        if (toggle.IsOn == on)
            return;
        toggle.IsOn = on;
        MarkUnsaved();
    }
}
