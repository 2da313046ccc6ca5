namespace Vantorix.Game;

/// <summary>Saved numbers about survival races: good places, and what was found in them.</summary>
static class SurvivalRecords
{
    const int MaxCrystalsPerDay = 10;

    /// <summary>Days with a first place, since the last chest for them.</summary>
    public static int DaysInFirstPlace
    {
        get => PlayerValues.GetProtected(SaveKeys.SurvivalDaysInFirstPlace);
        set => PlayerValues.SetProtected(SaveKeys.SurvivalDaysInFirstPlace, value);
    }

    /// <summary>Races that the player has won today in the master league.</summary>
    public static int MasterLeagueWinsToday
    {
        get => PlayerValues.GetProtected(SaveKeys.SurvivalMasterWinsToday);
        set => PlayerValues.SetProtected(SaveKeys.SurvivalMasterWinsToday, value);
    }

    /// <summary>Whether the player has claimed today's evolve stones for these wins.</summary>
    public static bool AreMasterLeagueStonesClaimed
    {
        get => PlayerValues.GetProtected(SaveKeys.SurvivalMasterRewardClaimed) == 1;
        set => PlayerValues.SetProtected(SaveKeys.SurvivalMasterRewardClaimed, value ? 1 : 0);
    }

    /// <summary>Crystals that the player has got in today's races.</summary>
    public static int CrystalsToday
    {
        get => PlayerValues.GetProtected(SaveKeys.CrystalsFromSurvivalToday);
        set => PlayerValues.SetProtected(SaveKeys.CrystalsFromSurvivalToday, value);
    }

    /// <summary>Whether races can still bring crystals today.</summary>
    public static bool CanGetCrystals => CrystalsToday < MaxCrystalsPerDay;

    /// <summary>Evolve stones that the player has found in today's races.</summary>
    public static int StonesToday
    {
        get => PlayerValues.GetPlain(SaveKeys.SurvivalStonesToday);
        set => PlayerValues.SetPlain(SaveKeys.SurvivalStonesToday, value);
    }

    /// <summary>Returns today's best place. Before the first race, it is the last one.</summary>
    public static int GetBestPlace(SurvivalRaceKind kind)
    {
        int lastPlace = GetLastPlace(kind);
        string key = GetBestPlaceKey(kind);
        // Older versions kept the values of squads in SavedValues.
        int start = kind == SurvivalRaceKind.SurvivalSquad ? SavedValues.GetInt(key, lastPlace) : lastPlace;
        return PlayerValues.GetPlain(key, start);
    }

    public static void SetBestPlace(SurvivalRaceKind kind, int place) =>
        PlayerValues.SetPlain(GetBestPlaceKey(kind), place);

    public static int GetLastPlace(SurvivalRaceKind kind) => kind == SurvivalRaceKind.Survival30 ? 30 : 100;

    static string GetBestPlaceKey(SurvivalRaceKind kind) =>
        kind switch
        {
            SurvivalRaceKind.Survival100 => SaveKeys.BestSurvival100Place,
            SurvivalRaceKind.SurvivalSquad => SaveKeys.BestSurvivalSquadPlace,
            _ => SaveKeys.BestSurvivalPlace,
        };

    /// <summary>Returns whether the player has claimed the award for reaching this place today.</summary>
    public static bool IsAwardClaimed(SurvivalRaceKind kind, int place)
    {
        string key = GetAwardKey(kind, place);
        int state = kind switch
        {
            SurvivalRaceKind.Survival100 => PlayerValues.GetPlain(key),
            // As with the best place.
            SurvivalRaceKind.SurvivalSquad => PlayerValues.GetPlain(key, SavedValues.GetInt(key)),
            _ => PlayerValues.GetProtected(key),
        };
        return state != 0;
    }

    public static void SetAwardClaimed(SurvivalRaceKind kind, int place, bool isClaimed)
    {
        string key = GetAwardKey(kind, place);
        int state = isClaimed ? 1 : 0;
        if (kind == SurvivalRaceKind.Survival30)
            PlayerValues.SetProtected(key, state);
        else
            PlayerValues.SetPlain(key, state);
    }

    static string GetAwardKey(SurvivalRaceKind kind, int place)
    {
        string keyOfKind = kind switch
        {
            SurvivalRaceKind.Survival100 => SaveKeys.Survival100RewardClaimed,
            SurvivalRaceKind.SurvivalSquad => SaveKeys.SurvivalSquadRewardClaimed,
            _ => SaveKeys.SurvivalRewardClaimed,
        };
        return keyOfKind + place;
    }
}
