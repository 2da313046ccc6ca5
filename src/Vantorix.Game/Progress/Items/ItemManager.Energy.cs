namespace Vantorix.Game;

// The player's energy, which most modes cost, and the energy of the pilots who come along.
public partial class ItemManager
{
    internal const int MaxEnergy = 999;

    public const int costEnergyCampaign = 5;
    public const int costEnergyEndless = 10;
    public const int costEnergyPVP = 10;

    public static int GetPVPEnergy() => GetEncoded(SaveKeys.Energy_Time, GameNumbers.MAX_ENERGY_TIME);

    public static void AddPVPEnergy(int value, CollectEnergy source)
    {
        if (value > 0)
            AnalyticsManager.Instance.CollectEnergy(value, source);
        ChangeEnergy(value);
    }

    /// <summary>A negative value spends energy, and activates the pilots who can pay as much.</summary>
    public static void AddPVPEnergy(int value)
    {
        if (value < 0)
            CountSpentEnergy(-value);
        ChangeEnergyAndPilots(value, hasPilots: true);
    }

    static void ChangeEnergyAndPilots(int value, bool hasPilots)
    {
        ChangeEnergy(value);
        // Regained energy must not deactivate the pilots of a battle that is about to start.
        if (value > 0)
            return;
        PilotManager.ResetPilotIndex();
        if (value < 0)
            ActivatePilots(value, hasPilots);
    }

    /// <summary>Counts spent energy for quests and events.</summary>
    internal static void CountSpentEnergy(int energy)
    {
        if (CheckMiniEvent(MiniEvent.CONSUME_ENERGY))
            NewbieEventManager.CompleteConsumeEnergyQuest(energy);
        NewbieEventManager.CompleteQuest(NewbieQuest.Consume_Energy, energy);
        if (isSpinEvent)
            AddConsumeEnergySpin(energy);
    }

    /// <summary>
    /// Activates the pilots for a battle that costs nothing, because the whole run was paid for at its start.
    /// </summary>
    internal static void ActivatePilotsForRun()
    {
        PilotManager.ResetPilotIndex();
        ActivatePilots(0, hasPilots: true);
    }

    /// <summary>Pays for a ship that joins during a battle. The pilots are already active.</summary>
    internal static void SpendInBattle(int energy)
    {
        CountSpentEnergy(energy);
        ChangeEnergy(-energy);
    }

    /// <summary>Pays for a battle. Returns false and takes nothing if the player has too little energy.</summary>
    public static bool TryPayEnergy(int price)
    {
        if (!TryStakeEnergy(price, hasPilots: true))
            return false;
        CountSpentEnergy(price);
        PaidEntry.AddEnergy(price);
        return true;
    }

    /// <summary>
    /// Like <see cref="TryPayEnergy"/>, but for a battle that may still be called off. The energy is only counted as
    /// spent when that cannot happen any more.
    /// </summary>
    /// <param name="hasPilots">Whether the pilots take part in the battle, and pay for it.</param>
    internal static bool TryStakeEnergy(int price, bool hasPilots)
    {
        if (price < 0 || !EnergyTimeManager.CheckEnoughEnergy(price))
            return false;
        ChangeEnergyAndPilots(-price, hasPilots);
        return true;
    }

    /// <summary>The pilots who take part in this battle and have paid for it.</summary>
    internal static int[] PilotsAboard =>
        [
            .. new (bool IsActive, int Pilot)[]
            {
                (isActivePilot, PilotManager.GetPilotUsing()),
                (isActiveCoPilot1, PilotManager.GetCoPilotUsing(1)),
                (isActiveCoPilot2, PilotManager.GetCoPilotUsing(2)),
            }
                .Where(static seat => seat.IsActive)
                .Select(static seat => seat.Pilot),
        ];

    static void ChangeEnergy(int value)
    {
        if (value < 0 && GetPVPEnergy() >= GameNumbers.MAX_ENERGY_TIME)
            EnergyTimeManager.StartInterval();
        SetEncoded(SaveKeys.Energy_Time, Math.Clamp(GetPVPEnergy().AddSaturated(value), 0, MaxEnergy));
        if (EnergyTimeManager.instance is { } display)
            display.UpdateText();
        Wallet.Refresh();
    }

    static void ActivatePilots(int value, bool hasPilots)
    {
        isActivePilot = isActiveCoPilot1 = isActiveCoPilot2 = false;
        int pilot = PilotManager.GetPilotUsing();
        int coPilot1 = PilotManager.GetCoPilotUsing(1);
        int coPilot2 = PilotManager.GetCoPilotUsing(2);
        // First add the energy that the pilots have regained since the last update.
        foreach (int seated in new[] { pilot, coPilot1, coPilot2 })
        {
            if (seated > 0)
                PilotManager.UpdatePilotEnergy(seated);
        }
        if (!hasPilots || pilot == 0 || PilotManager.GetPilotEnergy(pilot) < -value)
            return;
        isActivePilot = TrySpendPilotEnergy(pilot, value);
        isActiveCoPilot1 = TrySpendPilotEnergy(coPilot1, value);
        isActiveCoPilot2 = TrySpendPilotEnergy(coPilot2, value);
        PilotManager.ApplyPilotIndex();
    }

    static bool TrySpendPilotEnergy(int pilot, int value)
    {
        if (pilot <= 0 || PilotManager.GetPilotEnergy(pilot) < -value)
            return false;
        PilotManager.AddPilotEnergy(pilot, value, 0);
        return true;
    }
}
