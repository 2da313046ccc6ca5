namespace Vantorix.Game;

/// <summary>Plays an effect a few times in quick succession.</summary>
/// <param name="clips">One of them is chosen at random each time.</param>
/// <param name="gap">Seconds between two plays.</param>
/// <param name="pitch">The lowest and the highest pitch, between which each play has a random one.</param>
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
            player.PlayEffect(clips, pitch: pitch?.GetRandomFloatWithin() ?? 1);
            if (gap <= 0)
                break;
        }
    }
}
