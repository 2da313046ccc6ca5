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
            new("Battle", BattleControls()),
            new("Player", PlayerControls()),
            new("Switches", SwitchControls(), isFolded: true),
            new("Data and device", DataControls(), isFolded: true),
        ];

    DevControl[] BattleControls() =>
        [
            DevControl.IntegerField(
                "Level",
                1,
                GameNumbers.CampaignLevelCount,
                () => battle.Level,
                value => StoreBattle(battle with { Level = value })
            ),
            DevControl.Dropdown(
                "Difficulty",
                ["Normal", "Hard", "Hell"],
                () => battle.Difficulty,
                value => StoreBattle(battle with { Difficulty = value })
            ),
            DevControl.IntegerField(
                "First wave",
                1,
                30,
                () => battle.Wave,
                value => StoreBattle(battle with { Wave = value })
            ),
            DevControl.IntegerField(
                "Ship",
                0,
                GameNumbers.ShipCount,
                () => battle.Ship,
                value => StoreBattle(battle with { Ship = value }),
                zeroHint: "the player's"
            ),
            DevControl.IntegerField(
                "Power",
                0,
                WeaponPower.MaxLevel + 1,
                () => battle.Power,
                value => StoreBattle(battle with { Power = value }),
                zeroHint: "as usual"
            ),
            DevControl.IntegerField(
                "Skin",
                0,
                SkinsOfShip,
                () => battle.Skin,
                value => StoreBattle(battle with { Skin = value }),
                zeroHint: "the player's"
            ),
            DevControl.IntegerField(
                "Speed",
                1,
                20,
                () => battle.Speed,
                value => StoreBattle(battle with { Speed = value })
            ),
            DevControl.Switch("The bot plays", () => battle.HasBot, on => StoreBattle(battle with { HasBot = on })),
            DevControl.Switch(
                "The ship cannot die",
                () => battle.IsImmortal,
                on => StoreBattle(battle with { IsImmortal = on })
            ),
        ];

    DevControl[] PlayerControls() =>
        [
            DevControl.Buttons(("Everything unlocked", UnlockEverything), ("Mid-game player", CreateMidGamePlayer)),
            DevControl.Buttons(
                ("Max out ships", MaxOutShips),
                ("Evolved ships", MaxOutEvolution),
                ("Average ships", UnlockAverageShips)
            ),
            DevControl.Buttons(("All wings", UnlockAllWings)),
            .. Fields.Select(field =>
                DevControl.TextField(
                    field.Label,
                    () => field.Value,
                    text => EditField(field, text),
                    field.IsList ? ContentType.Any : ContentType.Integer
                )
            ),
        ];

    DevControl[] SwitchControls() =>
        [
            .. Switches.Select(toggle =>
                DevControl.Switch(toggle.Label, () => toggle.IsOn, on => EditSwitch(toggle, on))
            ),
        ];

    DevControl[] DataControls() =>
        [
            DevControl.Buttons(("Copy the data", CopyData), ("Paste the data", PasteData), ("Edit", OpenDataEditor)),
            DevControl.TextField("Data to paste", () => TextToPaste, text => TextToPaste = text),
            DevControl.TextField("Device", static () => ServerIdentity.GetDeviceId(), static _ => { }),
            DevControl.Buttons(("New device id", RandomizeDeviceId), ("New game", ClickNewGame)),
            DevControl.TextField("Use data of ID", () => ForcedPlayerId, ContinueAsPlayer),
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
