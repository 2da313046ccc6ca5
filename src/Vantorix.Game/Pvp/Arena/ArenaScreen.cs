namespace Vantorix.Game;

/// <summary>
/// The arena screen: hearts and wins of the current run, the list of awards, and one large button for the next step.
/// </summary>
public sealed class ArenaScreen : Component
{
    public const string Scene = "Arena";

    const float RefreshSeconds = 0.5f;
    const float TextXBesideFee = -40;

    static readonly Color LostHeartColor = new(0.25f, 0.3f, 0.42f);

    public ArenaAwardRow[] AwardRows = [];
    public Image[] Hearts = [];
    public Text WinsText = null!;
    public Text StateText = null!;
    public Text ActionText = null!;
    public Text OpeningTimeText = null!;
    public PrizeTag Prize = null!;
    public PrizeTag Fee = null!;
    public Button ActionButton = null!;
    public GameObject GiveUpButton = null!;
    public GameObject PrizeGlow = null!;

    /// <summary>What the player sees. A click on the large button refers to this state.</summary>
    ArenaState shownState;

    /// <summary>
    /// Whether the player has already clicked "Claim" on the result of the last match. This screen then claims at once
    /// instead of asking again.
    /// </summary>
    internal static bool ShouldClaimOnStart;

    static ArenaScreen() => World.OnReset(static () => ShouldClaimOnStart = false);

    protected override void Start()
    {
        SoundManager.Instance.PlayMusic(Sounds.ArenaMusic, isLoop: true);
        // The server knows the results of matches that were started but not finished on this device.
        OpenMatches.RequestOpenResults();
        shownState = ArenaRun.State;
        CallRepeatedly(nameof(Show), 0, RefreshSeconds, unscaled: true);
        if (ShouldClaimOnStart)
            Claim();
        ShouldClaimOnStart = false;
    }

    /// <summary>Shows the run as it is now. The result of a match and the next day can change it at any time.</summary>
    void Show()
    {
        ArenaState state = ArenaRun.State;
        bool hasNotJoined = state == ArenaState.NotJoined;
        bool isOver = state is ArenaState.Won or ArenaState.Lost;
        int wins = hasNotJoined ? 0 : ArenaRun.Wins;
        int heartsLeft = hasNotJoined ? ArenaRules.HeartCount : ArenaRun.Hearts;
        for (int i = 0; i < Hearts.Length; i++)
            Hearts[i].Color = i < heartsLeft ? Color.White : LostHeartColor;
        // The best award is at the top.
        for (int i = 0; i < AwardRows.Length; i++)
            AwardRows[i].Show(AwardRows.Length - 1 - i, hasNotJoined ? null : wins, heartsLeft);
        WinsText.Value = FormatNumber(wins);
        PrizeGlow.SetActive(isOver);
        Prize.Show(hasNotJoined ? null : ArenaRun.GetPrize(wins, heartsLeft));
        StateText.Value = Localize(ArenaRun.IsLastMatchUndecided ? "arena_undecided" : GetStateTextKey(state));
        OpeningTimeText.Value =
            hasNotJoined && ArenaRun.IsClosedToday
                ? Localize("arena_opens", EventTime.FormatTimeLeft(ArenaRun.TimeUntilOpen))
                : "";
        ShowActionButton(state);
        GiveUpButton.SetActive(state == ArenaState.InProgress && wins > 0);
        shownState = state;
    }

    static string GetStateTextKey(ArenaState state) =>
        state switch
        {
            ArenaState.NotJoined => "arena_about",
            ArenaState.Won => "arena_won",
            ArenaState.Lost => "arena_lost",
            _ => "arena_next",
        };

    void ShowActionButton(ArenaState state)
    {
        bool hasNotJoined = state == ArenaState.NotJoined;
        bool isBlocked = hasNotJoined ? ArenaRun.IsClosedToday : ArenaRun.IsLastMatchUndecided;
        // This greys the button if the player cannot use it. The fee itself follows, since it may also be energy.
        PlainPrice.Show(Fee.AmountText, RewardType.Crystal, hasNotJoined ? ArenaRun.Fee : 0, isOpen: !isBlocked);
        (string textKey, Prize? fee) = state switch
        {
            ArenaState.NotJoined => ("arena_join", new Prize(RewardType.Crystal, ArenaRun.Fee)),
            ArenaState.InProgress => ("match_setup_fly", new Prize(RewardType.Energy, PlayerEnergy.PvpCost)),
            _ => ("btn_claim", null),
        };
        ActionText.Value = Localize(textKey);
        Fee.Show(fee);
        float textX = fee == null ? 0 : TextXBesideFee;
        ActionText.Rect.AnchoredPosition = ActionText.Rect.AnchoredPosition with { X = textX };
    }

    public void ClickStart()
    {
        SoundManager.PlayClick();
        if (ArenaRun.IsLastMatchUndecided)
        {
            OpenMatches.RequestOpenResults();
            ToastManager.Instance.Show(Localize("arena_undecided"));
            return;
        }
        switch (shownState)
        {
            case ArenaState.NotJoined when ArenaRun.IsClosedToday:
                ToastManager.Instance.Show(Localize("arena_opens", EventTime.FormatTimeLeft(ArenaRun.TimeUntilOpen)));
                break;
            case ArenaState.NotJoined:
                ArenaRun.Join();
                break;
            case ArenaState.InProgress:
                MatchGate.StartIfAllowed(static () => MatchFlow.SearchOpponents(ArenaRun.NextMatchTerms));
                break;
            default:
                Claim();
                break;
        }
        Show();
    }

    void Claim()
    {
        if (ArenaRun.EndAndClaim() is { } rewards)
            RewardPopup.Instance.Show(rewards);
        Show();
    }

    public void ClickGiveUp()
    {
        SoundManager.PlayClick();
        ConfirmPopup.Instance.Show(Localize("arena_give_up_ask"), Claim);
    }

    public void ClickRanking()
    {
        SoundManager.PlayClick();
        MatchRankingScreen.Open(RankingBoard.Arena);
    }

    public void ClickBack()
    {
        SoundManager.PlayClick();
        LoadingOverlay.LoadScene(MatchHub.Scene);
    }
}
