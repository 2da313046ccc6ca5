namespace Vantorix.Game;

/// <summary>Two ships in one sky: each player fights the same waves, and sees the other one beside him.</summary>
sealed class CoopMode : SharedSkyMode
{
    public CoopMode() : base("CoUpGamePlay", "LoadingCoUpGamePlay", players: 2) { }

    public override string WayOut => MatchHub.Scene;
    public override void Furnish() => Templates.Create("MG/CoUpSky");
    public override bool Won(GameManager battle) => false;
    public override bool Lost(GameManager battle) => false;
}
