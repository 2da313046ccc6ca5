namespace Vantorix.Game;

/// <summary>A prize for the best place of the day.</summary>
/// <param name="Place">Worst place that still earns the prize.</param>
public sealed record SurvivalAward(PvPSurvivalType Kind, int Place, TypeRewardAll Prize, int Amount)
{
    public bool IsReached => SurvivalAwards.BestPlaceOf(Kind) <= Place;

    public bool IsTaken
    {
        get =>
            Kind switch
            {
                PvPSurvivalType.Survival100 => ItemManager.GetStateRewardSurvival1vs100(Place),
                PvPSurvivalType.SurvivalSquad => ItemManager.GetStateRewardSurvivalSquad(Place),
                _ => ItemManager.GetStateRewardSurvival(Place),
            } != 0;
        set
        {
            int state = value ? 1 : 0;
            switch (Kind)
            {
                case PvPSurvivalType.Survival100:
                    ItemManager.SetStateRewardSurvival1vs100(Place, state);
                    break;
                case PvPSurvivalType.SurvivalSquad:
                    ItemManager.SetStateRewardSurvivalSquad(Place, state);
                    break;
                default:
                    ItemManager.SetStateRewardSurvival(Place, state);
                    break;
            }
        }
    }
}

/// <summary>Prizes for good places in survival races, in addition to match points.</summary>
public static class SurvivalAwards
{
    public const int RequiredDays = 10;
    public const int RequiredMasterWins = 2;

    public static readonly SurvivalAward[] All =
    [
        new(PvPSurvivalType.Survival30, 15, TypeRewardAll.GOLD, 2000),
        new(PvPSurvivalType.Survival30, 7, TypeRewardAll.CRYSTAL, 1),
        new(PvPSurvivalType.Survival30, 3, TypeRewardAll.NORMAL_CHEST, 1),
        new(PvPSurvivalType.Survival30, 1, TypeRewardAll.EPIC_CHEST, 1),
        new(PvPSurvivalType.Survival100, 40, TypeRewardAll.GOLD, 5000),
        new(PvPSurvivalType.Survival100, 15, TypeRewardAll.CRYSTAL, 2),
        new(PvPSurvivalType.Survival100, 5, TypeRewardAll.EPIC_CHEST, 1),
        new(PvPSurvivalType.Survival100, 1, TypeRewardAll.MYTHICAL_CHEST, 1),
        new(PvPSurvivalType.SurvivalSquad, 5, TypeRewardAll.CRYSTAL, 2),
        new(PvPSurvivalType.SurvivalSquad, 1, TypeRewardAll.EPIC_CHEST, 1),
    ];

    public static int BestPlaceOf(PvPSurvivalType kind) =>
        kind switch
        {
            PvPSurvivalType.Survival100 => ItemManager.GetTopSurvival1vs100(),
            PvPSurvivalType.SurvivalSquad => ItemManager.GetTopSurvivalSquad(),
            _ => ItemManager.GetTopSurvival(),
        };

    /// <summary>Whether the player has raced today. Otherwise, the stored best place is the last one.</summary>
    public static bool HasFlownToday(PvPSurvivalType kind) => MGEncryptedData.GetInt("HasTopS" + (int)kind) == 1;

    /// <summary>Stores the place if it is the best of the day; 0 resets it for a new day.</summary>
    public static void RecordPlace(PvPSurvivalType kind, int place)
    {
        MGEncryptedData.SetInt("HasTopS" + (int)kind, place > 0 ? 1 : 0);
        int lastPlace = kind == PvPSurvivalType.Survival30 ? 30 : 100;
        int best = place > 0 ? Math.Min(place, BestPlaceOf(kind)) : lastPlace;
        switch (kind)
        {
            case PvPSurvivalType.Survival100:
                ItemManager.SetTopSurvival1vs100(best);
                break;
            case PvPSurvivalType.SurvivalSquad:
                ItemManager.SetTopSurvivalSquad(best);
                break;
            default:
                ItemManager.SetTopSurvival(best);
                break;
        }
    }

    public static void BeginDay()
    {
        foreach (PvPSurvivalType kind in Enum.GetValues<PvPSurvivalType>())
            RecordPlace(kind, 0);
        foreach (SurvivalAward award in All)
            award.IsTaken = false;
        // Reset both together. A new claim with yesterday's first places would pay them twice.
        ItemManager.ResetTop1Master();
        ItemManager.SetClaimTop1Master(0);
    }

    /// <summary>Pays all prizes that the player has earned but not claimed.</summary>
    public static void PayUnclaimed()
    {
        foreach (SurvivalAward award in All)
            UnclaimedRewards.Add(Claim(award));
        UnclaimedRewards.Add(ClaimMaster());
    }

    /// <summary>
    /// Claims the prizes of the other types of race. The type can change during the player's day, and the screen only
    /// shows the open one.
    /// </summary>
    public static RewardList ClaimOtherKinds(PvPSurvivalType open)
    {
        RewardList rewards = new();
        foreach (SurvivalAward award in All.Where(award => award.Kind != open))
            rewards.Add(Claim(award));
        return rewards;
    }

    /// <summary>Returns null if the prize is not due.</summary>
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
            UpdateProfileBehaviour.instance.OnClaimTopPVPSurvival(
                award.Kind,
                Array.IndexOf([.. All.Where(other => other.Kind == award.Kind)], award),
                rewards.BindingToken
            );
        return rewards;
    }

    /// <summary>Days with a first place. Ten of them earn a golden chest.</summary>
    public static int DaysAtTop => Math.Min(RequiredDays, ItemManager.GetDayOfTop1());

    public static RewardList? ClaimDays()
    {
        if (DaysAtTop < RequiredDays)
            return null;
        ItemManager.ResetDayOfTop1();
        RewardList rewards = new RewardList().Grant(TypeRewardAll.HEXTECH_CHEST, 1, TransactionSource.PVPSurvival);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnSurvivalTop10Days(rewards.BindingToken);
        return rewards;
    }

    /// <summary>First places in the master league today. Two of them earn evolve stones, once a day.</summary>
    public static int MasterWinsToday => Math.Min(RequiredMasterWins, ItemManager.GetTop1Master());

    public static bool IsMasterDue => MasterWinsToday == RequiredMasterWins && ItemManager.GetClaimTop1Master() == 0;

    /// <summary>
    /// Pays the stones for the master league, one more if the player was also first among a hundred today. Returns null
    /// if they are not due.
    /// </summary>
    public static RewardList? ClaimMaster()
    {
        if (!IsMasterDue)
            return null;
        ItemManager.SetClaimTop1Master(1);
        return new RewardList().Grant(
            ItemManager.GetTypeStoneRandom(),
            BestPlaceOf(PvPSurvivalType.Survival100) == 1 ? 3 : 2,
            TransactionSource.PVPSurvival
        );
    }

    /// <summary>Number of prizes that can be claimed.</summary>
    public static int ClaimableCount =>
        All.Count(static award => award is { IsReached: true, IsTaken: false })
        + (DaysAtTop == RequiredDays ? 1 : 0)
        + (IsMasterDue ? 1 : 0);
}
