namespace Vantorix.Game;

/// <summary>Plays an effect a few times in quick succession.</summary>
sealed class SoundBurst(string[] clips, int count, float gap, float[]? pitch)
{
    public const float DefaultGap = 0.05f;

    double nextPlayTime = Time.Now;
    int playedCount;

    public void Tick(SoundManager player)
    {
        while (playedCount < count && clips.Length > 0 && Time.Now >= nextPlayTime)
        {
            playedCount++;
            nextPlayTime = Time.Now + gap;
            player.PlayEffect(clips, 1, 0, pitch?.GetRandomFloatWithin() ?? 1);
            if (gap <= 0)
                break;
        }
    }
}
