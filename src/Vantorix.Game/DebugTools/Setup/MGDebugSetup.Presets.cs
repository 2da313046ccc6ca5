/*
 * Fills in test players in two ways. Fill only changes the fields and switches, which reach the
 * save data with OnSave. The ship and wing presets write to the save data directly and then reload
 * their field, because a later OnSave would otherwise write the outdated list back and take the
 * new items away.
 */
namespace Vantorix.Game;

// Presets that create a test player with one click.
public sealed partial class MGDebugSetup
{
    const int GreatExperience = 999999;
    const int GreatPieces = 99999;
    const int LastStage = 3;
    const int SkinsOfShip = 7;
    const int SkinPower = 10;
    const int WingsAtOnce = 10;

    public void RefreshStrGuns() => ifGunUnlocks.Load();

    public void RefreshStrWings() => ifWingUnlocks.Load();

    public void OnClickMaxShips()
    {
        ShipPreset.Max.Apply();
        for (int ship = 1; ship <= GameNumbers.MAX_SHIP; ship++)
        {
            // Ships from FirstMerged on get one skin, earlier ones seven. Ship and skin number are
            // joined to one id, so skin 3 of ship 12 is "123"; this stays unambiguous while skin
            // numbers have one digit.
            int skins = ship < Ships.FirstMerged ? SkinsOfShip : 1;
            for (int skin = 1; skin <= skins; skin++)
            {
                Inventory.SetUnlockShipSkin($"{ship}{skin}", 1, SkinUnlockType.NONE, "TODO" + nameof(MGDebugSetup));
                DecodeData.Set($"{SaveKeys.POWER_SKIN_SHIP}{ship}{skin}", SkinPower);
            }
        }
        RefreshStrGuns();
    }

    public void OnClickMaxEvolve()
    {
        ShipPreset.Evolved.Apply();
        for (int ship = 1; ship <= GameNumbers.MAX_SHIP; ship++)
        {
            DecodeData.Set(SaveKeys.EXPERT_EXP_SHIP + ship, GreatExperience);
            DecodeData.Set(SaveKeys.EXPERT_RANK_SHIP + ship, GameNumbers.MAX_EXPERT_RANK);
            DecodeData.Set(SaveKeys.SHIP_UNLOCK_EVOLVE + ship, LastStage);
        }
        RefreshStrGuns();
    }

    public void OnClickMidShips()
    {
        ShipPreset.Mid.Apply();
        RefreshStrGuns();
    }

    public void UnlockAllWings()
    {
        for (int wing = 1; wing <= WingsAtOnce; wing++)
            SetSuperWing(wing, 1);
        RefreshStrWings();
    }

    /// <summary>Unlocks everything, for testing all screens.</summary>
    public void OnClickSetTest()
    {
        // On saving, level 121 marks campaign levels 1 to 120 as passed. The ships, wings and
        // pieces below are written at once instead.
        Fill(gold: "9999999", crystals: "99999", level: "121", noProfileLog: true);
        ifDrones.Value = string.Join(',', Enumerable.Range(1, GameNumbers.MAX_DRONE));
        tSkipTuts.IsOn = tSkipSync.IsOn = true;
        OnClickMaxShips();
        UnlockAllWings();
        ItemManager.AddPiece(GreatPieces, PieceSource.MGBuffer, null, TransactionSource.None);
    }

    /// <summary>Creates a player in the middle of the game.</summary>
    public void OnClickUnlockSafe() => Fill(gold: "99999", crystals: "399", level: "39", noProfileLog: false);

    void Fill(string gold, string crystals, string level, bool noProfileLog)
    {
        ifGold.Value = gold;
        ifCrystal.Value = crystals;
        ifLevelUnlock.Value = level;
        tDisableUpb.IsOn = noProfileLog;
        // Called even if the values are the same as before, so the status is NOT SAVED after each
        // use.
        OnEdit("");
    }
}
