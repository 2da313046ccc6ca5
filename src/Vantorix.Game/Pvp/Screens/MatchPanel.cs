namespace Vantorix.Game;

/// <summary>
/// The battle HUD of a match: each player's progress, the leader's crown, the time left and news of the other players.
/// </summary>
public sealed partial class MatchPanel : Component
{
    const float RefreshInterval = 0.2f;

    /// <summary>First wave that earns the crown. Before it, the lead changes all the time.</summary>
    const int FirstCrownWave = 2;

    static readonly Color Calm = Color.White;
    static readonly Color Hurry = Color.Hex("#FF8A6A");
    static readonly Color Good = Color.Hex("#8DF2AE");
    static readonly Color Bad = Color.Hex("#FFB08A");

    public MatchChip[] chips = [];
    public Transform crown = null!;
    public Text txtClock = null!;
    public Text txtLast = null!;
    public Text txtNews = null!;
    public Text txtChase = null!;

    /// <summary>The waves of both teams, shown between their chips.</summary>
    public Text txtSums = null!;
    public HorizontalLayout row = null!;
    public GameObject chase = null!;
    public Meter chaseBar = null!;

    MatchFlow match = null!;
    MatchAttacks? attacks;
    int own;
    int leader;
    int lastSecond = int.MaxValue;
    float newsUntil;
    bool hasUpdated;
    bool hasBegun;
    bool isWarned;

    protected override void Start()
    {
        crown.GameObject.SetActive(false);
        chase.SetActive(false);
        // The seats are not known yet, so hide all chips until the first update.
        foreach (MatchChip chip in chips)
            chip.GameObject.SetActive(false);
        if (MatchFlow.Current is not { } current)
            return;
        match = current;
        attacks = GameObject.FindFirst<MatchAttacks>();
        HideUnusedHud();
        if (match.Terms.Form.Seats > 2)
            Narrow(match.Terms.Form.Team > 1);
        InvokeRepeating(nameof(Show), 0, RefreshInterval, unscaled: true);
    }

    /// <summary>Returns the position of a player's chip; null if the player has none yet.</summary>
    public static Vector2? PositionOf(int seat) =>
        GameObject.FindFirst<MatchPanel>()?.chips.FirstOrDefault(chip => chip.Seat == seat)?.Transform.Position;

    /// <summary>
    /// Removes what a match does not need: the wave (it is on the player's chip), the score, and boss speeches, which
    /// nobody has time to read. Moves boss names out of the way of the chips, and replaces the pause button by one for
    /// leaving.
    /// </summary>
    static void HideUnusedHud()
    {
        GameObject.FindFirst<LevelController>()?.GameObject.SetActive(false);
        if (UIGameplay.instance is not { } screen)
            return;
        screen.scoreController?.GameObject.SetActive(false);
        screen.bossSpeech = null;
        NameBossView.PutNameBelowHealth();
        screen.ShowLeaveButton();
    }

    /// <summary>Makes the chips narrow enough for four players, and leaves room for the sums of two teams.</summary>
    void Narrow(bool hasSums)
    {
        const float Gap = 4;
        const int Players = 4;
        float sumsWidth = hasSums ? txtSums.Rect.SizeDelta.X + Gap : 0;
        float width = (row.Rect.SizeDelta.X - sumsWidth - (Players - 1) * Gap) / Players;
        row.FillAlong = false;
        txtSums.GameObject.SetActive(hasSums);
        foreach (MatchChip chip in chips)
            chip.Narrow(width);
    }

    void ShowSums()
    {
        int ours = match.Seats.Where(seat => match.SideOf(seat) == own).Sum(static seat => seat.Run.wave);
        int all = match.Seats.Sum(static seat => seat.Run.wave);
        txtSums.Value = $"<color=#8DF2AE>{ours}</color>:<color=#FFB08A>{all - ours}</color>";
    }

    void Show()
    {
        if (!match.IsAlive() || match.Me is not { } me)
            return;
        own = match.SideOf(me);
        MatchSeat[] seats =
        [
            .. match
                .Seats.OrderByDescending(static seat => seat.IsMe)
                .ThenBy(seat => match.SideOf(seat) != own)
                .ThenBy(static seat => seat.Number),
        ];
        for (int i = 0; i < chips.Length; i++)
        {
            chips[i].GameObject.SetActive(i < seats.Length);
            if (i >= seats.Length)
                continue;
            AnnounceNews(seats[i], chips[i].Show(seats[i], match.Terms.Form));
            if (attacks != null)
                chips[i].ShowAttacks(attacks);
        }
        if (txtSums.GameObject.ActiveSelf)
            ShowSums();
        bool isFlight = match.State.phase == MatchPhase.Flying && match.Outcome == null;
        if (isFlight && !hasBegun)
            ShowNews(Localize("match_go"), Good, "match-go");
        hasBegun |= isFlight;
        ShowClock(isFlight);
        ShowChase(isFlight);
        if (isFlight)
        {
            if (match.Seats.Any(static seat => seat.Run.wave >= FirstCrownWave))
            {
                MatchSeat first = match.Seats[0];
                MoveCrown(first, Array.IndexOf(seats, first));
            }
            WarnFarBehind(me);
        }
        if (Time.UnscaledNow > newsUntil)
            txtNews.Value = "";
        hasUpdated = true;
    }
}
