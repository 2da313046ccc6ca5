namespace Vantorix.Game;

/// <summary>Shows the player's progress in the season, the rewards of all levels, and past seasons.</summary>
public sealed class UIPVPSeason : SingletonPopup<UIPVPSeason>
{
    public HangarTab[] tabs = [];
    public GameObject[] pages = [];
    public Text txtSeason = null!, txtTimeEnd = null!, txtMatches = null!, txtWinRate = null!, txtWinStreak = null!, txtNone = null!, txtAtEnd = null!, txtAtEndFrom = null!;

    /// <summary>Current day of the season, shown next to the rewards that unlock day by day.</summary>
    public Text txtDay = null!;
    public StageCell atEnd = null!;
    public ScrollRect track = null!;
    public GameObject levels = null!, past = null!;

    readonly List<SeasonLevel> shown = [];
    readonly List<SeasonPast> ended = [];
    int season, day;
    bool isRunning;

    public void Show()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            int number = i;
            tabs[i].button.OnClick.Set(() => ClickTab(number));
        }
        Turn(0);
        Refresh();
        Show(null, true, null);
        Invoke(nameof(ShowNext), 0, unscaled: true);
        GameRequests.ReadSeasonHistory.ReadSeasonHistory(reply =>
        {
            if (this.IsAlive() && reply is { status: ReplyStatus.Ok } && reply.point.Length >= MatchSeasons.Past)
                ShowPast([.. reply.point.Zip(reply.season)]);
        });
    }

    void ShowAtEnd()
    {
        Prize prize = TwinPower.PrizeOf(MatchSeasons.Current);
        atEnd.Show(prize, DecodeData.Get(GAMESTATE.PVP_POINT) >= TwinPower.Points ? TaskState.Open : TaskState.Locked, () => UIItemInfo.ShowToCome(prize));
        (txtAtEnd.Value, txtAtEndFrom.Value) = (prize.Info.Name, Say("season_twin", Number(TwinPower.Points)));
    }

    /// <summary>Scrolls to the first level with a reward to claim, or to the next level to reach.</summary>
    void ShowNext()
    {
        int first = Enumerable.Range(1, SeasonTrack.Levels).FirstOrDefault(static level => SeasonTrack.CanClaimOnce(level) || SeasonTrack.CanClaimEach(level), MatchLevels.Of(DecodeData.Get(GAMESTATE.PVP_POINT)) + 1);
        track.Show(shown[Math.Min(first, SeasonTrack.Levels) - 1].Get<UIRect>()!);
    }

    void ClickTab(int number)
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Turn(number);
    }

    void Turn(int page)
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            tabs[i].Show(i == page);
            pages[i].SetActive(i == page);
        }
    }

    void Refresh()
    {
        (season, day, isRunning) = (MatchSeasons.Current, MatchSeasons.Day, MatchSeasons.IsRunning);
        txtSeason.Value = Say("txt_season", Math.Max(1, season));
        txtMatches.Value = Say("season_matches", Number(ItemManager.GetTotalMatchPVP()));
        txtWinRate.Value = Say("season_wins", ItemManager.GetPVPSeasonWinrate());
        txtWinStreak.Value = Say("season_streak", ItemManager.GetWinStreak());
        ShowAtEnd();
        txtDay.Value = MatchSeasons.IsRunning ? Say("seven_today", MatchSeasons.Day + 1, MatchSeasons.Days) : "";
        shown.Fill(levels, "UI/SeasonLevel", [.. Enumerable.Range(1, SeasonTrack.Levels)], (row, level, _) => row.Show(level, Paid));
        ShowPast([.. Enumerable.Range(0, MatchSeasons.Past).Select(static place => (ItemManager.GetSeasonHistoryPoint(place), MatchSeasons.PastSeason(place)))]);
    }

    void ShowPast((int Points, int Season)[] seasons)
    {
        txtNone.GameObject.SetActive(seasons.Length == 0);
        ended.Fill(past, "UI/SeasonPast", seasons, static (row, season, _) => row.Show(season.Season, season.Points));
    }

    void Paid(RewardList? rewards) => UIRewardAll.ShowPaid(rewards, this, Refresh);

    protected override void Update()
    {
        string time = MatchSeasons.IsRunning ? Say("season_ends", EventTime.Text(MatchSeasons.Left)) : MatchSeasons.Current > 0 ? Say("season_over", MatchSeasons.Current) : "";
        if (txtTimeEnd.Value != time)
            txtTimeEnd.Value = time;
        // A new day unlocks rewards, a new season brings others, and those of an ended season are claimed in their own window.
        if ((season, day, isRunning) != (MatchSeasons.Current, MatchSeasons.Day, MatchSeasons.IsRunning))
            Refresh();
    }

    public void ClickHistory()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        UiUserPvPHistory.Open(OwnCard.Read());
    }
}

/// <summary>A level of match points with its two rewards.</summary>
public sealed class SeasonLevel : Component
{
    public Image back = null!, medal = null!;
    public Image[] stars = [];
    public Text txtPoints = null!;
    public StageCell once = null!, each = null!;

    public void Show(int level, Action<RewardList?> paid)
    {
        int points = MatchLevels.StartOf(level);
        bool isReached = DecodeData.Get(GAMESTATE.PVP_POINT) >= points;
        back.Sprite = Sprite.Load(isReached ? "ui/panel-card-selected" : "ui/panel-card");
        medal.Sprite = MatchStanding.MedalOf(points);
        for (int i = 0; i < stars.Length; i++)
            stars[i].Sprite = Sprite.Load(i < MatchStanding.StarsOf(points) ? "ui/star-on" : "ui/star-off");
        txtPoints.Value = Number(points);
        once.Show(SeasonTrack.OnceOf(level), SeasonTrack.IsOnceClaimed(level) ? TaskState.Done : SeasonTrack.CanClaimOnce(level) ? TaskState.Reached : TaskState.Open, () =>
        {
            if (SeasonTrack.CanClaimOnce(level))
                paid(SeasonTrack.ClaimOnce(level));
            else
                UIItemInfo.ShowToCome(SeasonTrack.OnceOf(level), Say("season_at", Number(points)));
        });
        bool isLate = isReached && MatchSeasons.Day < SeasonTrack.DayOf(level);
        each.Show(SeasonTrack.EachOf(level), SeasonTrack.IsEachClaimed(level) ? TaskState.Done : SeasonTrack.CanClaimEach(level) ? TaskState.Reached : isLate ? TaskState.Locked : TaskState.Open, () =>
        {
            if (SeasonTrack.CanClaimEach(level))
                paid(SeasonTrack.ClaimEach(level));
            else
                UIItemInfo.ShowToCome(SeasonTrack.EachOf(level), isLate ? Say("season_day", SeasonTrack.DayOf(level) + 1) : Say("season_at", Number(points)));
        });
    }
}

/// <summary>A past season and the title that the player earned in it.</summary>
public sealed class SeasonPast : Component
{
    public Image medal = null!;
    public Image[] stars = [];
    public Text txtSeason = null!, txtMonth = null!, txtTitle = null!, txtPoints = null!;

    public void Show(int season, int points)
    {
        medal.Sprite = MatchStanding.MedalOf(points);
        for (int i = 0; i < stars.Length; i++)
            stars[i].Sprite = Sprite.Load(i < MatchStanding.StarsOf(points) ? "ui/star-on" : "ui/star-off");
        (txtSeason.Value, txtMonth.Value) = (Say("txt_season", season), MatchSeasons.MonthOf(season));
        txtTitle.Value = MatchSeasons.TitleOf(points);
        txtPoints.Value = Number(points);
    }
}
