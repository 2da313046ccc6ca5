/*
 * Builds one card per seat when the scene starts, then redraws the room from the current
 * SurvivalManager in each frame. Update first lets TurnCards move the count of turned cards
 * towards the number of players who have entered, then writes that count to the text, so cards and
 * text agree. A begin time above 0 marks the room as full: the clock appears and the leave button
 * is hidden, which also stops GoBack from leaving.
 */
namespace Vantorix.Game;

/// <summary>
/// Waiting room of a race: one card after the other shows a player, until all seats are taken. Leaving costs nothing
/// here.
/// </summary>
public sealed class UISurvivalRoom : Component, IBackStep
{
    /// <summary>
    /// Longest pause between two cards, and time to catch up with players who have entered, in seconds.
    /// </summary>
    const double MaxCardPause = 0.2;
    const double CatchUpSeconds = 1.2;

    public Transform few = null!;
    public Transform many = null!;
    public GameObject masterLeague = null!;
    public GameObject btnLeave = null!;
    public GameObject squad = null!;
    public Text txtMode = null!;
    public Text txtJoined = null!;
    public Text txtState = null!;
    public Text txtClock = null!;
    public ViewSurvivalSquadUser[] listMyTeam = [];

    readonly List<ViewSurvivalSquadUser> cards = [];
    int shown;
    double nextCardTime;

    protected override void Start()
    {
        if (SurvivalManager.Current is not { } race)
        {
            WaitScene.LoadScene("Home");
            return;
        }
        SoundManager.Instance.PlayMenuMusicBg();
        const int MaxLargeCards = 30;
        const float SquadSpace = 70;
        bool isSmall = race.Seats <= MaxLargeCards;
        few.GameObject.SetActive(isSmall);
        many.GameObject.SetActive(!isSmall);
        squad.SetActive(race.IsSquad);
        if (!race.IsSquad)
            many.GameObject.Get<UIRect>()!.AnchoredPosition += new Vector2(0, SquadSpace);
        masterLeague.SetActive(race.IsMaster);
        txtMode.Value = Localize(UISurvivalEndgame.NameOf(race.Kind));
        for (int i = 0; i < race.Seats; i++)
        {
            ViewSurvivalSquadUser card = Templates
                .Create(isSmall ? "UI/RacerCard" : "UI/RacerFace", parent: isSmall ? few : many)
                .Get<ViewSurvivalSquadUser>()!;
            card.Show(null, false);
            cards.Add(card);
        }
    }

    protected override void Update()
    {
        if (SurvivalManager.Current is not { } race || cards.Count == 0)
            return;
        TurnCards(race);
        PvPSurvivalUser[] mates = [.. race.Squad];
        for (int i = 0; race.IsSquad && i < listMyTeam.Length; i++)
        {
            PvPSurvivalUser? mate = mates.ElementAtOrDefault(i);
            listMyTeam[i].Show(mate, mate != null && race.IsMe(mate));
        }
        txtJoined.Value = $"{shown}/{race.Seats}";
        bool isFull = race.Room.beginTime > 0;
        btnLeave.SetActive(!isFull);
        long beginTime = isFull ? race.Room.beginTime : race.ExpectedBegin;
        // Times are in milliseconds and the seconds round up, so 4200 ms left shows 5; a begin
        // time in the past shows 0.
        double secondsLeft = Math.Max(0, Math.Ceiling((beginTime - race.Now) / 1000));
        string clock = isFull ? $"{secondsLeft}" : "";
        // The text on screen serves as memory: Update runs in each frame, but the sound plays only
        // when the shown second changes. The check must therefore come before the text is set.
        if (clock != txtClock.Value && clock != "")
            SoundManager.Instance.PlaySoundUI("count", isOneShot: true);
        txtClock.Value = clock;
        txtState.Value = isFull ? Localize("survival_all_here") : Localize("survival_waiting", secondsLeft);
    }

    void TurnCards(SurvivalManager race)
    {
        List<PvPSurvivalUser> users = race.Room.users;
        int joined = Math.Min(users.Count, cards.Count);
        // The more players have entered, the faster their cards appear.
        if (shown < joined && Time.UnscaledNow >= nextCardTime)
        {
            // The divisor is at least 1 here. With 12 players still to show, the pause is 1.2 / 12
            // = 0.1 s; with 6 or fewer, the limit of 0.2 s applies.
            double pause = Math.Min(MaxCardPause, CatchUpSeconds / (joined - shown));
            shown++;
            nextCardTime += pause;
            // After a long frame, several cards are due at once.
            while (nextCardTime < Time.UnscaledNow - pause && shown < joined)
            {
                shown++;
                nextCardTime += pause;
            }
            nextCardTime = Math.Max(nextCardTime, Time.UnscaledNow);
            SoundManager.Instance.PlaySoundUI("type", isOneShot: true);
        }
        // If the list of users gets shorter, the count must follow, or users[i] below would read
        // past its end.
        shown = Math.Min(shown, joined);
        // Cards and players are matched by index, so a card can get another player when the list
        // changes; Show finds out by the id.
        for (int i = 0; i < cards.Count; i++)
            cards[i].Show(i < shown ? users[i] : null, i < shown && race.IsMe(users[i]));
    }

    public void ClickLeave() => SurvivalManager.Current?.AskToLeave();

    bool IBackStep.GoBack()
    {
        if (!PopupManager.Instance.CloseTop() && btnLeave.Active)
            ClickLeave();
        return true;
    }
}
