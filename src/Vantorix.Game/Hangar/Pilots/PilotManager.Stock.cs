namespace Vantorix.Game;

// The player's pilots and their energy.
public partial class PilotManager
{
    const int BaseEnergy = 50;
    const int EnergyPerTenPilots = 5;

    /// <summary>The maximum energy of each pilot. It grows with every ten pilots that the player owns.</summary>
    public static int MaxEnergy => BaseEnergy + EnergyPerTenPilots * (CountOwned() / 10);

    public static bool IsOwned(int pilot) => GetOwnedState(pilot) == 1;

    /// <summary>Returns the stored value: 1 if the player owns the pilot, otherwise 0.</summary>
    public static int GetOwnedState(int pilot) => ProtectedData.Get(SaveKeys.PilotOwned + pilot);

    public static void SetOwnedState(int pilot, int value, PilotSource source, string? bindingToken)
    {
        ProtectedData.Set(SaveKeys.PilotOwned + pilot, value);
        if (source != PilotSource.None && ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogPilotEarned(pilot, value, source, bindingToken);
    }

    public static int GetEnergy(int pilot) => ProtectedData.Get(SaveKeys.PilotEnergy + pilot, BaseEnergy);

    /// <summary>Returns when the next point of energy regenerates.</summary>
    public static DateTime GetNextEnergyTime(int pilot) =>
        Counters.ReadTimestamp(SaveKeys.PilotEnergyRegenerationTime + pilot, Now);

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
            Counters.WriteTimestamp(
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
        // Read this before the current time: for a pilot who has never flown, it defaults to the time of reading.
        DateTime nextEnergyTime = GetNextEnergyTime(pilot);
        double overdueSeconds = Math.Floor((Now - nextEnergyTime).TotalSeconds);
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
        // Do this first. AddEnergy would restart an overdue wait, and the points that it has brought would be lost.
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
