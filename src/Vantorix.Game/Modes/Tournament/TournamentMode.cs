namespace Vantorix.Game;

/// <summary>A tournament battle. It goes on until the ship is lost or the tournament is over.</summary>
sealed class TournamentMode : BattleMode
{
    public TournamentMode()
        : base(GamePlayMode.Tournament, "GameTournament", "LoadingGameTournament") => IsEndless = true;

    public override string ExitScene => "Tournament";
    public override (string, string)? Title =>
        (Localize("tour_title"), Localize("tour_league_" + TournamentHandler.MyLeague));

    public override void AddSceneObjects() => new GameObject("Bell").Add<TournamentEndWatcher>();

    public override void Load(GameManager battle) => battle.LoadEndlessMode();

    public override void Preload(LevelManager waves) =>
        waves.PreloadTournament(LevelManager.TOURNAMENT_PRELOAD_DURATION);

    public override int StreamedWaveCount =>
        Math.Min(LevelManager.TournamentWaves, TournamentLevelGenerator.Instance.levels.Count);

    public override void Show(LevelManager waves) => waves.ShowTournamentWave();

    public override bool PaysGold => false;
    public override int PowerRange => TournamentHandler.MyLeague;
    public override bool AdaptsBossHealth => true;

    public override void Show(BattleResult result, int passed)
    {
        result.HideStars();
        result.gold.Transform.Parent!.GameObject.SetActive(false);
        BattleResult.CountUp(result.wave, passed + 1);
        result.ShowTitle(Localize("battle_wave_reached", passed + 1));
        result.remark.GameObject.GetOrAdd<TournamentPlace>();
    }

    public override string? DefeatRemark(int passed) =>
        TournamentHandler.HighestWave is > 0 and var best ? Localize("battle_best_wave", best) : null;

    /// <summary>The wave that was reached counts even if the player leaves the battle.</summary>
    public override void Abandon(GameManager battle) => battle.SendEndGameTournament();

    public override void Replay() => Leave();

    public override void Next() => Leave();
}

/// <summary>Adds the player's place to the result as soon as the server has sent it.</summary>
sealed class TournamentPlace : Component
{
    static TournamentHandler Tour => TournamentHandler.Instance;

    protected override void OnEnable() => Tour.OnTournamentStateChange += ShowPlace;

    /// <summary>If the clock has ended the battle, the place may have arrived before the result was shown.</summary>
    protected override void Start()
    {
        if (GameManager.Instance.showEndTournament)
            ShowPlace();
    }

    protected override void OnDisable()
    {
        if (TournamentHandler.hasInstance)
            Tour.OnTournamentStateChange -= ShowPlace;
    }

    void ShowPlace()
    {
        if (Tour is { MyTopPosition: > 0 and var place, mTourDetail: { } detail })
            Get<Text>()!.Value =
                Localize("tour_place", place, detail.players)
                + "\n"
                + Localize("battle_best_wave", TournamentHandler.HighestWave);
    }
}

/// <summary>
/// Ends the battle when the tournament is over. A player who is just being offered a revive is not asked to pay for a
/// life that would end at once.
/// </summary>
sealed class TournamentEndWatcher : Component
{
    TournamentTimeInfo? tournament;

    protected override void Start() => tournament = TournamentHandler.Instance.mTourTimeInfo;

    protected override void Update()
    {
        if (tournament == null || tournament.StateAt(TrustedTime.Instance.UtcNow) == EventState.OnGoing)
            return;
        bool isReviveOffered = UIGameplay.instance is { isShowSaveMe: true };
        if (!isReviveOffered && GameManager.state != GameManager.State.Playing)
            return;
        ToastManager.instance.Show(Localize("txt_tournament_end"));
        if (!isReviveOffered)
        {
            GameManager.Instance.EndWithTournament();
            return;
        }
        // The player may be confirming the payment.
        if (DialogConfirm.hasInstance)
            DialogConfirm.Instance.Hide();
        UISaveMe.instance!.ClickSkip();
    }
}
