namespace Vantorix.Game;

// The pilots' seats, and the squad that they form.
public partial class PilotManager
{
    static readonly int[] CoPilotSeats = [1, 2];

    public static int GetCaptain() => ProtectedData.Get(SaveKeys.EquippedPilot);

    public static void SetCaptain(int pilot) => ProtectedData.Set(SaveKeys.EquippedPilot, pilot);

    public static int GetCoPilot(int coPilot) => ProtectedData.Get(SaveKeys.EquippedCoPilot + coPilot);

    public static void SetCoPilot(int coPilot, int pilot) =>
        ProtectedData.Set(SaveKeys.EquippedCoPilot + coPilot, pilot);

    public static int GetCoPilotSeatUnlock(int coPilot) => ProtectedData.Get(SaveKeys.CoPilotSeatUnlocked + coPilot);

    public static void SetCoPilotSeatUnlock(int coPilot, int value) =>
        ProtectedData.Set(SaveKeys.CoPilotSeatUnlocked + coPilot, value);

    public static int GetSquadUnlock(int squad) => ProtectedData.Get(SaveKeys.PilotSquadUnlocked + squad);

    public static void SetSquadUnlock(int squad, int value) =>
        ProtectedData.Set(SaveKeys.PilotSquadUnlocked + squad, value);

    /// <summary>
    /// Grants the first pilot, once, whichever others the player has already. The pilot takes the captain's seat if it
    /// is free.
    /// </summary>
    public static RewardList? GrantFirstPilot()
    {
        const string Key = "FirstPilot";
        if (SaveData.GetInt(Key) != 0)
            return null;
        SaveData.SetInt(Key, 1);
        RewardList reward = new RewardList().Grant(RewardType.PILOT1, 1, TransactionSource.None);
        if (GetCaptain() == 0)
            SetCaptain(1);
        SaveData.Save(false);
        return reward;
    }

    /// <summary>Clears seats whose pilot the player does not own.</summary>
    public static void RemoveUnownedCaptain()
    {
        if (GetCaptain() > 0 && GetOwnedState(GetCaptain()) != 1)
            SetCaptain(0);
    }

    /// <inheritdoc cref="RemoveUnownedCaptain"/>
    public static void RemoveUnownedCoPilots()
    {
        foreach (int seat in CoPilotSeats)
        {
            int pilot = GetCoPilot(seat);
            if (pilot > 0 && GetOwnedState(pilot) != 1)
                SetCoPilot(seat, 0);
        }
    }

    public static bool IsSeated(int pilot) =>
        GetCaptain() == pilot || CoPilotSeats.Any(seat => GetCoPilot(seat) == pilot);

    /// <summary>
    /// Returns the squad whose members fill the three seats, or 0 if there is none or it was not bought. In a battle,
    /// all three must have paid their energy.
    /// </summary>
    public static int GetActiveSquad()
    {
        // These modes are flown without pilots, but the flags may still be set from the battle before.
        if (BattleManager.HasInstance && BattleManager.Instance is { IsUniverseX: true } or { IsSurvival: true })
        {
            PlayerState.IsCaptainActive = false;
            return 0;
        }
        int squad = (int)(
            PilotBook.Squads.FirstOrDefault(static squad => squad.Members.All(IsSeated))?.Id ?? PilotSquad.None
        );
        bool allFly =
            !BattleScreen.Instance.IsAlive()
            || (PlayerState.IsCaptainActive && PlayerState.IsCoPilot1Active && PlayerState.IsCoPilot2Active);
        return squad != 0 && GetSquadUnlock(squad) != 0 && allFly ? squad : 0;
    }
}
