namespace Vantorix.Game;

/// <summary>As far as one comes before the ship is lost, or before the tournament is over.</summary>
sealed class TournamentMode : BattleMode
{
    public TournamentMode() : base(GamePlayMode.Tournament, "GameTournament", "LoadingGameTournament") => IsEndless = true;
    public override string WayOut => "Tournament";
    public override (string, string)? Title => (Say("tour_title"), Say("tour_league_" + ItemManager.tournamentLeague));
    public override void Furnish() => new GameObject("Bell").Add<TournamentBell>();
    public override void Load(GameManager battle) => battle.LoadEndlessFamily();
    public override void Preload(LevelManager waves) => waves.PreloadTournament(LevelManager.TOURNAMENT_PRELOAD_DURATION);
    public override int WavesInPieces => Math.Min(LevelManager.TournamentWaves, TournamentLevelGenerator.Instance.levels.Count);
    public override void Show(LevelManager waves) => waves.ShowTournamentWave();
    public override bool PaysGold => false;

    public override void Show(BattleResult result, int passed)
    {
        result.HideStars();
        result.gold.Transform.Parent!.GameObject.SetActive(false);
        result.wave.Value = $"{passed}";
        result.ShowTitle(Say("battle_wave_reached", passed + 1));
    }

    public override string? Remark(int passed) => Say("battle_best_wave", TournamentHandler.HighWave);

    public override void Replay() => Leave();

    public override void Next() => Leave();
}

/// <summary>Rings when the tournament is over: the flight ends where it is.</summary>
sealed class TournamentBell : Component
{
    protected override void OnEnable() => TournamentHandler.Instance.OnTournamentEvent += Ring;

    protected override void OnDisable()
    {
        if (TournamentHandler.hasInstance)
            TournamentHandler.Instance.OnTournamentEvent -= Ring;
    }

    static void Ring(EventFireState what)
    {
        if (what == EventFireState.StartReward && GameManager.hasInstance)
            GameManager.Instance.EndByClock();
    }
}
