namespace Vantorix.Game;

/// <summary>Praises the best player of the match and shows the extra points for it.</summary>
public sealed class BestPlayerResultPanel : Component
{
    public Text BonusText = null!;

    protected override void Start() =>
        BonusText.Value = Localize("match_best", MatchFlow.Current?.Gain?.PointsAtStake.IncludedBestPlayerBonus ?? 0);
}
