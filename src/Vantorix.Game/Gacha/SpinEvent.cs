namespace Vantorix.Game;

/// <summary>The seasonal wheel event: players earn tickets for a separate wheel by using energy.</summary>
static class SpinEvent
{
    const string SeasonKey = "SpinEventRun";

    /// <summary>The energy to use for each ticket.</summary>
    public static readonly int[] RequiredEnergy = [50, 100, 200, 350, 500, 700, 1000];

    /// <summary>Quests are numbered from 1.</summary>
    public static bool CanClaim(int quest) =>
        ItemManager.GetConsumeEnergySpin() >= RequiredEnergy[quest - 1] && ItemManager.GetClaimSpinQuest(quest) == 0;

    public static bool HasUnclaimedTicket =>
        ItemManager.isSpinEvent && Enumerable.Range(1, RequiredEnergy.Length).Any(CanClaim);

    public static RewardList? Claim(int quest)
    {
        if (!CanClaim(quest))
            return null;
        ItemManager.SetClaimSpinQuest(quest, 1);
        return new RewardList().Grant(TypeRewardAll.SPIN_EVENT_TICKET, 1, TransactionSource.Spin);
    }

    /// <summary>
    /// When a season has ended, claims its open quests and uses the remaining tickets for the player, who would lose
    /// them otherwise.
    /// </summary>
    internal static void End()
    {
        ItemManager.CheckSpinEvent();
        string lastSeason = MGEncryptedData.GetString(SeasonKey);
        string season = ItemManager.isSpinEvent ? ItemManager.SpinSeasonKey("") : "";
        if (lastSeason == season)
            return;
        MGEncryptedData.SetString(SeasonKey, season);
        if (lastSeason == "")
            return;
        ItemManager.pastSpinSeason = lastSeason;
        for (int quest = 1; quest <= RequiredEnergy.Length; quest++)
            Claim(quest);
        while (ItemManager.GetNumSpinEvent() > 0)
        {
            RewardList prize = new();
            WheelTable.Event.Slots[WheelTable.Event.Draw()].Good.Grant(prize, TransactionSource.Spin);
            UnclaimedRewards.Add(prize);
            ItemManager.AddNumSpinEvent(-1);
        }
        ItemManager.pastSpinSeason = null;
    }
}
