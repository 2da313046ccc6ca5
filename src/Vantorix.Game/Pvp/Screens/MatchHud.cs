namespace Vantorix.Game;

/// <summary>
/// The battle HUD of a match: each player's progress, the leader's crown, the time left and news of the other players.
/// </summary>
public sealed partial class MatchHud : Component
{
    const float RefreshInterval = 0.2f;

    /// <summary>First wave that earns the crown. Before it, the lead changes all the time.</summary>
    const int FirstCrownWave = 2;

    static readonly Color CalmColour = Color.White;
    static readonly Color HurryColour = Color.FromHex("#FF8A6A");
    static readonly Color GoodNewsColour = Color.FromHex("#8DF2AE");
    static readonly Color BadNewsColour = Color.FromHex("#FFB08A");

    public MatchChip[] Chips = [];
    public Transform LeaderCrown = null!;
    public Text ClockText = null!;
    public Text CountdownText = null!;
    public Text NewsText = null!;
    public Text ChaseText = null!;

    /// <summary>The waves of both teams, shown between their chips.</summary>
    public Text TeamWavesText = null!;
    public HorizontalLayout ChipRow = null!;
    public GameObject ChasePanel = null!;
    public Meter ChaseBar = null!;

    MatchFlow match = null!;
    MatchAttacks? attacks;
    int ownSide;
    int leadingSeat;
    int lastSecond = int.MaxValue;
    float newsShownUntil;
    bool hasUpdated;
    bool hasBegun;
    bool hasWarnedFarBehind;

    protected override void Start()
    {
        LeaderCrown.GameObject.SetActive(false);
        ChasePanel.SetActive(false);
        // The seats are not known yet, so hide all chips until the first update.
        foreach (MatchChip chip in Chips)
            chip.GameObject.SetActive(false);
        if (MatchFlow.Current is not { } current)
            return;
        match = current;
        attacks = GameObject.FindFirst<MatchAttacks>();
        HideUnusedHud();
        if (match.Terms.Format.PlayerCount > 2)
            ShrinkChips(match.Terms.Format.PlayersPerTeam > 1);
        CallRepeatedly(nameof(Show), 0, RefreshInterval, unscaled: true);
    }

    /// <summary>Returns the position of a player's chip; null if the player has none yet.</summary>
    public static Vector2? PositionOf(int seat) =>
        GameObject.FindFirst<MatchHud>()?.Chips.FirstOrDefault(chip => chip.SeatNumber == seat)?.Transform.Position;

    /// <summary>
    /// Removes what a match does not need: the wave (it is on the player's chip), the score, and boss speeches, which
    /// nobody has time to read. Moves boss names out of the way of the chips, and replaces the pause button by one for
    /// leaving.
    /// </summary>
    static void HideUnusedHud()
    {
        GameObject.FindFirst<LevelLabel>()?.GameObject.SetActive(false);
        if (BattleScreen.Instance is not { } screen)
            return;
        screen.Score?.GameObject.SetActive(false);
        screen.BossSpeechPanel = null;
        BossNameView.PutNameBelowHealth();
        screen.ShowLeaveButton();
    }

    /// <summary>Makes the chips narrow enough for four players, and leaves room for the sums of two teams.</summary>
    void ShrinkChips(bool hasSums)
    {
        const float Gap = 4;
        const int Players = 4;
        float sumsWidth = hasSums ? TeamWavesText.Rect.SizeDelta.X + Gap : 0;
        float width = (ChipRow.Rect.SizeDelta.X - sumsWidth - (Players - 1) * Gap) / Players;
        ChipRow.FillAlong = false;
        TeamWavesText.GameObject.SetActive(hasSums);
        foreach (MatchChip chip in Chips)
            chip.ShrinkTo(width);
    }

    void ShowTeamWaves()
    {
        int ours = match.Seats.Where(seat => match.SideOf(seat) == ownSide).Sum(static seat => seat.Run.Wave);
        int all = match.Seats.Sum(static seat => seat.Run.Wave);
        TeamWavesText.Value = $"<color=#8DF2AE>{ours}</color>:<color=#FFB08A>{all - ours}</color>";
    }

    void Show()
    {
        if (!match.IsAlive() || match.Me is not { } me)
            return;
        ownSide = match.SideOf(me);
        MatchSeat[] seats =
        [
            .. match
                .Seats.OrderByDescending(static seat => seat.IsMe)
                .ThenBy(seat => match.SideOf(seat) != ownSide)
                .ThenBy(static seat => seat.Number),
        ];
        for (int i = 0; i < Chips.Length; i++)
        {
            Chips[i].GameObject.SetActive(i < seats.Length);
            if (i >= seats.Length)
                continue;
            AnnounceNews(seats[i], Chips[i].Show(seats[i], match.Terms.Format));
            if (attacks != null)
                Chips[i].ShowAttacks(attacks);
        }
        if (TeamWavesText.GameObject.IsActiveItself)
            ShowTeamWaves();
        bool isFlight = match.State.Phase == MatchPhase.Flying && match.Outcome == null;
        if (isFlight && !hasBegun)
            ShowNews(Localize("match_go"), GoodNewsColour, "match-go");
        hasBegun |= isFlight;
        ShowClock(isFlight);
        ShowTimeToOvertake(isFlight);
        if (isFlight)
        {
            if (match.Seats.Any(static seat => seat.Run.Wave >= FirstCrownWave))
            {
                MatchSeat first = match.Seats[0];
                MoveCrown(first, Array.IndexOf(seats, first));
            }
            WarnFarBehind(me);
        }
        if (Time.NowIncludingPauses > newsShownUntil)
            NewsText.Value = "";
        hasUpdated = true;
    }
}
