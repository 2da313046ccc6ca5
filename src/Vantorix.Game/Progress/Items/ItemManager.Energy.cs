namespace Vantorix.Game;

// Play energy, which most modes cost, and the pilots' energy that goes with it.
public partial class ItemManager
{
    internal const int MostEnergy = 999;

    public const int costEnergyCampaign = 5, costEnergyEndless = 10, costEnergyPVP = 10;

    public static int GetPVPEnergy() => Coded(GAMESTATE.Energy_Time, GameNumbers.MAX_ENERGY_TIME);

    public static void AddPVPEnergy(int value, CollectEnergy source)
    {
        if (value > 0)
            AnalyticsManager.Instance.CollectEnergy(value, source);
        ChangeEnergy(value);
    }

    /// <summary>A negative value spends, and wakes the pilots that can pay as much.</summary>
    public static void AddPVPEnergy(int value)
    {
        if (value < 0)
            CountSpent(-value);
        Change(value, hasPilots: true);
    }

    static void Change(int value, bool hasPilots)
    {
        ChangeEnergy(value);
        // A point that comes back sends nobody to sleep who is on his way into a battle.
        if (value > 0)
            return;
        PilotManager.ResetPilotIndex();
        if (value < 0)
            WakePilots(value, hasPilots);
    }

    /// <summary>For quests and events.</summary>
    internal static void CountSpent(int energy)
    {
        if (CheckMiniEvent(MiniEvent.CONSUME_ENERGY))
            NewbieEventManager.CompleteConsumeEnergyQuest(energy);
        NewbieEventManager.CompleteQuest(NewbieQuest.Consume_Energy, energy);
        if (isSpinEvent)
            AddConsumeEnergySpin(energy);
    }

    /// <summary>For a battle without a price: a run that goes on was paid for when it began, and its pilots too.</summary>
    internal static void WakeForRun()
    {
        PilotManager.ResetPilotIndex();
        WakePilots(0, hasPilots: true);
    }

    /// <summary>For a ship that comes to help in a battle: the pilots are awake already.</summary>
    internal static void SpendInBattle(int energy)
    {
        CountSpent(energy);
        ChangeEnergy(-energy);
    }

    /// <summary>Pays a battle's price in one step, or refuses and takes nothing.</summary>
    public static bool TryPayEnergy(int price)
    {
        if (!TryStakeEnergy(price, hasPilots: true))
            return false;
        CountSpent(price);
        PaidEntry.NoteEnergy(price);
        return true;
    }

    /// <summary>The same for a battle that may still be called off: it counts as spent only once that cannot happen any more.</summary>
    /// <param name="hasPilots">Some battles are flown without them: then they rest.</param>
    internal static bool TryStakeEnergy(int price, bool hasPilots)
    {
        if (price < 0 || !EnergyTimeManager.CheckEnoughEnergy(price))
            return false;
        Change(-price, hasPilots);
        return true;
    }

    /// <summary>The pilots that have paid for this battle.</summary>
    internal static int[] PilotsAboard =>
    [
        .. new[] { (isActivePilot, PilotManager.GetPilotUsing()), (isActiveCoPilot1, PilotManager.GetCoPilotUsing(1)), (isActiveCoPilot2, PilotManager.GetCoPilotUsing(2)) }
            .Where(static seat => seat.Item1).Select(static seat => seat.Item2),
    ];

    static void ChangeEnergy(int value)
    {
        if (value < 0 && GetPVPEnergy() >= GameNumbers.MAX_ENERGY_TIME)
            WriteTimestamp("EnergyTimeline3", TrustedTime.Instance.Now);
        Code(GAMESTATE.Energy_Time, Math.Clamp(GetPVPEnergy().AddSaturated(value), 0, MostEnergy));
        if (EnergyTimeManager.instance is { } display)
            display.UpdateText();
        Wallet.Refresh();
    }

    static void WakePilots(int value, bool hasPilots)
    {
        isActivePilot = isActiveCoPilot1 = isActiveCoPilot2 = false;
        int pilot = PilotManager.GetPilotUsing();
        // What they have rested since somebody last looked at them counts too.
        foreach (int rested in new[] { pilot, PilotManager.GetCoPilotUsing(1), PilotManager.GetCoPilotUsing(2) }.Where(static seated => seated > 0))
            PilotManager.UpdatePilotEnergy(rested);
        if (!hasPilots || pilot == 0 || PilotManager.GetPilotEnergy(pilot) < -value)
            return;
        isActivePilot = Pays(pilot, value);
        isActiveCoPilot1 = Pays(PilotManager.GetCoPilotUsing(1), value);
        isActiveCoPilot2 = Pays(PilotManager.GetCoPilotUsing(2), value);
        PilotManager.ApplyPilotIndex();
    }

    static bool Pays(int pilot, int value)
    {
        if (pilot <= 0 || PilotManager.GetPilotEnergy(pilot) < -value)
            return false;
        PilotManager.AddPilotEnergy(pilot, value, 0);
        return true;
    }
}
