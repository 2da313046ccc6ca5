namespace Vantorix.Game;

public sealed partial class MGDebugSetup
{
    DevBattle battle = new();

    public void Fight()
    {
        ApplySettings();
        screen.Loading.SetActive(true);
        battle.Begin();
    }

    /// <summary>Stores every change at once, so that it is still there at the next start.</summary>
    void Choose(DevBattle changed) => DevBattle.Stored = battle = changed;

    internal DevGroup[] Controls() =>
    [
        new("Battle",
        [
            DevControl.Count("Level", 1, GameNumbers.MAX_LEVEL, () => battle.Level, to => Choose(battle with { Level = to })),
            DevControl.Choose("Difficulty", ["Normal", "Hard", "Hell"], () => battle.Difficulty, to => Choose(battle with { Difficulty = to })),
            DevControl.Count("First wave", 1, 30, () => battle.Wave, to => Choose(battle with { Wave = to })),
            DevControl.Count("Ship", 0, GameNumbers.MAX_SHIP, () => battle.Ship, to => Choose(battle with { Ship = to }), none: "the player's"),
            DevControl.Count("Power", 0, PlayerController.MaxPower + 1, () => battle.Power, to => Choose(battle with { Power = to }), none: "as usual"),
            DevControl.Count("Skin", 0, SkinsOfShip, () => battle.Skin, to => Choose(battle with { Skin = to }), none: "the player's"),
            DevControl.Count("Speed", 1, 20, () => battle.Speed, to => Choose(battle with { Speed = to })),
            DevControl.Switch("The bot plays", () => battle.Bot, on => Choose(battle with { Bot = on })),
            DevControl.Switch("The ship cannot die", () => battle.Immortal, on => Choose(battle with { Immortal = on })),
        ]),
        new("Player",
        [
            DevControl.Press(("Whole game", OnClickSetTest), ("Middle of the game", OnClickUnlockSafe)),
            DevControl.Press(("Full ships", OnClickMaxShips), ("Evolved ships", OnClickMaxEvolve), ("Middling ships", OnClickMidShips)),
            DevControl.Press(("All wings", UnlockAllWings)),
            .. Fields.Select(field => DevControl.Type(field.Label, () => field.Value, text => Edit(() => field.Value = text, field.Value != text), field.IsList ? TypedContent.Any : TypedContent.Integer)),
        ]),
        new("Switches", [.. Switches.Select(toggle => DevControl.Switch(toggle.Label, () => toggle.IsOn, on => Edit(() => toggle.IsOn = on, toggle.IsOn != on)))], isFolded: true),
        new("Data and device",
        [
            DevControl.Press(("Copy the data", CopyData), ("Paste the data", PasteData), ("Edit", OnClickEditor)),
            DevControl.Type("Data to paste", () => ifPasteData, text => ifPasteData = text),
            DevControl.Type("Device", static () => SyncUtils.GetDeviceId(), static _ => { }),
            DevControl.Press(("New device id", OnClickGenDeviceId), ("New game", OnClickNewGame)),
            DevControl.Type("Take over id", () => ifForceId, ForceLoadId),
        ], isFolded: true),
    ];

    void Edit(Action change, bool isChange)
    {
        change();
        if (isChange)
            OnEdit("");
    }
}
