namespace Vantorix.Game;

/// <summary>Praise for who has flown furthest of all, and what it has brought.</summary>
public sealed class ResultBest : Component
{
    public Text txtBest = null!;

    protected override void Start() => txtBest.Value = Say("match_best", MatchFlow.Current?.Gain?.Worth.Best ?? 0);
}
