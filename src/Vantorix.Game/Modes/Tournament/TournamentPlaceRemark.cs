namespace Vantorix.Game;

/// <summary>Adds the player's place to the result as soon as the server has sent it.</summary>
sealed class TournamentPlaceRemark : Component
{
    static CurrentTournament Tournament => CurrentTournament.Instance;

    protected override void OnEnable() => Tournament.Changed += ShowPlace;

    /// <summary>If the clock has ended the battle, the place may have arrived before the result was shown.</summary>
    protected override void Start()
    {
        if (BattleManager.Instance.TournamentResult.HasTournamentEnded)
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
        string placeText = Localize("tournament_place", place, ranking.PlayerCount);
        string bestWaveText = Localize("battle_best_wave", CurrentTournament.BestWaveEver);
        Get<Text>()!.Value = placeText + "\n" + bestWaveText;
    }
}
