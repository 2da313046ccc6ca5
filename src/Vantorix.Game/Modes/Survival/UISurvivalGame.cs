namespace Vantorix.Game;

/// <summary>
/// HUD of a survival race: how many players are left, who leads, the player's own place, and who is out.
/// </summary>
public sealed class UISurvivalGame : Component
{
    const int LeaderCount = 3;
    const int MaxFinalPlayers = 5;
    const float RefreshInterval = 0.2f;

    /// <summary>
    /// Seconds to show each player who is out. When many are out at once, each is shown more briefly, and the counter
    /// still goes down one by one.
    /// </summary>
    const double ReadSeconds = 1.6;
    const double CatchUpSeconds = 4;

    /// <summary>Seconds to show the leaders after a change of the lead.</summary>
    const double LeadersSeconds = 2.5;

    public Text txtAlive = null!;
    public Text txtFallen = null!;
    public Text txtTrap = null!;
    public Text txtRank = null!;
    public Animator aliveAnimator = null!;
    public RacerLine[] leaders = [];
    public RacerLine[] mates = [];
    public RacerLine me = null!;
    public GameObject list = null!;
    public GameObject fallen = null!;
    public GameObject trap = null!;
    public GameObject squad = null!;
    public GameObject watching = null!;
    public GameObject masterLeague = null!;
    public Canvas below = null!;
    public Image trapIcon = null!;

    int shownFalls;
    double nextFallTime;
    double trapUntil;
    double leadersUntil;
    int leader;
    SurvivalTrapNews? shownTrap;

    protected override void Start()
    {
        foreach (GameObject part in new[] { fallen, trap, watching })
            part.SetActive(false);
        masterLeague.SetActive(GameManager.Instance.isMasterLeague);
        // Hide the wave counter, because the wave is shown next to the player's name.
        GameObject.FindFirst<LevelController>()?.GameObject.SetActive(false);
        if (UIGameplay.instance is { } screen)
        {
            // Disable the boss's speech, because the counter of remaining players takes its place.
            screen.bossSpeech = null;
            screen.ShowLeaveButton();
        }
        NameBossView.PutNameBelowHealth();
        GameObject.SetActive(SurvivalManager.Current != null);
        InvokeRepeating(nameof(Show), 0, RefreshInterval, unscaled: true);
    }

    void Show()
    {
        if (SurvivalManager.Current is not { } race)
            return;
        // At the end, the player's balance takes the place of the counter.
        txtAlive.Transform.Parent!.GameObject.SetActive(race.Result == null);
        squad.SetActive(race is { IsSquad: true, Result: null });
        ShowLeaders(race);
        int ownIndex = race.Room.users.FindIndex(race.IsMe);
        bool isOwnShown = ownIndex >= 0 && race is { IsSquad: false, Result: null };
        ShowRacer(me, race, isOwnShown ? race.Room.users[ownIndex] : null, ownIndex + 1);
        if (race.IsSquad)
            ShowSquad(race);
        ShowFalls(race);
        ShowTrap(race);
        txtAlive.Value = $"{race.Room.users.Count - shownFalls}";
    }

    /// <summary>Shows the first three players, or the members of the leading squad.</summary>
    void ShowLeaders(SurvivalManager race)
    {
        if (race.Room.users.FirstOrDefault()?.tId is { } first && first != leader)
        {
            leader = first;
            leadersUntil = Time.UnscaledNow + LeadersSeconds;
        }
        list.SetActive(race.Result == null && Time.UnscaledNow < leadersUntil);
        PvPSurvivalUser[] shown =
        [
            .. race.Room.users.Where(user => !race.IsSquad || user.tId == leader).Take(LeaderCount),
        ];
        for (int i = 0; i < LeaderCount; i++)
            ShowRacer(leaders[i], race, shown.ElementAtOrDefault(i), i + 1);
    }

    static void ShowRacer(RacerLine line, SurvivalManager race, PvPSurvivalUser? racer, int place)
    {
        int wave = racer?.wave ?? 0;
        // The client knows its own wave before the server does.
        if (racer != null && race.IsMe(racer))
            wave = Math.Max(wave, race.OwnWave);
        line.Show(racer, $"{place}", wave);
    }

    void ShowSquad(SurvivalManager race)
    {
        PvPSurvivalUser[] members = [.. race.Squad];
        for (int i = 0; i < mates.Length; i++)
            ShowRacer(mates[i], race, members.ElementAtOrDefault(i), i + 1);
        txtRank.Value = Localize("survival_squad_place", race.Place);
        bool isWatching = race is { HasFallen: true, Result: null };
        watching.SetActive(isWatching);
        // Players who only watch need no free view of enemies, so these names can be drawn on top.
        below.SortingLayer = isWatching ? "Hud" : "Notices";
    }

    void ShowFalls(SurvivalManager race)
    {
        if (Time.UnscaledNow < nextFallTime)
            return;
        fallen.SetActive(race.FallenPlayers.Count > 0);
        if (!race.FallenPlayers.TryDequeue(out PvPSurvivalUser? racer))
            return;
        shownFalls++;
        nextFallTime = Time.UnscaledNow + Math.Min(ReadSeconds, CatchUpSeconds / (race.FallenPlayers.Count + 1));
        string name = Text.Escape(racer.name);
        txtFallen.Value =
            racer.kN == ""
                ? Localize(racer.dRes == DeadReason.TOO_SLOW ? "survival_fell_late" : "survival_fell", name)
                : Localize("survival_fell_to", name, Text.Escape(racer.kN));
        aliveAnimator.Play("Change");
        SoundManager.Instance.PlaySoundUI(
            race.Room.users.Count - shownFalls <= MaxFinalPlayers ? "match-out" : "match-hurt",
            isOneShot: true,
            dupDelay: 0.5f
        );
    }

    void ShowTrap(SurvivalManager race)
    {
        const double ShownSeconds = 4;
        if (race.Trap is { } news && news != shownTrap)
        {
            shownTrap = news;
            trapUntil = Time.UnscaledNow + ShownSeconds;
            txtTrap.Value = Localize(
                news.IsMine ? "survival_trap_sent" : "survival_trap_taken",
                Text.Escape(news.Name),
                news.Place
            );
            txtTrap.Color = Color.Hex(news.IsMine ? "#FFE08A" : "#FF8A7A");
            trapIcon.Sprite = Sprite.Load(
                GiftLook.TrapPictures[Math.Clamp(news.Kind, 1, GiftLook.TrapPictures.Length) - 1]
            );
        }
        trap.SetActive(Time.UnscaledNow < trapUntil);
    }

    public void ClickLeave() => SurvivalManager.Current?.AskToLeave();
}
