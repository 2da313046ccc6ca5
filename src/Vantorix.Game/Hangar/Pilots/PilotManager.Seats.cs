namespace Vantorix.Game;

// The pilots' seats, and the squad that they form.
public partial class PilotManager
{
    static readonly int[] CoPilotSeats = [1, 2];

    public static int GetPilotUsing() => DecodeData.Get(SaveKeys.PILOT_USING);

    public static void SetPilotUsing(int pilot) => DecodeData.Set(SaveKeys.PILOT_USING, pilot);

    public static int GetCoPilotUsing(int coPilot) => DecodeData.Get(SaveKeys.CO_PILOT_USING + coPilot);

    public static void SetCoPilotUsing(int coPilot, int pilot) =>
        DecodeData.Set(SaveKeys.CO_PILOT_USING + coPilot, pilot);

    public static int GetCoPilotUnlock(int coPilot) => DecodeData.Get(SaveKeys.CO_PILOT_UNLOCK + coPilot);

    public static void SetCoPilotUnlock(int coPilot, int value) =>
        DecodeData.Set(SaveKeys.CO_PILOT_UNLOCK + coPilot, value);

    public static int GetSquadUnlock(int squad) => DecodeData.Get(SaveKeys.PILOT_SQUAD_UNLOCK + squad);

    public static void SetSquadUnlock(int squad, int value) =>
        DecodeData.Set(SaveKeys.PILOT_SQUAD_UNLOCK + squad, value);

    /// <summary>
    /// Grants the first pilot, once, whichever others the player has already. The pilot takes the captain's seat if it
    /// is free.
    /// </summary>
    public static RewardList? GrantFirstPilot()
    {
        const string Key = "FirstPilot";
        if (MGEncryptedData.GetInt(Key) != 0)
            return null;
        MGEncryptedData.SetInt(Key, 1);
        RewardList reward = new RewardList().Grant(TypeRewardAll.PILOT1, 1, TransactionSource.None);
        if (GetPilotUsing() == 0)
            SetPilotUsing(1);
        MGEncryptedData.Save(false);
        return reward;
    }

    /// <summary>Clears seats whose pilot the player does not own.</summary>
    public static void CheckPilotUsing()
    {
        if (GetPilotUsing() > 0 && GetPilotUnlock(GetPilotUsing()) != 1)
            SetPilotUsing(0);
    }

    /// <inheritdoc cref="CheckPilotUsing"/>
    public static void CheckCoPilotUsing()
    {
        foreach (int seat in CoPilotSeats)
        {
            int pilot = GetCoPilotUsing(seat);
            if (pilot > 0 && GetPilotUnlock(pilot) != 1)
                SetCoPilotUsing(seat, 0);
        }
    }

    public static bool IsSeated(int pilot) =>
        GetPilotUsing() == pilot || CoPilotSeats.Any(seat => GetCoPilotUsing(seat) == pilot);

    /// <summary>
    /// Returns the squad whose members fill the three seats, or 0 if there is none or it was not bought. In a battle,
    /// all three must have paid their energy.
    /// </summary>
    public static int GetActiveSquad()
    {
        // These modes are flown without pilots, but the flags may still be set from the battle before.
        if (GameManager.hasInstance && GameManager.Instance is { isUniverseX: true } or { survival: true })
        {
            ItemManager.isActivePilot = false;
            return 0;
        }
        int squad = (int)(
            PilotBook.Squads.FirstOrDefault(static squad => squad.Members.All(IsSeated))?.Id ?? PilotSquad.None
        );
        bool allFly =
            !UIGameplay.instance.IsAlive()
            || (ItemManager.isActivePilot && ItemManager.isActiveCoPilot1 && ItemManager.isActiveCoPilot2);
        return squad != 0 && GetSquadUnlock(squad) != 0 && allFly ? squad : 0;
    }
}
