namespace Vantorix.Game;

/// <summary>Praises the best player of the match and shows the extra points for it.</summary>
public sealed class ResultBest : Component
{
    public Text txtBest = null!;

    protected override void Start() => txtBest.Value = Localize("match_best", MatchFlow.Current?.Gain?.Worth.Best ?? 0);
}
