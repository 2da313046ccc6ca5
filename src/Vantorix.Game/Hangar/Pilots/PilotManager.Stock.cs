namespace Vantorix.Game;

// The player's pilots and their energy.
public partial class PilotManager
{
    const int BaseEnergy = 50;
    const int EnergyPerTenPilots = 5;

    /// <summary>The maximum energy of each pilot. It grows with every ten pilots that the player owns.</summary>
    public static int MaxEnergy => BaseEnergy + EnergyPerTenPilots * (GetTotalPilotOwned() / 10);

    public static int GetPilotUnlock(int pilot) => DecodeData.Get(SaveKeys.PILOT_UNLOCK + pilot);

    public static void SetPilotUnlock(int pilot, int value, PilotSource source, string? bindingToken)
    {
        DecodeData.Set(SaveKeys.PILOT_UNLOCK + pilot, value);
        if (source != PilotSource.NONE && UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnObtainPilot(pilot, value, source, bindingToken);
    }

    public static int GetPilotEnergy(int pilot) => DecodeData.Get(SaveKeys.PILOT_ENERGY + pilot, BaseEnergy);

    /// <summary>Returns when the next point of energy regenerates.</summary>
    public static DateTime NextEnergyTime(int pilot) =>
        ItemManager.ReadTimestamp(SaveKeys.PILOT_TIME_REGEN + pilot, Now);

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>
    /// Adds energy. Below the maximum, a point regenerates every 15 minutes, of which <paramref name="timeReduce"/>
    /// seconds have already passed.
    /// </summary>
    public static void AddPilotEnergy(int pilot, int value, int timeReduce)
    {
        int maxEnergy = MaxEnergy;
        int energy = Math.Clamp(GetPilotEnergy(pilot).AddSaturated(value), 0, maxEnergy);
        if (energy < maxEnergy && NextEnergyTime(pilot) <= Now)
            ItemManager.WriteTimestamp(
                SaveKeys.PILOT_TIME_REGEN + pilot,
                Now.AddSeconds(GameNumbers.TIME_PILOT_REGEN - timeReduce)
            );
        DecodeData.Set(SaveKeys.PILOT_ENERGY + pilot, energy);
    }

    /// <summary>Adds the energy that has regenerated since the last call.</summary>
    public static void UpdatePilotEnergy(int pilot)
    {
        if (GetPilotEnergy(pilot) >= MaxEnergy)
            return;
        // Read this before the current time: for a pilot who has never flown, it defaults to the time of reading.
        DateTime nextEnergyTime = NextEnergyTime(pilot);
        double overdueSeconds = Math.Floor((Now - nextEnergyTime).TotalSeconds);
        if (overdueSeconds >= 0)
            AddPilotEnergy(
                pilot,
                (int)Math.Min(MaxEnergy, 1 + overdueSeconds / GameNumbers.TIME_PILOT_REGEN),
                (int)(overdueSeconds % GameNumbers.TIME_PILOT_REGEN)
            );
    }

    /// <summary>
    /// Refunds the energy for a battle that did not take place, on top of what has regenerated since.
    /// </summary>
    public static void RefundEnergy(int pilot, int energy)
    {
        UpdatePilotEnergy(pilot);
        AddPilotEnergy(pilot, energy, 0);
    }

    public static int GetItemRecharge() => DecodeData.Get(SaveKeys.ITEM_RECHARGE);

    public static void AddItemRecharge(int value) =>
        DecodeData.Set(SaveKeys.ITEM_RECHARGE, GetItemRecharge().AddSaturated(value));

    /// <summary>Uses one recharge, which fills the pilot's energy.</summary>
    public static bool TryRecharge(int pilot)
    {
        if (GetItemRecharge() <= 0 || GetPilotEnergy(pilot) >= MaxEnergy)
            return false;
        AddItemRecharge(-1);
        AddPilotEnergy(pilot, MaxEnergy, 0);
        MGEncryptedData.Save(false);
        return true;
    }

    public static TypeRewardAll GetTypeRewardPilot(int pilot) =>
        pilot < 26 ? TypeRewardAll.PILOT1 + pilot - 1 : TypeRewardAll.PILOT26 + pilot - 26;
}
