namespace Vantorix.Game;

/// <summary>
/// The clan tour: an hour in which each win counts for the player and the clan. Between two tours it shows the results
/// of the last one.
/// </summary>
public sealed class ClanTourScreen : Component
{
    public const string SceneName = "ClanTour";

    const float PollSeconds = 10;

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

    readonly List<ClanRow> shownRows = [];
    ReadClanTourConfigResponse? tour;

    /// <summary>The rankings; null until the server has answered.</summary>
    public static ReadTopClanTourResponse? Rankings { get; private set; }

    static long tourEndTime;

    static ClanTourScreen() =>
        World.OnReset(static () =>
        {
            Rankings = null;
            tourEndTime = 0;
        });

    /// <summary>Whether wins still count, because the tour that was shown here is not over.</summary>
    public static bool IsTourRunning => OwnClanBattle.TimeLeftText(tourEndTime) != "";

    protected override void Start()
    {
        Rankings = null;
        ContentPanel.SetActive(false);
        NoticeText.Value = Localize("clan_waiting");
        SoundManager.Instance.PlayMenuMusic();
        RequestTour();
    }

    /// <summary>Polls the tour, because other players win fights too.</summary>
    void RequestTour()
    {
        GameRequests.SendClanRequest(
            new ReadClanTourConfigRequest(),
            answer =>
            {
                tour = answer;
                tourEndTime = answer.IsRunning ? answer.EndTime : 0;
                GameRequests.SendClanRequest(
                    new ReadTopClanTourRequest(),
                    boards =>
                    {
                        Rankings = boards;
                        if (this.IsAlive())
                            Show();
                    },
                    ShowProblem
                );
            },
            ShowProblem
        );
        CallLater(nameof(RequestTour), PollSeconds, unscaled: true);
    }

    void ShowProblem(string problem)
    {
        if (this.IsAlive() && Rankings == null)
            NoticeText.Value = problem;
    }

    void Show()
    {
        ReadTopClanTourResponse boards = Rankings!;
        bool isOn = tour!.IsRunning;
        ContentPanel.SetActive(true);
        NoticeText.Value = "";
        TitleText.Value = Localize(isOn ? "clan_tour_on" : "clan_tour_next");
        AvatarImage.Sprite = Avatars.PictureOf(Avatars.OwnAvatar);
        PlayerNameText.Value = Text.Escape(ProgressStore.GetPlayerName(Localize(LocalizationKey.title_player)));
        PlayerWinsText.Value = Localize("clan_tour_wins", boards.OwnScore.WinCount);
        StreakText.Value = Localize("clan_tour_row", isOn ? boards.OwnScore.WinStreak : boards.OwnScore.MaxWinStreak);
        EmblemImage.Sprite = ClanScreen.EmblemSprite(boards.OwnClan.Emblem);
        ClanNameText.Value = Text.Escape(boards.OwnClan.Name);
        ClanWinsText.Value = Localize("clan_tour_wins", boards.OwnClan.WinCount);
        PlayButton.GameObject.SetActive(isOn);
        PlainPrice.Show(StakeText, RewardType.GOLD, BetWinnings.IsDailyLimitReached ? 0 : tour.StakeGold);
        RewardText.Value = "";
        shownRows.Fill(RowContainer, [.. boards.TopClans.Take(3).Select(ClanTourRankingsPopup.EntryOf)]);
        if (!isOn)
            GameRequests.SendClanRequest(new ReadClanTourPrizesRequest(), ShowReward);
    }

    void ShowReward(ReadClanTourPrizesResponse history)
    {
        if (!this.IsAlive() || tour is not { IsRunning: false })
            return;
        int gold = history.Prizes.Sum(static prize => prize.Gold);
        if (history.IsResultPending)
            RewardText.Value = Localize("clan_tour_counting");
        else if (gold > 0)
            RewardText.Value = Localize("clan_tour_prize", Number(gold));
        else
            RewardText.Value = Localize("clan_tour_no_prize");
    }

    protected override void Update()
    {
        if (tour == null)
            return;
        string left = OwnClanBattle.TimeLeftText(tour.IsRunning ? tour.EndTime : tour.NextStartTime);
        CountdownText.Value = left;
        if (left == "" && tour.IsRunning)
            PlayButton.GameObject.SetActive(false);
    }

    public void ClickPlay()
    {
        SoundManager.PlayClick();
        MatchTerms terms = new(MatchKind.PVP1vs1ClanTour, tour!.StakeGold);
        if (BetWinnings.CheckCanBet(terms))
            MatchGate.StartIfAllowed(() => MatchFlow.SearchOpponents(terms));
    }

    public void ClickRankings()
    {
        SoundManager.PlayClick();
        ClanTourRankingsPopup.Instance.Open();
    }

    public void ClickDetail()
    {
        SoundManager.PlayClick();
        ClanTourRulesPopup.Instance.Open();
    }

    public void ClickBack()
    {
        SoundManager.PlayClick();
        LoadingOverlay.LoadScene("ClanHome");
    }
}
