namespace Vantorix.Game;

/// <summary>
/// Saved numbers about matches and survival races: what the player has won, and which rewards have been claimed. Values
/// of today are reset at the start of a day, and those of an event exist once for each run of it.
/// </summary>
public static class MatchRecords
{
    const int MaxWinStreak = 9;
    const int LastWinStreakRewardStep = 8;

    /// <summary>League levels without a title. Each level above them has one.</summary>
    const int LevelsBelowTitles = 9;

    /// <summary>The ship of a random-ship match; 0 for other matches. A developer setting can override it.</summary>
    public static int RandomShip
    {
        get
        {
            bool isOverridden = DevPanel.Instance.Exists() && DebugSetup.RandomMatchShip > 0;
            return isOverridden ? DebugSetup.RandomMatchShip : MatchBoosts.RandomShip;
        }
        set
        {
            if (!DevPanel.Instance.Exists())
                MatchBoosts.RandomShip = value;
        }
    }

    public static void ClearRandomShip() => RandomShip = 0;

    public static bool IsRandomShipMatch() => RandomShip != 0;

    /// <summary>Returns the title reached last season, from 0 to 6.</summary>
    public static int GetLastSeasonTitle()
    {
        int points = GetPastSeasonPoints(0);
        int level =
            GetJoinedSeason() < 2 ? MatchPointCalculator.GetOldLevel(points) : MatchPointCalculator.GetLevel(points);
        return Math.Max(0, level - LevelsBelowTitles);
    }

    // Matches won and lost

    static string GetMatchCountKey(bool isWon) => isWon ? "WinMulti" : "LoseMulti";

    /// <summary>Returns the number of matches won or lost.</summary>
    public static int GetMatchCount(bool isWon) => Counters.GetPlain(GetMatchCountKey(isWon));

    /// <summary>Counts the match in the total, in the record of its format, and in the season's record.</summary>
    public static void CountMatch(MatchFormat format, bool isWon)
    {
        bool isTeamMatch = format.PlayerCount == 4 && format.PlayersPerTeam > 1;
        string formatSuffix = isTeamMatch ? "4t" : $"{format.PlayerCount}";
        string totalKey = GetMatchCountKey(isWon);
        SaveData.AddInt(totalKey, 1);
        SaveData.AddInt(totalKey + formatSuffix, 1);
        SetSeasonMatches(GetSeasonMatches() + 1);
        if (isWon)
            SetSeasonWins(GetSeasonWins() + 1);
    }

    public static int GetSeasonMatches() => Counters.GetProtected(SaveKeys.SeasonMatches);

    public static void SetSeasonMatches(int value) => Counters.SetProtected(SaveKeys.SeasonMatches, value);

    public static int GetSeasonWins() => Counters.GetProtected(SaveKeys.SeasonWins);

    public static void SetSeasonWins(int value) => Counters.SetProtected(SaveKeys.SeasonWins, value);

    public static int GetSeasonWinPercent() => GetSeasonMatches() == 0 ? 0 : GetSeasonWins() * 100 / GetSeasonMatches();

    public static bool IsSeasonRewardClaimed(int level) =>
        Counters.GetProtected(SaveKeys.PvpSeasonRewardClaimed + level) == 1;

    public static void SetSeasonRewardClaimed(int level, bool value) =>
        Counters.SetProtected(SaveKeys.PvpSeasonRewardClaimed + level, value ? 1 : 0);

    // Today: the first match, points, and the streak of wins

    public static bool HasPlayedFirstMatchToday() => Counters.GetProtected(SaveKeys.FirstMatchTodayPlayed) == 1;

    public static void SetHasPlayedFirstMatchToday(bool value) =>
        Counters.SetProtected(SaveKeys.FirstMatchTodayPlayed, value ? 1 : 0);

    public static bool IsFirstMatchRewardClaimed() => Counters.GetProtected(SaveKeys.FirstMatchRewardClaimed) == 1;

    public static void SetFirstMatchRewardClaimed(bool value) =>
        Counters.SetProtected(SaveKeys.FirstMatchRewardClaimed, value ? 1 : 0);

    public static bool IsDailyRewardClaimed(int step) =>
        Counters.GetProtected(SaveKeys.TodaysPvpRewardClaimed + step) == 1;

    public static void SetDailyRewardClaimed(int step, bool value) =>
        Counters.SetProtected(SaveKeys.TodaysPvpRewardClaimed + step, value ? 1 : 0);

    public static int GetPointsToday() => Counters.GetProtected(SaveKeys.PvpPointsToday);

    public static void AddPointsToday(int value) =>
        Counters.SetProtected(SaveKeys.PvpPointsToday, Math.Max(0, GetPointsToday().AddSaturated(value)));

    public static void ResetPointsToday() => Counters.SetProtected(SaveKeys.PvpPointsToday, 0);

    public static int GetWinStreak() => Counters.GetProtected(SaveKeys.PvpWinStreak);

    public static void ExtendWinStreak() =>
        Counters.SetProtected(SaveKeys.PvpWinStreak, Math.Min(MaxWinStreak, GetWinStreak().AddSaturated(1)));

    public static void ResetWinStreak() => Counters.SetProtected(SaveKeys.PvpWinStreak, 0);

    public static void SetWinStreakRewardClaimed(int step, int value) =>
        Counters.SetProtected(SaveKeys.PvpWinStreakRewardClaimed + step, value);

    public static int GetWinStreakRewardStep() => Counters.GetProtected(SaveKeys.PvpWinStreakStage);

    public static void AdvanceWinStreakRewardStep() =>
        Counters.SetProtected(
            SaveKeys.PvpWinStreakStage,
            Math.Min(LastWinStreakRewardStep, GetWinStreakRewardStep().AddSaturated(1))
        );

    public static void ResetWinStreakRewardStep() => Counters.SetProtected(SaveKeys.PvpWinStreakStage, 0);

    /// <param name="counter">There is one counter for each format.</param>
    public static int GetSuperMatchesToday(int counter) =>
        Counters.GetProtected(SaveKeys.SuperLeagueMatchesToday + counter);

    public static void CountSuperMatch(int counter) =>
        Counters.SetProtected(
            SaveKeys.SuperLeagueMatchesToday + counter,
            GetSuperMatchesToday(counter).AddSaturated(1)
        );

    public static void ResetSuperMatchesToday(int counter) =>
        Counters.SetProtected(SaveKeys.SuperLeagueMatchesToday + counter, 0);

    // Seasons

    public static int GetJoinedSeason() => Counters.GetProtected(SaveKeys.JoinedPvpSeason);

    public static void SetJoinedSeason(int value) => Counters.SetProtected(SaveKeys.JoinedPvpSeason, value);

    public static int GetPastSeasonPoints(int index) => Counters.GetProtected(SaveKeys.PastSeasonPoints + index);

    public static void SetPastSeasonPoints(int index, int value) =>
        Counters.SetProtected(SaveKeys.PastSeasonPoints + index, value);

    // Wins today in the survival races for masters

    public static int GetMasterSurvivalWins() => Counters.GetProtected(SaveKeys.SurvivalMasterWinsToday);

    public static void CountMasterSurvivalWin() =>
        Counters.SetProtected(SaveKeys.SurvivalMasterWinsToday, GetMasterSurvivalWins().AddSaturated(1));

    public static void ResetMasterSurvivalWins() => Counters.SetProtected(SaveKeys.SurvivalMasterWinsToday, 0);

    public static bool IsMasterSurvivalRewardClaimed() =>
        Counters.GetProtected(SaveKeys.SurvivalMasterRewardClaimed) == 1;

    public static void SetMasterSurvivalRewardClaimed(bool value) =>
        Counters.SetProtected(SaveKeys.SurvivalMasterRewardClaimed, value ? 1 : 0);

    // The match event

    /// <summary>Adds the current run of the event to a key, so that each run starts from zero.</summary>
    static string GetEventKey(string key) => key + EventRuns.GetMiniEventName(MiniEvent.MatchChampion);

    public static int GetEventCoins() => Counters.GetPlain(GetEventKey(SaveKeys.MatchEventCoins));

    public static void AddEventCoins(int value) =>
        Counters.SetPlain(GetEventKey(SaveKeys.MatchEventCoins), GetEventCoins().AddSaturated(value));

    public static int GetEventFreeRewards() => Counters.GetPlain(GetEventKey(SaveKeys.MatchEventFreeRewards));

    public static void AddEventFreeRewards(int value) =>
        Counters.SetPlain(GetEventKey(SaveKeys.MatchEventFreeRewards), GetEventFreeRewards().AddSaturated(value));

    public static void ResetEventFreeRewards() => Counters.SetPlain(GetEventKey(SaveKeys.MatchEventFreeRewards), 0);

    public static int GetEventPurchases(int offer) =>
        Counters.GetPlain(GetEventKey(SaveKeys.MatchEventPurchases) + offer);

    public static void CountEventPurchase(int offer) =>
        Counters.SetPlain(GetEventKey(SaveKeys.MatchEventPurchases) + offer, GetEventPurchases(offer).AddSaturated(1));

    static string GetEventRewardKey(int mode, int quest) =>
        $"{GetEventKey(SaveKeys.MatchEventRewardClaimed)}{mode}{quest}";

    public static bool IsEventRewardClaimed(int mode, int quest) =>
        Counters.GetPlain(GetEventRewardKey(mode, quest)) == 1;

    public static void SetEventRewardClaimed(int mode, int quest, bool value) =>
        Counters.SetPlain(GetEventRewardKey(mode, quest), value ? 1 : 0);

    public static int GetOpponentsBeatenIn1vs1() => GetBeatenOpponents("1VS1");

    public static void AddOpponentsBeatenIn1vs1(int value) => AddBeatenOpponents("1VS1", value);

    public static int GetOpponentsBeatenIn1vs3() => GetBeatenOpponents("1VS3");

    public static void AddOpponentsBeatenIn1vs3(int value) => AddBeatenOpponents("1VS3", value);

    public static int GetOpponentsBeatenIn2vs2() => GetBeatenOpponents("2VS2");

    public static void AddOpponentsBeatenIn2vs2(int value) => AddBeatenOpponents("2VS2", value);

    public static int GetOpponentsBeatenInSurvival() => GetBeatenOpponents("SURVIVAL");

    public static void AddOpponentsBeatenInSurvival(int value) => AddBeatenOpponents("SURVIVAL", value);

    static string GetBeatenOpponentsKey(string mode) => GetEventKey("OP_DEFEATED_" + mode);

    static int GetBeatenOpponents(string mode) => Counters.GetPlain(GetBeatenOpponentsKey(mode));

    static void AddBeatenOpponents(string mode, int value) =>
        Counters.SetPlain(GetBeatenOpponentsKey(mode), GetBeatenOpponents(mode).AddSaturated(value));

    // Survival races with 30 or 100 players, and races of squads. Before the first race, the last place counts as best.

    public static int GetBestSurvivalPlace() => Counters.GetPlain(SaveKeys.BestSurvivalPlace, 30);

    public static void SetBestSurvivalPlace(int place) => Counters.SetPlain(SaveKeys.BestSurvivalPlace, place);

    public static int GetBestSurvival100Place() => Counters.GetPlain(SaveKeys.BestSurvival100Place, 100);

    public static void SetBestSurvival100Place(int place) => Counters.SetPlain(SaveKeys.BestSurvival100Place, place);

    /// <summary>Older versions kept the values of squads in <see cref="SavedValues"/>.</summary>
    public static int GetBestSquadPlace()
    {
        int oldPlace = SavedValues.GetInt(SaveKeys.BestSurvivalSquadPlace, 100);
        return Counters.GetPlain(SaveKeys.BestSurvivalSquadPlace, oldPlace);
    }

    public static void SetBestSquadPlace(int place) => Counters.SetPlain(SaveKeys.BestSurvivalSquadPlace, place);

    public static int GetDaysInFirstPlace() => Counters.GetProtected(SaveKeys.SurvivalDaysInFirstPlace);

    public static void CountDayInFirstPlace() =>
        Counters.SetProtected(SaveKeys.SurvivalDaysInFirstPlace, GetDaysInFirstPlace().AddSaturated(1));

    public static void ResetDaysInFirstPlace() => Counters.SetProtected(SaveKeys.SurvivalDaysInFirstPlace, 0);

    public static int GetSurvivalRewardState(int place) => Counters.GetProtected(SaveKeys.SurvivalRewardState + place);

    public static void SetSurvivalRewardState(int place, int value) =>
        Counters.SetProtected(SaveKeys.SurvivalRewardState + place, value);

    public static int GetSurvival100RewardState(int place) =>
        Counters.GetPlain(SaveKeys.Survival100RewardState + place);

    public static void SetSurvival100RewardState(int place, int value) =>
        Counters.SetPlain(SaveKeys.Survival100RewardState + place, value);

    /// <inheritdoc cref="GetBestSquadPlace"/>
    public static int GetSquadRewardState(int place)
    {
        int oldState = SavedValues.GetInt(SaveKeys.SurvivalSquadRewardState + place);
        return Counters.GetPlain(SaveKeys.SurvivalSquadRewardState + place, oldState);
    }

    public static void SetSquadRewardState(int place, int value) =>
        Counters.SetPlain(SaveKeys.SurvivalSquadRewardState + place, value);

    public static int GetCrystalsFromSurvivalToday() => Counters.GetProtected(SaveKeys.CrystalsFromSurvivalToday);

    public static void SetCrystalsFromSurvivalToday(int value) =>
        Counters.SetProtected(SaveKeys.CrystalsFromSurvivalToday, value);

    public static int GetStonesFromSurvivalToday() => Counters.GetPlain(SaveKeys.SurvivalStonesToday);

    public static void CountStoneFromSurvival() =>
        Counters.SetPlain(SaveKeys.SurvivalStonesToday, GetStonesFromSurvivalToday().AddSaturated(1));

    public static void ResetStonesFromSurvivalToday() => Counters.SetPlain(SaveKeys.SurvivalStonesToday, 0);
}
