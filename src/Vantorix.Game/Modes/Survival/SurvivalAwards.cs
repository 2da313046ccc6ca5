namespace Vantorix.Game;

/// <summary>An award for today's best place in a type of race. The player can claim it once a day.</summary>
/// <param name="WorstPlace">Worst place that still earns the award.</param>
public sealed record SurvivalAward(SurvivalRaceKind Kind, int WorstPlace, RewardType Reward, int Amount)
{
    public bool IsReached => SurvivalRecords.GetBestPlace(Kind) <= WorstPlace;

    public bool IsClaimed
    {
        get => SurvivalRecords.IsAwardClaimed(Kind, WorstPlace);
        set => SurvivalRecords.SetAwardClaimed(Kind, WorstPlace, value);
    }
}

/// <summary>
/// What players can claim for good places in survival races, in addition to match points: an award for each place in
/// <see cref="All"/>, a chest for ten days with a first place, and evolve stones for two wins in the master league.
/// </summary>
public static class SurvivalAwards
{
    public const int RequiredDaysInFirstPlace = 10;
    public const int RequiredMasterLeagueWins = 2;

    /// <summary>With the number of the race type: whether the player has raced today.</summary>
    const string HasRacedTodayKey = "HasTopS";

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

    public static int GetBestPlace(SurvivalRaceKind kind) => SurvivalRecords.GetBestPlace(kind);

    /// <summary>Whether the player has raced today. Otherwise, the stored best place is the last one.</summary>
    public static bool HasRacedToday(SurvivalRaceKind kind) => SaveData.GetInt(HasRacedTodayKey + (int)kind) == 1;

    /// <summary>Stores the place if it is the best of the day.</summary>
    public static void RecordPlace(SurvivalRaceKind kind, int place)
    {
        SaveData.SetInt(HasRacedTodayKey + (int)kind, 1);
        SurvivalRecords.SetBestPlace(kind, Math.Min(place, GetBestPlace(kind)));
    }

    public static void BeginDay()
    {
        foreach (SurvivalRaceKind kind in Enum.GetValues<SurvivalRaceKind>())
        {
            SaveData.SetInt(HasRacedTodayKey + (int)kind, 0);
            SurvivalRecords.SetBestPlace(kind, SurvivalRecords.GetLastPlace(kind));
        }
        foreach (SurvivalAward award in All)
            award.IsClaimed = false;
        // Reset both together. A new claim with yesterday's wins would pay them twice.
        SurvivalRecords.MasterLeagueWinsToday = 0;
        SurvivalRecords.AreMasterLeagueStonesClaimed = false;
    }

    /// <summary>Pays everything of today that the player has earned but not claimed.</summary>
    public static void PayUnclaimed()
    {
        foreach (SurvivalAward award in All)
            UnclaimedRewards.Add(Claim(award));
        UnclaimedRewards.Add(ClaimMasterLeagueStones());
    }

    /// <summary>
    /// Claims the awards of the other types of race. The type can change during the player's day, and the screen only
    /// shows the open one.
    /// </summary>
    public static RewardList ClaimClosedRaceKinds(SurvivalRaceKind open)
    {
        RewardList rewards = new();
        foreach (SurvivalAward award in All.Where(award => award.Kind != open))
            rewards.AppendAll(Claim(award));
        return rewards;
    }

    /// <summary>Returns null if the award is not due.</summary>
    public static RewardList? Claim(SurvivalAward award)
    {
        if (!award.IsReached || award.IsClaimed)
            return null;
        award.IsClaimed = true;
        RewardList rewards = new RewardList().Grant(award.Reward, award.Amount, TransactionSource.PVPSurvival);
        if (award.WorstPlace == 1)
        {
            SurvivalRecords.DaysInFirstPlace++;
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
    public static int DaysInFirstPlace => Math.Min(RequiredDaysInFirstPlace, SurvivalRecords.DaysInFirstPlace);

    public static RewardList? ClaimFirstPlaceChest()
    {
        if (DaysInFirstPlace < RequiredDaysInFirstPlace)
            return null;
        SurvivalRecords.DaysInFirstPlace = 0;
        RewardList rewards = new RewardList().Grant(RewardType.GoldenChest, 1, TransactionSource.PVPSurvival);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogSurvivalTenDayReward(rewards.BindingToken);
        return rewards;
    }

    /// <summary>Races won in the master league today. Two of them earn evolve stones, once a day.</summary>
    public static int MasterLeagueWinsToday =>
        Math.Min(RequiredMasterLeagueWins, SurvivalRecords.MasterLeagueWinsToday);

    public static bool CanClaimMasterLeagueStones =>
        MasterLeagueWinsToday == RequiredMasterLeagueWins && !SurvivalRecords.AreMasterLeagueStonesClaimed;

    /// <summary>
    /// Pays the stones for the master league, one more if the player was also first among a hundred today. Returns null
    /// if they are not due.
    /// </summary>
    public static RewardList? ClaimMasterLeagueStones()
    {
        if (!CanClaimMasterLeagueStones)
            return null;
        SurvivalRecords.AreMasterLeagueStonesClaimed = true;
        int stones = GetBestPlace(SurvivalRaceKind.Survival100) == 1 ? 3 : 2;
        return new RewardList().Grant(StoneLottery.PickRandom(), stones, TransactionSource.PVPSurvival);
    }

    /// <summary>Number of things that can be claimed.</summary>
    public static int ClaimableCount =>
        All.Count(static award => award is { IsReached: true, IsClaimed: false })
        + (DaysInFirstPlace == RequiredDaysInFirstPlace ? 1 : 0)
        + (CanClaimMasterLeagueStones ? 1 : 0);
}
