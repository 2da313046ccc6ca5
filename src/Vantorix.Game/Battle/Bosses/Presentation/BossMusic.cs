namespace Vantorix.Game;

/// <summary>Plays the music of a boss fight.</summary>
public sealed class BossMusic : Component
{
    public string Music = Sounds.WorldBossMusic;

    protected override void Start()
    {
        // The music of two bosses that appear together must not start twice.
        if (Audio.MusicName != Music)
            SoundManager.Instance.PlayMusic(Music, true);
    }
}
