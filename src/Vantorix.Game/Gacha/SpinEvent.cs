namespace Vantorix.Game;

/// <summary>The seasonal wheel event: players earn tickets for a separate wheel by using energy.</summary>
static class SpinEvent
{
    const string RunKey = "SpinEventRun";

    /// <summary>The energy to use for each ticket.</summary>
    public static readonly int[] Energy = [50, 100, 200, 350, 500, 700, 1000];

    /// <summary>Quests are numbered from 1.</summary>
    public static bool CanClaim(int quest) =>
        ItemManager.GetConsumeEnergySpin() >= Energy[quest - 1] && ItemManager.GetClaimSpinQuest(quest) == 0;

    public static bool HasClaim => ItemManager.isSpinEvent && Enumerable.Range(1, Energy.Length).Any(CanClaim);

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
        string last = MGEncryptedData.GetString(RunKey);
        string now = ItemManager.isSpinEvent ? ItemManager.SpinSeasonKey("") : "";
        if (last == now)
            return;
        MGEncryptedData.SetString(RunKey, now);
        if (last == "")
            return;
        ItemManager.pastSpinSeason = last;
        for (int quest = 1; quest <= Energy.Length; quest++)
            Claim(quest);
        for (; ItemManager.GetNumSpinEvent() > 0; ItemManager.AddNumSpinEvent(-1))
        {
            RewardList found = new();
            WheelTable.Event.Slots[WheelTable.Event.Draw()].Good.Grant(found, TransactionSource.Spin);
            UnclaimedRewards.Add(found);
        }
        ItemManager.pastSpinSeason = null;
    }
}
