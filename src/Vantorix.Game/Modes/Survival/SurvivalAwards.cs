namespace Vantorix.Game;

/// <summary>A prize for the best place of the day.</summary>
/// <param name="Place">That good or better.</param>
public sealed record SurvivalAward(PvPSurvivalType Kind, int Place, TypeRewardAll Prize, int Amount)
{
    public bool IsReached => SurvivalAwards.BestOf(Kind) <= Place;

    public bool IsTaken
    {
        get => Kind switch
        {
            PvPSurvivalType.Survival100 => ItemManager.GetStateRewardSurvival1vs100(Place),
            PvPSurvivalType.SurvivalSquad => ItemManager.GetStateRewardSurvivalSquad(Place),
            _ => ItemManager.GetStateRewardSurvival(Place),
        } != 0;
        set => (Kind switch
        {
            PvPSurvivalType.Survival100 => (Action<int, int>)ItemManager.SetStateRewardSurvival1vs100,
            PvPSurvivalType.SurvivalSquad => ItemManager.SetStateRewardSurvivalSquad,
            _ => ItemManager.SetStateRewardSurvival,
        })(Place, value ? 1 : 0);
    }
}

/// <summary>What good places bring beside points.</summary>
public static class SurvivalAwards
{
    public const int DaysWanted = 10, MasterWins = 2;

    public static readonly SurvivalAward[] All =
    [
        new(PvPSurvivalType.Survival30, 15, TypeRewardAll.GOLD, 2000), new(PvPSurvivalType.Survival30, 7, TypeRewardAll.CRYSTAL, 1),
        new(PvPSurvivalType.Survival30, 3, TypeRewardAll.NORMAL_CHEST, 1), new(PvPSurvivalType.Survival30, 1, TypeRewardAll.EPIC_CHEST, 1),
        new(PvPSurvivalType.Survival100, 40, TypeRewardAll.GOLD, 5000), new(PvPSurvivalType.Survival100, 15, TypeRewardAll.CRYSTAL, 2),
        new(PvPSurvivalType.Survival100, 5, TypeRewardAll.EPIC_CHEST, 1), new(PvPSurvivalType.Survival100, 1, TypeRewardAll.MYTHICAL_CHEST, 1),
        new(PvPSurvivalType.SurvivalSquad, 5, TypeRewardAll.CRYSTAL, 2), new(PvPSurvivalType.SurvivalSquad, 1, TypeRewardAll.EPIC_CHEST, 1),
    ];

    public static int BestOf(PvPSurvivalType kind) => kind switch
    {
        PvPSurvivalType.Survival100 => ItemManager.GetTopSurvival1vs100(),
        PvPSurvivalType.SurvivalSquad => ItemManager.GetTopSurvivalSquad(),
        _ => ItemManager.GetTopSurvival(),
    };

    /// <summary>Without a race the best place of the day is the last.</summary>
    public static bool HasFlownToday(PvPSurvivalType kind) => MGEncryptedData.GetInt("HasTopS" + (int)kind) == 1;

    /// <summary>0 begins anew.</summary>
    public static void OfferBest(PvPSurvivalType kind, int place)
    {
        MGEncryptedData.SetInt("HasTopS" + (int)kind, place > 0 ? 1 : 0);
        int last = kind == PvPSurvivalType.Survival30 ? 30 : 100;
        (kind switch
        {
            PvPSurvivalType.Survival100 => (Action<int>)ItemManager.SetTopSurvival1vs100,
            PvPSurvivalType.SurvivalSquad => ItemManager.SetTopSurvivalSquad,
            _ => ItemManager.SetTopSurvival,
        })(place > 0 ? Math.Min(place, BestOf(kind)) : last);
    }

    public static void BeginDay()
    {
        foreach (PvPSurvivalType kind in Enum.GetValues<PvPSurvivalType>())
            OfferBest(kind, 0);
        foreach (SurvivalAward award in All)
            award.IsTaken = false;
        // Both in one go: a claim that is open again beside yesterday's first places would pay them twice.
        ItemManager.ResetTop1Master();
        ItemManager.SetClaimTop1Master(0);
    }

    /// <summary>What the day has earned and nobody has taken.</summary>
    public static void PayWhatWaits()
    {
        foreach (SurvivalAward award in All)
            EarnedBefore.Add(Claim(award));
        EarnedBefore.Add(ClaimMaster());
    }

    /// <summary>Another kind of race may open in the middle of the player's day: what the last one has earned stands on no page any more.</summary>
    public static RewardList ClaimOfOthers(PvPSurvivalType open)
    {
        RewardList rewards = new();
        foreach (SurvivalAward award in All.Where(award => award.Kind != open))
            rewards.Add(Claim(award));
        return rewards;
    }

    /// <summary>Nothing when it is not due.</summary>
    public static RewardList? Claim(SurvivalAward award)
    {
        if (!award.IsReached || award.IsTaken)
            return null;
        award.IsTaken = true;
        RewardList rewards = new RewardList().Grant(award.Prize, award.Amount, TransactionSource.PVPSurvival);
        if (award.Place == 1)
        {
            ItemManager.AddDayOfTop1();
            GiftBoxes.AddTo(rewards, TransactionSource.PVPSurvival);
        }
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimTopPVPSurvival(award.Kind, Array.IndexOf([.. All.Where(other => other.Kind == award.Kind)], award), rewards.BindingToken);
        return rewards;
    }

    /// <summary>Ten days at the first place bring a golden chest.</summary>
    public static int DaysAtTop => Math.Min(DaysWanted, ItemManager.GetDayOfTop1());

    public static RewardList? ClaimDays()
    {
        if (DaysAtTop < DaysWanted)
            return null;
        ItemManager.ResetDayOfTop1();
        RewardList rewards = new RewardList().Grant(TypeRewardAll.HEXTECH_CHEST, 1, TransactionSource.PVPSurvival);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnSurvivalTop10Days(rewards.BindingToken);
        return rewards;
    }

    /// <summary>Two first places in the master league bring evolve stones, once a day.</summary>
    public static int MasterFirsts => Math.Min(MasterWins, ItemManager.GetTop1Master());

    public static bool IsMasterDue => MasterFirsts == MasterWins && ItemManager.GetClaimTop1Master() == 0;

    /// <summary>Stones, more of them for who was first among a hundred; nothing when it is not due.</summary>
    public static RewardList? ClaimMaster()
    {
        if (!IsMasterDue)
            return null;
        ItemManager.SetClaimTop1Master(1);
        return new RewardList().Grant(ItemManager.GetTypeStoneRandom(), BestOf(PvPSurvivalType.Survival100) == 1 ? 3 : 2, TransactionSource.PVPSurvival);
    }

    /// <summary>Something waits to be taken.</summary>
    public static int WaitingToday =>
        All.Count(static award => award is { IsReached: true, IsTaken: false }) + (DaysAtTop == DaysWanted ? 1 : 0) + (IsMasterDue ? 1 : 0);
}
