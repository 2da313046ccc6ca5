namespace Vantorix.Game;

/// <summary>A tournament battle. It goes on until the ship is lost or the tournament is over.</summary>
sealed class TournamentMode : BattleMode
{
    public TournamentMode()
        : base(BattleModeId.Tournament, "GameTournament", "LoadingGameTournament") => IsEndless = true;

    public override string ExitScene => "Tournament";
    public override (string, string)? Title =>
        (Localize("tour_title"), Localize("tour_league_" + CurrentTournament.OwnLeague));

    public override void AddSceneObjects() => new GameObject("Bell").Add<TournamentEndWatcher>();

    public override void LoadLevel(BattleManager battle)
    {
        SaveData.SetInt(SaveKeys.HasPlayedTournament, 1);
        AchievementManager.TournamentsJoined++;
        AchievementManager.Save();
        EndlessRun.Load(battle);
    }

    public override void CreateWaves(LevelManager waves) => waves.PreloadTournament(LevelManager.TournamentChunkSize);

    public override int StreamedWaveCount =>
        Math.Min(LevelManager.TournamentWaves, TournamentLevelGenerator.Instance.Waves.Count);

    public override void ShowNextWave(LevelManager waves) => waves.ShowTournamentWave();

    public override void AdaptEnemy(EnemySpawner wave, EnemyData enemy, FlightData flight) =>
        enemy.Health += EndlessHealth.GetEnemyBonus(EnemyStrength);

    public override void AdaptRock(RockData rock) => rock.Health += EndlessHealth.GetRockBonus(EnemyStrength);

    public override DropRules Drops { get; } = new() { BossPickups = BossPickups.ShipsAndPower };
    public override ReviveRules Revival =>
        new() { GoldPrice = RevivePrices.GetTournamentPrice(CurrentTournament.OwnLeague) };

    public override float GetStoneChance(EvolveStoneDrops stones, int roll) => stones.GetEndlessChance();

    public override bool CountsPoints => true;
    public override bool HasGoldReward => false;
    public override int EnemyStrength => CurrentTournament.OwnLeague;
    public override BossRules Bosses { get; } = new() { AdaptToShip = true };

    public override AttackChances ChooseAttacks(int wave) => new(DeathShot: Math.Min(wave, 30));

    public override RockChances GetRockChances(int wave) => new(DeathShot: Math.Min(wave * 0.5f, 20));

    /// <summary>Shows the wave that the player has reached, which is the one after the last passed wave.</summary>
    public override void ShowResult(BattleResult result, int passedWaves)
    {
        result.HideStars();
        result.GoldText.Transform.Parent!.GameObject.SetActive(false);
        BattleResult.CountUp(result.WaveText, passedWaves + 1);
        result.ShowTitle(Localize("battle_wave_reached", passedWaves + 1));
        result.RemarkText.GameObject.GetOrAdd<TournamentPlaceRemark>();
    }

    public override string? GetDefeatRemark(int passedWaves)
    {
        int best = CurrentTournament.BestWaveEver;
        return best > 0 ? Localize("battle_best_wave", best) : null;
    }

    public override bool HandleLoss(BattleManager battle)
    {
        battle.Tournament.ReportResult();
        return true;
    }

    /// <summary>The wave that was reached counts even if the player leaves the battle.</summary>
    public override void Abandon(BattleManager battle) => battle.Tournament.ReportResult();

    /// <summary>Another battle has to be paid for on the tournament screen.</summary>
    public override void Replay() => LeaveBattle();

    public override void ContinueAfterWin() => LeaveBattle();
}

/// <summary>Adds the player's place to the result as soon as the server has sent it.</summary>
sealed class TournamentPlaceRemark : Component
{
    static CurrentTournament Tournament => CurrentTournament.Instance;

    protected override void OnEnable() => Tournament.Changed += ShowPlace;

    /// <summary>If the clock has ended the battle, the place may have arrived before the result was shown.</summary>
    protected override void Start()
    {
        if (BattleManager.Instance.Tournament.HasTournamentEnded)
            ShowPlace();
    }

    protected override void OnDisable()
    {
        if (CurrentTournament.HasInstance)
            Tournament.Changed -= ShowPlace;
    }

    void ShowPlace()
    {
        int place = Tournament.OwnPlace;
        if (place == 0 || Tournament.Ranking is not { } ranking)
            return;
        string placeText = Localize("tour_place", place, ranking.PlayerCount);
        string bestWaveText = Localize("battle_best_wave", CurrentTournament.BestWaveEver);
        Get<Text>()!.Value = placeText + "\n" + bestWaveText;
    }
}

/// <summary>
/// Ends the battle when the tournament is over. A player who is just being offered a revive is not asked to pay for a
/// life that would end at once.
/// </summary>
sealed class TournamentEndWatcher : Component
{
    ScheduledTournament? tournament;

    protected override void Start() => tournament = CurrentTournament.Instance.CurrentOrNext;

    protected override void Update()
    {
        if (tournament == null || tournament.GetPhase(TrustedTime.Instance.UtcNow) == TournamentPhase.Running)
            return;
        if (BattleScreen.Instance is { Revives.IsOffered: true })
        {
            ToastManager.Instance.Show(Localize("txt_tournament_end"));
            DeclineRevive();
        }
        else if (BattleManager.State == BattleState.Playing)
        {
            ToastManager.Instance.Show(Localize("txt_tournament_end"));
            BattleManager.Instance.Tournament.EndWithTournament();
        }
    }

    static void DeclineRevive()
    {
        // The player may be confirming the payment.
        if (ConfirmPopup.HasInstance)
            ConfirmPopup.Instance.Hide();
        ReviveOfferPanel.Instance!.ClickSkip();
    }
}
