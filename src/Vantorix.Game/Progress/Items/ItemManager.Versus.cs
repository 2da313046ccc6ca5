/*
 * Keeps the player's PvP, survival and PvP event records as numbers in the save, with hardly any
 * state in memory. Getters read a key and setters write it, while the Add methods read the old
 * number, change it and write it back. Some records go through GetStored and SetStored, others
 * through GetEncoded and SetEncoded, and the two methods of a record must use the same pair. Event
 * records carry the event's name in their key, so another name leads to another set of counters.
 * CountMatch ties several records together and should be called once per finished match.
 */
namespace Vantorix.Game;

// Records of PvP matches, survival and the arena.
public partial class ItemManager
{
    /// <summary>League levels without a title. Each level above them has one.</summary>
    const int LevelsBelowTitles = 9;

    /// <summary>Ship index of a random-ship match, or -1. A developer setting can override it.</summary>
    public static int pvpRandomShip
    {
        // The developer setting counts from 1 so that 0 can mean "off": a setting of 3 gives ship
        // index 2, and 0 falls back to the stored index.
        get =>
            MGDebugHotkey.instance.IsAlive() && MGDebugSetup.testRandomShip > 0
                ? MGDebugSetup.testRandomShip - 1
                : _pvpRandomShip;
        // While the hotkey object is alive, the assigned value is dropped and the old index stays,
        // even if testRandomShip is 0.
        set => _pvpRandomShip = MGDebugHotkey.instance.IsAlive() ? _pvpRandomShip : value;
    }

    /// <summary>
    /// Goes through the setter, so it also changes nothing while the hotkey object is alive.
    /// </summary>
    public static void CheckResetPVPRandomShip() => pvpRandomShip = -1;

    /// <summary>
    /// Asks the getter, so a developer setting above 0 makes this true even if no random ship was
    /// ever assigned.
    /// </summary>
    public static bool IsPVPRandomShip() => pvpRandomShip != -1;

    /// <summary>Returns the title reached last season, from 0 to 6.</summary>
    public static int GetLastSeasonTitle()
    {
        // Only entry 0 of the history counts, so the season to be judged must have been written
        // there with SetSeasonHistoryPoint.
        int points = GetSeasonHistoryPoint(0);
        // The same points can mean different levels on the two scales. A joined-season value below
        // 2 selects the old one, so SetSeasonJoinPVP also affects the title.
        int level =
            GetSeasonJoinPVP() < 2 ? PVPPointCalculator.GetLevelPvPOld(points) : PVPPointCalculator.GetLevelPvP(points);
        // Level 9 and everything below give 0, level 10 gives 1 and level 12 gives 3.
        return Math.Max(0, level - LevelsBelowTitles);
    }

    /// <summary>
    /// Four players in teams give "4t" and four without teams "4"; for other numbers the team flag
    /// makes no difference. The suffix is part of a saved key, so changing it would cut players off
    /// from their old records.
    /// </summary>
    static string MatchSuffix(int players, bool isTeam) => players == 4 && isTeam ? players + "t" : players.ToString();

    /// <summary>
    /// Reads the total over all match forms, which CountMatch keeps under the key without a suffix.
    /// </summary>
    public static int GetWL(bool win) => GetStored(win ? "WinMulti" : "LoseMulti");

    /// <summary>Counts the match in the total, in the record of its match form, and in the season's record.</summary>
    public static void CountMatch(MatchForm form, bool isWon)
    {
        string record = isWon ? "WinMulti" : "LoseMulti";
        // A win with four seats and a team size of 2 raises both "WinMulti" and "WinMulti4t".
        foreach (string key in (string[])[record, record + MatchSuffix(form.Seats, form.Team > 1)])
            SetStored(key, GetStored(key).AddSaturated(1));
        // The season's numbers have their own keys, so they can be set back without touching the
        // totals above. Every match raises the total and only a win raises the wins, which keeps
        // the win rate at 100 or below.
        SetTotalMatchPVP(GetTotalMatchPVP() + 1);
        if (isWon)
            SetWinMatchPVP(GetWinMatchPVP() + 1);
    }

    public static int GetTotalMatchPVP() => GetEncoded(SaveKeys.NEW_PVP_TOTAL_MATCH);

    public static void SetTotalMatchPVP(int value) => SetEncoded(SaveKeys.NEW_PVP_TOTAL_MATCH, value);

    public static int GetWinMatchPVP() => GetEncoded(SaveKeys.NEW_PVP_WIN_MATCH);

    public static void SetWinMatchPVP(int value) => SetEncoded(SaveKeys.NEW_PVP_WIN_MATCH, value);

    /// <summary>
    /// A whole percentage, rounded down: 2 wins in 3 matches give 200 / 3 = 66. Multiplying first
    /// matters, since 2 / 3 would already be 0. Without matches the result is 0 instead of a
    /// division by zero.
    /// </summary>
    public static int GetPVPSeasonWinrate() =>
        GetTotalMatchPVP() == 0 ? 0 : GetWinMatchPVP() * 100 / GetTotalMatchPVP();

    public static int GetPVPSeasonClaimed(int rank) => GetEncoded(SaveKeys.PVP_SEASON_CLAIMED + rank);

    public static void SetPVPSeasonClaimed(int rank, int value) =>
        SetEncoded(SaveKeys.PVP_SEASON_CLAIMED + rank, value);

    public static int GetFirstPvPMatch() => GetEncoded(SaveKeys.FIRST_PVP_MATCH);

    public static void SetFirstPvPMatch(int value) => SetEncoded(SaveKeys.FIRST_PVP_MATCH, value);

    public static int GetClaimMatrixPvP() => GetEncoded(SaveKeys.MATRIX_PVP_TICKET);

    public static void SetClaimMatrixPvP(int value) => SetEncoded(SaveKeys.MATRIX_PVP_TICKET, value);

    public static int GetClaimPvPToday(int stage) => GetEncoded(SaveKeys.CLAIM_PVP_TODAY + stage);

    /// <summary>
    /// Each stage has its own key, so clearing the claims takes one call per stage.
    /// </summary>
    public static void SetClaimPvPToday(int stage, int value) => SetEncoded(SaveKeys.CLAIM_PVP_TODAY + stage, value);

    public static int GetTodayPvPPoint() => GetEncoded(SaveKeys.TODAY_PVP_POINT);

    /// <summary>
    /// A loss may pass a negative value, but the sum stops at 0: 5 points and a value of -8 leave
    /// 0.
    /// </summary>
    public static void AddTodayPvPPoint(int value) =>
        SetEncoded(SaveKeys.TODAY_PVP_POINT, Math.Max(0, GetTodayPvPPoint().AddSaturated(value)));

    /// <summary>
    /// Neither the getter nor AddTodayPvPPoint looks at the date, so the points belong to one day
    /// only if this is called when the day changes.
    /// </summary>
    public static void ResetTodayPvPPoint() => SetEncoded(SaveKeys.TODAY_PVP_POINT, 0);

    public static int GetWinStreak() => GetEncoded(SaveKeys.WIN_STREAK_PVP);

    /// <summary>
    /// The streak stops at 9; a further win leaves it there.
    /// </summary>
    public static void AddWinStreak() =>
        SetEncoded(SaveKeys.WIN_STREAK_PVP, Math.Min(9, GetWinStreak().AddSaturated(1)));

    /// <summary>
    /// Clears only the streak. The stage reached and the claimed rewards have their own keys and
    /// must be reset separately.
    /// </summary>
    public static void ResetWinStreak() => SetEncoded(SaveKeys.WIN_STREAK_PVP, 0);

    public static void SetClaimWinStreak(int stage, int value) =>
        SetEncoded(SaveKeys.CLAIM_WIN_STREAK_PVP + stage, value);

    public static int GetCurrentStageStreak() => GetEncoded(SaveKeys.CURRENT_STAGE_STREAK);

    /// <summary>
    /// Stops at 8, independently of the streak's own limit of 9.
    /// </summary>
    public static void AddCurrentStageStreak() =>
        SetEncoded(SaveKeys.CURRENT_STAGE_STREAK, Math.Min(8, GetCurrentStageStreak().AddSaturated(1)));

    public static void ResetCurrentStageStreak() => SetEncoded(SaveKeys.CURRENT_STAGE_STREAK, 0);

    public static int GetRemainSuperLeague(int kind) => GetEncoded(SaveKeys.REMAIN_SUPER_LEAGUE + kind);

    public static void AddRemainSuperLeague(int kind) =>
        SetEncoded(SaveKeys.REMAIN_SUPER_LEAGUE + kind, GetRemainSuperLeague(kind).AddSaturated(1));

    public static void ResetRemainSuperLeague(int kind) => SetEncoded(SaveKeys.REMAIN_SUPER_LEAGUE + kind, 0);

    public static int GetSeasonJoinPVP() => GetEncoded(SaveKeys.SEASON_JOIN);

    public static void SetSeasonJoinPVP(int value) => SetEncoded(SaveKeys.SEASON_JOIN, value);

    public static int GetSeasonHistoryPoint(int index) => GetEncoded(SaveKeys.SEASON_HISTORY_POINT + index);

    public static void SetSeasonHistoryPoint(int index, int value) =>
        SetEncoded(SaveKeys.SEASON_HISTORY_POINT + index, value);

    public static int GetTop1Master() => GetEncoded(SaveKeys.TOP_1_MASTER);

    public static void AddTop1Master() => SetEncoded(SaveKeys.TOP_1_MASTER, GetTop1Master().AddSaturated(1));

    /// <summary>
    /// Leaves the claim record alone, which SetClaimTop1Master has to clear.
    /// </summary>
    public static void ResetTop1Master() => SetEncoded(SaveKeys.TOP_1_MASTER, 0);

    public static int GetClaimTop1Master() => GetEncoded(SaveKeys.CLAIM_TOP_1_MASTER);

    public static void SetClaimTop1Master(int value) => SetEncoded(SaveKeys.CLAIM_TOP_1_MASTER, value);

    public static int GetEventCoinPVP() =>
        GetStored(SaveKeys.MINI_EVENT_PVP_COIN + GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION));

    /// <summary>
    /// Unlike AddTodayPvPPoint, this has no lower limit, so a caller that passes a negative value
    /// must check the balance first.
    /// </summary>
    public static void AddEventCoinPVP(int value) =>
        SetStored(
            SaveKeys.MINI_EVENT_PVP_COIN + GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION),
            GetEventCoinPVP().AddSaturated(value)
        );

    public static int GetVideoEventCoinPVP() =>
        GetStored(SaveKeys.MINI_EVENT_PVP_VIDEO + GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION));

    public static void AddVideoEventCoinPVP(int value) =>
        SetStored(
            SaveKeys.MINI_EVENT_PVP_VIDEO + GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION),
            GetVideoEventCoinPVP().AddSaturated(value)
        );

    /// <summary>
    /// Affects only the counter under the event's current name.
    /// </summary>
    public static void ResetVideoEventCoinPVP() =>
        SetStored(SaveKeys.MINI_EVENT_PVP_VIDEO + GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION), 0);

    public static int GetLimitExchangeEventPVP(int pack) =>
        GetStored($"{SaveKeys.MINI_EVENT_PVP_LIMIT_EXCHANGE}{GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION)}{pack}");

    /// <summary>
    /// The key must be built exactly as in GetLimitExchangeEventPVP, otherwise the count would be
    /// written where nobody reads it.
    /// </summary>
    public static void AddLimitExchangeEventPVP(int pack) =>
        SetStored(
            $"{SaveKeys.MINI_EVENT_PVP_LIMIT_EXCHANGE}{GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION)}{pack}",
            GetLimitExchangeEventPVP(pack).AddSaturated(1)
        );

    public static int GetMiniEventPvPClaim(int mode, int index) =>
        GetStored($"{SaveKeys.MINI_EVENT_PVP_CLAIM}{GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION)}{mode}{index}");

    public static void SetMiniEventPvPClaim(int mode, int index, int value) =>
        SetStored($"{SaveKeys.MINI_EVENT_PVP_CLAIM}{GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION)}{mode}{index}", value);

    public static int GetOPDefeatedPvP1vs1() => GetDefeated("1VS1");

    public static void AddOPDefeatedPvP1vs1(int value) => AddDefeated("1VS1", value);

    public static int GetOPDefeatedPvP1vs3() => GetDefeated("1VS3");

    public static void AddOPDefeatedPvP1vs3(int value) => AddDefeated("1VS3", value);

    public static int GetOPDefeatedPvP2vs2() => GetDefeated("2VS2");

    public static void AddOPDefeatedPvP2vs2(int value) => AddDefeated("2VS2", value);

    public static int GetOPDefeatedSurvival() => GetDefeated("SURVIVAL");

    public static void AddOPDefeatedSurvival(int value) => AddDefeated("SURVIVAL", value);

    /// <summary>
    /// The mode text is part of the saved key, so the getter and the Add method of a mode must pass
    /// the same one.
    /// </summary>
    static string DefeatedKey(string mode) => $"OP_DEFEATED_{mode}{GAMESTATE.NameOf(MiniEvent.PVP_CHAMPION)}";

    static int GetDefeated(string mode) => GetStored(DefeatedKey(mode));

    static void AddDefeated(string mode, int value) =>
        SetStored(DefeatedKey(mode), GetDefeated(mode).AddSaturated(value));

    /// <summary>
    /// Without a record the rank reads as 30, so a result of 30 cannot be told apart from no
    /// result.
    /// </summary>
    public static int GetTopSurvival() => GetStored(SaveKeys.TOP_SURVIVAL, 30);

    /// <summary>
    /// Stores any rank as given, without comparing it to the old one. A caller that wants to keep
    /// the best rank has to compare first.
    /// </summary>
    public static void SetTopSurvival(int rank) => SetStored(SaveKeys.TOP_SURVIVAL, rank);

    public static int GetTopSurvival1vs100() => GetStored(SaveKeys.TOP_SURVIVAL_1VS100, 100);

    public static void SetTopSurvival1vs100(int rank) => SetStored(SaveKeys.TOP_SURVIVAL_1VS100, rank);

    // Older versions stored the squad values in Prefs, so these are the fallback.
    public static int GetTopSurvivalSquad() =>
        GetStored(SaveKeys.TOP_SURVIVAL_SQUAD, Prefs.GetInt(SaveKeys.TOP_SURVIVAL_SQUAD, 100));

    /// <summary>
    /// Writes only to the save. From then on the stored rank is found first and the value in Prefs
    /// no longer matters.
    /// </summary>
    public static void SetTopSurvivalSquad(int rank) => SetStored(SaveKeys.TOP_SURVIVAL_SQUAD, rank);

    public static int GetDayOfTop1() => GetEncoded(SaveKeys.COUNT_DAY_TOP_1);

    public static void AddDayOfTop1() => SetEncoded(SaveKeys.COUNT_DAY_TOP_1, GetDayOfTop1().AddSaturated(1));

    public static void ResetDayOfTop1() => SetEncoded(SaveKeys.COUNT_DAY_TOP_1, 0);

    public static int GetStateRewardSurvival(int rank) => GetEncoded(SaveKeys.REWARD_SURVIVAL + rank);

    public static void SetStateRewardSurvival(int rank, int value) =>
        SetEncoded(SaveKeys.REWARD_SURVIVAL + rank, value);

    /// <summary>
    /// Uses GetStored, whereas GetStateRewardSurvival uses GetEncoded. Do not swap the calls on one
    /// side only, or claimed rewards would be looked up in the wrong place.
    /// </summary>
    public static int GetStateRewardSurvival1vs100(int rank) => GetStored(SaveKeys.REWARD_SURVIVAL_1VS100 + rank);

    public static void SetStateRewardSurvival1vs100(int rank, int value) =>
        SetStored(SaveKeys.REWARD_SURVIVAL_1VS100 + rank, value);

    /// <summary>
    /// Falls back to Prefs for each rank separately, so one rank may come from the save while
    /// another still comes from the old place.
    /// </summary>
    public static int GetStateRewardSurvivalSquad(int rank) =>
        GetStored(SaveKeys.REWARD_SURVIVAL_SQUAD + rank, Prefs.GetInt(SaveKeys.REWARD_SURVIVAL_SQUAD + rank));

    public static void SetStateRewardSurvivalSquad(int rank, int value) =>
        SetStored(SaveKeys.REWARD_SURVIVAL_SQUAD + rank, value);

    public static int GetCrystalDropSurvival() => GetEncoded(SaveKeys.CRYSTAL_DROP_SURVIVAL);

    /// <summary>
    /// Replaces the number instead of adding to it, so a caller that counts drops must add the old
    /// value itself.
    /// </summary>
    public static void SetCrystalDropSurvival(int value) => SetEncoded(SaveKeys.CRYSTAL_DROP_SURVIVAL, value);

    public static int GetStoneSurvival() => GetStored(SaveKeys.STONE_SURVIVAL_TODAY);

    public static void AddStoneSurvival() =>
        SetStored(SaveKeys.STONE_SURVIVAL_TODAY, GetStoneSurvival().AddSaturated(1));

    /// <summary>
    /// Nothing in the two methods above checks the date; the count starts again only through this
    /// call.
    /// </summary>
    public static void ResetStoneSurvival() => SetStored(SaveKeys.STONE_SURVIVAL_TODAY, 0);
}
