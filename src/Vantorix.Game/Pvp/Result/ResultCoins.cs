namespace Vantorix.Game;

/// <summary>The coins that a win has brought for the running event.</summary>
public sealed class ResultCoins : Component
{
    public Text txtCoins = null!;

    protected override void Start() => txtCoins.Value = $"+{MatchFlow.Current?.Gain?.EventCoins}";
}
