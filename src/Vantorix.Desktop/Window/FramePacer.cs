namespace Vantorix.Desktop;

/// <summary>
/// Decides how many updates to run before a frame, and how far behind the last one the frame is drawn. A 60 Hz screen
/// gets one update per frame without delay; on others, movement is interpolated between two updates.
/// </summary>
public sealed class FramePacer
{
    const double UpdatesPerSecond = 60;
    const double MaxUpdates = 5;

    /// <summary>Fraction of the accumulated rounding error that is corrected in each frame.</summary>
    const double DriftCorrection = 0.05;

    double updatesPerFrame = 1;
    double dueUpdates;
    double drift;

    /// <summary>
    /// Sets the frame rate, as reported by the screen and as measured. Remote screens may report a low rate or none,
    /// but show more frames.
    /// </summary>
    public void Follow(double told, double counted)
    {
        double rate = told < UpdatesPerSecond && counted > 1.05 * told ? UpdatesPerSecond : told;
        updatesPerFrame = rate < 30 || Math.Abs(rate - UpdatesPerSecond) < 1.5 ? 1 : UpdatesPerSecond / rate;
    }

    public float Lag => updatesPerFrame == 1 ? 0 : (float)Math.Clamp(1 - dueUpdates, 0, 1);

    public int TakeDueUpdates(double seconds)
    {
        dueUpdates = Math.Min(dueUpdates + RemoveJitter(seconds * UpdatesPerSecond), MaxUpdates);
        int due = updatesPerFrame == 1 ? (int)Math.Round(dueUpdates) : (int)(dueUpdates + 1e-6);
        dueUpdates -= due;
        return due;
    }

    /// <summary>
    /// Rounds the elapsed time to whole frames as long as it stays near the real time, because screens are regular but
    /// clocks jitter. Windows reports 143 Hz for a screen with 143.98, so the difference is corrected in small steps:
    /// in one step everything would jump back.
    /// </summary>
    double RemoveJitter(double frames)
    {
        double even = Math.Round(frames / updatesPerFrame) * updatesPerFrame;
        double off = drift + frames - even;
        if (even > 0 && Math.Abs(frames - even) < 0.35 * updatesPerFrame && Math.Abs(off) < 1)
        {
            double bit = updatesPerFrame == 1 ? 0 : DriftCorrection * off;
            drift = off - bit;
            return even + bit;
        }
        frames += drift;
        drift = 0;
        return frames;
    }
}
