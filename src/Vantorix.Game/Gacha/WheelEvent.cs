namespace Vantorix.Game;

/// <summary>The seasonal wheel event: players earn tickets for a separate wheel by using energy.</summary>
static class WheelEvent
{
    const string SeasonKey = "SpinEventRun";

    /// <summary>The energy to use for each ticket.</summary>
    public static readonly int[] RequiredEnergy = [50, 100, 200, 350, 500, 700, 1000];

    /// <summary>Quests are numbered from 1.</summary>
    public static bool CanClaim(int quest) =>
        WheelAndHuntCounters.GetEventEnergySpent() >= RequiredEnergy[quest - 1]
        && WheelAndHuntCounters.GetEventQuestClaimed(quest) == 0;

    public static bool HasUnclaimedTicket =>
        SpinEvent.IsRunning && Enumerable.Range(1, RequiredEnergy.Length).Any(CanClaim);

    public static RewardList? Claim(int quest)
    {
        if (!CanClaim(quest))
            return null;
        WheelAndHuntCounters.SetEventQuestClaimed(quest, 1);
        return new RewardList().Grant(RewardType.EventSpin, 1, TransactionSource.Spin);
    }

    /// <summary>
    /// When a season has ended, claims its open quests and uses the remaining tickets for the player, who would lose
    /// them otherwise.
    /// </summary>
    internal static void ClosePastSeason()
    {
        WheelAndHuntCounters.StartOrEndEvent();
        string lastSeason = SaveData.GetString(SeasonKey);
        string season = SpinEvent.IsRunning ? WheelAndHuntCounters.SeasonKey("") : "";
        if (lastSeason == season)
            return;
        SaveData.SetString(SeasonKey, season);
        if (lastSeason == "")
            return;
        // Until this is null again, quests and tickets are those of the past season.
        WheelAndHuntCounters.PastSeason = lastSeason;
        for (int quest = 1; quest <= RequiredEnergy.Length; quest++)
            Claim(quest);
        while (WheelAndHuntCounters.GetEventTickets() > 0)
        {
            RewardList rewards = new();
            WheelTable.Event.Slots[WheelTable.Event.Draw()].Item.Grant(rewards, TransactionSource.Spin);
            UnclaimedRewards.Add(rewards);
            WheelAndHuntCounters.AddEventTickets(-1);
        }
        WheelAndHuntCounters.PastSeason = null;
    }
}
