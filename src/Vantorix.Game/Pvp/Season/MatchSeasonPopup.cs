/*
 * Fills a tabbed popup from the season data stored on the device, then lets the server's list
 * replace the past seasons if it is at least as long. Show wires the tabs, calls Refresh to draw
 * everything, and sends the request. Refresh also records which season, day and running state it
 * has drawn. Update compares these with the live values and calls Refresh again when one differs,
 * so an open popup follows the change of a day or season.
 */
namespace Vantorix.Game;

/// <summary>Shows the player's progress in the season, the rewards of all levels, and past seasons.</summary>
public sealed class MatchSeasonPopup : SingletonPopup<MatchSeasonPopup>
{
    /// <summary>
    /// PageTabs and Pages belong together by index, so Pages needs at least as many entries as
    /// PageTabs.
    /// </summary>
    public HangarTab[] PageTabs = [];
    public GameObject[] Pages = [];
    public Text SeasonText = null!;
    public Text TimeLeftText = null!;
    public Text MatchCountText = null!;
    public Text WinRateText = null!;
    public Text WinStreakText = null!;
    public Text NoPastSeasonsText = null!;
    public Text EndRewardText = null!;
    public Text EndRewardConditionText = null!;

    /// <summary>Current day of the season, shown next to the rewards that unlock day by day.</summary>
    public Text DayText = null!;
    public StageCell EndRewardCell = null!;
    public ScrollRect LevelScroll = null!;
    public GameObject LevelRowParent = null!;
    public GameObject PastSeasonParent = null!;

    readonly List<SeasonLevelRow> levelRows = [];
    readonly List<PastSeasonRow> pastSeasonRows = [];

    // The state of the season that is currently displayed.
    int shownSeason;
    int shownDay;
    bool wasSeasonRunning;

    public void Show()
    {
        for (int i = 0; i < PageTabs.Length; i++)
        {
            // The lambda needs a copy of its own. It would otherwise share i with the other tabs,
            // and a click on any of them would pass the final value, PageTabs.Length.
            int page = i;
            PageTabs[i].Button.Clicked.SetOnlyListener(() => ClickTab(page));
        }
        ShowPage(0);
        Refresh();
        ShowOnTop();
        // Must come after Refresh, because ScrollToNextLevel indexes levelRows, which Refresh
        // fills.
        CallLater(nameof(ScrollToNextLevel), 0, unscaled: true);
        MatchRequests.ReadPastSeasons(
            "",
            reply =>
            {
                // The popup may be gone by the time the reply arrives. Without a usable reply, the
                // list that Refresh drew from the device stays.
                if (!this.Exists() || reply is not { Status: ReplyStatus.Ok })
                    return;
                // This device may know more seasons than the server.
                if (reply.PointsBySeason.Length >= MatchSeasons.PastSeasonCount)
                    ShowPastSeasons([.. reply.PointsBySeason.Zip(reply.Seasons)]);
            }
        );
    }

    void ShowEndReward()
    {
        Prize prize = TwinPower.GetPrize(MatchSeasons.CurrentSeason);
        // Decides only how the cell looks. The threshold is the one that MatchSeasonAwards applies
        // when the season ends, so an open cell matches what would be paid with these points.
        bool hasEnoughPoints = ProtectedData.Get(SaveKeys.PvpPoints) >= TwinPower.MinMatchPoints;
        EndRewardCell.Show(
            prize,
            hasEnoughPoints ? TaskState.Open : TaskState.Locked,
            () => ItemInfoPopup.ShowFuturePrize(prize)
        );
        EndRewardText.Value = prize.Info.Name;
        EndRewardConditionText.Value = Localize("match_season_twin_power", FormatNumber(TwinPower.MinMatchPoints));
    }

    /// <summary>Scrolls to the first level with a reward to claim, or to the next level to reach.</summary>
    void ScrollToNextLevel()
    {
        // The level after the one reached. At level LevelCount this would be one past the last
        // row, so the default below is capped with Math.Min.
        int nextLevel = MatchPointLevels.GetLevel(ProtectedData.Get(SaveKeys.PvpPoints)) + 1;
        int shownLevel = Enumerable
            .Range(1, MatchLevelRewards.LevelCount)
            .FirstOrDefault(
                static level => MatchLevelRewards.CanClaimOneTime(level) || MatchLevelRewards.CanClaimSeasonal(level),
                defaultValue: Math.Min(nextLevel, MatchLevelRewards.LevelCount)
            );
        // Levels count from 1 and rows from 0, so level 4 is levelRows[3].
        LevelScroll.ScrollTo(levelRows[shownLevel - 1].Get<UIRect>()!);
    }

    void ClickTab(int page)
    {
        SoundManager.PlayClick();
        ShowPage(page);
    }

    void ShowPage(int page)
    {
        for (int i = 0; i < PageTabs.Length; i++)
        {
            PageTabs[i].SetOpen(i == page);
            Pages[i].SetActive(i == page);
        }
    }

    void Refresh()
    {
        // These three must be stored on each refresh. If one kept an old value, the comparison in
        // Update would stay true and redraw the popup on every call.
        shownSeason = MatchSeasons.CurrentSeason;
        shownDay = MatchSeasons.DayOfSeason;
        wasSeasonRunning = MatchSeasons.IsRunning;
        // Before a season has been joined the number is 0, which is shown as season 1.
        SeasonText.Value = Localize("match_season_number", Math.Max(1, shownSeason));
        MatchCountText.Value = Localize("match_season_matches", FormatNumber(MatchRecords.GetSeasonMatches()));
        WinRateText.Value = Localize("match_season_wins", MatchRecords.GetSeasonWinPercent());
        WinStreakText.Value = Localize("match_season_streak", MatchRecords.GetWinStreak());
        ShowEndReward();
        DayText.Value = MatchSeasons.IsRunning
            ? Localize("seven_days_today", MatchSeasons.DayOfSeason, MatchSeasons.LengthInDays)
            : "";
        levelRows.Fill(
            LevelRowParent,
            "UI/SeasonLevelRow",
            [.. Enumerable.Range(1, MatchLevelRewards.LevelCount)],
            (row, level, _) => row.Show(level, ShowRewards)
        );
        // Drawn from the device's own records, so the page has its content before the server
        // answers. Index 0 is the latest season.
        ShowPastSeasons([
            .. Enumerable
                .Range(0, MatchSeasons.PastSeasonCount)
                .Select(static index =>
                    (MatchRecords.GetPastSeasonPoints(index), MatchSeasons.GetPastSeasonNumber(index))
                ),
        ]);
    }

    /// <summary>
    /// Takes points before season, in the order in which Zip pairs the reply, while the row takes
    /// season before points. Both are int, so the compiler would not notice a swap.
    /// </summary>
    void ShowPastSeasons((int Points, int Season)[] seasons)
    {
        NoPastSeasonsText.GameObject.SetActive(seasons.Length == 0);
        pastSeasonRows.Fill(
            PastSeasonParent,
            "UI/PastSeasonRow",
            seasons,
            static (row, season, _) => row.Show(season.Season, season.Points)
        );
    }

    /// <summary>
    /// Each level row gets this as its callback. Refresh is passed on so that the rows can be
    /// redrawn once a claim has changed what they offer.
    /// </summary>
    void ShowRewards(RewardList? rewards) => RewardPopup.SaveAndShow(rewards, this, Refresh);

    protected override void Update()
    {
        // Stays empty if no season is running and none has been joined.
        string time = "";
        if (MatchSeasons.IsRunning)
            time = Localize("match_season_ends", EventTime.FormatTimeLeft(MatchSeasons.TimeLeft));
        else if (MatchSeasons.CurrentSeason > 0)
            time = Localize("match_season_over", MatchSeasons.CurrentSeason);
        // The text is compared first because this runs continually, while the formatted time
        // changes far less often.
        if (TimeLeftText.Value != time)
            TimeLeftText.Value = time;
        // A new day unlocks rewards, a new season brings others, and those of an ended season are claimed in their own
        // window.
        if (
            shownSeason != MatchSeasons.CurrentSeason
            || shownDay != MatchSeasons.DayOfSeason
            || wasSeasonRunning != MatchSeasons.IsRunning
        )
            Refresh();
    }

    public void ClickHistory()
    {
        SoundManager.PlayClick();
        MatchHistoryPopup.RequestAndShow(OwnProfile.Create());
    }
}
