namespace Vantorix.Game;

/// <summary>
/// The player's energy, which is the price of most battles. Pilots have energy of their own. Those who can pay the same
/// price come along and help.
/// </summary>
public static class PlayerEnergy
{
    /// <summary>
    /// The most energy that the player can own. It regenerates only up to <see cref="GameNumbers.MaxEnergy"/>, but
    /// prizes and purchases can add more.
    /// </summary>
    internal const int MaxOwned = 999;

    public const int CampaignCost = 5;
    public const int EndlessCost = 10;
    public const int PvpCost = 10;

    public static int GetAmount() => Counters.GetProtected(SaveKeys.Energy, GameNumbers.MaxEnergy);

    /// <summary>Adds energy that the player has won or bought.</summary>
    public static void Add(int amount, EnergySource source)
    {
        if (amount > 0)
            AnalyticsManager.Instance.ReportEnergyEarned(amount, source);
        ChangeEnergy(amount);
    }

    /// <summary>
    /// Adds regained energy. A negative amount pays for a battle instead, and activates the pilots who can pay as much.
    /// </summary>
    public static void AddOrSpend(int amount)
    {
        if (amount < 0)
            CountAsSpent(-amount);
        ChangeEnergyAndPilots(amount, hasPilots: true);
    }

    static void ChangeEnergyAndPilots(int amount, bool hasPilots)
    {
        ChangeEnergy(amount);
        // Regained energy must not deactivate the pilots of a battle that is about to start.
        if (amount > 0)
            return;
        PilotManager.ResetSkillBonuses();
        if (amount < 0)
            ActivatePilots(-amount, hasPilots);
    }

    /// <summary>Counts spent energy for quests and events.</summary>
    internal static void CountAsSpent(int energy)
    {
        if (StoneStock.IsMiniEventRunning(MiniEvent.ConsumeEnergy))
            MilestoneRewards.CountSpentEnergy(energy);
        MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.UseEnergy, energy);
        if (WheelEvent.IsRunning)
            WheelEvent.AddUsedEnergy(energy);
    }

    /// <summary>
    /// Activates the pilots for a battle that costs nothing, because the whole run was paid for at its start.
    /// </summary>
    internal static void ActivatePilotsForFree()
    {
        PilotManager.ResetSkillBonuses();
        ActivatePilots(0, hasPilots: true);
    }

    /// <summary>Pays for a ship that joins during a battle. The pilots are already active.</summary>
    internal static void SpendInBattle(int energy)
    {
        CountAsSpent(energy);
        ChangeEnergy(-energy);
    }

    /// <summary>Pays for a battle. Returns false and takes nothing if the player has too little energy.</summary>
    public static bool TryPay(int price)
    {
        if (!TryReserve(price, hasPilots: true))
            return false;
        CountAsSpent(price);
        PaidEntry.AddEnergyPayment(price);
        return true;
    }

    /// <summary>
    /// Like <see cref="TryPay"/>, but for a battle that may still be called off. The energy is only counted as
    /// spent when that cannot happen any more.
    /// </summary>
    /// <param name="hasPilots">Whether pilots may take part in this battle.</param>
    internal static bool TryReserve(int price, bool hasPilots)
    {
        if (price < 0 || !EnergyRegeneration.RegenerateAndCheckEnergy(price))
            return false;
        ChangeEnergyAndPilots(-price, hasPilots);
        return true;
    }

    /// <summary>The pilots who take part in this battle and have paid for it.</summary>
    internal static int[] PilotsAboard
    {
        get
        {
            List<int> pilots = [];
            if (BattleEquipment.IsCaptainActive)
                pilots.Add(PilotManager.GetCaptain());
            if (BattleEquipment.IsCoPilot1Active)
                pilots.Add(PilotManager.GetCoPilot(1));
            if (BattleEquipment.IsCoPilot2Active)
                pilots.Add(PilotManager.GetCoPilot(2));
            return [.. pilots];
        }
    }

    /// <summary>Changes the player's energy without any effect on pilots or quests.</summary>
    static void ChangeEnergy(int amount)
    {
        if (amount < 0 && GetAmount() >= GameNumbers.MaxEnergy)
            EnergyRegeneration.StartInterval();
        Counters.SetProtected(SaveKeys.Energy, Math.Clamp(GetAmount().AddSaturated(amount), 0, MaxOwned));
        if (EnergyRegeneration.Instance is { } display)
            display.ShowEnergy();
        Wallet.RefreshSoon();
    }

    /// <summary>Activates the pilots who can pay the price. Without the captain, no co-pilot comes along.</summary>
    static void ActivatePilots(int price, bool hasPilots)
    {
        BattleEquipment.IsCaptainActive = BattleEquipment.IsCoPilot1Active = BattleEquipment.IsCoPilot2Active = false;
        int captain = PilotManager.GetCaptain();
        int coPilot1 = PilotManager.GetCoPilot(1);
        int coPilot2 = PilotManager.GetCoPilot(2);
        // First add the energy that the pilots have regained since the last update.
        foreach (int pilot in new[] { captain, coPilot1, coPilot2 })
        {
            if (pilot > 0)
                PilotManager.RegenerateEnergy(pilot);
        }
        if (!hasPilots || captain == 0 || PilotManager.GetEnergy(captain) < price)
            return;
        BattleEquipment.IsCaptainActive = TrySpendPilotEnergy(captain, price);
        BattleEquipment.IsCoPilot1Active = TrySpendPilotEnergy(coPilot1, price);
        BattleEquipment.IsCoPilot2Active = TrySpendPilotEnergy(coPilot2, price);
        PilotManager.AddBattlePilotBonuses();
    }

    static bool TrySpendPilotEnergy(int pilot, int price)
    {
        if (pilot <= 0 || PilotManager.GetEnergy(pilot) < price)
            return false;
        PilotManager.AddEnergy(pilot, -price, 0);
        return true;
    }
}
