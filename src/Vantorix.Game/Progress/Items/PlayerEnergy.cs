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

    public static int GetAmount() => PlayerValues.GetProtected(SaveKeys.Energy, GameNumbers.MaxEnergy);

    /// <summary>Adds energy that the player has won or bought.</summary>
    public static void Add(int amount, EnergySource source)
    {
        if (amount > 0)
            AnalyticsManager.Instance.ReportEnergyEarned(amount, source);
        ChangeAmount(amount);
    }

    /// <summary>
    /// Adds the amount, or takes it away if it is negative. This affects neither pilots nor quests nor statistics.
    /// </summary>
    public static void ChangeAmount(int amount)
    {
        if (amount < 0 && GetAmount() >= GameNumbers.MaxEnergy)
            EnergyRegeneration.StartInterval();
        PlayerValues.SetProtected(SaveKeys.Energy, Math.Clamp(GetAmount().AddSaturated(amount), 0, MaxOwned));
        if (EnergyRegeneration.Instance is { } display)
            display.ShowEnergy();
        TopBar.RefreshSoon();
    }

    /// <summary>
    /// Pays for a battle. Returns false and takes nothing if the player has too little energy. If the battle never
    /// starts, the player gets the energy back.
    /// </summary>
    public static bool TryPay(int price)
    {
        if (!TryPayForMatch(price, arePilotsAllowed: true))
            return false;
        CountAsSpent(price);
        PaidEntry.AddEnergyPayment(price);
        return true;
    }

    /// <summary>
    /// Pays for a battle like <see cref="TryPay"/>, but leaves it to the caller to check that there is enough energy,
    /// and to record the payment in <see cref="PaidEntry"/>.
    /// </summary>
    internal static void PayUnchecked(int price)
    {
        CountAsSpent(price);
        TakeEnergyAndActivatePilots(price, arePilotsAllowed: true);
    }

    /// <summary>
    /// Pays for a match. The other players may still call it off, so quests count the energy only when the match has
    /// ended; see <see cref="CountAsSpent"/>.
    /// </summary>
    internal static bool TryPayForMatch(int price, bool arePilotsAllowed)
    {
        if (price < 0 || !EnergyRegeneration.RegenerateAndCheckEnergy(price))
            return false;
        TakeEnergyAndActivatePilots(price, arePilotsAllowed);
        return true;
    }

    /// <summary>Pays for a ship that joins during a battle. The pilots are already active.</summary>
    internal static void PayForRevive(int price)
    {
        CountAsSpent(price);
        ChangeAmount(-price);
    }

    /// <summary>Counts spent energy for quests and events.</summary>
    internal static void CountAsSpent(int energy)
    {
        if (MiniEvents.IsRunning(MiniEvent.Energy))
            MilestoneRewards.CountSpentEnergy(energy);
        MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.UseEnergy, energy);
        if (WheelEvent.IsRunning)
            WheelEvent.AddUsedEnergy(energy);
    }

    static void TakeEnergyAndActivatePilots(int price, bool arePilotsAllowed)
    {
        ChangeAmount(-price);
        PilotManager.ResetSkillBonuses();
        if (price > 0)
            ActivatePilots(price, arePilotsAllowed);
    }

    /// <summary>
    /// Activates the pilots for a battle that costs nothing, because the whole run was paid for at its start.
    /// </summary>
    internal static void ActivatePilotsForFree()
    {
        PilotManager.ResetSkillBonuses();
        ActivatePilots(0, areAllowed: true);
    }

    /// <summary>Activates the pilots who can pay the price. Without the captain, no co-pilot comes along.</summary>
    /// <param name="areAllowed">Whether pilots may take part in this battle.</param>
    static void ActivatePilots(int price, bool areAllowed)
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
        if (!areAllowed || captain == 0 || PilotManager.GetEnergy(captain) < price)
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
        PilotManager.AddEnergy(pilot, -price);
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
}
