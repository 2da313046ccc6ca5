namespace Vantorix.Game;

/// <summary>Brings its own music along.</summary>
public sealed class BossMusic : Component
{
    public string music = GAMESTATE.MUSIC_BOSS_WORLD;

    protected override void Start() => SoundManager.Instance.PlayMusic(music, true);
}
