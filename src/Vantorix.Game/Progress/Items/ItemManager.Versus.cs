namespace Vantorix.Game;

// Records of PvP matches, survival and the arena.
public partial class ItemManager
{
    /// <summary>League levels without a title. Each level above them has one.</summary>
    const int LevelsBelowTitles = 9;

    /// <summary>Ship index of a random-ship match, or -1. A developer setting can override it.</summary>
    public static int pvpRandomShip
    {
        get =>
            MGDebugHotkey.instance.IsAlive() && MGDebugSetup.testRandomShip > 0
                ? MGDebugSetup.testRandomShip - 1
                : _pvpRandomShip;
        set => _pvpRandomShip = MGDebugHotkey.instance.IsAlive() ? _pvpRandomShip : value;
    }

    public static void CheckResetPVPRandomShip() => pvpRandomShip = -1;

    public static bool IsPVPRandomShip() => pvpRandomShip != -1;

    /// <summary>Returns the title reached last season, from 0 to 6.</summary>
    public static int GetLastSeasonTitle()
    {
        int points = GetSeasonHistoryPoint(0);
        int level =
            GetSeasonJoinPVP() < 2 ? PVPPointCalculator.GetLevelPvPOld(points) : PVPPointCalculator.GetLevelPvP(points);
        return Math.Max(0, level - LevelsBelowTitles);
    }

    static string MatchSuffix(int players, bool isTeam) => players == 4 && isTeam ? players + "t" : players.ToString();

    public static int GetWL(bool win) => GetStored(win ? "WinMulti" : "LoseMulti");

    /// <summary>Counts the match in the total, in the record of its match form, and in the season's record.</summary>
    public static void CountMatch(MatchForm form, bool isWon)
    {
        string record = isWon ? "WinMulti" : "LoseMulti";
        foreach (string key in (string[])[record, record + MatchSuffix(form.Seats, form.Team > 1)])
            SetStored(key, GetStored(key).AddSaturated(1));
        SetTotalMatchPVP(GetTotalMatchPVP() + 1);
        if (isWon)
            SetWinMatchPVP(GetWinMatchPVP() + 1);
    }

    public static int GetTotalMatchPVP() => GetEncoded("NPVPMatch");

    public static void SetTotalMatchPVP(int value) => SetEncoded("NPVPMatch", value);

    public static int GetWinMatchPVP() => GetEncoded("NPVPWinMatch");

    public static void SetWinMatchPVP(int value) => SetEncoded("NPVPWinMatch", value);

    public static int GetPVPSeasonWinrate() =>
        GetTotalMatchPVP() == 0 ? 0 : GetWinMatchPVP() * 100 / GetTotalMatchPVP();

    public static int GetPVPSeasonClaimed(int rank) => GetEncoded("PvPSeasonClaimed" + rank);

    public static void SetPVPSeasonClaimed(int rank, int value) => SetEncoded("PvPSeasonClaimed" + rank, value);

    public static int GetFirstPvPMatch() => GetEncoded("FPVPM");

    public static void SetFirstPvPMatch(int value) => SetEncoded("FPVPM", value);

    public static int GetClaimMatrixPvP() => GetEncoded("MPVPT");

    public static void SetClaimMatrixPvP(int value) => SetEncoded("MPVPT", value);

    public static int GetClaimPvPToday(int stage) => GetEncoded("CPVPToday" + stage);

    public static void SetClaimPvPToday(int stage, int value) => SetEncoded("CPVPToday" + stage, value);

    public static int GetTodayPvPPoint() => GetEncoded("PPVPToday");

    public static void AddTodayPvPPoint(int value) =>
        SetEncoded("PPVPToday", Math.Max(0, GetTodayPvPPoint().AddSaturated(value)));

    public static void ResetTodayPvPPoint() => SetEncoded("PPVPToday", 0);

    public static int GetWinStreak() => GetEncoded("WSPVP");

    public static void AddWinStreak() => SetEncoded("WSPVP", Math.Min(9, GetWinStreak().AddSaturated(1)));

    public static void ResetWinStreak() => SetEncoded("WSPVP", 0);

    public static void SetClaimWinStreak(int stage, int value) => SetEncoded("CWSPVP" + stage, value);

    public static int GetCurrentStageStreak() => GetEncoded("CSSPVP");

    public static void AddCurrentStageStreak() =>
        SetEncoded("CSSPVP", Math.Min(8, GetCurrentStageStreak().AddSaturated(1)));

    public static void ResetCurrentStageStreak() => SetEncoded("CSSPVP", 0);

    public static int GetRemainSuperLeague(int kind) => GetEncoded("RSPL" + kind);

    public static void AddRemainSuperLeague(int kind) =>
        SetEncoded("RSPL" + kind, GetRemainSuperLeague(kind).AddSaturated(1));

    public static void ResetRemainSuperLeague(int kind) => SetEncoded("RSPL" + kind, 0);

    public static int GetSeasonJoinPVP() => GetEncoded("SSJ");

    public static void SetSeasonJoinPVP(int value) => SetEncoded("SSJ", value);

    public static int GetSeasonHistoryPoint(int index) => GetEncoded("SSHP2" + index);

    public static void SetSeasonHistoryPoint(int index, int value) => SetEncoded("SSHP2" + index, value);

    public static int GetTop1Master() => GetEncoded("TOP1MASTER");

    public static void AddTop1Master() => SetEncoded("TOP1MASTER", GetTop1Master().AddSaturated(1));

    public static void ResetTop1Master() => SetEncoded("TOP1MASTER", 0);

    public static int GetClaimTop1Master() => GetEncoded("CTOP1MASTER");

    public static void SetClaimTop1Master(int value) => SetEncoded("CTOP1MASTER", value);

    public static int GetEventCoinPVP() => GetStored("MPVPC" + GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION));

    public static void AddEventCoinPVP(int value) =>
        SetStored("MPVPC" + GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION), GetEventCoinPVP().AddSaturated(value));

    public static int GetVideoEventCoinPVP() => GetStored("MPVPV" + GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION));

    public static void AddVideoEventCoinPVP(int value) =>
        SetStored("MPVPV" + GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION), GetVideoEventCoinPVP().AddSaturated(value));

    public static void ResetVideoEventCoinPVP() => SetStored("MPVPV" + GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION), 0);

    public static int GetLimitExchangeEventPVP(int pack) =>
        GetStored($"MPVPLE{GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION)}{pack}");

    public static void AddLimitExchangeEventPVP(int pack) =>
        SetStored(
            $"MPVPLE{GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION)}{pack}",
            GetLimitExchangeEventPVP(pack).AddSaturated(1)
        );

    public static int GetMiniEventPvPClaim(int mode, int index) =>
        GetStored($"MINI_EVENT_PVP_CLAIM{GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION)}{mode}{index}");

    public static void SetMiniEventPvPClaim(int mode, int index, int value) =>
        SetStored($"MINI_EVENT_PVP_CLAIM{GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION)}{mode}{index}", value);

    public static int GetOPDefeatedPvP1vs1() => GetDefeated("1VS1");

    public static void AddOPDefeatedPvP1vs1(int value) => AddDefeated("1VS1", value);

    public static int GetOPDefeatedPvP1vs3() => GetDefeated("1VS3");

    public static void AddOPDefeatedPvP1vs3(int value) => AddDefeated("1VS3", value);

    public static int GetOPDefeatedPvP2vs2() => GetDefeated("2VS2");

    public static void AddOPDefeatedPvP2vs2(int value) => AddDefeated("2VS2", value);

    public static int GetOPDefeatedSurvival() => GetDefeated("SURVIVAL");

    public static void AddOPDefeatedSurvival(int value) => AddDefeated("SURVIVAL", value);

    static int GetDefeated(string mode) => GetStored($"OP_DEFEATED_{mode}{GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION)}");

    static void AddDefeated(string mode, int value) =>
        SetStored(
            $"OP_DEFEATED_{mode}{GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION)}",
            GetDefeated(mode).AddSaturated(value)
        );

    public static int GetTopSurvival() => GetStored("TopS", 30);

    public static void SetTopSurvival(int rank) => SetStored("TopS", rank);

    public static int GetTopSurvival1vs100() => GetStored("TopS1vs100", 100);

    public static void SetTopSurvival1vs100(int rank) => SetStored("TopS1vs100", rank);

    // Older versions stored the squad values in Prefs, so these are the fallback.
    public static int GetTopSurvivalSquad() => GetStored("TopSSquad", Prefs.GetInt("TopSSquad", 100));

    public static void SetTopSurvivalSquad(int rank) => SetStored("TopSSquad", rank);

    public static int GetDayOfTop1() => GetEncoded("DayTop1");

    public static void AddDayOfTop1() => SetEncoded("DayTop1", GetDayOfTop1().AddSaturated(1));

    public static void ResetDayOfTop1() => SetEncoded("DayTop1", 0);

    public static int GetStateRewardSurvival(int rank) => GetEncoded("StateRewardTopS" + rank);

    public static void SetStateRewardSurvival(int rank, int value) => SetEncoded("StateRewardTopS" + rank, value);

    public static int GetStateRewardSurvival1vs100(int rank) => GetStored("StateRewardTopS1vs100" + rank);

    public static void SetStateRewardSurvival1vs100(int rank, int value) =>
        SetStored("StateRewardTopS1vs100" + rank, value);

    public static int GetStateRewardSurvivalSquad(int rank) =>
        GetStored("StateRewardTopSquad" + rank, Prefs.GetInt("StateRewardTopSquad" + rank));

    public static void SetStateRewardSurvivalSquad(int rank, int value) =>
        SetStored("StateRewardTopSquad" + rank, value);

    public static int GetCrystalDropSurvival() => GetEncoded("CrystalDropSurvival");

    public static void SetCrystalDropSurvival(int value) => SetEncoded("CrystalDropSurvival", value);

    public static int GetStoneSurvival() => GetStored("StoneSurToday");

    public static void AddStoneSurvival() => SetStored("StoneSurToday", GetStoneSurvival().AddSaturated(1));

    public static void ResetStoneSurvival() => SetStored("StoneSurToday", 0);
}
