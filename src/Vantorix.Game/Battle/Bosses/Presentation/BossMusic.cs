namespace Vantorix.Game;

/// <summary>Brings its own music along.</summary>
public sealed class BossMusic : Component
{
    public string music = GAMESTATE.MUSIC_BOSS_WORLD;

    /// <summary>Two that come together share it.</summary>
    protected override void Start()
    {
        if (Audio.Music != music)
            SoundManager.Instance.PlayMusic(music, true);
    }
}
