/*
 * Shows one league's tournament and lets the player join it or claim prizes, while
 * TournamentHandler holds the state. Start wires the buttons and asks for the current state;
 * picking a tab asks for another league. The handler's change event leads to Refresh, which
 * redraws tabs, ranking and buttons, while Update keeps the parts that depend on time current.
 * Joining runs from OnPlayNowButtonClick through the server's answer to StartBattle, which pays
 * and loads the battle scene.
 */
namespace Vantorix.Game;

/// <summary>Tournament screen: the ranking in each league, and the button to take part.</summary>
public sealed class TournamentManager : Component
{
    public Text txtState = null!;
    public Text players = null!;
    public Text playWords = null!;
    public Text txtPlay = null!;
    public Text txtEnergy = null!;
    public Text txtPoints = null!;
    public LeagueTab[] leagues = [];
    public TourUserRankItem[] listRankItem = [];
    public TourUserRankItem me = null!;

    /// <summary>Shows the price on the play button.</summary>
    public GameObject[] costs = [];

    public GameObject board = null!;
    public GameObject loading = null!;
    public GameObject offline = null!;
    public GameObject nobody = null!;
    public Button playButton = null!;
    public Button claimButton = null!;
    public Button btnLeaderBoard = null!;

    const float RetryInterval = 5;

    /// <summary>
    /// Set once the battle is paid for and not reset here, so that further clicks while the scene
    /// loads cannot pay again.
    /// </summary>
    bool isLeaving;

    static TournamentHandler Tour => TournamentHandler.Instance;

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusicBg();
        for (int i = 0; i < leagues.Length; i++)
        {
            // Each handler needs its own copy, because a for loop has one shared i. Capturing i
            // would make each tab ask for leagues.Length + 1.
            int league = i + 1;
            leagues[i].button.OnClick.Set(() => View(league));
        }
        playButton.OnClick.Set(OnPlayNowButtonClick);
        claimButton.OnClick.Set(OnClaimClick);
        btnLeaderBoard.OnClick.Set(static () => UITourLeaderboard.Instance.Show());
        Tour.LoadCurrentState();
        Refresh();
    }

    protected override void OnEnable() => Tour.OnTournamentStateChange += Refresh;

    protected override void OnDisable()
    {
        if (TournamentHandler.hasInstance)
            Tour.OnTournamentStateChange -= Refresh;
    }

    static void View(int league)
    {
        SoundManager.PlayClick();
        Tour.LoadCurrentState(league);
    }

    public void ClickHome()
    {
        SoundManager.PlayClick();
        MapModes.GoBack();
    }

    void Refresh()
    {
        // Refresh runs on each state change, so a pending retry is dropped first; otherwise
        // retries would pile up. The retry reads ViewedLeague when it fires, so it loads the
        // league selected by then.
        CancelInvoke();
        if (Tour.IsOffline)
            Invoke(static () => Tour.LoadCurrentState(Tour.ViewedLeague), RetryInterval);
        TournamentDetail? detail = Tour.mTourDetail;
        for (int i = 0; i < leagues.Length; i++)
            leagues[i].Show(i + 1 == Tour.ViewedLeague, i + 1 == TournamentHandler.MyLeague);
        // Exactly one of these three is active: a loaded detail shows the board even when offline,
        // and without it the connection decides between loading and offline.
        loading.SetActive(!Tour.IsOffline && detail == null);
        offline.SetActive(Tour.IsOffline && detail == null);
        board.SetActive(detail != null);
        players.Value = Number(detail?.players ?? 0);
        txtPoints.Value = Number(TournamentHandler.Points);
        playButton.GameObject.SetActive(detail != null && Tour.State == EventState.OnGoing && Tour.IsOwnLeague);
        txtEnergy.Value = Number(ItemManager.costEnergyEndless);
        UpdatePlayButton();
        claimButton.GameObject.SetActive(Tour.IsShowClaimButton);
        List<TournamentUserScore> rows = detail?.records ?? [];
        nobody.SetActive(detail != null && rows.Count == 0);
        for (int i = 0; i < listRankItem.Length; i++)
        {
            // Index 0 is place 1. With 3 records, the first 3 rows are filled and the rest hidden;
            // records beyond the length of listRankItem are not shown.
            listRankItem[i].GameObject.SetActive(i < rows.Count);
            if (i < rows.Count)
                listRankItem[i].SetData(i + 1, rows[i], Tour.MyTopPosition == i + 1);
        }
        int place = Tour.MyTopPosition;
        me.GameObject.SetActive(Tour.IsOwnLeague && detail != null);
        // Places count from 1, so place 3 reads rows[2], and 0 falls back to EmptyScore. A place
        // above rows.Count would throw, so place and records have to belong to the same ranking.
        me.SetData(place, place > 0 ? rows[place - 1] : EmptyScore(), isOwn: true);
    }

    /// <summary>Returns the row of a player who has no place yet.</summary>
    static TournamentUserScore EmptyScore() =>
        new()
        {
            id = GAMESTATE.user_id,
            nickname = TournamentHandler.MyName,
            countryCode = GAMESTATE.Us.idCountry ?? "",
            ava = Avatars.Own,
        };

    /// <summary>Shows "too late" instead of the price shortly before the end, so that nobody wastes the fee.</summary>
    void UpdatePlayButton()
    {
        bool isOpen = Tour.IsOpen;
        // Expects a fee in a single currency: 0 gold and 20 crystals gives the crystal type and 0
        // + 20 = 20.
        PlainPrice.Show(
            txtPlay,
            Tour.Fee.Gold > 0 ? TypeRewardAll.GOLD : TypeRewardAll.CRYSTAL,
            Tour.Fee.Gold + Tour.Fee.Crystals,
            isOpen
        );
        playWords.Key = isOpen ? "rush_fight" : "tour_too_late";
        playWords.Get<UIRect>()!.SizeDelta = new(isOpen ? 210 : 440, 70);
        playWords.Get<UIRect>()!.AnchoredPosition = new(isOpen ? -118 : 0, 3);
        foreach (GameObject cost in costs)
            cost.SetActive(isOpen);
    }

    protected override void Update()
    {
        // The first cost object doubles as the memory of what was drawn last, so the button is
        // redrawn once when IsOpen flips, even without an event. The array needs at least one
        // element.
        if (costs[0].Active != Tour.IsOpen)
            UpdatePlayButton();
        string state = StateText();
        if (txtState.Value != state)
            txtState.Value = state;
    }

    string StateText()
    {
        if (Tour.IsOffline)
            return "";
        if (Tour.State == EventState.OnGoing)
            return WithTime("tour_ends", Tour.Left);
        // Relies on Refresh having set the claim button, so that the text about claiming appears
        // only together with the button.
        if (Tour.State == EventState.OnRewarding && claimButton.GameObject.Active)
            return WithTime("tour_paying", Tour.Left);
        // Players who have nothing to claim see when the next tournament starts.
        return Tour.UntilNext is { } left ? WithTime("tour_next", left) : Localize("tour_over");
    }

    static string WithTime(string key, TimeSpan left) =>
        Localize(key, $"<color=#FFE08A>{EventTime.Text(left)}</color>");

    /// <summary>Checks energy and fee first, then joins on the server, and only then pays.</summary>
    void OnPlayNowButtonClick()
    {
        SoundManager.PlayClick();
        if (isLeaving || GAMESTATE.isWaiting)
            return;
        if (!Tour.IsOpen)
        {
            ToastManager.instance.Show(Localize("tour_too_late_about"));
            return;
        }
        if (ItemManager.GetPVPEnergy() < ItemManager.costEnergyEndless)
        {
            PopupBonusEnergy.Show();
            return;
        }
        if (!Purchase.CanAfford(Tour.Fee))
        {
            Purchase.TryPay(Tour.Fee, PaymentPurpose.Tournament);
            return;
        }
        UIInputName.EnsureName(() =>
        {
            UIWaiting.Instance.Show();
            Tour.JoinTournament(hasJoined => UIWaiting.Instance.Hide(() => StartBattle(hasJoined)));
        });
    }

    void StartBattle(bool hasJoined)
    {
        if (!this.IsAlive())
            return;
        // The order matters: || stops at the first failure, so nothing is paid without a
        // successful join, and the fee is not tried if the energy payment fails.
        if (
            !hasJoined
            || !ItemManager.TryPayEnergy(ItemManager.costEnergyEndless)
            || Purchase.TryPay(Tour.Fee, PaymentPurpose.Tournament) is not { } token
        )
        {
            ToastManager.instance.Show(Localize("tour_no_server"));
            return;
        }
        isLeaving = true;
        PaidEntry.AddPayment(PaidEntry.Tournament, Tour.Fee.Gold);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnPlayTournament(token);
        MGEncryptedData.Save(false);
        WaitScene.LoadScene("LoadingGameTournament");
    }

    void OnClaimClick()
    {
        SoundManager.PlayClick();
        // Read before Claim, so that the toast uses the place as it was before the claim.
        int points = Tour.PointsOf(Tour.MyTopPosition);
        if (Tour.Claim() is not { } won)
            return;
        if (won.Ids.Count > 0)
            UIRewardAll.instance.Show(won);
        else
            ToastManager.instance.Show(Localize("tour_points_won", Number(points)));
        Refresh();
    }
}

/// <summary>A tab that selects a league.</summary>
public sealed class LeagueTab : Component
{
    public Button button = null!;
    public GameObject own = null!;
    public Image back = null!;

    /// <summary>
    /// The two flags are independent: the player's own league keeps its mark while another tab is
    /// viewed.
    /// </summary>
    public void Show(bool isViewed, bool isOwn)
    {
        back.Sprite = Sprite.Load(isViewed ? "ui/panel-card-selected" : "ui/panel-card");
        own.SetActive(isOwn);
    }
}
