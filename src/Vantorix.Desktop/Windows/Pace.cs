namespace Vantorix.Desktop;

/// <summary>
/// Says how many updates are due before a picture, and how far behind the last of them the picture is to be drawn.
/// A screen of 60 pictures a second gets one update each and no delay; others see things in between two updates.
/// </summary>
public sealed class Pace
{
    const double Updates = 60, Most = 5;

    /// <summary>In a picture, of what the whole pictures are off.</summary>
    const double MadeUp = 0.05;

    double perPicture = 1;
    double owed;
    double drift;

    /// <summary>Pictures a second, as the screen tells them and as they were counted. Remote screens tell few or none, and show more.</summary>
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
    /// Screens are regular and clocks tremble: so whole pictures count, as long as that stays near the true time. Windows tells 143 of a
    /// screen that shows 143.98: the difference is made up bit by bit, for in one go everything would jump back.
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
