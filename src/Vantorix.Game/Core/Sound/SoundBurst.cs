namespace Vantorix.Game;

/// <summary>Plays an effect a few times in quick succession.</summary>
sealed class SoundBurst(string[] clips, int count, float gap, float[]? pitch)
{
    public const float DefaultGap = 0.05f;

    double nextPlay = Time.Now;
    int played;

    public void Tick(SoundManager player)
    {
        while (played < count && clips.Length > 0 && Time.Now >= nextPlay)
        {
            played++;
            nextPlay = Time.Now + gap;
            player.PlaySoundFx(clips, 1, 0, pitch?.GetRandomWithin() ?? 1);
            if (gap <= 0)
                break;
        }
    }
}
