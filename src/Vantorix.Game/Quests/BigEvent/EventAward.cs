namespace Vantorix.Game;

/// <summary>What the first twenty places of the event's board are paid.</summary>
public static class EventAward
{
    /// <summary>Places count from 1.</summary>
    public static Prize[] Of(int rank) => rank is < 1 or > EventStt.Places ? [] : [new(TypeRewardAll.GOLD, EventStt.Gold[rank - 1]), new(TypeRewardAll.CRYSTAL, EventStt.Crystals[rank - 1])];

    const string PaidKey = "AwardPaid";

    /// <summary>The event whose award was paid last. Until the server reads this, it keeps the award.</summary>
    public static int LastPaid => DecodeData.Get(PaidKey);

    public static bool IsPaid => LastPaid == TimeEvent.Info.id;

    static string AskedKey => "AwardAsked" + GAMESTATE.nameEvent;

    /// <summary>The server notes the claim first, and only then it is paid: once, whatever happens in between.</summary>
    public static void Claim(Action<RewardList?> done)
    {
        // Whose place has not come yet would claim the award of none.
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
        DecodeData.Set(AskedKey, EventBoard.Rank);
        MGEncryptedData.Save(false);
        GameRequests.mClaimAwardEvent.Request(isNoted => done(isNoted ? Pay() : null));
    }

    /// <summary>The server has noted a claim whose answer never came: the game was closed, or the line was cut.</summary>
    public static RewardList? PayLost() => EventBoard.Award == AwardState.Taken ? Pay() : null;

    static RewardList? Pay()
    {
        int rank = DecodeData.Get(AskedKey);
        if (rank == 0 || IsPaid)
            return null;
        DecodeData.Set(AskedKey, 0);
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
