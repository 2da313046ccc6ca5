namespace Vantorix.Game;

/// <summary>
/// The arena screen: hearts and wins of the current run, the list of awards, and one large button for the next step.
/// </summary>
public sealed class ArenaHome : Component
{
    public const string Scene = "ArenaHome";

    const float RefreshSeconds = 0.5f;
    const float TextXBesideFee = -40;

    static readonly Color LostHeartColor = new(0.25f, 0.3f, 0.42f);

    public ArenaStep[] steps = [];
    public Image[] hearts = [];
    public Text txtWins = null!;
    public Text txtWords = null!;
    public Text txtGo = null!;
    public Text txtNote = null!;
    public PrizeTag prize = null!;
    public PrizeTag fee = null!;
    public Button btnGo = null!;
    public GameObject btnGiveUp = null!;
    public GameObject glow = null!;

    ArenaState shown;

    /// <summary>
    /// Whether the player has already clicked "Claim" on the result of the last match. This screen then claims at once
    /// instead of asking again.
    /// </summary>
    internal static bool claimsOnStart;

    static ArenaHome() => World.OnReset(static () => claimsOnStart = false);

    protected override void Start()
    {
        SoundManager.Instance.PlayMusic(Sounds.MUSIC_ARENA, true);
        // The server knows the results of matches that were started but not finished on this device.
        Stakes.RequestOpenResults();
        shown = ArenaRun.State;
        InvokeRepeating(nameof(Show), 0, RefreshSeconds, unscaled: true);
        if (claimsOnStart)
            Claim();
        claimsOnStart = false;
    }

    void Show()
    {
        ArenaState state = ArenaRun.State;
        bool isJoinable = state == ArenaState.Joinable;
        bool isOver = state is ArenaState.WinFinish or ArenaState.LoseFinish;
        int wins = isJoinable ? 0 : ArenaRun.Wins;
        int heartsLeft = isJoinable ? ArenaRules.Hearts : ArenaRun.Hearts;
        for (int i = 0; i < hearts.Length; i++)
            hearts[i].Color = i < heartsLeft ? Color.White : LostHeartColor;
        for (int i = 0; i < steps.Length; i++)
            steps[i].Show(steps.Length - 1 - i, isJoinable ? -1 : wins, heartsLeft);
        txtWins.Value = Number(wins);
        glow.SetActive(isOver);
        prize.Show(isJoinable ? null : ArenaRun.PrizeOf(wins, heartsLeft));
        txtWords.Value = Localize(
            state switch
            {
                _ when ArenaRun.IsUndecided => "arena_undecided",
                ArenaState.Joinable => "arena_about",
                ArenaState.WinFinish => "arena_won",
                ArenaState.LoseFinish => "arena_lost",
                _ => "arena_next",
            }
        );
        txtNote.Value =
            isJoinable && ArenaRun.IsClosed ? Localize("arena_opens", EventTime.Text(ArenaRun.UntilOpen)) : "";
        txtGo.Value = Localize(
            isJoinable ? "arena_join"
            : isOver ? "btn_claim"
            : "table_fly"
        );
        bool isBlocked = isJoinable ? ArenaRun.IsClosed : ArenaRun.IsUndecided;
        PlainPrice.Show(fee.amount, TypeRewardAll.CRYSTAL, isJoinable ? ArenaRun.Fee : 0, isOpen: !isBlocked);
        fee.Show(
            isJoinable ? new(TypeRewardAll.CRYSTAL, ArenaRun.Fee)
            : isOver ? null
            : new(TypeRewardAll.ENERGY, ItemManager.costEnergyPVP)
        );
        txtGo.Rect.AnchoredPosition = txtGo.Rect.AnchoredPosition with { X = isOver ? 0 : TextXBesideFee };
        btnGiveUp.SetActive(state == ArenaState.InProgress && wins > 0);
        shown = state;
    }

    public void ClickGo()
    {
        SoundManager.PlayClick();
        if (ArenaRun.IsUndecided)
        {
            Stakes.RequestOpenResults();
            ToastManager.instance.Show(Localize("arena_undecided"));
            return;
        }
        switch (shown)
        {
            case ArenaState.Joinable when ArenaRun.IsClosed:
                ToastManager.instance.Show(Localize("arena_opens", EventTime.Text(ArenaRun.UntilOpen)));
                break;
            case ArenaState.Joinable:
                ArenaRun.Join();
                break;
            case ArenaState.InProgress:
                MatchGate.Enter(static () => MatchFlow.Search(ArenaRun.Terms));
                break;
            default:
                Claim();
                break;
        }
        Show();
    }

    void Claim()
    {
        if (ArenaRun.Claim() is { } rewards)
            UIRewardAll.instance.Show(rewards);
        Show();
    }

    public void ClickGiveUp()
    {
        SoundManager.PlayClick();
        DialogConfirm.Instance.Show(Localize("txt_arena_leave_msg"), Claim);
    }

    public void ClickBoard()
    {
        SoundManager.PlayClick();
        UIPVPRanking.Open(RankingBoard.Arena);
    }

    public void ClickBack()
    {
        SoundManager.PlayClick();
        WaitScene.LoadScene(MatchHub.Scene);
    }
}

/// <summary>
/// A step in the list of awards: a number of wins and its prize. Twelve wins are listed three times, once for each
/// number of hearts left.
/// </summary>
public sealed class ArenaStep : Component
{
    static readonly Color PassedColor = Color.Hex("#7F95C4");
    static readonly Color AheadColor = Color.Hex("#DCEBFF");
    static readonly Color CurrentColor = Color.Hex("#FFE08A");

    public Image back = null!;
    public Image[] hearts = [];
    public Text txtWins = null!;
    public PrizeTag prize = null!;

    /// <summary>An extra gift while the holiday event runs.</summary>
    public GameObject giftBox = null!;

    /// <param name="place">
    /// Index of the step, from 0. The last three are twelve wins with one, two and three hearts left.
    /// </param>
    /// <param name="wins">Wins of the current run, or -1 without one.</param>
    /// <param name="heartsLeft">Hearts left in the current run.</param>
    public void Show(int place, int wins, int heartsLeft)
    {
        int stepWins = Math.Min(place, ArenaRules.MostWins);
        int stepHearts = place - ArenaRules.MostWins + 1;
        bool isHere = stepWins == wins && (stepWins < ArenaRules.MostWins || stepHearts == Math.Max(1, heartsLeft));
        txtWins.Value = Number(stepWins);
        txtWins.Color =
            isHere ? CurrentColor
            : stepWins < wins ? PassedColor
            : AheadColor;
        prize.Show(ArenaRun.PrizeOf(stepWins, stepHearts));
        giftBox.SetActive(stepHearts == ArenaRules.Hearts && GiftBoxes.IsRunning);
        back.Sprite = Sprite.Load(isHere ? "ui/panel-card-selected" : "ui/panel-card");
        back.Color = stepWins < wins ? new Color(0.7f, 0.75f, 0.9f, 0.7f) : Color.White;
        for (int i = 0; i < hearts.Length; i++)
            hearts[i].GameObject.SetActive(i < stepHearts);
    }
}
