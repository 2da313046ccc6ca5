namespace Vantorix.Game;

/// <summary>The waiting room of a match, shown until all seats are taken. Leaving it costs nothing.</summary>
public sealed class MatchRoom : Component, IBackStep
{
    static readonly Vector2 CardSizeForTwo = new(336, 520);
    static readonly Vector2 CardSizeForFour = new(336, 372);

    const float VersusOffset = 0.1f;

    /// <summary>Seconds before the start at which the drawn ships are revealed.</summary>
    const double RevealSeconds = 2.2;

    public GridLayout grid = null!;
    public MatchCardView[] cards = [];
    public StakeCoins stakes = null!;
    public GameObject versus = null!;
    public GameObject btnLeave = null!;
    public GameObject btnTeam = null!;

    /// <summary>Badges for purchased boosts that change what a win or a defeat is worth.</summary>
    public GameObject boostWin = null!;
    public GameObject boostLose = null!;
    public Text txtStatus = null!;
    public Text txtCount = null!;
    public Text txtWin = null!;
    public Text txtLose = null!;
    public Text txtKind = null!;
    public Text txtScore = null!;

    MatchFlow match = null!;
    Vector2 versusPosition;
    bool wasFull;

    protected override void Start()
    {
        if (MatchFlow.Current is not { } current)
        {
            WaitScene.LoadScene(MatchHub.Scene);
            return;
        }
        match = current;
        if (match.Terms.kind != PVPType.PVPArena)
            SoundManager.Instance.PlayMenuMusicBg();
        else if (Audio.Music != Sounds.MUSIC_ARENA)
            SoundManager.Instance.PlayMusic(Sounds.MUSIC_ARENA, true);
        match.Changed.Add(Show);
        versusPosition = versus.Transform.LocalPosition;
        Show();
    }

    protected override void OnDestroy()
    {
        if (match.IsAlive())
            match.Changed.Remove(Show);
    }

    /// <summary>
    /// Returns the seats in the order of the grid, row by row: the player first, and each team in its own column.
    /// </summary>
    MatchSeat?[] SeatsInGrid()
    {
        MatchForm form = match.Terms.Form;
        MatchSeat?[] places = new MatchSeat?[form.Seats];
        int own = match.Seats.FirstOrDefault(static seat => seat.IsMe) is { } me ? match.SideOf(me) : 0;
        bool hasTeams = form.Team > 1;
        int nextOurs = 0;
        int nextTheirs = 1;
        foreach (MatchSeat seat in match.Seats.OrderByDescending(static seat => seat.IsMe))
        {
            bool isOurs = match.SideOf(seat) == own;
            int place = isOurs ? nextOurs : nextTheirs;
            if (place < places.Length)
                places[place] = seat;
            // Each row has two places. Without teams, opponents fill all places but the player's.
            if (!isOurs)
                nextTheirs += hasTeams ? 2 : 1;
            else if (hasTeams)
                nextOurs += 2;
        }
        return places;
    }

    void Show()
    {
        // A player who joins by code learns the kind of match only in the room, so the layout may change here.
        MatchForm form = match.Terms.Form;
        grid.CellSize = form.Seats > 2 ? CardSizeForFour : CardSizeForTwo;
        versus.Transform.LocalPosition = versusPosition + new Vector2(0, form.Team == 1 ? VersusOffset : 0);
        MatchSeat?[] places = SeatsInGrid();
        for (int i = 0; i < cards.Length; i++)
        {
            cards[i].GameObject.SetActive(i < form.Seats);
            if (i < form.Seats)
                cards[i].Show(places[i], isFriend: form.Team > 1 && i % 2 == 0);
        }
        bool isFull = match.Seats.Count == form.Seats;
        if (isFull && !wasFull)
        {
            SoundManager.Instance.PlaySoundUI("match-full", isOneShot: true);
            stakes.Fly(
                BetWinnings.TermsForPlayer(match.Terms),
                cards.Where(static card => card.GameObject.ActiveSelf).Select(static card => card.Transform)
            );
        }
        wasFull = isFull;
        versus.SetActive(form.Seats == 2 || form.Team > 1);
        txtKind.Value = MatchLeague.NameOf(match.Terms);
        // A room with a code shows its own instructions next to the code.
        bool hasCode = RoomCodes.Read(match.Terms.code) != null;
        if (isFull)
            txtStatus.Value = Localize("match_all_here");
        else
            txtStatus.Value = hasCode ? "" : Localize("pvp_wait_opponent");
        MatchWorth worth = isFull ? match.Worth : MatchWorth.Nothing;
        ShowWorth(worth.MovesPoints ? worth : MatchWorth.Nothing);
        (int wins, int losses) = worth.Rivals is [var rival] ? MatchScores.ScoreAgainst(rival) : default;
        txtScore.Value = wins + losses > 0 ? $"{wins} : {losses}" : "";
        btnTeam.SetActive(match.MayChangeSide);
        btnLeave.SetActive(match.State.phase is MatchPhase.Gathering or MatchPhase.Counting || match.Outcome != null);
    }

    /// <summary>
    /// Shows the points for a win and a defeat. The bonus for combat power and win streak follows in brackets.
    /// </summary>
    void ShowWorth(MatchWorth worth)
    {
        bool isProtected = !worth.IsByCode && ItemManager.boosterZero;
        string bonus = worth.Bonus > 0 ? $" (+{Number(worth.Bonus)})" : "";
        int winWithoutBonus = Math.Max(0, worth.Win - worth.Bonus);
        txtWin.Value = worth.Win > 0 ? Localize("match_worth_win", Number(winWithoutBonus)) + bonus : "";
        int loss = Math.Min(worth.Lose, DecodeData.Get(SaveKeys.PVP_POINT));
        txtLose.Value = loss > 0 || isProtected ? Localize("match_worth_lose", Number(loss)) : "";
        boostWin.SetActive(worth.Win > 0 && ItemManager.boosterX2);
        boostLose.SetActive(isProtected);
    }

    protected override void Update()
    {
        if (match.IsAlive() && match.Terms.IsDrawn)
            UpdateShipFlicker();
        bool isCounting = match.IsAlive() && match.State.phase == MatchPhase.Counting && match.Left > 0;
        string left = isCounting ? Number(Math.Ceiling(match.Left)) : "";
        if (left == txtCount.Value)
            return;
        txtCount.Value = left;
        if (left == "")
            return;
        SoundManager.Instance.PlaySoundUI("count", isOneShot: true);
        txtCount.Transform.LocalScale = new Vector2(1.7f);
        txtCount.Transform.TweenScale(1, 0.35f).Ease(Ease.OutBack).Unscaled();
    }

    /// <summary>Hides the drawn ships until shortly before the start. In a rematch, players keep their ships.</summary>
    void UpdateShipFlicker()
    {
        bool isBeforeReveal =
            match.State.phase == MatchPhase.Gathering
            || (match.State.phase == MatchPhase.Counting && match.Left > RevealSeconds);
        foreach (MatchCardView card in cards)
            card.SetShipFlicker(isBeforeReveal && !match.IsRematch);
    }

    public void ClickLeave() => match.AskToLeave();

    public void ClickTeam()
    {
        SoundManager.PlayClick();
        match.ChangeSide();
    }

    bool IBackStep.GoBack()
    {
        if (!PopupManager.Instance.CloseTop() && match.IsAlive() && btnLeave.ActiveSelf)
            ClickLeave();
        return true;
    }
}
