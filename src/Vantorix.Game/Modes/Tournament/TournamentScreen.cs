/*
 * Draws the tournament that CurrentTournament holds and starts the player's own battle in it.
 * While the screen is enabled, Refresh listens to the Changed event, so a change in that state
 * leads to a redraw. Update covers what the clock alone can change: the state line and the play
 * button's switch to "too late". JoinAndPay checks the conditions and asks the server;
 * PayAndStartBattle then charges the player and leaves for the loading scene. ClaimPrizes collects
 * the rewards and redraws.
 */
namespace Vantorix.Game;

/// <summary>
/// Tournament screen: the ranking in each league, and the button to take part. Players can view all leagues, but join
/// only their own.
/// </summary>
public sealed class TournamentScreen : Component
{
    const float RetryInterval = 5;

    /// <summary>A tournament is an endless battle, and costs as much energy.</summary>
    const int EnergyCost = PlayerEnergy.EndlessCost;

    public Text StateText = null!;
    public Text PlayerCountText = null!;
    public Text PlayButtonText = null!;
    public Text FeeText = null!;
    public Text EnergyText = null!;
    public Text PointsText = null!;
    public LeagueTab[] LeagueTabs = [];
    public TournamentRankingRow[] RankingRows = [];
    public TournamentRankingRow OwnRow = null!;

    /// <summary>The parts of the play button that show the price.</summary>
    public GameObject[] FeeParts = [];

    public GameObject RankingPanel = null!;
    public GameObject LoadingNotice = null!;
    public GameObject OfflineNotice = null!;
    public GameObject NobodyNotice = null!;
    public Button PlayButton = null!;
    public Button ClaimButton = null!;
    public Button AllTimeRankingButton = null!;

    /// <summary>
    /// Stays false after a failed attempt, so the player can try again, and turns true only once
    /// everything is paid, to block clicks while the next scene loads.
    /// </summary>
    bool isLeaving;

    static CurrentTournament Tournament => CurrentTournament.Instance;

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusic();
        for (int i = 0; i < LeagueTabs.Length; i++)
        {
            // Declared inside the loop, so each listener keeps its own league; the tab at index 0
            // is league 1.
            int league = i + 1;
            LeagueTabs[i].Button.Clicked.SetOnlyListener(() => ViewLeague(league));
        }
        PlayButton.Clicked.SetOnlyListener(JoinAndPay);
        ClaimButton.Clicked.SetOnlyListener(ClaimPrizes);
        AllTimeRankingButton.Clicked.SetOnlyListener(static () => AllTimeRankingPopup.Instance.ShowTournaments());
        Tournament.LoadLeague();
        Refresh();
    }

    protected override void OnEnable() => Tournament.Changed += Refresh;

    protected override void OnDisable()
    {
        // Asking HasInstance first keeps the screen from reaching for Instance when there is none
        // left to unsubscribe from.
        if (CurrentTournament.HasInstance)
            Tournament.Changed -= Refresh;
    }

    static void ViewLeague(int league)
    {
        SoundManager.PlayClick();
        Tournament.LoadLeague(league);
    }

    public void ClickHome()
    {
        SoundManager.PlayClick();
        MapModeList.GoBack();
    }

    void Refresh()
    {
        RetryLaterIfOffline();
        for (int i = 0; i < LeagueTabs.Length; i++)
        {
            int league = i + 1;
            LeagueTabs[i].Show(league == Tournament.ViewedLeague, league == CurrentTournament.OwnLeague);
        }
        PointsText.Value = FormatNumber(CurrentTournament.AllTimePoints);
        EnergyText.Value = FormatNumber(EnergyCost);
        ShowPlayButton();
        ClaimButton.GameObject.SetActive(Tournament.CanClaim);
        bool hasRanking = Tournament.Ranking != null;
        // If there is a ranking, both notices stay hidden, even offline.
        LoadingNotice.SetActive(!hasRanking && !Tournament.IsOffline);
        OfflineNotice.SetActive(!hasRanking && Tournament.IsOffline);
        ShowRanking(Tournament.Ranking);
    }

    void RetryLaterIfOffline()
    {
        // Cancelling first leaves at most one retry pending, however often Refresh runs, and none
        // once the connection is back.
        CancelCalls();
        if (Tournament.IsOffline)
            CallLater(static () => Tournament.LoadLeague(Tournament.ViewedLeague), RetryInterval);
    }

    void ShowRanking(TournamentStanding? ranking)
    {
        List<TournamentScore> rows = ranking?.Rows ?? [];
        int ownPlace = Tournament.OwnPlace;
        RankingPanel.SetActive(ranking != null);
        PlayerCountText.Value = FormatNumber(ranking?.PlayerCount ?? 0);
        NobodyNotice.SetActive(ranking != null && rows.Count == 0);
        for (int i = 0; i < RankingRows.Length; i++)
        {
            RankingRows[i].GameObject.SetActive(i < rows.Count);
            if (i < rows.Count)
                RankingRows[i].ShowPlayer(i + 1, rows[i], isOwn: ownPlace == i + 1);
        }
        OwnRow.GameObject.SetActive(Tournament.IsOwnLeague && ranking != null);
        // Filled even while hidden. Place 5 reads rows[4], so OwnPlace must not be larger than the
        // number of loaded rows.
        OwnRow.ShowPlayer(ownPlace, ownPlace > 0 ? rows[ownPlace - 1] : CreateEmptyScore(), isOwn: true);
    }

    /// <summary>Returns the row of a player who has no place yet.</summary>
    static TournamentScore CreateEmptyScore() =>
        new()
        {
            PlayerId = PlayerSession.PlayerId,
            Name = CurrentTournament.OwnName,
            CountryCode = PlayerSession.OwnProfile.CountryCode ?? "",
            Avatar = Avatars.ChosenAvatar,
        };

    /// <summary>
    /// Shows the play button if the player's league is open. Shortly before the end, it says "too late" instead of the
    /// price, so that nobody wastes the fee.
    /// </summary>
    void ShowPlayButton()
    {
        // Visibility and price follow different rules: the button can be visible in the player's
        // own league while CanJoin is already false, and then shows the late text.
        PlayButton.GameObject.SetActive(
            Tournament.Ranking != null && Tournament.Phase == TournamentPhase.Running && Tournament.IsOwnLeague
        );
        bool canJoin = Tournament.CanJoin;
        // The sum stands for one currency, so only one of the amounts should be above 0: 300 gold
        // and 0 crystals shows 300 gold.
        PlainPrice.Show(
            FeeText,
            Tournament.Fee.Gold > 0 ? RewardType.Gold : RewardType.Crystal,
            Tournament.Fee.Gold + Tournament.Fee.Crystals,
            canJoin
        );
        PlayButtonText.Key = canJoin ? "boss_rush_fight" : "tournament_too_late";
        foreach (GameObject part in FeeParts)
            part.SetActive(canJoin);
        UIRect textRect = PlayButtonText.Get<UIRect>()!;
        if (canJoin)
        {
            // The price is to the right of the text.
            textRect.SizeDelta = new(210, 70);
            textRect.AnchoredPosition = new(-118, 3);
        }
        else
        {
            textRect.SizeDelta = new(440, 70);
            textRect.AnchoredPosition = new(0, 3);
        }
    }

    protected override void Update()
    {
        // Compares with what is on screen instead of keeping a flag; ShowPlayButton sets each part
        // to CanJoin, so the next frame finds them equal. Needs at least one fee part.
        bool showsPrice = FeeParts[0].IsActive;
        if (showsPrice != Tournament.CanJoin)
            ShowPlayButton();
        string state = DescribeState();
        // The text is built on each frame, but assigned only when it differs, such as when the
        // countdown moves on.
        if (StateText.Value != state)
            StateText.Value = state;
    }

    string DescribeState()
    {
        // The order decides: offline hides the state, a running tournament shows its end, and a
        // claim phase without a claim button falls through to the next start.
        if (Tournament.IsOffline)
            return "";
        if (Tournament.Phase == TournamentPhase.Running)
            return WithTime("tournament_ends", Tournament.TimeLeftInPhase);
        if (Tournament.Phase == TournamentPhase.Claiming && ClaimButton.GameObject.IsActive)
            return WithTime("tournament_claim_prize", Tournament.TimeLeftInPhase);
        // Players who have nothing to claim see when the next tournament starts.
        return Tournament.TimeToNext is { } timeToNext
            ? WithTime("tournament_next", timeToNext)
            : Localize("tournament_next_soon");
    }

    static string WithTime(string key, TimeSpan timeLeft) =>
        Localize(key, $"<color=#FFE08A>{EventTime.FormatTimeLeft(timeLeft)}</color>");

    /// <summary>Checks energy and fee first, then joins on the server, and only then pays.</summary>
    void JoinAndPay()
    {
        SoundManager.PlayClick();
        if (isLeaving || OpenScreens.IsWaitingForServer)
            return;
        if (!Tournament.CanJoin)
        {
            ToastManager.Instance.Show(Localize("tournament_too_late_about"));
            return;
        }
        if (PlayerEnergy.GetAmount() < EnergyCost)
        {
            EnergyOfferPopup.Show();
            return;
        }
        if (!Purchase.CanAfford(Tournament.Fee))
        {
            Purchase.ShowMissingResources(Tournament.Fee);
            return;
        }
        PlayerNamePopup.EnsureName(() =>
        {
            WaitingPopup.Instance.Show();
            Tournament.Join(hasJoined => WaitingPopup.Instance.Finish(() => PayAndStartBattle(hasJoined)));
        });
    }

    /// <summary>Pays and starts the battle, if the server has accepted the player.</summary>
    void PayAndStartBattle(bool hasJoined)
    {
        // The answer can come after the player has left the screen; then nothing is charged and no
        // scene is loaded.
        if (!this.Exists())
            return;
        // The earlier checks do not reserve anything, so each payment can still fail here, and
        // each failure ends in the same message. The token from the fee payment is needed for the
        // log below.
        if (
            !hasJoined
            || !PlayerEnergy.TryPay(EnergyCost)
            || Purchase.TryPay(Tournament.Fee, PaymentPurpose.Tournament) is not { } token
        )
        {
            ToastManager.Instance.Show(Localize("tournament_no_server"));
            return;
        }
        isLeaving = true;
        PaidEntry.AddPayment(PaidEntry.Tournament, Tournament.Fee.Gold);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogTournamentBattle(token);
        SaveData.Save();
        LoadingOverlay.LoadScene("LoadingTournament");
    }

    void ClaimPrizes()
    {
        SoundManager.PlayClick();
        // Fetched before Claim, so that a change of place or ranking through the claim cannot
        // alter the number shown.
        int points = Tournament.GetPoints(Tournament.OwnPlace);
        if (Tournament.Claim() is not { } rewards)
            return;
        // A claim can succeed without any reward items; then the toast with the points is the only
        // feedback.
        if (rewards.Ids.Count > 0)
            RewardPopup.Instance.Show(rewards);
        else
            ToastManager.Instance.Show(Localize("tournament_points_won", FormatNumber(points)));
        Refresh();
    }
}

/// <summary>A tab that selects a league.</summary>
public sealed class LeagueTab : Component
{
    public Button Button = null!;
    public GameObject OwnLeagueMark = null!;
    public Image Background = null!;

    /// <summary>
    /// A tab can carry the own-league mark without being the viewed one, so neither flag implies
    /// the other.
    /// </summary>
    public void Show(bool isViewed, bool isOwn)
    {
        Background.Sprite = Sprite.Load(isViewed ? "ui/panel-card-selected" : "ui/panel-card");
        OwnLeagueMark.SetActive(isOwn);
    }
}
