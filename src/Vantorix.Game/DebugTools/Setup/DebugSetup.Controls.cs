namespace Vantorix.Game;

// The rows of the screen, and the battle that they configure.
public sealed partial class DebugSetup
{
    DevBattle battle = new();

    public void Fight()
    {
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

    internal DevGroup[] CreateControls() =>
        [
            new("Battle", CreateBattleControls()),
            new("Player", CreatePlayerControls()),
            new("Switches", CreateSwitchControls(), isFolded: true),
            new("Data and device", CreateDataControls(), isFolded: true),
        ];

    DevControl[] CreateBattleControls() =>
        [
            DevControl.CreateIntegerField(
                "Level",
                1,
                GameNumbers.CampaignLevelCount,
                () => battle.Level,
                value => StoreBattle(battle with { Level = value })
            ),
            DevControl.CreateDropdown(
                "Difficulty",
                ["Normal", "Hard", "Hell"],
                () => battle.StoredDifficulty,
                value => StoreBattle(battle with { StoredDifficulty = value })
            ),
            DevControl.CreateIntegerField(
                "First wave",
                1,
                30,
                () => battle.Wave,
                value => StoreBattle(battle with { Wave = value })
            ),
            DevControl.CreateIntegerField(
                "Ship",
                0,
                GameNumbers.ShipCount,
                () => battle.Ship,
                value => StoreBattle(battle with { Ship = value }),
                zeroHint: "the player's"
            ),
            DevControl.CreateIntegerField(
                "Power",
                0,
                WeaponPower.MaxLevel + 1,
                () => battle.Power,
                value => StoreBattle(battle with { Power = value }),
                zeroHint: "as usual"
            ),
            DevControl.CreateIntegerField(
                "Skin",
                0,
                ShipSkinController.SkinCount,
                () => battle.Skin,
                value => StoreBattle(battle with { Skin = value }),
                zeroHint: "the player's"
            ),
            DevControl.CreateIntegerField(
                "Speed",
                1,
                20,
                () => battle.Speed,
                value => StoreBattle(battle with { Speed = value })
            ),
            DevControl.CreateSwitch(
                "The bot plays",
                () => battle.HasBot,
                on => StoreBattle(battle with { HasBot = on })
            ),
            DevControl.CreateSwitch(
                "The ship cannot die",
                () => battle.IsImmortal,
                on => StoreBattle(battle with { IsImmortal = on })
            ),
        ];

    DevControl[] CreatePlayerControls() =>
        [
            DevControl.CreateButtons(
                ("Everything unlocked", UnlockEverything),
                ("Mid-game player", CreateMidGamePlayer)
            ),
            DevControl.CreateButtons(
                ("Max out ships", MaxOutShips),
                ("Evolved ships", MaxOutEvolution),
                ("Average ships", UnlockAverageShips)
            ),
            DevControl.CreateButtons(("All wings", UnlockAllWings)),
            .. Fields.Select(field =>
                DevControl.CreateTextField(
                    field.Label,
                    () => field.Value,
                    text => EditField(field, text),
                    field.IsList ? ContentType.Any : ContentType.Integer
                )
            ),
        ];

    DevControl[] CreateSwitchControls() =>
        [
            .. Switches.Select(toggle =>
                DevControl.CreateSwitch(toggle.Label, () => toggle.IsOn, on => EditSwitch(toggle, on))
            ),
        ];

    DevControl[] CreateDataControls() =>
        [
            DevControl.CreateButtons(
                ("Copy the data", CopyData),
                ("Paste the data", PasteData),
                ("Edit", OpenDataEditor)
            ),
            DevControl.CreateTextField("Data to paste", () => TextToPaste, text => TextToPaste = text),
            DevControl.CreateTextField("Device", static () => ServerIdentity.GetDeviceId(), static _ => { }),
            DevControl.CreateButtons(("New device id", RandomizeDeviceId), ("New game", ClickNewGame)),
            DevControl.CreateTextField("Use data of ID", () => ForcedPlayerId, ContinueAsPlayer),
        ];

    void EditField(SetupField field, string text)
    {
        if (field.Value == text)
            return;
        field.Value = text;
        MarkUnsaved();
    }

    void EditSwitch(SetupSwitch toggle, bool on)
    {
        if (toggle.IsOn == on)
            return;
        toggle.IsOn = on;
        MarkUnsaved();
    }
}
