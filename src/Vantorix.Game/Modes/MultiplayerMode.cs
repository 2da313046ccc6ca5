namespace Vantorix.Game;

/// <summary>
/// Base of the modes in which several players fly at once: endless waves, no pause, no revives, no gold.
/// </summary>
abstract class MultiplayerMode : BattleMode
{
    protected MultiplayerMode(string scene, string loading, int players)
        : base(GamePlayMode.PVP, scene, loading)
    {
        Players = players;
        IsEndless = true;
    }

    public override string Music => Sounds.MUSIC_ARENA;
    public override int Revives => 0;
    public override bool PaysGold => false;
    public override bool CanPause => false;
    public override int StreamedWaveCount => PvPLevelGenerator.Instance.Levels.Length;

    public override void Load(GameManager battle) => GameManager.CreateLevel(1);

    public override void Preload(LevelManager waves) => waves.PreloadPVPLevel(LevelManager.SURVIVAL_PRELOAD_DURATION);
}
