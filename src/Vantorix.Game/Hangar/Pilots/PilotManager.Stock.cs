namespace Vantorix.Game;

// The player's pilots and their energy.
public partial class PilotManager
{
    const int BaseEnergy = 50;
    const int EnergyPerTenPilots = 5;

    /// <summary>The maximum energy of each pilot. It grows with every ten pilots that the player owns.</summary>
    public static int MaxEnergy => BaseEnergy + EnergyPerTenPilots * (CountOwned() / 10);

    public static bool IsOwned(int pilot) => ProtectedData.Get(SaveKeys.PilotOwned + pilot) == 1;

    /// <param name="bindingToken">Links the log entries that one action of the player causes.</param>
    public static void SetOwned(int pilot, bool isOwned, PilotSource source, string? bindingToken)
    {
        int value = isOwned ? 1 : 0;
        ProtectedData.Set(SaveKeys.PilotOwned + pilot, value);
        if (source != PilotSource.None && ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogPilotEarned(pilot, value, source, bindingToken);
    }

    public static int GetEnergy(int pilot) => ProtectedData.Get(SaveKeys.PilotEnergy + pilot, BaseEnergy);

    /// <summary>Returns when the next point of energy regenerates.</summary>
    public static DateTime GetNextEnergyTime(int pilot) =>
        PlayerValues.ReadTimestamp(SaveKeys.PilotEnergyRegenerationTime + pilot, Now);

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>
    /// Adds or removes energy. If the pilot lacks energy afterwards, the wait for the next point starts, unless it is
    /// already running.
    /// </summary>
    /// <param name="secondsWaited">How much of that wait is already over.</param>
    public static void AddEnergy(int pilot, int amount, int secondsWaited = 0)
    {
        int maxEnergy = MaxEnergy;
        int energy = Math.Clamp(GetEnergy(pilot).AddSaturated(amount), 0, maxEnergy);
        if (energy < maxEnergy && GetNextEnergyTime(pilot) <= Now)
            PlayerValues.WriteTimestamp(
                SaveKeys.PilotEnergyRegenerationTime + pilot,
                Now.AddSeconds(GameNumbers.PilotEnergyRegenerationSeconds - secondsWaited)
            );
        ProtectedData.Set(SaveKeys.PilotEnergy + pilot, energy);
    }

    /// <summary>Adds the energy that has regenerated since the last call.</summary>
    public static void RegenerateEnergy(int pilot)
    {
        if (GetEnergy(pilot) >= MaxEnergy)
            return;
        // For a pilot who has never flown, the next point is due now.
        DateTime now = Now;
        DateTime nextEnergyTime = PlayerValues.ReadTimestamp(SaveKeys.PilotEnergyRegenerationTime + pilot, now);
        double overdueSeconds = Math.Floor((now - nextEnergyTime).TotalSeconds);
        if (overdueSeconds < 0)
            return;
        // One point was due at that time, and another one after each full wait since.
        double points = 1 + overdueSeconds / GameNumbers.PilotEnergyRegenerationSeconds;
        int secondsWaited = (int)(overdueSeconds % GameNumbers.PilotEnergyRegenerationSeconds);
        AddEnergy(pilot, (int)Math.Min(MaxEnergy, points), secondsWaited);
    }

    /// <summary>Refunds the energy for a battle that did not take place.</summary>
    public static void RefundEnergy(int pilot, int energy)
    {
        // First add the points that have regenerated, because AddEnergy starts a new wait if the last one is over.
        RegenerateEnergy(pilot);
        AddEnergy(pilot, energy);
    }

    public static int GetRechargeCount() => ProtectedData.Get(SaveKeys.PilotRechargeItems);

    public static void AddRecharges(int amount) =>
        ProtectedData.Set(SaveKeys.PilotRechargeItems, GetRechargeCount().AddSaturated(amount));

    /// <summary>
    /// Uses one recharge, which fills up the pilot's energy. Returns false if there is none, or no need.
    /// </summary>
    public static bool TryRecharge(int pilot)
    {
        if (GetRechargeCount() <= 0 || GetEnergy(pilot) >= MaxEnergy)
            return false;
        AddRecharges(-1);
        AddEnergy(pilot, MaxEnergy);
        SaveData.Save();
        return true;
    }
}
