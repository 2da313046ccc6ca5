namespace Vantorix.Game;

/// <summary>A prize for the best place of the day.</summary>
/// <param name="WorstPlace">Worst place that still earns the prize.</param>
public sealed record SurvivalAward(SurvivalRaceKind Kind, int WorstPlace, RewardType PrizeId, int Amount)
{
    public bool IsReached => SurvivalAwards.GetBestPlace(Kind) <= WorstPlace;

    public bool IsClaimed
    {
        get =>
            Kind switch
            {
                SurvivalRaceKind.Survival100 => MatchRecords.GetSurvival100RewardState(WorstPlace),
                SurvivalRaceKind.SurvivalSquad => MatchRecords.GetSquadRewardState(WorstPlace),
                _ => MatchRecords.GetSurvivalRewardState(WorstPlace),
            } != 0;
        set
        {
            int state = value ? 1 : 0;
            switch (Kind)
            {
                case SurvivalRaceKind.Survival100:
                    MatchRecords.SetSurvival100RewardState(WorstPlace, state);
                    break;
                case SurvivalRaceKind.SurvivalSquad:
                    MatchRecords.SetSquadRewardState(WorstPlace, state);
                    break;
                default:
                    MatchRecords.SetSurvivalRewardState(WorstPlace, state);
                    break;
            }
        }
    }
}

/// <summary>Prizes for good places in survival races, in addition to match points.</summary>
public static class SurvivalAwards
{
    public const int RequiredDaysInFirstPlace = 10;
    public const int RequiredMasterWins = 2;

    /// <summary>With the number of the race type: whether the player has raced today.</summary>
    const string HasFlownTodayKey = "HasTopS";

    public static readonly SurvivalAward[] All =
    [
        new(SurvivalRaceKind.Survival30, WorstPlace: 15, RewardType.Gold, 2000),
        new(SurvivalRaceKind.Survival30, WorstPlace: 7, RewardType.Crystal, 1),
        new(SurvivalRaceKind.Survival30, WorstPlace: 3, RewardType.NormalChest, 1),
        new(SurvivalRaceKind.Survival30, WorstPlace: 1, RewardType.EpicChest, 1),
        new(SurvivalRaceKind.Survival100, WorstPlace: 40, RewardType.Gold, 5000),
        new(SurvivalRaceKind.Survival100, WorstPlace: 15, RewardType.Crystal, 2),
        new(SurvivalRaceKind.Survival100, WorstPlace: 5, RewardType.EpicChest, 1),
        new(SurvivalRaceKind.Survival100, WorstPlace: 1, RewardType.MythicalChest, 1),
        new(SurvivalRaceKind.SurvivalSquad, WorstPlace: 5, RewardType.Crystal, 2),
        new(SurvivalRaceKind.SurvivalSquad, WorstPlace: 1, RewardType.EpicChest, 1),
    ];

    public static int GetBestPlace(SurvivalRaceKind kind) =>
        kind switch
        {
            SurvivalRaceKind.Survival100 => MatchRecords.GetBestSurvival100Place(),
            SurvivalRaceKind.SurvivalSquad => MatchRecords.GetBestSquadPlace(),
            _ => MatchRecords.GetBestSurvivalPlace(),
        };

    /// <summary>Whether the player has raced today. Otherwise, the stored best place is the last one.</summary>
    public static bool HasFlownToday(SurvivalRaceKind kind) => SaveData.GetInt(HasFlownTodayKey + (int)kind) == 1;

    /// <summary>Stores the place if it is the best of the day; 0 resets it for a new day.</summary>
    public static void RecordPlace(SurvivalRaceKind kind, int place)
    {
        bool hasFlown = place > 0;
        SaveData.SetInt(HasFlownTodayKey + (int)kind, hasFlown ? 1 : 0);
        int lastPlace = kind == SurvivalRaceKind.Survival30 ? 30 : 100;
        int best = hasFlown ? Math.Min(place, GetBestPlace(kind)) : lastPlace;
        switch (kind)
        {
            case SurvivalRaceKind.Survival100:
                MatchRecords.SetBestSurvival100Place(best);
                break;
            case SurvivalRaceKind.SurvivalSquad:
                MatchRecords.SetBestSquadPlace(best);
                break;
            default:
                MatchRecords.SetBestSurvivalPlace(best);
                break;
        }
    }

    public static void BeginDay()
    {
        foreach (SurvivalRaceKind kind in Enum.GetValues<SurvivalRaceKind>())
            RecordPlace(kind, 0);
        foreach (SurvivalAward award in All)
            award.IsClaimed = false;
        // Reset both together. A new claim with yesterday's first places would pay them twice.
        MatchRecords.ResetMasterSurvivalWins();
        MatchRecords.SetMasterSurvivalRewardClaimed(false);
    }

    /// <summary>Pays all prizes that the player has earned but not claimed.</summary>
    public static void PayUnclaimed()
    {
        foreach (SurvivalAward award in All)
            UnclaimedRewards.Add(Claim(award));
        UnclaimedRewards.Add(ClaimMasterStones());
    }

    /// <summary>
    /// Claims the prizes of the other types of race. The type can change during the player's day, and the screen only
    /// shows the open one.
    /// </summary>
    public static RewardList ClaimClosedRaceKinds(SurvivalRaceKind open)
    {
        RewardList rewards = new();
        foreach (SurvivalAward award in All.Where(award => award.Kind != open))
            rewards.AppendAll(Claim(award));
        return rewards;
    }

    /// <summary>Returns null if the prize is not due.</summary>
    public static RewardList? Claim(SurvivalAward award)
    {
        if (!award.IsReached || award.IsClaimed)
            return null;
        award.IsClaimed = true;
        RewardList rewards = new RewardList().Grant(award.PrizeId, award.Amount, TransactionSource.PVPSurvival);
        if (award.WorstPlace == 1)
        {
            MatchRecords.CountDayInFirstPlace();
            GiftBoxes.AddBoxTo(rewards, TransactionSource.PVPSurvival);
        }
        if (ProfileChangeLog.IsEnabled)
        {
            SurvivalAward[] awardsOfKind = [.. All.Where(other => other.Kind == award.Kind)];
            int index = Array.IndexOf(awardsOfKind, award);
            ProfileChangeLog.Instance.LogSurvivalPlaceReward(award.Kind, index, rewards.BindingToken);
        }
        return rewards;
    }

    /// <summary>Days with a first place. Ten of them earn a golden chest.</summary>
    public static int DaysInFirstPlace => Math.Min(RequiredDaysInFirstPlace, MatchRecords.GetDaysInFirstPlace());

    public static RewardList? ClaimFirstPlaceChest()
    {
        if (DaysInFirstPlace < RequiredDaysInFirstPlace)
            return null;
        MatchRecords.ResetDaysInFirstPlace();
        RewardList rewards = new RewardList().Grant(RewardType.GoldenChest, 1, TransactionSource.PVPSurvival);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogSurvivalTenDayReward(rewards.BindingToken);
        return rewards;
    }

    /// <summary>First places in the master league today. Two of them earn evolve stones, once a day.</summary>
    public static int MasterWinsToday => Math.Min(RequiredMasterWins, MatchRecords.GetMasterSurvivalWins());

    public static bool CanClaimMasterStones =>
        MasterWinsToday == RequiredMasterWins && !MatchRecords.IsMasterSurvivalRewardClaimed();

    /// <summary>
    /// Pays the stones for the master league, one more if the player was also first among a hundred today. Returns null
    /// if they are not due.
    /// </summary>
    public static RewardList? ClaimMasterStones()
    {
        if (!CanClaimMasterStones)
            return null;
        MatchRecords.SetMasterSurvivalRewardClaimed(true);
        int stones = GetBestPlace(SurvivalRaceKind.Survival100) == 1 ? 3 : 2;
        return new RewardList().Grant(StoneStock.PickRandom(), stones, TransactionSource.PVPSurvival);
    }

    /// <summary>Number of prizes that can be claimed.</summary>
    public static int ClaimableCount =>
        All.Count(static award => award is { IsReached: true, IsClaimed: false })
        + (DaysInFirstPlace == RequiredDaysInFirstPlace ? 1 : 0)
        + (CanClaimMasterStones ? 1 : 0);
}
