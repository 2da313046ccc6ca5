using System.Collections;

namespace Vantorix.Game;

/// <summary>The ship, skin and drone that the player tries in the next battle, by number. 0 stands for none.</summary>
public static class CurrentTrial
{
    /// <summary>Whether it is a trial that the big event offers.</summary>
    public static bool IsForEvent;
    public static bool HasDroppedShip;

    public static int Ship;
    public static int Skin;
    public static int Drone;

    /// <summary>Ends a trial, so that the next battle does not use the borrowed ship, skin or drone.</summary>
    public static void End()
    {
        Skin = Ship = Drone = 0;
        IsForEvent = false;
    }

    /// <summary>Returns to the screen on which the player chose to try out a ship, skin or drone.</summary>
    internal static void ReturnToSelectionSoon(BattleManager battle) => battle.StartRoutine(ReturnToSelection(battle));

    static IEnumerator ReturnToSelection(BattleManager battle)
    {
        yield return Wait.Seconds(1.5f);
        battle.FlightPhase = FlightPhase.FlyingIn;
        RestoreOwnSkins();
        if (IsForEvent)
        {
            LoadingOverlay.LoadScene("Event");
            ActiveBoosters.BombType = (int)BombType.Basic;
            ActiveBoosters.ShieldType = (int)ShieldType.Basic;
        }
        else
        {
            LoadingOverlay.LoadScene("Hangar");
        }
    }

    /// <summary>Ends a trial by restoring the player's own ship rank and skins.</summary>
    public static void RestoreOwnSkins()
    {
        RetryGift.Ship = RetryGift.Skin = 0;
        if (Ship > 0 && Ship <= BattleEquipment.EvolveStages.Count)
            BattleEquipment.EvolveStages[Ship] = PlayerHangar.GetEvolveStage(Ship);
        for (int ship = 1; ship <= BattleManager.ShipSlots; ship++)
            BattleSkins.SetSkin(ship, EquippedLooks.GetSkin(ship));
    }
}
