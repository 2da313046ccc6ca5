/*
 * Turns each call into a named event with named values and hands it to RecordEvent, which adds it
 * to Events and has PlayStatistics count it. Yes-or-no arguments are handled in one of three ways:
 * they choose between two event names, go out as 1 or 0, or stay a bool. ReportDailyTaskDone and
 * ReportTrackingQuestion also use Attribution, whose events come back through RecordEvent with an
 * arrow before the name. The methods don't depend on one another, so they can be called in any
 * order.
 */
namespace Vantorix.Game;

// Analytics events that no feature sends yet. Operators can use them for new features. Their names stay as they are,
// even misspelt ones, because the server adds up the numbers by name.
public partial class AnalyticsManager
{
    // Battles

    /// <summary>Reports any win, while <see cref="ReportNewLevel"/> leaves out levels below the last one.</summary>
    public void ReportLevelWin(int level) => RecordEvent("level_up", ("Level", level));

    public void ReportLevelLoss(int level) => RecordEvent("DefeatLevel", ("DefeatLevel", level));

    /// <summary>
    /// Level and wave tell where the difficulty was changed. The new difficulty is not among the
    /// values, so it can't be read from the event.
    /// </summary>
    public void ReportCampaignDifficultyChange(int level, int wave) =>
        RecordEvent("CampainDifficultControl", ("Level", level), ("Wave", wave));

    /// <summary>
    /// Values are identified by name, so their order may differ from that of the parameters. The
    /// bool is passed as it is, and FormatValue writes it as "True" or "False", not as 1 or 0.
    /// </summary>
    public void ReportForcedWave(string mode, int ship, int wave, bool isEvolved) =>
        RecordEvent("ForceNextWave", ("playMode", mode), ("wave", wave), ("evolved", isEvolved), ("ship", ship));

    public void ReportEndlessReward(int wave) => RecordEvent("Endless_Reward", ("Wave", wave));

    public void ReportTournamentCheck() => RecordEvent("TournamentChecking");

    public void ReportBossRushCompletion(int level) => RecordEvent("BossRush_Clear", ("BossRushLv", level));

    // Matches

    public void ReportOpponentSearch(MatchSize size, int firstFilter, int filter) =>
        RecordEvent(
            size == MatchSize.TwoPlayers ? "PVPMatchTwoPlayer" : "PVPMatchFourPlayer",
            ("StartFilter", firstFilter),
            ("FindQuality", filter)
        );

    /// <summary>
    /// The outcome is part of the event's name rather than a value, because the server adds up
    /// counts by name. Successful and failed attempts thus stay apart.
    /// </summary>
    public void ReportMatchJoining(bool isJoined, int players, int stake, int rewardKind) =>
        RecordEvent(
            isJoined ? "JoinPvpSuccess" : "JoinPvpFailed",
            ("Bet", stake),
            ("MaxPlayer", players),
            ("TypeReward", rewardKind)
        );

    /// <summary>
    /// Takes stake, reward kind and players in another order than ReportMatchJoining. They are all
    /// integers, so the compiler doesn't notice swapped arguments.
    /// </summary>
    public void ReportMatchReplay(int stake, int rewardKind, int players, int inGame) =>
        RecordEvent(
            "PVPReplay",
            ("Bet", stake),
            ("TypeReward", rewardKind),
            ("MaxPlayer", players),
            ("InGame", inGame)
        );

    public void ReportDuelDifference(int type, int difference) =>
        RecordEvent("PvP2Type", ("type", type), ("differrence", difference));

    public void ReportMissingResultPopup() => RecordEvent("NoEndGamePopup");

    /// <summary>
    /// The answer goes out as 1 or 0. A plain bool would appear as "True" or "False" instead.
    /// </summary>
    public void ReportUnlimitedPowerAnswer(bool isAccepted) =>
        RecordEvent("PVPWithoutLimitCP", ("agree", isAccepted ? 1 : 0));

    public void ReportFreeMatchAnswer(bool isAccepted) =>
        RecordEvent("PlayPVPReachFree", ("agree", isAccepted ? 1 : 0));

    // Economy and quests

    public void ReportCrystalsEarned(CrystalSource source, int amount, MatchKind pvpType) =>
        RecordEvent("Earn_Crystal", ("Chanel", source), ("Value", amount), ("PVPType", pvpType));

    public void ReportStarterPackPurchase() => RecordEvent("BuyStarterPackSuccess");

    public void ReportDailyTaskDone(int task)
    {
        RecordEvent("DailyTaskDone", ("Taskid", task));
        // Starting from a saved count of 0, the first call only saves 1, and the second saves 2
        // and sends "new_dailytask2". The third saves 3 and sends nothing; after that, the count
        // is no longer raised.
        TrackAtCount("AFDailyTaskDone", 2, "new_dailytask");
    }

    public void ReportDailyTaskCombo(int combo) => RecordEvent("DailyTaskCombo", ("Combo", combo));

    public void ReportOnlineQuest(int quest, string kind, bool isClaimed) =>
        RecordEvent(isClaimed ? "ClaimOnlineQuest" : "GetOnlineQuest", ("quest", quest), ("typeQuest", kind));

    // Accounts and social networks

    public void ReportSocialSignIn() => RecordEvent("FaceBook_Login", ("Noting", 0));

    public void ReportSocialAccount(string id, string mail) =>
        RecordEvent("IdFacebook", ("FacebookId", id), ("Email", mail));

    public void ReportAutomaticSignOut(AccountType kind) => RecordEvent("AutoLogout", ("accountType", kind));

    /// <param name="network">
    /// FACEBOOK_FANPAGE, FACEBOOK_GROUP, TWITTER, INSTAGRAM, TELEGRAM, DISCORD or YOUTUBE.
    /// </param>
    public void ReportSocialPopup(string network, bool isClicked) =>
        RecordEvent(isClicked ? "ClickPopupSocial" : "ShowPopupSocial", ("Social", network));

    public void ReportGroupJoined(string groupId) => RecordEvent("join_group", ("groupId", groupId));

    public void ReportTrackingQuestion()
    {
        RecordEvent("ATTShow");
        // Adds a second entry, "→ new_attshow" with af_quantity 1. PlayStatistics counts both
        // entries, so their sum is twice the number of questions.
        Attribution.Track("new_attshow");
    }

    public void ReportTrackingAllowed() => RecordEvent("ATTSuccess");

    public void ReportAttributionData(string data) => RecordEvent("AFConData", ("data", data));

    // Free rewards, and the adverts that they have replaced

    /// <param name="kind">The end of the event's name, such as "Crystal".</param>
    public void ReportBonus(string kind, bool isClicked) =>
        RecordEvent((isClicked ? "ClickBonus" : "ShowBonus") + kind);

    public void ReportDoubleGoldClick() => RecordEvent("ClickDoubleGold");

    public void ReportFreeRewardStart() => RecordEvent("ad_reward_start");

    /// <summary>
    /// The button is passed as an enum value, not as text, so that FormatValue can look up its
    /// stored name: BattleWheel, for example, has "Spin" in its attribute.
    /// </summary>
    public void ReportFreeRewardByButton(FreeRewardButton button) => RecordEvent("WatchVideo", ("VideoPlace", button));

    public void ReportDailyFreeReward(int stage) => RecordEvent("ClaimVideoRewardDaily", ("stageVideo", stage));

    public void ReportFreeRewardAvailability(string available) =>
        RecordEvent("VideoAdsAvailable", ("available", available));

    public void ReportMissingFreeReward(string place) => RecordEvent("Video_Not_Available", ("Video_Where_Not", place));

    public void ReportAdvertShown() => RecordEvent("ShowInter");

    /// <summary>
    /// Takes the same buttons as ReportFreeRewardByButton, but calls the value InterPlace instead
    /// of VideoPlace.
    /// </summary>
    public void ReportAdvertWatched(FreeRewardButton button) => RecordEvent("WatchInter", ("InterPlace", button));

    public void ReportAdvertLoaded(bool isLoaded) => RecordEvent("LoadInter", ("result", isLoaded ? 1 : 0));

    public void ReportAdvertFrequency(int result) => RecordEvent("SpamInter", ("result", result));
}
