/*
 * Fills in test players in two ways. The presets for ships and wings change the save data at once
 * and then reload their field, whereas gold, crystals, level, drones and switches are only filled
 * in on the screen and count as unsaved until SaveSettings runs. UnlockEverything combines both,
 * so it is complete only after saving.
 */
namespace Vantorix.Game;

// Presets that create a test player with one click.
public sealed partial class DebugSetup
{
    const int MaxedOutExperience = 999999;
    const int ManyPieces = 99999;
    const int LastEvolveStage = 3;
    const int SkinPower = 10;
    /// <summary>
    /// One more than LastRemovableWing, so the field for wings cannot take the tenth away again.
    /// </summary>
    const int UnlockedWingCount = 10;

    /// <summary>
    /// Because of the first four letters, <see cref="Inventory.SetSkinUnlocked"/> creates a binding token itself.
    /// </summary>
    const string NewBindingToken = "TODO" + nameof(DebugSetup);

    /// <summary>
    /// Needed after a preset for ships: SetOwnedShips writes every ship from the field, so an
    /// outdated list would take the new ones away at the next save.
    /// </summary>
    public void ReloadShipsField() => ShipsField.Load();

    public void ReloadWingsField() => WingsField.Load();

    public void MaxOutShips()
    {
        ShipPreset.Max.Apply();
        for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
        {
            // From the first merged ship on, only one skin per ship is unlocked.
            int skins = ship < Ships.FirstMergedShip ? GameNumbers.SkinsPerShip : 1;
            for (int skin = 1; skin <= skins; skin++)
            {
                // The numbers of ship and skin are joined: ship 2 with skin 3 gives "23".
                Inventory.SetSkinUnlocked($"{ship}{skin}", 1, SkinUnlockType.None, NewBindingToken);
                ProtectedData.Set($"{SaveKeys.ShipSkinLevel}{ship}{skin}", SkinPower);
            }
        }
        ReloadShipsField();
    }

    public void MaxOutEvolution()
    {
        ShipPreset.Evolved.Apply();
        for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
        {
            ProtectedData.Set(SaveKeys.ShipExpertExperience + ship, MaxedOutExperience);
            ProtectedData.Set(SaveKeys.ShipExpertRank + ship, GameNumbers.MaxExpertRank);
            ProtectedData.Set(SaveKeys.ShipEvolveStage + ship, LastEvolveStage);
        }
        ReloadShipsField();
    }

    public void UnlockAverageShips()
    {
        ShipPreset.Average.Apply();
        ReloadShipsField();
    }

    public void UnlockAllWings()
    {
        for (int wing = 1; wing <= UnlockedWingCount; wing++)
            WriteWing(wing, 1);
        ReloadWingsField();
    }

    /// <summary>Unlocks everything, for testing all screens.</summary>
    public void UnlockEverything()
    {
        // Once saved, level 121 also passes levels 1 to 120.
        FillFields(gold: "9999999", crystals: "99999", level: "121", noProfileLog: true);
        DronesField.Value = string.Join(',', Enumerable.Range(1, GameNumbers.DroneCount));
        SkipTutorialsSwitch.IsOn = SkipCloudSaveSwitch.IsOn = true;
        MaxOutShips();
        UnlockAllWings();
        // Added at once, so another click adds as many again.
        AddPieces(ManyPieces);
    }

    /// <summary>Creates a player in the middle of the game.</summary>
    public void CreateMidGamePlayer() => FillFields(gold: "99999", crystals: "399", level: "39", noProfileLog: false);

    void FillFields(string gold, string crystals, string level, bool noProfileLog)
    {
        GoldField.Value = gold;
        CrystalField.Value = crystals;
        LevelField.Value = level;
        DisableProfileLogSwitch.IsOn = noProfileLog;
        // The values were set without EditField, so the change has to be marked here.
        MarkUnsaved();
    }
}
