namespace Vantorix.Game;

/// <summary>What the first twenty places of the event's board are paid.</summary>
public static class EventAward
{
    static readonly int[]
        Gold = [100000, 50000, 30000, 20000, 15000, 10000, 9000, 8000, 7000, 6000, 5000, 5000, 4000, 4000, 3000, 3000, 2000, 2000, 1000, 1000],
        Crystals = [100, 50, 30, 20, 15, 10, 9, 8, 7, 6, 5, 5, 4, 4, 3, 3, 2, 2, 1, 1];

    /// <summary>Places count from 1.</summary>
    public static Prize[] Of(int rank) => rank is < 1 or > EventStt.Places ? [] : [new(TypeRewardAll.GOLD, Gold[rank - 1]), new(TypeRewardAll.CRYSTAL, Crystals[rank - 1])];

    /// <summary>The server notes the claim first, and only then it is paid: once, whatever happens in between.</summary>
    public static void Claim(Action<RewardList?> done)
    {
        int rank = EventBoard.Rank;
        QuesselRequestBehaviour.mClamAwardEvent.Request(isNoted =>
        {
            if (!isNoted)
            {
                done(null);
                return;
            }
            EventBoard.Award = AwardState.Taken;
            RewardList rewards = new();
            foreach (Prize prize in Of(rank))
                rewards.Grant(prize.Id, prize.Amount, TransactionSource.Event);
            if (UpdateProfileBehaviour.ENABLED)
                UpdateProfileBehaviour.instance.OnClaimEvent(rank, rewards.BindingToken);
            MGEncryptedData.Save(false);
            done(rewards);
        });
    }
}
