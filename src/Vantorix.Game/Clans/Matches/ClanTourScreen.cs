namespace Vantorix.Game;

/// <summary>
/// The clan tour: an hour in which each win counts for the player and the clan. Between two tours it shows the results
/// of the last one.
/// </summary>
public sealed class ClanTourScreen : Component
{
    public const string SceneName = "ClanTour";

    const float PollSeconds = 10;

    /// <summary>Seconds after the start or end of a tour until the new state is requested.</summary>
    const float ChangeRequestDelay = 1;

    const int ShownClanCount = 3;

    public GameObject ContentPanel = null!;
    public Text TitleText = null!;
    public Text CountdownText = null!;
    public Text NoticeText = null!;
    public Text PlayerNameText = null!;
    public Text PlayerWinsText = null!;
    public Text StreakText = null!;
    public Text ClanNameText = null!;
    public Text ClanWinsText = null!;
    public Text RewardText = null!;
    public Text StakeText = null!;
    public Image AvatarImage = null!;
    public Image EmblemImage = null!;
    public Button PlayButton = null!;
    public GameObject RowContainer = null!;

    readonly List<ListRow> shownRows = [];
    ReadClanTourTimesResponse? tourTimes;

    /// <summary>Start or end of a tour after which this screen has requested the new state.</summary>
    long requestedChange;

    /// <summary>Null until the server has answered.</summary>
    public static ReadClanTourLeaderboardsResponse? Leaderboards { get; private set; }

    /// <summary>End of the tour that was shown here last; 0 if none was running.</summary>
    static long tourEndTime;

    static ClanTourScreen() =>
        World.OnReset(static () =>
        {
            Leaderboards = null;
            tourEndTime = 0;
        });

    /// <summary>Whether wins still count, because the tour that was shown here is not over.</summary>
    public static bool IsTourRunning => !OwnClanBattle.IsOver(tourEndTime);

    protected override void Start()
    {
        Leaderboards = null;
        ContentPanel.SetActive(false);
        NoticeText.Value = Localize("loading_one_moment");
        SoundManager.Instance.PlayMenuMusic();
        RequestTour();
    }

    /// <summary>Requests the tour and its rankings again and again, because other players win fights too.</summary>
    void RequestTour()
    {
        ClanRequests.Send(new ReadClanTourTimesRequest(), ReceiveTour, ShowProblem);
        CallLater(nameof(RequestTour), PollSeconds, unscaled: true);
    }

    void ReceiveTour(ReadClanTourTimesResponse answer)
    {
        tourTimes = answer;
        tourEndTime = answer.IsRunning ? answer.EndTime : 0;
        ClanRequests.Send(new ReadClanTourLeaderboardsRequest(), ReceiveLeaderboards, ShowProblem);
    }

    void ReceiveLeaderboards(ReadClanTourLeaderboardsResponse answer)
    {
        Leaderboards = answer;
        if (this.Exists())
            ShowTour(tourTimes!, answer);
    }

    void ShowProblem(string problem)
    {
        if (this.Exists() && Leaderboards == null)
            NoticeText.Value = problem;
    }

    void ShowTour(ReadClanTourTimesResponse times, ReadClanTourLeaderboardsResponse boards)
    {
        ContentPanel.SetActive(true);
        NoticeText.Value = "";
        ShowTimeLeft(times);
        ShowPlayer(boards.OwnScore, times.IsRunning);
        ShowClan(boards.OwnClan);
        shownRows.Fill(
            RowContainer,
            [.. boards.TopClans.Take(ShownClanCount).Select(ClanTourRankingsPopup.CreateEntry)]
        );
        PlayButton.GameObject.SetActive(times.IsRunning);
        PlainPrice.Show(StakeText, RewardType.Gold, StakeWinnings.IsDailyLimitReached ? 0 : times.StakeGold);
        // Between two tours, the text stays until the server has answered. Otherwise, it would flicker.
        if (times.IsRunning)
            RewardText.Value = "";
        else
            ClanRequests.Send(new ReadClanTourPrizesRequest(), ShowReward);
    }

    void ShowPlayer(ClanTourPlayerScore score, bool isTourRunning)
    {
        AvatarImage.Sprite = Avatars.GetPicture(Avatars.ChosenAvatar);
        PlayerNameText.Value = Text.Escape(ProgressStore.GetPlayerName(Localize(LocalizationKey.title_player)));
        PlayerWinsText.Value = Localize("clan_tour_wins", score.WinCount);
        StreakText.Value = Localize("clan_tour_streak", isTourRunning ? score.WinStreak : score.MaxWinStreak);
    }

    void ShowClan(ClanTourClanScore clan)
    {
        EmblemImage.Sprite = ClanScreen.GetEmblemSprite(clan.Emblem);
        ClanNameText.Value = Text.Escape(clan.Name);
        ClanWinsText.Value = Localize("clan_tour_wins", clan.WinCount);
    }

    void ShowReward(ReadClanTourPrizesResponse history)
    {
        if (!this.Exists() || tourTimes is not { IsRunning: false })
            return;
        int gold = history.Prizes.Sum(static prize => prize.Gold);
        if (history.IsResultPending)
            RewardText.Value = Localize("clan_tour_counting");
        else if (gold > 0)
            RewardText.Value = Localize("clan_tour_prize", FormatNumber(gold));
        else
            RewardText.Value = Localize("clan_tour_no_prize");
    }

    protected override void Update()
    {
        if (tourTimes is not { } times)
            return;
        ShowTimeLeft(times);
        if (times.IsRunning && OwnClanBattle.IsOver(times.EndTime))
            PlayButton.GameObject.SetActive(false);
        RequestChange(times.IsRunning ? times.EndTime : times.NextStartTime);
    }

    /// <summary>
    /// Shows when the tour ends, or when the next one begins. When that one begins, its end is not known until the
    /// server has answered.
    /// </summary>
    void ShowTimeLeft(ReadClanTourTimesResponse times)
    {
        bool isRunning = times.IsRunning && !OwnClanBattle.IsOver(times.EndTime);
        string timeLeft = OwnClanBattle.FormatTimeLeft(isRunning ? times.EndTime : times.NextStartTime);
        string title = isRunning ? "clan_tour_on" : "clan_tour_next";
        TitleText.Value = Localize(timeLeft == "" ? "loading_one_moment" : title);
        CountdownText.Value = timeLeft;
    }

    /// <summary>Requests the new state soon after a tour has begun or ended, instead of at the next poll.</summary>
    /// <param name="time">When the tour begins or ends, in milliseconds since 1970.</param>
    void RequestChange(long time)
    {
        if (time == requestedChange || !OwnClanBattle.IsOver(time))
            return;
        requestedChange = time;
        CancelCalls(nameof(RequestTour));
        CallLater(nameof(RequestTour), ChangeRequestDelay, unscaled: true);
    }

    public void ClickPlay()
    {
        SoundManager.PlayClick();
        MatchTerms terms = new(MatchKind.PvP1vs1ClanTour, tourTimes!.StakeGold);
        if (StakeWinnings.CheckStakeAndNotify(terms))
            MatchGate.StartIfAllowed(() => MatchFlow.SearchOpponents(terms));
    }

    public void ClickRankings()
    {
        SoundManager.PlayClick();
        ClanTourRankingsPopup.Instance.Open();
    }

    public void ClickRules()
    {
        SoundManager.PlayClick();
        ClanTourRulesPopup.Instance.Open();
    }

    public void ClickBack()
    {
        SoundManager.PlayClick();
        LoadingOverlay.LoadScene("Clan");
    }
}
