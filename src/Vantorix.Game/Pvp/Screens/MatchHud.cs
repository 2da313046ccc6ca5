namespace Vantorix.Game;

/// <summary>
/// The battle HUD of a match: each player's progress, the leader's crown, the time left and news of the other players.
/// MatchHud.Clock.cs has the countdowns, and MatchHud.News.cs the news and the crown.
/// </summary>
public sealed partial class MatchHud : Component
{
    const float RefreshInterval = 0.2f;

    /// <summary>First wave that earns the crown. Before it, the lead changes all the time.</summary>
    const int FirstCrownWave = 2;

    static readonly Color CalmColor = Color.White;
    static readonly Color HurryColor = Color.FromHex("#FF8A6A");
    static readonly Color GoodNewsColor = Color.FromHex("#8DF2AE");
    static readonly Color BadNewsColor = Color.FromHex("#FFB08A");

    public MatchPlayerPanel[] PlayerPanels = [];
    public Transform LeaderCrown = null!;
    public Text ClockText = null!;
    public Text CountdownText = null!;
    public Text NewsText = null!;
    public Text OvertakeText = null!;

    /// <summary>The waves of both teams, shown between their panels.</summary>
    public Text TeamWavesText = null!;
    public HorizontalLayout PlayerPanelRow = null!;
    public GameObject OvertakePanel = null!;
    public Meter OvertakeBar = null!;
    public Canvas NoticeCanvas = null!;

    MatchFlow match = null!;
    MatchAttacks? attacks;

    /// <summary>Number of the player's team, as <see cref="MatchPlayers.GetTeam"/> returns it.</summary>
    int ownTeam;

    /// <summary>Number of the seat that has the crown; 0 if none.</summary>
    int crownedSeat;
    float newsShownUntil;

    /// <summary>Whether the panels have been shown once. Only changes after that are news.</summary>
    bool hasUpdated;
    bool hasBegun;
    bool hasWarnedFarBehind;

    protected override void Start()
    {
        LeaderCrown.GameObject.SetActive(false);
        OvertakePanel.SetActive(false);
        // The seats are not known yet, so hide all panels until the first update.
        foreach (MatchPlayerPanel panel in PlayerPanels)
            panel.GameObject.SetActive(false);
        if (MatchFlow.Current is not { } current)
            return;
        match = current;
        attacks = GameObject.FindFirst<MatchAttacks>();
        HideUnusedHud();
        if (match.Terms.Format.PlayerCount > 2)
            ShrinkPlayerPanels(hasTeams: match.Terms.Format.PlayersPerTeam > 1);
        CallRepeatedly(nameof(Refresh), 0, RefreshInterval, unscaled: true);
    }

    /// <summary>Returns the position of a player's panel; null if the player has none yet.</summary>
    public static Vector2? FindPanelPosition(int seatNumber) =>
        GameObject
            .FindFirst<MatchHud>()
            ?.PlayerPanels.FirstOrDefault(panel => panel.SeatNumber == seatNumber)
            ?.Transform.Position;

    /// <summary>Removes what a match does not need from the battle screen, and makes room for the panels.</summary>
    static void HideUnusedHud()
    {
        // The wave is on the player's panel.
        GameObject.FindFirst<LevelLabel>()?.GameObject.SetActive(false);
        if (BattleScreen.Instance is not { } screen)
            return;
        // Nobody has time to read what bosses say.
        screen.BossSpeechPanel = null;
        BossNameView.MoveNameBelowHealthBar();
        screen.ShowLeaveButton();
    }

    /// <summary>Makes the panels narrow enough for four players, and leaves room for the sums of two teams.</summary>
    void ShrinkPlayerPanels(bool hasTeams)
    {
        const float Gap = 4;
        const int Players = 4;
        float sumsWidth = hasTeams ? TeamWavesText.Rect.SizeDelta.X + Gap : 0;
        float width = (PlayerPanelRow.Rect.SizeDelta.X - sumsWidth - (Players - 1) * Gap) / Players;
        PlayerPanelRow.FillAlong = false;
        TeamWavesText.GameObject.SetActive(hasTeams);
        foreach (MatchPlayerPanel panel in PlayerPanels)
            panel.ShrinkTo(width);
    }

    void ShowTeamWaves()
    {
        int ours = match
            .Players.Seats.Where(seat => match.Players.GetTeam(seat) == ownTeam)
            .Sum(static seat => seat.Progress.Wave);
        int all = match.Players.Seats.Sum(static seat => seat.Progress.Wave);
        TeamWavesText.Value = $"<color=#8DF2AE>{ours}</color>:<color=#FFB08A>{all - ours}</color>";
    }

    void Refresh()
    {
        if (!match.Exists() || match.Me is not { } me)
            return;
        ownTeam = match.Players.GetTeam(me);
        // The player first, then the teammate, then the opponents.
        MatchSeat[] seats =
        [
            .. match
                .Players.Seats.OrderByDescending(static seat => seat.IsMe)
                .ThenBy(seat => match.Players.GetTeam(seat) != ownTeam)
                .ThenBy(static seat => seat.Number),
        ];
        ShowPlayerPanels(seats);
        if (TeamWavesText.GameObject.IsActiveSelf)
            ShowTeamWaves();
        bool isFlight = match.State.Phase == MatchPhase.Flying && match.Outcome == null;
        if (isFlight && !hasBegun)
            ShowNews(Localize("match_go"), GoodNewsColor, "match-go");
        hasBegun |= isFlight;
        ShowClock(isFlight);
        ShowTimeToOvertake(isFlight);
        if (isFlight)
        {
            if (match.Players.Seats.Any(static seat => seat.Progress.Wave >= FirstCrownWave))
                CrownLeader(panelIndex: Array.IndexOf(seats, match.Players.Leader));
            WarnFarBehind(me);
        }
        if (Time.UnscaledNow > newsShownUntil)
            NewsText.Value = "";
        hasUpdated = true;
    }

    void ShowPlayerPanels(MatchSeat[] seats)
    {
        for (int i = 0; i < PlayerPanels.Length; i++)
        {
            bool isUsed = i < seats.Length;
            PlayerPanels[i].GameObject.SetActive(isUsed);
            if (!isUsed)
                continue;
            MatchPlayerNews news = PlayerPanels[i].Show(seats[i], match.Terms.Format);
            AnnounceNews(seats[i], news);
            if (attacks != null)
                PlayerPanels[i].ShowAttacks(attacks);
        }
    }
}
