/*
 * Polls the tour and draws the latest answer. Read requests the times first and the rankings after
 * them, then Show fills the screen and, between two tours, also requests the prizes for
 * ShowReward. Update counts down from the last known times without asking the server. Boards and
 * end are static, so they outlast the scene and IsOn can be asked from elsewhere, until a reset of
 * the World clears them.
 */
namespace Vantorix.Game;

/// <summary>
/// The clan tour: an hour in which each win counts for the player and the clan. Between two tours it shows the results
/// of the last one.
/// </summary>
public sealed class ClanTourManager : Component
{
    public const string Scene = "ClanTour";

    const float PollSeconds = 10;

    public GameObject body = null!;
    public Text txtTitle = null!;
    public Text txtClock = null!;
    public Text txtNotice = null!;
    public Text txtName = null!;
    public Text txtWins = null!;
    public Text txtStreak = null!;
    public Text txtClan = null!;
    public Text txtClanWins = null!;
    public Text txtReward = null!;
    public Text txtStake = null!;
    public Image face = null!;
    public Image emblem = null!;
    public Button btnPlay = null!;
    public GameObject rows = null!;

    readonly List<ClanRow> shown = [];
    /// <summary>
    /// Null until the first answer. It is set before Boards, so Show, which runs only after the
    /// rankings have arrived, can rely on it.
    /// </summary>
    ReadClanTourConfigResponse? config;

    /// <summary>The rankings; null until the server has answered.</summary>
    public static ReadTopClanTourResponse? Boards { get; private set; }

    /// <summary>
    /// End of the running tour in the server's time, or 0 if the last answer said that none is
    /// running.
    /// </summary>
    static long end;

    /// <summary>
    /// A static constructor runs once, so the reset handler is registered only once, however often
    /// the scene is opened.
    /// </summary>
    static ClanTourManager() =>
        World.OnReset(static () =>
        {
            Boards = null;
            end = 0;
        });

    /// <summary>Whether wins still count, because the tour that was shown here is not over.</summary>
    public static bool IsOn => ClanMatches.TimeLeft(end) != "";

    protected override void Start()
    {
        // Drops the rankings of an earlier visit. Otherwise ShowProblem would take them for an
        // answer and keep the first error hidden.
        Boards = null;
        body.SetActive(false);
        txtNotice.Value = Localize("clan_waiting");
        SoundManager.Instance.PlayMenuMusicBg();
        Read();
    }

    /// <summary>Polls the tour, because other players win fights too.</summary>
    void Read()
    {
        // The rankings are requested only when the times have arrived, so they never come without
        // a config. The static values are stored even if the scene has gone meanwhile; only
        // drawing needs a living component.
        GameRequests.SendClanRequest(
            new ReadClanTourConfigRequest(),
            answer =>
            {
                config = answer;
                end = answer.ontime ? answer.tillEndMs : 0;
                GameRequests.SendClanRequest(
                    new ReadTopClanTourRequest(),
                    boards =>
                    {
                        Boards = boards;
                        if (this.IsAlive())
                            Show();
                    },
                    ShowProblem
                );
            },
            ShowProblem
        );
        // Scheduled without waiting for the answers, so a failed request is simply followed by the
        // next poll 10 seconds later.
        Invoke(nameof(Read), PollSeconds, unscaled: true);
    }

    /// <summary>
    /// Shows a problem only until the first rankings have arrived. Later failures stay silent and
    /// the last rankings remain visible.
    /// </summary>
    void ShowProblem(string problem)
    {
        if (this.IsAlive() && Boards == null)
            txtNotice.Value = problem;
    }

    void Show()
    {
        ReadTopClanTourResponse boards = Boards!;
        bool isOn = config!.ontime;
        body.SetActive(true);
        txtNotice.Value = "";
        txtTitle.Value = Localize(isOn ? "clan_tour_on" : "clan_tour_next");
        face.Sprite = Avatars.Picture(Avatars.Own);
        txtName.Value = Text.Escape(SyncDataUtil.GetNameUser(Localize(LocalizationKey.title_player)));
        txtWins.Value = Localize("clan_tour_wins", boards.mine.winCount);
        // During a tour this is the current streak, afterwards the longest one.
        txtStreak.Value = Localize("clan_tour_row", isOn ? boards.mine.winStreak : boards.mine.maxWinStreak);
        emblem.Sprite = ClanHomeManager.Emblem(boards.myClan.avatar);
        txtClan.Value = Text.Escape(boards.myClan.name);
        txtClanWins.Value = Localize("clan_tour_wins", boards.myClan.winCount);
        btnPlay.GameObject.SetActive(isOn);
        PlainPrice.Show(txtStake, TypeRewardAll.GOLD, BetWinnings.IsClosed ? 0 : config.goldCost);
        // Stays empty during a tour. Between two tours, ShowReward fills it when the history
        // arrives.
        txtReward.Value = "";
        shown.Fill(rows, [.. boards.topClan.Take(3).Select(PopupLeaderBoard.EntryOf)]);
        if (!isOn)
            GameRequests.SendClanRequest(new ReadClanTourHistoryRequest(), ShowReward);
    }

    void ShowReward(ReadClanTourHistoryResponse history)
    {
        // The answer can arrive after the scene has gone, or after a later poll has reported a new
        // tour. Old prizes must not appear beside a running one.
        if (!this.IsAlive() || config is not { ontime: false })
            return;
        // Adds up all prizes, so 200 and 50 show as 250 and an empty list gives 0, which means no
        // prize. While the results are still being counted, the sum is ignored.
        int gold = history.userRecs.Sum(static prize => prize.gold);
        if (history.isCounting)
            txtReward.Value = Localize("clan_tour_counting");
        else if (gold > 0)
            txtReward.Value = Localize("clan_tour_prize", Number(gold));
        else
            txtReward.Value = Localize("clan_tour_no_prize");
    }

    protected override void Update()
    {
        if (config == null)
            return;
        // Counts down to the end of a running tour, otherwise to the start of the next one.
        string left = ClanMatches.TimeLeft(config.ontime ? config.tillEndMs : config.tillNextMs);
        txtClock.Value = left;
        // The config still says that the tour is on until the next poll is answered, so the button
        // is hidden here as soon as the time is up.
        if (left == "" && config.ontime)
            btnPlay.GameObject.SetActive(false);
    }

    public void ClickPlay()
    {
        SoundManager.PlayClick();
        MatchTerms terms = new(PVPType.PVP1vs1ClanTour, config!.goldCost);
        // The search needs both checks: MayBet must accept the stake, and MatchGate must run the
        // callback.
        if (BetWinnings.MayBet(terms))
            MatchGate.Enter(() => MatchFlow.Search(terms));
    }

    public void ClickBoards()
    {
        SoundManager.PlayClick();
        PopupLeaderBoard.Instance.Open();
    }

    public void ClickDetail()
    {
        SoundManager.PlayClick();
        PopupDetailClanTour.Instance.Open();
    }

    public void ClickBack()
    {
        SoundManager.PlayClick();
        WaitScene.LoadScene("ClanHome");
    }
}
