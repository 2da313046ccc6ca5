namespace Vantorix.Game;

// Play energy, which most modes cost, and the pilots' energy that goes with it.
public partial class ItemManager
{
    const int MostEnergy = 999;

    public const int costEnergyCampaign = 5, costEnergyEndless = 10, costEnergyPVP = 10;

    public static int GetPVPEnergy() => Coded(GAMESTATE.Energy_Time, SyncDataUtil.MAX_ENERGY_TIME);

    public static void SetPVPEnergy(int value, CollectEnergy source)
    {
        if (value > 0)
            AnalysticManager.Instance.CollectEnergy(value, source);
        ChangeEnergy(value);
    }

    /// <summary>A negative value spends, and wakes the pilots that can pay as much.</summary>
    public static void SetPVPEnergy(int value) => SetPVPEnergy(value, hasPilots: true);

    static void SetPVPEnergy(int value, bool hasPilots)
    {
        if (value < 0)
            CountSpent(-value);
        ChangeEnergy(value);
        PilotManager.ResetPilotIndex();
        if (value < 0)
            WakePilots(value, hasPilots);
    }

    static void CountSpent(int energy)
    {
        if (CheckMiniEvent(MiniEvent.CONSUME_ENERGY))
            NewbieEventManager.CompleteConsumeEnergyQuest(energy);
        NewbieEventManager.CompleteQuest(NewbieQuest.Consume_Energy, energy);
        if (GetPVPEnergy() >= SyncDataUtil.MAX_ENERGY_TIME)
            WriteTimestamp("EnergyTimeline3", TimeFromToGoogle.Instance.Now);
        if (isSpinEvent)
            SetConsumeEnergySpin(energy);
    }

    /// <summary>For a ship that comes to help in a battle: the pilots are awake already.</summary>
    internal static void SpendInBattle(int energy)
    {
        CountSpent(energy);
        ChangeEnergy(-energy);
    }

    /// <summary>Pays a battle's price in one step, or refuses and takes nothing.</summary>
    /// <param name="hasPilots">Some battles are flown without them: then they rest.</param>
    public static bool TryPayEnergy(int price, bool hasPilots = true)
    {
        if (price < 0 || GetPVPEnergy() < price)
            return false;
        SetPVPEnergy(-price, hasPilots);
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
        Code(GAMESTATE.Energy_Time, Math.Clamp(GetPVPEnergy().AddSaturated(value), 0, MostEnergy));
        if (EnergyTimeManager.instance is { } display)
            display.UpdateText();
        GoldInapp.ShowEnergy();
    }

    static void WakePilots(int value, bool hasPilots)
    {
        isActivePilot = isActiveCoPilot1 = isActiveCoPilot2 = false;
        int pilot = PilotManager.GetPilotUsing();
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
        PilotManager.SetPilotEnergy(pilot, value, 0);
        return true;
    }
}
