namespace Vantorix.Game;

public sealed class BossMusic : Component
{
    public string Music = Sounds.WorldBossMusic;

    /// <summary>Two bosses that appear together share the music, so it must not start again.</summary>
    protected override void Start()
    {
        if (Audio.MusicName != Music)
            SoundManager.Instance.PlayMusic(Music, true);
    }
}
