namespace Vantorix.Game;

/// <summary>Counts how long each ship is flown in a battle, and converts that time into experience.</summary>
public sealed class FlightExperience(BattleManager battle)
{
    const int SecondsPerPoint = 10;

    // The most experience that a battle brings: for all ships together, and for one of them. The mode multiplies both.
    const int MaxPerBattle = 100;
    const int MaxPerShip = 30;

    // Players who have not reached this level yet get less than MaxPerBattle.
    const int MinLevelForFullExperience = 6;
    const int MaxForBeginners = 40;

    /// <summary>Seconds that the current ship has flown.</summary>
    public float SecondsWithCurrentShip;

    /// <summary>Whole seconds that each ship was flown before the last change of ship.</summary>
    internal readonly ShipTable<int> SecondsByShip = new(BattleManager.ShipSlots);

    /// <summary>The wave in which the player took each ship.</summary>
    readonly ShipTable<int> firstWaveByShip = [.. Enumerable.Repeat(1, BattleManager.ShipSlots)];

    /// <summary>The experience of the player's profile at the start of the battle.</summary>
    public int ProfileExperienceBefore { get; private set; }

    public void ReadProfile() => ProfileExperienceBefore = Inventory.GetProfileExperience();

    /// <summary>Called when the player changes from one ship to another.</summary>
    public void OnShipChanged(int lastShip, int newShip)
    {
        AddFlightSeconds(lastShip);
        firstWaveByShip[newShip] = LevelManager.HasInstance ? Math.Max(1, LevelManager.Instance.WaveNumber) : 1;
    }

    void AddFlightSeconds(int ship)
    {
        if (!battle.Mode.IsTrial)
            SecondsByShip[ship] += (int)SecondsWithCurrentShip;
        SecondsWithCurrentShip = 0;
    }

    /// <summary>Converts the time for which each ship was flown into experience. No time is paid twice.</summary>
    public void GrantExperience()
    {
        if (battle.Mode.IsTrial || !PlayerShip.HasInstance)
            return;
        DeveloperLog.Log(Developer.None, "Paying experience for the time flown");
        AddFlightSeconds(PlayerShip.Instance.GetCurrentShipNumber());
        int remaining = GetBattleLimit();
        bool hasGained = false;
        for (int ship = SecondsByShip.Count; ship > 0; ship--)
        {
            int gained = Math.Min(CalculateGain(ship), remaining);
            SecondsByShip[ship] = 0;
            if (gained <= 0)
                continue;
            remaining -= gained;
            hasGained = true;
            Give(ship, AddSubscriptionBonus(gained));
        }
        if (hasGained)
            ProgressSync.RequestSave(isUrgent: false, SaveUploadReason.SetExp);
    }

    int GetBattleLimit() =>
        CampaignRecords.GetHighestOpenLevel(0) < MinLevelForFullExperience
            ? MaxForBeginners
            : MaxPerBattle * battle.Mode.ExperienceFactor;

    /// <summary>
    /// Returns the experience for the time in which the ship was flown. It is limited by the waves: a ship that was
    /// only flown in wave 1 gets 8 at most, and one flown from wave 1 to 3 gets 30.
    /// </summary>
    int CalculateGain(int ship)
    {
        int factor = battle.Mode.ExperienceFactor;
        int gainForTime = SecondsByShip[ship] / SecondsPerPoint * factor;
        int wave = LevelManager.HasInstance ? LevelManager.Instance.WaveNumber : 0;
        int wavesFlown = Math.Abs(wave - firstWaveByShip[ship]) + 1;
        int maxForWaves = wavesFlown * (wave + 7);
        return Math.Min(gainForTime, Math.Min(MaxPerShip * factor, maxForWaves));
    }

    /// <summary>
    /// Adds the subscription's bonus. It comes after the limit on experience per battle, because long battles reach
    /// that limit and would get no bonus.
    /// </summary>
    static int AddSubscriptionBonus(int gained) =>
        Subscriptions.IsActive(SubscriptionKind.BattleSubscription)
            ? gained + gained * Subscriptions.ExperienceBonusPercent / 100
            : gained;

    static void Give(int ship, int gained)
    {
        Inventory.AddBattleExperience(ship, gained);
        EventCounters.AddWaitingPiggyBankExperience(gained);
        BattlePassManager.AddExperience(3 * gained);
        if (BattleEquipment.IsCaptainActive && BattleScreen.Instance is { } screen)
            screen.PilotExperienceGained += gained;
    }
}
