namespace Vantorix.Game;

/// <summary>A battle against other players. The match itself controls when it starts and ends.</summary>
sealed class MatchMode : MultiplayerMode
{
    public MatchMode(string scene, string loading, MatchFormat format)
        : base(scene, loading, format) { }

    public static BattleMode GetMode(MatchFormat format) =>
        Array.Find(All, mode => mode is MatchMode match && match.Format == format)
        ?? throw new NotSupportedException($"There is no battle mode for a match of this format: {format}");

    /// <summary>In some matches, everybody keeps the same random ship.</summary>
    public override DropRules DropRules => base.DropRules with { DropsShips = !MatchRecords.IsRandomShipMatch() };

    public override object[] ReportedDetails => [StoredNames.Get(CurrentBattle.ReportedMatchKind)];
    public override int? NebulaNumber => MenuSky.GetRegion(MatchFlow.Current?.State.Id);

    public override void AddSceneObjects()
    {
        Templates.Create("Battle/MatchHud");
        Templates.Create("Battle/MatchResultScreen");
        Templates.Create("Battle/MatchAttacks");
        Templates.Create("Battle/MatchEmoteView");
    }
}
