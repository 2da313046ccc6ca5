namespace Vantorix.Game;

/// <summary>Two ships in one sky: each player fights the same waves, and sees the other one beside him.</summary>
sealed class CoopMode : BattleMode
{
    public CoopMode() : base(GamePlayMode.PVP, "CoUpGamePlay", "LoadingCoUpGamePlay") => (Players, IsEndless) = (2, true);

    public override string Music => GAMESTATE.MUSIC_ARENA;
    public override string WayOut => MatchHub.Scene;
    public override int Revives => 0;
    public override bool PaysGold => false;
    public override bool CanPause => false;
    public override int WavesInPieces => PvPLevelGenerator.Instance.Levels.Length;
    public override void Load(GameManager battle) => GameManager.BringLevel(1);
    public override void Preload(LevelManager waves) => waves.PreloadPVPLevel(LevelManager.SURVIVAL_PRELOAD_DURATION);
    public override void Furnish() => Templates.Create("MG/CoUpSky");
    public override bool Won(GameManager battle) => false;
    public override bool Lost(GameManager battle) => false;
}
