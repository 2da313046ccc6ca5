namespace Vantorix.Game;

/// <summary>
/// HUD of a survival race: how many players are left, who leads, the player's own place, and who is out.
/// </summary>
public sealed class SurvivalHud : Component
{
    const int LeaderCount = 3;

    /// <summary>When this many players are left or fewer, another sound announces who is out.</summary>
    const int MaxFinalPlayers = 5;

    const float RefreshInterval = 0.2f;

    /// <summary>How long each player who is out is shown.</summary>
    const double DefeatNoticeSeconds = 1.6;

    /// <summary>
    /// When many players are out at once, each is shown more briefly, so that all have their turn in time.
    /// </summary>
    const double CatchUpSeconds = 4;

    /// <summary>Seconds to show the leaders after a change of the lead.</summary>
    const double LeadersSeconds = 2.5;

    public Text AliveCountText = null!;
    public Text DefeatText = null!;
    public Text TrapText = null!;
    public Text SquadPlaceText = null!;
    public Animator AliveAnimator = null!;
    public RacerRow[] LeaderRows = [];
    public RacerRow[] SquadRows = [];
    public RacerRow OwnRow = null!;
    public GameObject LeaderList = null!;
    public GameObject DefeatNotice = null!;
    public GameObject TrapNotice = null!;
    public GameObject SquadList = null!;
    public GameObject WatchingNotice = null!;
    public GameObject MasterLeagueMark = null!;
    public Canvas SquadCanvas = null!;
    public Image TrapIcon = null!;

    int shownDefeatCount;
    double nextDefeatNoticeTime;

    /// <summary>Number of the squad that leads. A single player is a squad of one.</summary>
    int leadingSquadId;
    double leadersShownUntil;
    SurvivalTrapNews? shownTrap;
    double trapShownUntil;

    protected override void Start()
    {
        foreach (GameObject part in new[] { DefeatNotice, TrapNotice, WatchingNotice })
            part.SetActive(false);
        MasterLeagueMark.SetActive(SurvivalMode.IsMasterLeague);
        // Hide the wave counter, because the wave is shown next to the player's name.
        GameObject.FindFirst<LevelLabel>()?.GameObject.SetActive(false);
        GameObject.FindFirst<ShipMergeHint>()?.GameObject.SetActive(false);
        if (BattleScreen.Instance is { } screen)
        {
            // Disable the boss's speech, because the counter of remaining players takes its place.
            screen.BossSpeechPanel = null;
            screen.ShowLeaveButton();
        }
        BossNameView.MoveNameBelowHealthBar();
        GameObject.SetActive(SurvivalRace.Current != null);
        CallRepeatedly(nameof(Show), 0, RefreshInterval, unscaled: true);
    }

    void Show()
    {
        if (SurvivalRace.Current is not { } race)
            return;
        bool isRaceOver = race.Result != null;
        // After the race, the bar with the player's gold and crystals takes the place of the counter.
        AliveCountText.Transform.Parent!.GameObject.SetActive(!isRaceOver);
        ShowLeaders(race);
        if (race.IsSquad)
            ShowSquad(race);
        else
            ShowOwnPlace(race);
        SquadList.SetActive(race.IsSquad && !isRaceOver);
        ShowNextDefeatedPlayer(race);
        ShowTrap(race);
        AliveCountText.Value = $"{race.State.Racers.Count - shownDefeatCount}";
    }

    /// <summary>
    /// Shows the first three players, or the members of the leading squad, for a moment after a change of the lead.
    /// </summary>
    void ShowLeaders(SurvivalRace race)
    {
        if (race.State.Racers.FirstOrDefault()?.SquadId is { } firstSquadId && firstSquadId != leadingSquadId)
        {
            leadingSquadId = firstSquadId;
            leadersShownUntil = Time.UnscaledNow + LeadersSeconds;
        }
        LeaderList.SetActive(race.Result == null && Time.UnscaledNow < leadersShownUntil);
        RacerInfo[] shown =
        [
            .. race.State.Racers.Where(racer => !race.IsSquad || racer.SquadId == leadingSquadId).Take(LeaderCount),
        ];
        for (int i = 0; i < LeaderCount; i++)
            ShowRacer(LeaderRows[i], race, shown.ElementAtOrDefault(i), i + 1);
    }

    void ShowOwnPlace(SurvivalRace race)
    {
        int index = race.State.Racers.FindIndex(race.IsMe);
        bool isShown = index >= 0 && race.Result == null;
        ShowRacer(OwnRow, race, isShown ? race.State.Racers[index] : null, index + 1);
    }

    static void ShowRacer(RacerRow row, SurvivalRace race, RacerInfo? racer, int place)
    {
        int wave = racer?.Wave ?? 0;
        // The client knows its own wave before the server does.
        if (racer != null && race.IsMe(racer))
            wave = Math.Max(wave, race.OwnWave);
        row.Show(racer, $"{place}", wave);
    }

    void ShowSquad(SurvivalRace race)
    {
        RacerInfo[] members = [.. race.Squad];
        for (int i = 0; i < SquadRows.Length; i++)
            ShowRacer(SquadRows[i], race, members.ElementAtOrDefault(i), i + 1);
        SquadPlaceText.Value = Localize("survival_squad_place", race.Place);
        bool isWatching = race is { IsDefeated: true, Result: null };
        WatchingNotice.SetActive(isWatching);
        // Players who only watch need no free view of enemies, so these names can be drawn on top.
        SquadCanvas.SortingLayer = isWatching ? "Hud" : "Notices";
    }

    void ShowNextDefeatedPlayer(SurvivalRace race)
    {
        if (Time.UnscaledNow < nextDefeatNoticeTime)
            return;
        DefeatNotice.SetActive(race.DefeatedPlayers.Count > 0);
        if (!race.DefeatedPlayers.TryDequeue(out RacerInfo? racer))
            return;
        shownDefeatCount++;
        double shownSeconds = Math.Min(DefeatNoticeSeconds, CatchUpSeconds / (race.DefeatedPlayers.Count + 1));
        nextDefeatNoticeTime = Time.UnscaledNow + shownSeconds;
        DefeatText.Value = DescribeDefeat(racer);
        AliveAnimator.Play("Change");
        int playersLeft = race.State.Racers.Count - shownDefeatCount;
        SoundManager.Instance.PlayInterfaceSound(
            playersLeft <= MaxFinalPlayers ? "match-out" : "match-hurt",
            isOneShot: true,
            minGap: 0.5f
        );
    }

    static string DescribeDefeat(RacerInfo racer)
    {
        string name = Text.Escape(racer.Name);
        if (racer.TrapSenderName != "")
            return Localize("survival_fell_to", name, Text.Escape(racer.TrapSenderName));
        return Localize(racer.DefeatReason == DefeatReason.TooSlow ? "survival_fell_late" : "survival_fell", name);
    }

    void ShowTrap(SurvivalRace race)
    {
        const double ShownSeconds = 4;
        if (race.LatestTrap is { } news && news != shownTrap)
        {
            shownTrap = news;
            trapShownUntil = Time.UnscaledNow + ShownSeconds;
            TrapText.Value = Localize(
                news.IsMine ? "survival_trap_sent" : "survival_trap_taken",
                Text.Escape(news.OtherPlayerName),
                news.OtherPlayerPlace
            );
            TrapText.Color = Color.FromHex(news.IsMine ? "#FFE08A" : "#FF8A7A");
            TrapIcon.Sprite = Sprite.Load(GiftLook.GetTrapPicture(news.TrapNumber));
        }
        TrapNotice.SetActive(Time.UnscaledNow < trapShownUntil);
    }

    public void ClickLeave() => SurvivalRace.Current?.AskToLeave();
}
