namespace Vantorix.Game;

/// <summary>Shows the player's progress in the season, the rewards of all levels, and past seasons.</summary>
public sealed class MatchSeasonPopup : SingletonPopup<MatchSeasonPopup>
{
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
    int shownSeason;
    int shownDay;
    bool wasSeasonRunning;

    public void Show()
    {
        for (int i = 0; i < PageTabs.Length; i++)
        {
            int number = i;
            PageTabs[i].Button.OnClick.SetOnlyListener(() => ClickTab(number));
        }
        ShowPage(0);
        Refresh();
        ShowOnTop();
        CallLater(nameof(ScrollToNextLevel), 0, unscaled: true);
        GameRequests.ReadSeasonHistory.ReadOwn(reply =>
        {
            if (
                this.IsAlive()
                && reply is { Status: ReplyStatus.Ok }
                && reply.PointsBySeason.Length >= MatchSeasons.PastSeasonCount
            )
                ShowPastSeasons([.. reply.PointsBySeason.Zip(reply.Seasons)]);
        });
    }

    void ShowEndReward()
    {
        Prize prize = TwinPower.PrizeOf(MatchSeasons.CurrentSeason);
        bool hasEnoughPoints = ProtectedData.Get(SaveKeys.PvpPoints) >= TwinPower.MinMatchPoints;
        EndRewardCell.Show(
            prize,
            hasEnoughPoints ? TaskState.Open : TaskState.Locked,
            () => ItemInfoPopup.ShowFuturePrize(prize)
        );
        EndRewardText.Value = prize.Info.Name;
        EndRewardConditionText.Value = Localize("season_twin", Number(TwinPower.MinMatchPoints));
    }

    /// <summary>Scrolls to the first level with a reward to claim, or to the next level to reach.</summary>
    void ScrollToNextLevel()
    {
        int first = Enumerable
            .Range(1, MatchLevelRewards.LevelCount)
            .FirstOrDefault(
                static level => MatchLevelRewards.CanClaimOneTime(level) || MatchLevelRewards.CanClaimSeasonal(level),
                MatchPointLevels.LevelOf(ProtectedData.Get(SaveKeys.PvpPoints)) + 1
            );
        LevelScroll.Show(levelRows[Math.Min(first, MatchLevelRewards.LevelCount) - 1].Get<UIRect>()!);
    }

    void ClickTab(int number)
    {
        SoundManager.PlayClick();
        ShowPage(number);
    }

    void ShowPage(int page)
    {
        for (int i = 0; i < PageTabs.Length; i++)
        {
            PageTabs[i].Show(i == page);
            Pages[i].SetActive(i == page);
        }
    }

    void Refresh()
    {
        shownSeason = MatchSeasons.CurrentSeason;
        shownDay = MatchSeasons.DayOfSeason;
        wasSeasonRunning = MatchSeasons.IsRunning;
        SeasonText.Value = Localize("txt_season", Math.Max(1, shownSeason));
        MatchCountText.Value = Localize("season_matches", Number(PlayerState.GetSeasonMatches()));
        WinRateText.Value = Localize("season_wins", PlayerState.GetSeasonWinPercent());
        WinStreakText.Value = Localize("season_streak", PlayerState.GetWinStreak());
        ShowEndReward();
        DayText.Value = MatchSeasons.IsRunning
            ? Localize("seven_today", MatchSeasons.DayOfSeason + 1, MatchSeasons.LengthInDays)
            : "";
        levelRows.Fill(
            LevelRowParent,
            "UI/SeasonLevel",
            [.. Enumerable.Range(1, MatchLevelRewards.LevelCount)],
            (row, level, _) => row.Show(level, ShowRewards)
        );
        ShowPastSeasons([
            .. Enumerable
                .Range(0, MatchSeasons.PastSeasonCount)
                .Select(static place => (PlayerState.GetPastSeasonPoints(place), MatchSeasons.PastSeasonAt(place))),
        ]);
    }

    void ShowPastSeasons((int Points, int Season)[] seasons)
    {
        NoPastSeasonsText.GameObject.SetActive(seasons.Length == 0);
        pastSeasonRows.Fill(
            PastSeasonParent,
            "UI/SeasonPast",
            seasons,
            static (row, season, _) => row.Show(season.Season, season.Points)
        );
    }

    void ShowRewards(RewardList? rewards) => RewardPopup.SaveAndShow(rewards, this, Refresh);

    protected override void Update()
    {
        string time = "";
        if (MatchSeasons.IsRunning)
            time = Localize("season_ends", EventTime.FormatTimeLeft(MatchSeasons.TimeLeft));
        else if (MatchSeasons.CurrentSeason > 0)
            time = Localize("season_over", MatchSeasons.CurrentSeason);
        if (TimeLeftText.Value != time)
            TimeLeftText.Value = time;
        // A new day unlocks rewards, a new season brings others, and those of an ended season are claimed in their own
        // window.
        if (
            (shownSeason, shownDay, wasSeasonRunning)
            != (MatchSeasons.CurrentSeason, MatchSeasons.DayOfSeason, MatchSeasons.IsRunning)
        )
            Refresh();
    }

    public void ClickHistory()
    {
        SoundManager.PlayClick();
        MatchHistoryPopup.RequestAndShow(OwnProfile.Create());
    }
}

/// <summary>A level of match points with its two rewards.</summary>
public sealed class SeasonLevelRow : Component
{
    public Image Background = null!;
    public Image MedalImage = null!;
    public Image[] Stars = [];
    public Text PointsText = null!;
    public StageCell OneTimeRewardCell = null!;
    public StageCell SeasonalRewardCell = null!;

    public void Show(int level, Action<RewardList?> paid)
    {
        int points = MatchPointLevels.PointsFor(level);
        bool isReached = ProtectedData.Get(SaveKeys.PvpPoints) >= points;
        Background.Sprite = Sprite.Load(isReached ? "ui/panel-card-selected" : "ui/panel-card");
        MedalImage.Sprite = MatchStanding.MedalOf(points);
        for (int i = 0; i < Stars.Length; i++)
            Stars[i].Sprite = Sprite.Load(i < MatchStanding.StarsOf(points) ? "ui/star-on" : "ui/star-off");
        PointsText.Value = Number(points);
        OneTimeRewardCell.Show(
            MatchLevelRewards.OneTimeRewardOf(level),
            OneTimeStateOf(level),
            () =>
            {
                if (MatchLevelRewards.CanClaimOneTime(level))
                    paid(MatchLevelRewards.ClaimOneTime(level));
                else
                    ItemInfoPopup.ShowFuturePrize(
                        MatchLevelRewards.OneTimeRewardOf(level),
                        Localize("season_at", Number(points))
                    );
            }
        );
        bool unlocksLater = isReached && MatchSeasons.DayOfSeason < MatchLevelRewards.UnlockDayOf(level);
        SeasonalRewardCell.Show(
            MatchLevelRewards.SeasonalRewardOf(level),
            SeasonalStateOf(level, unlocksLater),
            () =>
            {
                if (MatchLevelRewards.CanClaimSeasonal(level))
                    paid(MatchLevelRewards.ClaimSeasonal(level));
                else
                    ItemInfoPopup.ShowFuturePrize(
                        MatchLevelRewards.SeasonalRewardOf(level),
                        unlocksLater
                            ? Localize("season_day", MatchLevelRewards.UnlockDayOf(level) + 1)
                            : Localize("season_at", Number(points))
                    );
            }
        );
    }

    static TaskState OneTimeStateOf(int level)
    {
        if (MatchLevelRewards.IsOneTimeClaimed(level))
            return TaskState.Claimed;
        return MatchLevelRewards.CanClaimOneTime(level) ? TaskState.Claimable : TaskState.Open;
    }

    static TaskState SeasonalStateOf(int level, bool unlocksLater)
    {
        if (MatchLevelRewards.IsSeasonalClaimed(level))
            return TaskState.Claimed;
        if (MatchLevelRewards.CanClaimSeasonal(level))
            return TaskState.Claimable;
        return unlocksLater ? TaskState.Locked : TaskState.Open;
    }
}

/// <summary>A past season and the title that the player earned in it.</summary>
public sealed class PastSeasonRow : Component
{
    public Image MedalImage = null!;
    public Image[] Stars = [];
    public Text SeasonText = null!;
    public Text MonthText = null!;
    public Text TitleText = null!;
    public Text PointsText = null!;

    public void Show(int season, int points)
    {
        MedalImage.Sprite = MatchStanding.MedalOf(points);
        for (int i = 0; i < Stars.Length; i++)
            Stars[i].Sprite = Sprite.Load(i < MatchStanding.StarsOf(points) ? "ui/star-on" : "ui/star-off");
        SeasonText.Value = Localize("txt_season", season);
        MonthText.Value = MatchSeasons.MonthOf(season);
        TitleText.Value = MatchSeasons.TitleOf(points);
        PointsText.Value = Number(points);
    }
}
