namespace Vantorix.Game;

/// <summary>A flight against others. The match decides when it begins and ends.</summary>
sealed class MatchMode : BattleMode
{
    public MatchMode(string scene, string loading, int players) : base(GamePlayMode.PVP, scene, loading) => (Players, IsEndless) = (players, true);

    public static BattleMode Of(MatchForm form) => Array.Find(All, mode => mode is MatchMode && mode.Players == form.Seats && mode.IsTeam == form.Team > 1) ?? throw new NotSupportedException($"nobody flies {form} yet");

    public override object[] Reported => [ItemManager.pvpMode.ToString()];
    public override string Music => GAMESTATE.MUSIC_ARENA;
    public override int? Sky => MenuSky.RegionOf(MatchFlow.Current?.State.id);
    public override int Revives => 0;
    public override bool PaysGold => false;
    public override bool CanPause => false;
    public override int WavesInPieces => PvPLevelGenerator.Instance.Levels.Length;
    public override void Load(GameManager battle) => GameManager.BringLevel(1);
    public override void Preload(LevelManager waves) => waves.PreloadPVPLevel(LevelManager.SURVIVAL_PRELOAD_DURATION);

    public override void Furnish()
    {
        Templates.Create("MG/MatchPanel");
        Templates.Create("MG/MatchResult");
        Templates.Create("MG/MatchAttacks");
        Templates.Create("MG/MatchTalk");
    }
}
