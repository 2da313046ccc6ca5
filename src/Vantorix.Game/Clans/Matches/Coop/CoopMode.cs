namespace Vantorix.Game;

/// <summary>A co-op battle: both players fight the same waves, and each sees the other's ship.</summary>
sealed class CoopMode : SharedSkyMode
{
    public CoopMode() : base("CoUpGamePlay", "LoadingCoUpGamePlay", players: 2) { }

    public override string WayOut => MatchHub.Scene;
    public override void Furnish() => Templates.Create("MG/CoUpSky");
    public override bool Won(GameManager battle) => false;
    public override bool Lost(GameManager battle) => false;
}
