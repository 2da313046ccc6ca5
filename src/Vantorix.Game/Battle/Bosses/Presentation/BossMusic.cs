namespace Vantorix.Game;

public sealed class BossMusic : Component
{
    public string music = Sounds.MUSIC_BOSS_WORLD;

    /// <summary>Two bosses that appear together share the music, so it must not start again.</summary>
    protected override void Start()
    {
        if (Audio.Music != music)
            SoundManager.Instance.PlayMusic(music, true);
    }
}
