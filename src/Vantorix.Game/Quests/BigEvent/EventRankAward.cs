namespace Vantorix.Game;

/// <summary>Awards for the first twenty ranks on the event leaderboard.</summary>
public static class EventRankAward
{
    const string PaidKey = "AwardPaid";

    /// <summary>Returns the award for a rank, counted from 1.</summary>
    public static Prize[] GetPrizes(int rank)
    {
        if (rank is < 1 or > EventAwards.PlaceCount)
            return [];
        return
        [
            new(RewardType.Gold, EventAwards.GoldByPlace[rank - 1]),
            new(RewardType.Crystal, EventAwards.CrystalsByPlace[rank - 1]),
        ];
    }

    /// <summary>
    /// Id of the event whose award was paid last. The server keeps the award until it receives this id.
    /// </summary>
    public static int LastPaidEventId => ProtectedData.Get(PaidKey);

    public static bool IsPaid => LastPaidEventId == BigEvent.Info.Id;

    static string ClaimedRankKey => "AwardAsked" + EventRuns.BigEventName;

    /// <summary>
    /// Claims the award. The server records the claim before the game pays it, so that it is paid exactly once, even if
    /// the game is closed in between.
    /// </summary>
    public static void Claim(Action<RewardList?> done)
    {
        // Without a rank there would be no award to pay, so request the rank first.
        if (EventLeaderboard.Rank == 0)
        {
            EventRequests.ReadInfo(_ =>
            {
                if (EventLeaderboard.Rank > 0)
                    Claim(done);
                else
                    done(null);
            });
            return;
        }
        ProtectedData.Set(ClaimedRankKey, EventLeaderboard.Rank);
        SaveData.Save();
        EventRequests.ClaimAward(isRecorded => done(isRecorded ? PayAward() : null));
    }

    /// <summary>Pays an award whose claim the server has recorded, but whose response was lost.</summary>
    public static RewardList? PayInterruptedClaim() => EventLeaderboard.Award == AwardState.Claimed ? PayAward() : null;

    static RewardList? PayAward()
    {
        int rank = ProtectedData.Get(ClaimedRankKey);
        if (rank == 0 || IsPaid)
            return null;
        ProtectedData.Set(ClaimedRankKey, 0);
        ProtectedData.Set(PaidKey, BigEvent.Info.Id);
        EventLeaderboard.Award = AwardState.Claimed;
        RewardList rewards = new();
        foreach (Prize prize in GetPrizes(rank))
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.Event);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogEventRankReward(rank, rewards.BindingToken);
        SaveData.Save();
        return rewards;
    }
}
