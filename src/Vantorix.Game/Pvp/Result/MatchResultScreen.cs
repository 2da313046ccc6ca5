using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The result screen of a match: outcome, rewards, and the choice between a rematch and another opponent.
/// </summary>
public sealed class MatchResultScreen : Component
{
    static readonly Color WonTitleColor = Color.FromHex("#FFE08A");
    static readonly Color WonOutlineColor = Color.FromHex("#7A4200");
    static readonly Color LostTitleColor = Color.FromHex("#FF9A9A");
    static readonly Color LostOutlineColor = Color.FromHex("#5A0A18");
    static readonly Color WonDiscColor = Color.FromHex("#FFDE98");

    public GameObject Panel = null!;
    public GameObject SunRays = null!;
    public GameObject ShareButton = null!;
    public ControlGroup Content = null!;
    public Image Disc = null!;
    public MatchResultSeat[] SeatViews = [];
    public Transform PartParent = null!;
    public Text TitleText = null!;
    public Text KindText = null!;
    public Text NoteText = null!;
    public Text RematchText = null!;
    public Button RematchButton = null!;
    public Button NextOpponentButton = null!;

    MatchFlow match = null!;
    int shownSecondsLeft;

    /// <summary>Note for a win that needs no other explanation.</summary>
    string praise = "";

    /// <summary>Whether the screen is visible, but still ignores taps.</summary>
    public bool IsAppearing => Panel.IsActiveSelf && !Content.IsReadyForClicks;

    protected override void Start()
    {
        Panel.SetActive(false);
        if (MatchFlow.Current is not { } current)
            return;
        match = current;
        match.Changed.Add(Show);
        Show();
    }

    protected override void OnDestroy()
    {
        if (match.Exists())
            match.Changed.Remove(Show);
    }

    void Show()
    {
        if (match.Outcome is not { } outcome)
            return;
        if (!Panel.IsActiveSelf)
        {
            ShowOutcome(outcome);
        }
        else if (match.State.Phase is MatchPhase.Flying or MatchPhase.Over)
        {
            // A player who is out early sees this screen while the others fly on, so the reason may still change.
            ShowNote(outcome);
        }
        ShowKind();
        ShowSeats();
    }

    void ShowNote(MatchOutcome outcome)
    {
        string reason = MatchResultExplanation.GetText(match, outcome);
        NoteText.Value = reason != "" ? reason : praise;
        NoteText.GameObject.SetActive(NoteText.Value != "");
    }

    /// <summary>Shows the kind of match and its duration, which still grows if the player is out early.</summary>
    void ShowKind()
    {
        double seconds = match.Players.Seats.Select(static seat => seat.Progress.SecondsFlown).DefaultIfEmpty().Max();
        string duration = TimeSpan.FromSeconds(seconds).ToString("m\\:ss", CultureInfo.InvariantCulture);
        string kind = SpecialMatchRules.GetName(match.Terms);
        KindText.Value = seconds > 0 ? $"{kind}   {duration}" : kind;
    }

    void ShowSeats()
    {
        for (int i = 0; i < SeatViews.Length; i++)
        {
            SeatViews[i].GameObject.SetActive(i < match.Players.Seats.Count);
            if (i >= match.Players.Seats.Count)
                continue;
            MatchSeat seat = match.Players.Seats[i];
            if (!seat.IsMe)
                SeatViews[i].OpenOnClick(seat.Id, PlayerCardPlace.Match);
            bool isWaitingForRematch = match.HasRematches && seat.IsConnected && match.IsWaitingForOthers(seat);
            string status = isWaitingForRematch
                ? Localize("match_wants_again")
                : Localize("battle_wave_reached", seat.Progress.Wave);
            SeatViews[i].Show(seat, status, match.State.Winners.Contains(seat.Number));
        }
        RematchButton.Dim(!match.CanRequestRematch);
    }

    void ShowOutcome(MatchOutcome outcome)
    {
        Panel.SetActive(true);
        ShowButtons();
        ShowTitle(outcome);
        ShowNote(outcome);
        Content.IgnoreClicksUntilPause();
        if (outcome == MatchOutcome.CalledOff)
            return;
        bool isWon = outcome == MatchOutcome.Won;
        if (isWon && match.Gain is { PointsAtStake.ChangesPoints: true, PointsAfter: var points })
            RequestPraise(points);
        SoundManager.Instance.PlayMusic(isWon ? Sounds.VictoryMusic : Sounds.DefeatMusic, false);
        foreach (ResultPart part in ResultParts.GetShownParts(match))
            Templates.Create(part.Template, parent: PartParent);
        AnimateIn();
    }

    /// <summary>
    /// Shows the buttons for a rematch and for the next opponent. When an arena run is over, the second one leads to
    /// its rewards.
    /// </summary>
    void ShowButtons()
    {
        RematchButton.GameObject.SetActive(match.HasRematches);
        NextOpponentButton.GameObject.SetActive(match.Terms.RoomCode == "");
        // An accidental key press must not put in another stake.
        NextOpponentButton.Get<ContinueKeyTarget>()!.Enabled = match.Terms.Stake == 0;
        if (match.Terms.Kind == MatchKind.Arena && ArenaRun.State != ArenaState.InProgress)
            NextOpponentButton.GameObject.Get<Text>()!.Key = "btn_claim";
    }

    void ShowTitle(MatchOutcome outcome)
    {
        bool isWon = outcome == MatchOutcome.Won;
        TitleText.Value = outcome switch
        {
            MatchOutcome.Won => Localize("match_won"),
            MatchOutcome.CalledOff => Localize("match_called_off"),
            _ => Localize("match_lost"),
        };
        TitleText.Color = isWon ? WonTitleColor : LostTitleColor;
        TitleText.Outline = isWon ? WonOutlineColor : LostOutlineColor;
        SunRays.SetActive(isWon);
        ShareButton.SetActive(isWon);
        if (isWon)
        {
            Disc.Sprite = Sprite.Load("effects/disc");
            Disc.Color = WonDiscColor;
        }
    }

    /// <summary>Requests how the player compares with others.</summary>
    void RequestPraise(int points) =>
        PlayerPercentile.RequestForPoints(
            points,
            text =>
            {
                // A late note would move the button that the player is about to press.
                if (!this.Exists() || Content.Alpha >= 1)
                    return;
                praise = text;
                ShowNote(MatchOutcome.Won);
            }
        );

    /// <summary>Drops the title into place, then fades in the rest.</summary>
    void AnimateIn()
    {
        TitleText.Transform.LocalScale = new Vector2(2.2f);
        TitleText.Transform.TweenScale(1, 0.35f).Ease(Ease.OutBack).RunWhilePaused();
        Content.Alpha = 0;
        Content.TweenAlpha(1, 0.4f).Delay(0.2f).RunWhilePaused();
    }

    /// <summary>Scales the content down if it is too tall, as it can be after a match of four.</summary>
    void ScaleToFit()
    {
        const float MaxHeight = 1030;
        float height = Math.Max(1, Content.Get<UIRect>()!.Size.Y);
        Content.Transform.LocalScale = new Vector2(Math.Min(1, MaxHeight / height));
    }

    /// <summary>Counts down the seconds in which a rematch is possible.</summary>
    protected override void Update()
    {
        if (!Panel.IsActiveSelf || !match.Exists())
            return;
        ScaleToFit();
        bool isOffered =
            match.State.Phase == MatchPhase.Over && (match.CanRequestRematch || match.Me is { WantsRematch: true });
        int secondsLeft = isOffered ? (int)Math.Ceiling(match.SecondsLeft) : 0;
        if (secondsLeft == shownSecondsLeft)
            return;
        shownSecondsLeft = secondsLeft;
        if (secondsLeft == 0)
            ShowSeats();
        RematchText.Value = secondsLeft > 0 ? $"{Localize("match_again")} {secondsLeft}" : Localize("match_again");
    }

    public void ClickRematch()
    {
        AnalyticsManager.Instance.ReportRematch(isAskedByOpponent: false);
        match.RequestRematch();
    }

    /// <summary>Searches for another opponent for the same kind of match.</summary>
    public void ClickNext() => match.ContinueAfterResult();

    public void ClickLeave() => match.AskToLeave();
}
