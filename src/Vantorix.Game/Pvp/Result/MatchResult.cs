using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The result screen of a match: outcome, rewards, and the choice between a rematch and another opponent.
/// </summary>
public sealed class MatchResult : Component
{
    static readonly Color Gold = Color.Hex("#FFE08A");
    static readonly Color Brown = Color.Hex("#7A4200");
    static readonly Color Rose = Color.Hex("#FF9A9A");
    static readonly Color Wine = Color.Hex("#5A0A18");
    static readonly Color Sunlight = Color.Hex("#FFDE98");

    public GameObject panel = null!;
    public GameObject sun = null!;
    public GameObject share = null!;
    public CanvasGroup rows = null!;
    public Image disc = null!;
    public MatchSeatView[] seats = [];
    public Transform parts = null!;
    public Text txtTitle = null!;
    public Text txtKind = null!;
    public Text txtNote = null!;
    public Text txtAgain = null!;
    public Button btnAgain = null!;
    public Button btnNext = null!;

    MatchFlow match = null!;
    int shownLeft;

    /// <summary>Note for a win that needs no other explanation.</summary>
    string praise = "";

    /// <summary>Whether the screen is visible, but still ignores taps.</summary>
    public bool IsAppearing => panel.ActiveSelf && !rows.ReactsToTaps;

    protected override void Start()
    {
        panel.SetActive(false);
        if (MatchFlow.Current is not { } current)
            return;
        match = current;
        match.Changed.Add(Show);
        Show();
    }

    protected override void OnDestroy()
    {
        if (match.IsAlive())
            match.Changed.Remove(Show);
    }

    void Show()
    {
        if (match.Outcome is not { } outcome)
            return;
        if (!panel.ActiveSelf)
            Open(outcome);
        // A player who is out early sees this screen while the others fly on, so the reason may still change.
        else if (match.State.phase is MatchPhase.Flying or MatchPhase.Over)
            ShowNote(outcome);
        ShowKind();
        ShowSeats();
    }

    void ShowNote(MatchOutcome outcome)
    {
        txtNote.Value = MatchReason.Of(match, outcome) is { Length: > 0 } reason ? reason : praise;
        txtNote.GameObject.SetActive(txtNote.Value != "");
    }

    /// <summary>Shows the kind of match and its duration, which still grows if the player is out early.</summary>
    void ShowKind()
    {
        double seconds = match.Seats.Select(static seat => seat.Run.flown).DefaultIfEmpty().Max();
        string duration = TimeSpan.FromSeconds(seconds).ToString("m\\:ss", CultureInfo.InvariantCulture);
        string kind = MatchLeague.NameOf(match.Terms);
        txtKind.Value = seconds > 0 ? $"{kind}   {duration}" : kind;
    }

    void ShowSeats()
    {
        for (int i = 0; i < seats.Length; i++)
        {
            seats[i].GameObject.SetActive(i < match.Seats.Count);
            if (i >= match.Seats.Count)
                continue;
            MatchSeat seat = match.Seats[i];
            if (!seat.IsMe)
                seats[i].OpenOnTap(seat.Id, MeetingPlace.Match);
            bool wantsRematch = btnAgain.GameObject.ActiveSelf && match.IsWaitingForOthers(seat);
            string about = wantsRematch
                ? Localize("match_wants_again")
                : Localize("battle_wave_reached", seat.Run.wave);
            seats[i].Show(seat, about, match.State.winners.Contains(seat.Number));
        }
        btnAgain.Dim(!match.CanRequestRematch);
    }

    void Open(MatchOutcome outcome)
    {
        panel.SetActive(true);
        btnAgain.GameObject.SetActive(match.Terms.kind is not (PVPType.PVPArena or PVPType.PvP1vs1Clan));
        btnNext.GameObject.SetActive(match.Terms.code == "");
        btnNext.Get<ContinueKeyTarget>()!.Enabled = match.Terms.bet == 0;
        if (match.Terms.kind == PVPType.PVPArena && ArenaRun.State != ArenaState.InProgress)
            btnNext.GameObject.Get<Text>()!.Key = "btn_claim";
        bool isWon = outcome == MatchOutcome.Won;
        bool isCalledOff = outcome == MatchOutcome.CalledOff;
        txtTitle.Value = outcome switch
        {
            MatchOutcome.Won => Localize("match_won"),
            MatchOutcome.CalledOff => Localize("match_called_off"),
            _ => Localize("match_lost"),
        };
        txtTitle.Color = isWon ? Gold : Rose;
        txtTitle.Outline = isWon ? Brown : Wine;
        sun.SetActive(isWon);
        share.SetActive(isWon);
        if (isWon)
        {
            disc.Sprite = Sprite.Load("effects/disc");
            disc.Color = Sunlight;
        }
        ShowNote(outcome);
        rows.IgnoreTapsUntilPause();
        if (isCalledOff)
            return;
        if (isWon && match.Gain is { Worth.MovesPoints: true, Points: var points })
        {
            GameRequests.mPlayerPercentile.RequestForPoints(
                points,
                text =>
                {
                    // A late note would move the button that the player is about to press.
                    if (!this.IsAlive() || rows.Alpha >= 1)
                        return;
                    praise = text;
                    ShowNote(outcome);
                }
            );
        }
        SoundManager.Instance.PlayMusic(isWon ? Sounds.MUSIC_VICTORY2 : Sounds.MUSIC_DEFEAT, false);
        foreach (ResultPart part in ResultParts.Of(match))
            Templates.Create(part.Template, parent: parts);
        AnimateIn();
    }

    /// <summary>Drops the title into place, then fades in the rest.</summary>
    void AnimateIn()
    {
        txtTitle.Transform.LocalScale = new Vector2(2.2f);
        txtTitle.Transform.TweenScale(1, 0.35f).Ease(Ease.OutBack).Unscaled();
        rows.Alpha = 0;
        rows.TweenAlpha(1, 0.4f).Delay(0.2f).Unscaled();
    }

    /// <summary>Scales the content down if it is too tall, as it can be after a match of four.</summary>
    void ScaleToFit()
    {
        const float MaxHeight = 1030;
        float height = Math.Max(1, rows.Get<UIRect>()!.Size.Y);
        rows.Transform.LocalScale = new Vector2(Math.Min(1, MaxHeight / height));
    }

    /// <summary>Counts down the seconds in which a rematch is possible.</summary>
    protected override void Update()
    {
        if (!panel.ActiveSelf || !match.IsAlive())
            return;
        ScaleToFit();
        bool isOffered =
            match.State.phase == MatchPhase.Over && (match.CanRequestRematch || match.Me is { WantsAgain: true });
        int left = isOffered ? (int)Math.Ceiling(match.Left) : 0;
        if (left == shownLeft)
            return;
        shownLeft = left;
        if (left == 0)
            ShowSeats();
        txtAgain.Value = left > 0 ? $"{Localize("match_again")} {left}" : Localize("match_again");
    }

    public void ClickAgain()
    {
        AnalyticsManager.Instance.RegisterReplayInGame(1);
        match.RequestRematch();
    }

    /// <summary>Searches for another opponent for the same kind of match.</summary>
    public void ClickNext() => match.SearchAnother();

    public void ClickLeave() => match.AskToLeave();
}
