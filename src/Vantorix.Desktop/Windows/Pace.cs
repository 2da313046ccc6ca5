namespace Vantorix.Desktop;

/// <summary>
/// Decides how many updates to run before a frame, and how far behind the last one the frame is drawn. A 60 Hz screen gets one update per frame
/// without delay; on others, movement is interpolated between two updates.
/// </summary>
public sealed class Pace
{
    const double Updates = 60, Most = 5;

    /// <summary>Fraction of the accumulated rounding error that is corrected in each frame.</summary>
    const double MadeUp = 0.05;

    double perPicture = 1;
    double owed;
    double drift;

    /// <summary>
    /// Sets the frame rate, as reported by the screen and as measured. Remote screens may report a low rate or none, but show more frames.
    /// </summary>
    public void Follow(double told, double counted)
    {
        double rate = told < Updates && counted > 1.05 * told ? Updates : told;
        perPicture = rate < 30 || Math.Abs(rate - Updates) < 1.5 ? 1 : Updates / rate;
    }

    public float Behind => perPicture == 1 ? 0 : (float)Math.Clamp(1 - owed, 0, 1);

    public int Take(double seconds)
    {
        owed = Math.Min(owed + Steady(seconds * Updates), Most);
        int due = perPicture == 1 ? (int)Math.Round(owed) : (int)(owed + 1e-6);
        owed -= due;
        return due;
    }

    /// <summary>
    /// Rounds the elapsed time to whole frames as long as it stays near the real time, because screens are regular but clocks jitter. Windows reports
    /// 143 Hz for a screen with 143.98, so the difference is corrected in small steps: in one step everything would jump back.
    /// </summary>
    double Steady(double frames)
    {
        double even = Math.Round(frames / perPicture) * perPicture, off = drift + frames - even;
        if (even > 0 && Math.Abs(frames - even) < 0.35 * perPicture && Math.Abs(off) < 1)
        {
            double bit = perPicture == 1 ? 0 : MadeUp * off;
            drift = off - bit;
            return even + bit;
        }
        frames += drift;
        drift = 0;
        return frames;
    }
}
