/*
 * Builds the season window from local data first and then keeps it current. Show wires the tabs,
 * calls Refresh to fill the texts, the SeasonLevel rows and the SeasonPast rows, and then asks the
 * server for a history that replaces the local one. A click on a level's cell claims through
 * SeasonTrack and hands the rewards to ShowRewards, which passes Refresh along so that the rows
 * can be redrawn. Update rewrites the remaining time and calls Refresh when season, day or running
 * state differ from those that Refresh last stored.
 */
namespace Vantorix.Game;

/// <summary>Shows the player's progress in the season, the rewards of all levels, and past seasons.</summary>
public sealed class UIPVPSeason : SingletonPopup<UIPVPSeason>
{
    public HangarTab[] tabs = [];
    public GameObject[] pages = [];
    public Text txtSeason = null!;
    public Text txtTimeEnd = null!;
    public Text txtMatches = null!;
    public Text txtWinRate = null!;
    public Text txtWinStreak = null!;
    public Text txtNone = null!;
    public Text txtAtEnd = null!;
    public Text txtAtEndFrom = null!;

    /// <summary>Current day of the season, shown next to the rewards that unlock day by day.</summary>
    public Text txtDay = null!;
    public StageCell atEnd = null!;
    public ScrollRect track = null!;
    public GameObject levels = null!;
    public GameObject past = null!;

    /// <summary>
    /// Filled by Refresh in level order, so the row of level 1 is at index 0. ScrollToNext relies
    /// on this.
    /// </summary>
    readonly List<SeasonLevel> shown = [];
    readonly List<SeasonPast> pastRows = [];
    /// <summary>
    /// Season, day and running state as of the last Refresh, for Update to compare with the current
    /// ones.
    /// </summary>
    int season;
    int day;
    bool isRunning;

    public void Show()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            // Each handler needs its own copy: the loop variable is shared, so all handlers would
            // see its final value, tabs.Length.
            int number = i;
            tabs[i].button.OnClick.Set(() => ClickTab(number));
        }
        ShowPage(0);
        Refresh();
        ShowOnTop();
        // Has to come after Refresh, since it indexes the rows that Refresh creates. Unscaled time
        // lets it run even while game time is stopped.
        Invoke(nameof(ScrollToNext), 0, unscaled: true);
        GameRequests.ReadSeasonHistory.ReadSeasonHistory(reply =>
        {
            // The window may be gone when the reply arrives. A reply with fewer seasons than the
            // local list is ignored, so the rows from Refresh stay.
            if (this.IsAlive() && reply is { status: ReplyStatus.Ok } && reply.point.Length >= MatchSeasons.PastCount)
                ShowPast([.. reply.point.Zip(reply.season)]);
        });
    }

    void ShowEndReward()
    {
        Prize prize = TwinPower.PrizeOf(MatchSeasons.Current);
        bool hasEnoughPoints = DecodeData.Get(SaveKeys.PVP_POINT) >= TwinPower.Points;
        atEnd.Show(prize, hasEnoughPoints ? TaskState.Open : TaskState.Locked, () => UIItemInfo.ShowFuturePrize(prize));
        txtAtEnd.Value = prize.Info.Name;
        txtAtEndFrom.Value = Localize("season_twin", Number(TwinPower.Points));
    }

    /// <summary>Scrolls to the first level with a reward to claim, or to the next level to reach.</summary>
    void ScrollToNext()
    {
        // With nothing to claim, the fallback is the level after the one reached: 5 if level 4 is
        // reached. At level 15 it would be 16, which has no row, so it is limited to 15 below, the
        // row at index 14.
        int first = Enumerable
            .Range(1, SeasonTrack.Levels)
            .FirstOrDefault(
                static level => SeasonTrack.CanClaimOneTime(level) || SeasonTrack.CanClaimSeasonal(level),
                MatchLevels.Of(DecodeData.Get(SaveKeys.PVP_POINT)) + 1
            );
        track.Show(shown[Math.Min(first, SeasonTrack.Levels) - 1].Get<UIRect>()!);
    }

    void ClickTab(int number)
    {
        SoundManager.PlayClick();
        ShowPage(number);
    }

    void ShowPage(int page)
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            tabs[i].Show(i == page);
            pages[i].SetActive(i == page);
        }
    }

    void Refresh()
    {
        // These three must be stored on each refresh. Otherwise Update would keep finding a
        // difference and refresh in every frame.
        season = MatchSeasons.Current;
        day = MatchSeasons.Day;
        isRunning = MatchSeasons.IsRunning;
        // A season number below 1 is shown as 1.
        txtSeason.Value = Localize("txt_season", Math.Max(1, season));
        txtMatches.Value = Localize("season_matches", Number(ItemManager.GetTotalMatchPVP()));
        txtWinRate.Value = Localize("season_wins", ItemManager.GetPVPSeasonWinrate());
        txtWinStreak.Value = Localize("season_streak", ItemManager.GetWinStreak());
        ShowEndReward();
        // Days count from 0 in MatchSeasons, so day 0 is shown as day 1.
        txtDay.Value = MatchSeasons.IsRunning ? Localize("seven_today", MatchSeasons.Day + 1, MatchSeasons.Days) : "";
        shown.Fill(
            levels,
            "UI/SeasonLevel",
            [.. Enumerable.Range(1, SeasonTrack.Levels)],
            (row, level, _) => row.Show(level, ShowRewards)
        );
        ShowPast([
            .. Enumerable
                .Range(0, MatchSeasons.PastCount)
                .Select(static place => (ItemManager.GetSeasonHistoryPoint(place), MatchSeasons.PastSeason(place))),
        ]);
    }

    void ShowPast((int Points, int Season)[] seasons)
    {
        txtNone.GameObject.SetActive(seasons.Length == 0);
        pastRows.Fill(
            past,
            "UI/SeasonPast",
            seasons,
            static (row, season, _) => row.Show(season.Season, season.Points)
        );
    }

    void ShowRewards(RewardList? rewards) => UIRewardAll.ShowPaid(rewards, this, Refresh);

    protected override void Update()
    {
        // Stays empty if no season is running and the season number is 0.
        string time = "";
        if (MatchSeasons.IsRunning)
            time = Localize("season_ends", EventTime.Text(MatchSeasons.Left));
        else if (MatchSeasons.Current > 0)
            time = Localize("season_over", MatchSeasons.Current);
        if (txtTimeEnd.Value != time)
            txtTimeEnd.Value = time;
        // A new day unlocks rewards, a new season brings others, and those of an ended season are claimed in their own
        // window.
        if ((season, day, isRunning) != (MatchSeasons.Current, MatchSeasons.Day, MatchSeasons.IsRunning))
            Refresh();
    }

    public void ClickHistory()
    {
        SoundManager.PlayClick();
        UiUserPvPHistory.Open(OwnProfile.Create());
    }
}

/// <summary>A level of match points with its two rewards.</summary>
public sealed class SeasonLevel : Component
{
    public Image back = null!;
    public Image medal = null!;
    public Image[] stars = [];
    public Text txtPoints = null!;
    public StageCell once = null!;
    public StageCell seasonalReward = null!;

    public void Show(int level, Action<RewardList?> paid)
    {
        int points = MatchLevels.StartOf(level);
        bool isReached = DecodeData.Get(SaveKeys.PVP_POINT) >= points;
        back.Sprite = Sprite.Load(isReached ? "ui/panel-card-selected" : "ui/panel-card");
        medal.Sprite = MatchStanding.MedalOf(points);
        for (int i = 0; i < stars.Length; i++)
            stars[i].Sprite = Sprite.Load(i < MatchStanding.StarsOf(points) ? "ui/star-on" : "ui/star-off");
        txtPoints.Value = Number(points);
        once.Show(
            SeasonTrack.OneTimeRewardOf(level),
            OneTimeStateOf(level),
            () =>
            {
                // Checked at the click and not only when drawn, as the state may have changed
                // since.
                if (SeasonTrack.CanClaimOneTime(level))
                    paid(SeasonTrack.ClaimOneTime(level));
                else
                    UIItemInfo.ShowFuturePrize(
                        SeasonTrack.OneTimeRewardOf(level),
                        Localize("season_at", Number(points))
                    );
            }
        );
        // True only if the points suffice and just the day is missing. Level 5 unlocks on day 2 *
        // (5 - 1) = 8, counted from 0, so until then the popup names day 9.
        bool unlocksLater = isReached && MatchSeasons.Day < SeasonTrack.UnlockDayOf(level);
        seasonalReward.Show(
            SeasonTrack.SeasonalRewardOf(level),
            SeasonalStateOf(level, unlocksLater),
            () =>
            {
                if (SeasonTrack.CanClaimSeasonal(level))
                    paid(SeasonTrack.ClaimSeasonal(level));
                else
                    UIItemInfo.ShowFuturePrize(
                        SeasonTrack.SeasonalRewardOf(level),
                        unlocksLater
                            ? Localize("season_day", SeasonTrack.UnlockDayOf(level) + 1)
                            : Localize("season_at", Number(points))
                    );
            }
        );
    }

    static TaskState OneTimeStateOf(int level)
    {
        if (SeasonTrack.IsOneTimeClaimed(level))
            return TaskState.Done;
        return SeasonTrack.CanClaimOneTime(level) ? TaskState.Reached : TaskState.Open;
    }

    static TaskState SeasonalStateOf(int level, bool unlocksLater)
    {
        // Has to come before the lock: PayBeforeLoss can pay a reward ahead of its unlock day.
        // Once the level is reached again, that reward would otherwise appear as Locked although
        // it is claimed.
        if (SeasonTrack.IsSeasonalClaimed(level))
            return TaskState.Done;
        if (SeasonTrack.CanClaimSeasonal(level))
            return TaskState.Reached;
        return unlocksLater ? TaskState.Locked : TaskState.Open;
    }
}

/// <summary>A past season and the title that the player earned in it.</summary>
public sealed class SeasonPast : Component
{
    public Image medal = null!;
    public Image[] stars = [];
    public Text txtSeason = null!;
    public Text txtMonth = null!;
    public Text txtTitle = null!;
    public Text txtPoints = null!;

    /// <summary>
    /// Medal, stars and title are all derived from the points, so a row needs nothing but the
    /// season and its final points.
    /// </summary>
    public void Show(int season, int points)
    {
        medal.Sprite = MatchStanding.MedalOf(points);
        for (int i = 0; i < stars.Length; i++)
            stars[i].Sprite = Sprite.Load(i < MatchStanding.StarsOf(points) ? "ui/star-on" : "ui/star-off");
        txtSeason.Value = Localize("txt_season", season);
        txtMonth.Value = MatchSeasons.MonthOf(season);
        txtTitle.Value = MatchSeasons.TitleOf(points);
        txtPoints.Value = Number(points);
    }
}
