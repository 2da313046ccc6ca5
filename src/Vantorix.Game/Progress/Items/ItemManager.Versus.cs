namespace Vantorix.Game;

// Records of PvP matches, survival and the arena.
public partial class ItemManager
{
    /// <summary>Weapon index of a random-ship match, or -1. A developer setting can override it.</summary>
    public static int pvpRandomShip
    {
        get => MGDebugHotkey.instance.IsAlive() && MGDebugSetup.testRandomShip > 0 ? MGDebugSetup.testRandomShip - 1 : _pvpRandomShip;
        set => _pvpRandomShip = MGDebugHotkey.instance.IsAlive() ? _pvpRandomShip : value;
    }

    public static void CheckResetPVPRandomShip() => pvpRandomShip = -1;

    public static bool IsPVPRandomShip() => pvpRandomShip != -1;

    /// <summary>Returns the title reached last season, from 0 to 6.</summary>
    public static int GetLastSeasonTitle()
    {
        int points = GetSeasonHistoryPoint(0);
        return Math.Max(0, (GetSeasonJoinPVP() < 2 ? PVPPointCalculator.GetLevelPvPOld(points) : PVPPointCalculator.GetLevelPvP(points)) - 9);
    }

    static string MatchSuffix(int players, bool team) => players == 4 && team ? players + "t" : players.ToString();

    public static int GetWL(bool win) => Kept(win ? "WinMulti" : "LoseMulti");

    /// <summary>Counts the match in the total, in the record of its match form, and in the season's record.</summary>
    public static void CountMatch(MatchForm form, bool isWon)
    {
        string record = isWon ? "WinMulti" : "LoseMulti";
        foreach (string key in (string[])[record, record + MatchSuffix(form.Seats, form.Team > 1)])
            Keep(key, Kept(key).AddSaturated(1));
        SetTotalMatchPVP(GetTotalMatchPVP() + 1);
        if (isWon)
            SetWinMatchPVP(GetWinMatchPVP() + 1);
    }

    public static int GetTotalMatchPVP() => Coded("NPVPMatch");
    public static void SetTotalMatchPVP(int value) => Code("NPVPMatch", value);
    public static int GetWinMatchPVP() => Coded("NPVPWinMatch");
    public static void SetWinMatchPVP(int value) => Code("NPVPWinMatch", value);

    public static int GetPVPSeasonWinrate() => GetTotalMatchPVP() == 0 ? 0 : GetWinMatchPVP() * 100 / GetTotalMatchPVP();
    public static int GetPVPSeasonClaimed(int rank) => Coded("PvPSeasonClaimed" + rank);
    public static void SetPVPSeasonClaimed(int rank, int value) => Code("PvPSeasonClaimed" + rank, value);
    public static int GetFirstPvPMatch() => Coded("FPVPM");
    public static void SetFirstPvPMatch(int value) => Code("FPVPM", value);
    public static int GetClaimMatrixPvP() => Coded("MPVPT");
    public static void SetClaimMatrixPvP(int value) => Code("MPVPT", value);
    public static int GetClaimPvPToday(int stage) => Coded("CPVPToday" + stage);
    public static void SetClaimPvPToday(int stage, int value) => Code("CPVPToday" + stage, value);
    public static int GetTodayPvPPoint() => Coded("PPVPToday");
    public static void AddTodayPvPPoint(int value) => Code("PPVPToday", Math.Max(0, GetTodayPvPPoint().AddSaturated(value)));
    public static void ResetTodayPvPPoint() => Code("PPVPToday", 0);
    public static int GetWinStreak() => Coded("WSPVP");
    public static void AddWinStreak() => Code("WSPVP", Math.Min(9, GetWinStreak().AddSaturated(1)));
    public static void ResetWinStreak() => Code("WSPVP", 0);
    public static void SetClaimWinStreak(int stage, int value) => Code("CWSPVP" + stage, value);
    public static int GetCurrentStageStreak() => Coded("CSSPVP");
    public static void AddCurrentStageStreak() => Code("CSSPVP", Math.Min(8, GetCurrentStageStreak().AddSaturated(1)));
    public static void ResetCurrentStageStreak() => Code("CSSPVP", 0);
    public static int GetRemainSuperLeague(int kind) => Coded("RSPL" + kind);
    public static void AddRemainSuperLeague(int kind) => Code("RSPL" + kind, GetRemainSuperLeague(kind).AddSaturated(1));
    public static void ResetRemainSuperLeague(int kind) => Code("RSPL" + kind, 0);
    public static int GetSeasonJoinPVP() => Coded("SSJ");
    public static void SetSeasonJoinPVP(int value) => Code("SSJ", value);
    public static int GetSeasonHistoryPoint(int index) => Coded("SSHP2" + index);
    public static void SetSeasonHistoryPoint(int index, int value) => Code("SSHP2" + index, value);
    public static int GetTop1Master() => Coded("TOP1MASTER");
    public static void AddTop1Master() => Code("TOP1MASTER", GetTop1Master().AddSaturated(1));
    public static void ResetTop1Master() => Code("TOP1MASTER", 0);
    public static int GetClaimTop1Master() => Coded("CTOP1MASTER");
    public static void SetClaimTop1Master(int value) => Code("CTOP1MASTER", value);

    public static int GetEventCoinPVP() => Kept("MPVPC" + GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION));
    public static void AddEventCoinPVP(int value) => Keep("MPVPC" + GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION), GetEventCoinPVP().AddSaturated(value));
    public static int GetVideoEventCoinPVP() => Kept("MPVPV" + GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION));
    public static void AddVideoEventCoinPVP(int value) => Keep("MPVPV" + GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION), GetVideoEventCoinPVP().AddSaturated(value));
    public static void ResetVideoEventCoinPVP() => Keep("MPVPV" + GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION), 0);
    public static int GetLimitExchangeEventPVP(int pack) => Kept($"MPVPLE{GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION)}{pack}");
    public static void AddLimitExchangeEventPVP(int pack) => Keep($"MPVPLE{GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION)}{pack}", GetLimitExchangeEventPVP(pack).AddSaturated(1));
    public static int GetMiniEventPvPClaim(int mode, int index) => Kept($"MINI_EVENT_PVP_CLAIM{GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION)}{mode}{index}");
    public static void SetMiniEventPvPClaim(int mode, int index, int value) => Keep($"MINI_EVENT_PVP_CLAIM{GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION)}{mode}{index}", value);

    public static int GetOPDefeatedPvP1vs1() => Defeated("1VS1");
    public static void AddOPDefeatedPvP1vs1(int value) => AddDefeated("1VS1", value);
    public static int GetOPDefeatedPvP1vs3() => Defeated("1VS3");
    public static void AddOPDefeatedPvP1vs3(int value) => AddDefeated("1VS3", value);
    public static int GetOPDefeatedPvP2vs2() => Defeated("2VS2");
    public static void AddOPDefeatedPvP2vs2(int value) => AddDefeated("2VS2", value);
    public static int GetOPDefeatedSurvival() => Defeated("SURVIVAL");
    public static void AddOPDefeatedSurvival(int value) => AddDefeated("SURVIVAL", value);

    static int Defeated(string mode) => Kept($"OP_DEFEATED_{mode}{GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION)}");

    static void AddDefeated(string mode, int value) => Keep($"OP_DEFEATED_{mode}{GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION)}", Defeated(mode).AddSaturated(value));

    public static int GetTopSurvival() => Kept("TopS", 30);
    public static void SetTopSurvival(int rank) => Keep("TopS", rank);
    public static int GetTopSurvival1vs100() => Kept("TopS1vs100", 100);
    public static void SetTopSurvival1vs100(int rank) => Keep("TopS1vs100", rank);
    // Older versions stored the squad values in Prefs, so these are the fallback.
    public static int GetTopSurvivalSquad() => Kept("TopSSquad", Prefs.GetInt("TopSSquad", 100));
    public static void SetTopSurvivalSquad(int rank) => Keep("TopSSquad", rank);

    public static int GetDayOfTop1() => Coded("DayTop1");
    public static void AddDayOfTop1() => Code("DayTop1", GetDayOfTop1().AddSaturated(1));
    public static void ResetDayOfTop1() => Code("DayTop1", 0);
    public static int GetStateRewardSurvival(int rank) => Coded("StateRewardTopS" + rank);
    public static void SetStateRewardSurvival(int rank, int value) => Code("StateRewardTopS" + rank, value);
    public static int GetStateRewardSurvival1vs100(int rank) => Kept("StateRewardTopS1vs100" + rank);
    public static void SetStateRewardSurvival1vs100(int rank, int value) => Keep("StateRewardTopS1vs100" + rank, value);
    public static int GetStateRewardSurvivalSquad(int rank) => Kept("StateRewardTopSquad" + rank, Prefs.GetInt("StateRewardTopSquad" + rank));
    public static void SetStateRewardSurvivalSquad(int rank, int value) => Keep("StateRewardTopSquad" + rank, value);
    public static int GetCrystalDropSurvival() => Coded("CrystalDropSurvival");
    public static void SetCrystalDropSurvival(int value) => Code("CrystalDropSurvival", value);
    public static int GetStoneSurvival() => Kept("StoneSurToday");
    public static void AddStoneSurvival() => Keep("StoneSurToday", GetStoneSurvival().AddSaturated(1));
    public static void ResetStoneSurvival() => Keep("StoneSurToday", 0);
}
