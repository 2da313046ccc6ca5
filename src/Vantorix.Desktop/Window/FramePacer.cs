namespace Vantorix.Desktop;

/// <summary>
/// Decides how many updates to run before a frame, and how far behind the last one the frame is drawn. A 60 Hz screen
/// gets one update per frame without delay; on others, movement is interpolated between two updates.
/// </summary>
public sealed class FramePacer
{
    const double UpdatesPerSecond = 60;

    /// <summary>Most updates before one frame. After a long frame, more would be due, but these are left out.</summary>
    const double MaxUpdates = 5;

    /// <summary>A lower frame rate is not believed, and treated like 60 Hz.</summary>
    const double MinFrameRate = 30;

    /// <summary>Frame rates that differ by less from 60 Hz count as 60 Hz.</summary>
    const double MaxRateDifference = 1.5;

    /// <summary>Factor by which a measured frame rate must exceed the reported one to be believed.</summary>
    internal const double MeasuringTolerance = 1.05;

    /// <summary>Largest deviation from whole frames that counts as jitter, in frames.</summary>
    const double MaxJitter = 0.35;

    /// <summary>Fraction of the accumulated rounding error that is corrected in each frame.</summary>
    const double DriftCorrection = 0.05;

    double updatesPerFrame = 1;

    /// <summary>Updates that the elapsed time asks for and that have not been run, with their fraction.</summary>
    double dueUpdates;

    /// <summary>Sum of all rounding errors of the elapsed time, in updates.</summary>
    double drift;

    /// <summary>Whether each frame gets exactly one update, so that nothing needs to be interpolated.</summary>
    bool IsOneToOne => updatesPerFrame == 1;

    /// <summary>
    /// Sets the frame rate, as reported by the screen and as measured. Remote screens may report a low rate or none,
    /// but show more frames.
    /// </summary>
    public void SetFrameRate(double reportedRate, double measuredRate)
    {
        bool isReportWrong = reportedRate < UpdatesPerSecond && measuredRate > MeasuringTolerance * reportedRate;
        double rate = isReportWrong ? UpdatesPerSecond : reportedRate;
        bool isOneToOne = rate < MinFrameRate || Math.Abs(rate - UpdatesPerSecond) < MaxRateDifference;
        updatesPerFrame = isOneToOne ? 1 : UpdatesPerSecond / rate;
    }

    /// <summary>How far behind the last update the frame is drawn, as a fraction of an update.</summary>
    public float Lag => IsOneToOne ? 0 : (float)Math.Clamp(1 - dueUpdates, 0, 1);

    /// <summary>
    /// Returns how many updates to run before the next frame. The seconds are those since the last frame.
    /// </summary>
    public int TakeDueUpdates(double seconds)
    {
        // An update that lacks only a rounding error is due.
        const double RoundingError = 1e-6;
        dueUpdates = Math.Min(dueUpdates + RemoveJitter(seconds * UpdatesPerSecond), MaxUpdates);
        int due = IsOneToOne ? (int)Math.Round(dueUpdates) : (int)(dueUpdates + RoundingError);
        dueUpdates -= due;
        return due;
    }

    /// <summary>
    /// Rounds the elapsed time to whole frames, because screens are regular but clocks jitter. If this would lead too
    /// far from the real time, returns the real time instead, with all that was lost by rounding before.
    /// </summary>
    /// <param name="updates">The time since the last frame, in updates.</param>
    double RemoveJitter(double updates)
    {
        double wholeFrames = Math.Round(updates / updatesPerFrame) * updatesPerFrame;
        double driftAfterRounding = drift + updates - wholeFrames;
        bool isJitter = Math.Abs(updates - wholeFrames) < MaxJitter * updatesPerFrame;
        bool canRound = wholeFrames > 0 && isJitter && Math.Abs(driftAfterRounding) < 1;
        if (!canRound)
        {
            double realTime = updates + drift;
            drift = 0;
            return realTime;
        }
        drift = driftAfterRounding;
        if (IsOneToOne)
            return wholeFrames;
        // Windows reports 143 Hz for a screen with 143.98, so the drift grows with each frame. It is corrected in small
        // steps: in one step everything would jump back.
        double correction = DriftCorrection * drift;
        drift -= correction;
        return wholeFrames + correction;
    }
}
