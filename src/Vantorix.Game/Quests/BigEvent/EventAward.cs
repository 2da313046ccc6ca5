namespace Vantorix.Game;

/// <summary>Awards for the first twenty ranks on the event leaderboard.</summary>
public static class EventAward
{
    /// <summary>Returns the award for a rank, counted from 1.</summary>
    public static Prize[] Of(int rank)
    {
        if (rank is < 1 or > EventStt.Places)
            return [];
        return
        [
            new(TypeRewardAll.GOLD, EventStt.Gold[rank - 1]),
            new(TypeRewardAll.CRYSTAL, EventStt.Crystals[rank - 1]),
        ];
    }

    const string PaidKey = "AwardPaid";

    /// <summary>
    /// Id of the event whose award was paid last. The server keeps the award until it receives this id.
    /// </summary>
    public static int LastPaid => DecodeData.Get(PaidKey);

    public static bool IsPaid => LastPaid == TimeEvent.Info.id;

    static string ClaimedRankKey => "AwardAsked" + GAMESTATE.nameEvent;

    /// <summary>
    /// Claims the award. The server records the claim before the game pays it, so that it is paid exactly once, even if
    /// the game is closed in between.
    /// </summary>
    public static void Claim(Action<RewardList?> done)
    {
        // Without a rank there would be no award to pay, so request the rank first.
        if (EventBoard.Rank == 0)
        {
            GameRequests.mGetEventInfo.Request(_ =>
            {
                if (EventBoard.Rank > 0)
                    Claim(done);
                else
                    done(null);
            });
            return;
        }
        DecodeData.Set(ClaimedRankKey, EventBoard.Rank);
        MGEncryptedData.Save(false);
        GameRequests.mClaimAwardEvent.Request(isRecorded => done(isRecorded ? Pay() : null));
    }

    /// <summary>Pays an award whose claim the server has recorded, but whose response was lost.</summary>
    public static RewardList? PayInterruptedClaim() => EventBoard.Award == AwardState.Taken ? Pay() : null;

    static RewardList? Pay()
    {
        int rank = DecodeData.Get(ClaimedRankKey);
        if (rank == 0 || IsPaid)
            return null;
        DecodeData.Set(ClaimedRankKey, 0);
        DecodeData.Set(PaidKey, TimeEvent.Info.id);
        EventBoard.Award = AwardState.Taken;
        RewardList rewards = new();
        foreach (Prize prize in Of(rank))
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.Event);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimEvent(rank, rewards.BindingToken);
        MGEncryptedData.Save(false);
        return rewards;
    }
}
