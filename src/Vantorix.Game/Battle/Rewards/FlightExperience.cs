namespace Vantorix.Game;

/// <summary>Counts how long each ship is flown in a battle, and converts that time into experience.</summary>
public sealed class FlightExperience(BattleManager battle)
{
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
        DeveloperLog.Log(LogChannel.None, "Paying experience for the time flown");
        AddFlightSeconds(PlayerShip.Instance.GetCurrentShip());
        int remaining = MaxExperience;
        bool hasGained = false;
        for (int ship = SecondsByShip.Count; ship > 0; ship--)
        {
            int gained = Math.Min(GetExperience(ship), remaining);
            SecondsByShip[ship] = 0;
            if (gained <= 0)
                continue;
            remaining -= gained;
            hasGained = true;
            Give(ship, AddSubscriptionBonus(gained));
        }
        if (hasGained)
            ProgressSync.RequestSave(canWait: true, isForced: false, SaveUploadReason.SetExp);
    }

    /// <summary>Maximum experience that all ships together can gain in this battle.</summary>
    int MaxExperience
    {
        get
        {
            if (CampaignRecords.GetHighestOpenLevel(0) < 6)
                return 40;
            return 100 * battle.Mode.ExperienceFactor;
        }
    }

    int GetExperience(int ship)
    {
        int gained = SecondsByShip[ship] / 10 * battle.Mode.ExperienceFactor;
        return Math.Min(gained, GetMaxExperience(ship));
    }

    /// <summary>
    /// Returns the maximum experience for a ship. It depends on how many waves the ship was flown, and on the last one.
    /// </summary>
    int GetMaxExperience(int ship)
    {
        int wave = LevelManager.HasInstance ? LevelManager.Instance.WaveNumber : 0;
        int wavesFlown = Math.Abs(wave - firstWaveByShip[ship]) + 1;
        return Math.Min(30 * battle.Mode.ExperienceFactor, wavesFlown * (wave + 7));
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
        EventCounters.AddUnspentPiggyBankExperience(gained);
        BattlePassManager.AddExperience(3 * gained);
        if (BattleEquipment.IsCaptainActive && BattleScreen.Instance is { } screen)
            screen.PilotExperienceGained += gained;
    }
}
