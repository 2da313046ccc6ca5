namespace Vantorix.Game;

/// <summary>
/// Waiting room of a race: one card after the other shows a player, until all seats are taken. Leaving costs nothing
/// here.
/// </summary>
public sealed class SurvivalWaitingRoomScreen : Component, IBackStep
{
    const int MaxLargeCards = 30;

    /// <summary>Height of the squad's panel. In other races, the cards move up by this.</summary>
    const float SquadSpace = 70;

    /// <summary>The longest pause between two cards in seconds.</summary>
    const double MaxCardPause = 0.2;

    /// <summary>
    /// When many players have entered, the pauses are so short that all cards appear within this time.
    /// </summary>
    const double CatchUpSeconds = 1.2;

    public Transform LargeCards = null!;
    public Transform SmallCards = null!;
    public GameObject MasterLeagueMark = null!;
    public GameObject LeaveButton = null!;
    public GameObject SquadPanel = null!;
    public Text RaceKindText = null!;
    public Text PlayerCountText = null!;
    public Text StateText = null!;
    public Text CountdownText = null!;
    public RacerCard[] SquadCards = [];

    readonly List<RacerCard> cards = [];

    /// <summary>Number of players in the race, including those whose card has not appeared yet.</summary>
    int enteredPlayerCount;
    int shownPlayerCount;

    /// <summary>Seconds between two cards.</summary>
    double cardPause;
    double nextCardTime;

    protected override void Start()
    {
        if (SurvivalRace.Current is not { } race)
        {
            LoadingOverlay.LoadScene("Home");
            return;
        }
        SoundManager.Instance.PlayMenuMusic();
        bool hasLargeCards = race.SeatCount <= MaxLargeCards;
        LargeCards.GameObject.SetActive(hasLargeCards);
        SmallCards.GameObject.SetActive(!hasLargeCards);
        SquadPanel.SetActive(race.IsSquad);
        if (!race.IsSquad)
            SmallCards.GameObject.Get<UIRect>()!.AnchoredPosition += new Vector2(0, SquadSpace);
        MasterLeagueMark.SetActive(race.IsInMasterLeague);
        RaceKindText.Value = Localize(SurvivalResultScreen.GetNameKey(race.Kind));
        string template = hasLargeCards ? "UI/RacerCard" : "UI/RacerCardSmall";
        Transform parent = hasLargeCards ? LargeCards : SmallCards;
        for (int i = 0; i < race.SeatCount; i++)
        {
            RacerCard card = Templates.Create(template, parent: parent).Get<RacerCard>()!;
            card.Show(null, isOwn: false);
            cards.Add(card);
        }
    }

    protected override void Update()
    {
        if (SurvivalRace.Current is not { } race || cards.Count == 0)
            return;
        ShowPlayers(race);
        if (race.IsSquad)
            ShowSquad(race);
        ShowCountdown(race);
    }

    void ShowPlayers(SurvivalRace race)
    {
        List<RacerInfo> racers = race.State.Racers;
        int previousCount = enteredPlayerCount;
        enteredPlayerCount = Math.Min(racers.Count, cards.Count);
        if (enteredPlayerCount > previousCount)
            PlanNewCards();
        if (shownPlayerCount < enteredPlayerCount && Time.UnscaledNow >= nextCardTime)
            RevealNextPlayers();
        shownPlayerCount = Math.Min(shownPlayerCount, enteredPlayerCount);
        for (int i = 0; i < cards.Count; i++)
        {
            RacerInfo? racer = i < shownPlayerCount ? racers[i] : null;
            cards[i].Show(racer, isOwn: racer != null && race.IsMe(racer));
        }
        PlayerCountText.Value = $"{shownPlayerCount}/{race.SeatCount}";
    }

    /// <summary>
    /// Called when players have entered. The server reports several at a time, and their cards appear one after the
    /// other.
    /// </summary>
    void PlanNewCards()
    {
        cardPause = Math.Min(MaxCardPause, CatchUpSeconds / (enteredPlayerCount - shownPlayerCount));
        nextCardTime = Math.Max(nextCardTime, Time.UnscaledNow);
    }

    /// <summary>Reveals the next player, or several if the pauses are shorter than a frame.</summary>
    void RevealNextPlayers()
    {
        int dueCards = 1 + (int)((Time.UnscaledNow - nextCardTime) / cardPause);
        shownPlayerCount = Math.Min(enteredPlayerCount, shownPlayerCount + dueCards);
        nextCardTime += dueCards * cardPause;
        SoundManager.Instance.PlayInterfaceSound("type", isOneShot: true);
    }

    void ShowSquad(SurvivalRace race)
    {
        RacerInfo[] mates = [.. race.Squad];
        for (int i = 0; i < SquadCards.Length; i++)
        {
            RacerInfo? mate = mates.ElementAtOrDefault(i);
            SquadCards[i].Show(mate, isOwn: mate != null && race.IsMe(mate));
        }
    }

    void ShowCountdown(SurvivalRace race)
    {
        bool isFull = race.IsFull;
        LeaveButton.SetActive(!isFull);
        long beginTime = isFull ? race.State.BattleLoadTime : race.ExpectedStartTime;
        double secondsLeft = Math.Max(0, Math.Ceiling((beginTime - race.Now) / 1000));
        string countdown = isFull ? $"{secondsLeft}" : "";
        if (countdown != CountdownText.Value && countdown != "")
            SoundManager.Instance.PlayInterfaceSound("count", isOneShot: true);
        CountdownText.Value = countdown;
        StateText.Value = isFull ? Localize("survival_all_here") : Localize("survival_waiting", secondsLeft);
    }

    public void ClickLeave() => SurvivalRace.Current?.AskToLeave();

    /// <summary>
    /// Closes the popup on top, or leaves while that is still possible. The back key does nothing else here.
    /// </summary>
    bool IBackStep.GoBack()
    {
        if (!PopupManager.Instance.TryHideTopPopup() && LeaveButton.IsActive)
            ClickLeave();
        return true;
    }
}
