namespace Vantorix.Game;

// The pilots' seats, and the squad that they form. An empty seat has pilot 0.
public partial class PilotManager
{
    /// <summary>The numbers of the co-pilots' seats.</summary>
    static readonly int[] CoPilotSeats = [1, 2];

    public static int GetCaptain() => GetSeatedPilot(SaveKeys.Captain);

    public static void SetCaptain(int pilot) => ProtectedData.Set(SaveKeys.Captain, pilot);

    public static int GetCoPilot(int seat) => GetSeatedPilot(SaveKeys.CoPilot + seat);

    public static void SetCoPilot(int seat, int pilot) => ProtectedData.Set(SaveKeys.CoPilot + seat, pilot);

    /// <summary>Returns 0 for a pilot of a newer version, in which the player has continued on another device.</summary>
    static int GetSeatedPilot(string key) =>
        ProtectedData.Get(key) is var pilot && pilot <= GameNumbers.PilotCount ? pilot : 0;

    // The player buys the co-pilots' seats and the squads.

    public static bool IsCoPilotSeatUnlocked(int seat) => ProtectedData.Get(SaveKeys.CoPilotSeatUnlocked + seat) == 1;

    public static void SetCoPilotSeatUnlocked(int seat, bool value) =>
        ProtectedData.Set(SaveKeys.CoPilotSeatUnlocked + seat, value ? 1 : 0);

    public static bool IsSquadUnlocked(int squad) => ProtectedData.Get(SaveKeys.PilotSquadUnlocked + squad) == 1;

    public static void SetSquadUnlocked(int squad, bool value) =>
        ProtectedData.Set(SaveKeys.PilotSquadUnlocked + squad, value ? 1 : 0);

    /// <summary>
    /// Grants the first pilot, who becomes the captain if the player has none yet. Returns null if this has happened
    /// before.
    /// </summary>
    public static RewardList? GrantFirstPilot()
    {
        const string Key = "FirstPilot";
        if (SaveData.GetInt(Key) != 0)
            return null;
        SaveData.SetInt(Key, 1);
        RewardList rewards = new RewardList().Grant(RewardType.Pilot1, 1, TransactionSource.None);
        if (GetCaptain() == 0)
            SetCaptain(1);
        SaveData.Save();
        return rewards;
    }

    /// <summary>Clears the captain's seat if the player does not own that pilot.</summary>
    public static void RemoveUnownedCaptain()
    {
        if (GetCaptain() > 0 && !IsOwned(GetCaptain()))
            SetCaptain(0);
    }

    public static void RemoveUnownedCoPilots()
    {
        foreach (int seat in CoPilotSeats)
        {
            int pilot = GetCoPilot(seat);
            if (pilot > 0 && !IsOwned(pilot))
                SetCoPilot(seat, 0);
        }
    }

    public static bool IsSeated(int pilot) =>
        GetCaptain() == pilot || CoPilotSeats.Any(seat => GetCoPilot(seat) == pilot);

    /// <summary>
    /// Returns the <see cref="PilotSquad"/> that the three pilots form, or 0. The player must have bought the squad.
    /// During a battle, all three pilots must have paid their energy for it.
    /// </summary>
    public static int GetActiveSquad()
    {
        if (IsBattleWithoutCrew)
            return 0;
        PilotBook.Squad? squad = PilotBook.Squads.FirstOrDefault(static each => each.Members.All(IsSeated));
        if (squad == null || !IsSquadUnlocked((int)squad.Id))
            return 0;
        bool isInBattle = BattleScreen.Instance.Exists();
        bool haveAllPaid =
            BattleEquipment.IsCaptainActive && BattleEquipment.IsCoPilot1Active && BattleEquipment.IsCoPilot2Active;
        return isInBattle && !haveAllPaid ? 0 : (int)squad.Id;
    }

    /// <summary>Whether a battle is running in a mode without pilots.</summary>
    internal static bool IsBattleWithoutCrew =>
        BattleManager.HasInstance && !BattleManager.Instance.Mode.ShipRules.HasCrew;
}
