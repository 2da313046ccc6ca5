namespace Vantorix.Game;

/// <summary>
/// Waiting room of a race: one card after the other shows a player, until all seats are taken. Leaving costs nothing
/// here.
/// </summary>
public sealed class SurvivalWaitingRoomScreen : Component, IBackStep
{
    /// <summary>
    /// Longest pause between two cards, and time to catch up with players who have entered, in seconds.
    /// </summary>
    const double MaxCardPause = 0.2;
    const double CatchUpSeconds = 1.2;

    public Transform LargeCards = null!;
    public Transform SmallCards = null!;
    public GameObject MasterLeagueMark = null!;
    public GameObject LeaveButton = null!;
    public GameObject SquadPanel = null!;
    public Text RaceTypeText = null!;
    public Text PlayerCountText = null!;
    public Text StateText = null!;
    public Text CountdownText = null!;
    public RacerCard[] SquadCards = [];

    readonly List<RacerCard> cards = [];
    int shownPlayerCount;
    double nextCardTime;

    protected override void Start()
    {
        if (SurvivalRace.Current is not { } race)
        {
            LoadingOverlay.LoadScene("Home");
            return;
        }
        SoundManager.Instance.PlayMenuMusic();
        const int MaxLargeCards = 30;
        const float SquadSpace = 70;
        bool isSmall = race.Seats <= MaxLargeCards;
        LargeCards.GameObject.SetActive(isSmall);
        SmallCards.GameObject.SetActive(!isSmall);
        SquadPanel.SetActive(race.IsSquad);
        if (!race.IsSquad)
            SmallCards.GameObject.Get<UIRect>()!.AnchoredPosition += new Vector2(0, SquadSpace);
        MasterLeagueMark.SetActive(race.IsMaster);
        RaceTypeText.Value = Localize(SurvivalResultScreen.NameOf(race.RaceType));
        for (int i = 0; i < race.Seats; i++)
        {
            RacerCard card = Templates
                .Create(isSmall ? "UI/RacerCard" : "UI/RacerFace", parent: isSmall ? LargeCards : SmallCards)
                .Get<RacerCard>()!;
            card.Show(null, false);
            cards.Add(card);
        }
    }

    protected override void Update()
    {
        if (SurvivalRace.Current is not { } race || cards.Count == 0)
            return;
        RevealPlayers(race);
        SurvivalRacer[] mates = [.. race.Squad];
        for (int i = 0; race.IsSquad && i < SquadCards.Length; i++)
        {
            SurvivalRacer? mate = mates.ElementAtOrDefault(i);
            SquadCards[i].Show(mate, mate != null && race.IsMe(mate));
        }
        PlayerCountText.Value = $"{shownPlayerCount}/{race.Seats}";
        bool isFull = race.Room.BattleLoadTime > 0;
        LeaveButton.SetActive(!isFull);
        long beginTime = isFull ? race.Room.BattleLoadTime : race.ExpectedBegin;
        double secondsLeft = Math.Max(0, Math.Ceiling((beginTime - race.Now) / 1000));
        string clock = isFull ? $"{secondsLeft}" : "";
        if (clock != CountdownText.Value && clock != "")
            SoundManager.Instance.PlayInterfaceSound("count", isOneShot: true);
        CountdownText.Value = clock;
        StateText.Value = isFull ? Localize("survival_all_here") : Localize("survival_waiting", secondsLeft);
    }

    void RevealPlayers(SurvivalRace race)
    {
        List<SurvivalRacer> users = race.Room.Racers;
        int joined = Math.Min(users.Count, cards.Count);
        // The more players have entered, the faster their cards appear.
        if (shownPlayerCount < joined && Time.NowIncludingPauses >= nextCardTime)
        {
            double pause = Math.Min(MaxCardPause, CatchUpSeconds / (joined - shownPlayerCount));
            shownPlayerCount++;
            nextCardTime += pause;
            // After a long frame, several cards are due at once.
            while (nextCardTime < Time.NowIncludingPauses - pause && shownPlayerCount < joined)
            {
                shownPlayerCount++;
                nextCardTime += pause;
            }
            nextCardTime = Math.Max(nextCardTime, Time.NowIncludingPauses);
            SoundManager.Instance.PlayInterfaceSound("type", isOneShot: true);
        }
        shownPlayerCount = Math.Min(shownPlayerCount, joined);
        for (int i = 0; i < cards.Count; i++)
            cards[i].Show(i < shownPlayerCount ? users[i] : null, i < shownPlayerCount && race.IsMe(users[i]));
    }

    public void ClickLeave() => SurvivalRace.Current?.AskToLeave();

    bool IBackStep.GoBack()
    {
        if (!PopupManager.Instance.TryHideTopPopup() && LeaveButton.Active)
            ClickLeave();
        return true;
    }
}
