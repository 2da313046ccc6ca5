namespace Vantorix.Game;

/// <summary>The season's event of the wheel: energy that is used earns tickets for a wheel of its own.</summary>
static class SpinEvent
{
    const string RunKey = "SpinEventRun";

    /// <summary>Used energy, and a ticket for each of them.</summary>
    public static readonly int[] Energy = [50, 100, 200, 350, 500, 700, 1000];

    /// <summary>Quests count from 1.</summary>
    public static bool CanClaim(int quest) => ItemManager.GetConsumeEnergySpin() >= Energy[quest - 1] && ItemManager.GetClaimSpinQuest(quest) == 0;

    public static bool HasClaim => ItemManager.isSpinEvent && Enumerable.Range(1, Energy.Length).Any(CanClaim);

    public static RewardList? Claim(int quest)
    {
        if (!CanClaim(quest))
            return null;
        ItemManager.SetClaimSpinQuest(quest, 1);
        return new RewardList().Grant(TypeRewardAll.SPIN_EVENT_TICKET, 1, TransactionSource.Spin);
    }

    /// <summary>Tickets that were left are turned, for nobody can turn them any more.</summary>
    internal static void End()
    {
        ItemManager.CheckSpinEvent();
        string last = MGEncryptedData.GetString(RunKey), now = ItemManager.isSpinEvent ? ItemManager.OfSpinSeason("") : "";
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
            EarnedBefore.Add(found);
        }
        ItemManager.pastSpinSeason = null;
    }
}
