/*
 * Routines that spread waiting over frames: for a download, for real time, or for a steady frame
 * rate. DownloadText and WaitForRealSeconds return an enumerator that does nothing until it is run
 * as a routine. The two RunOnce methods start theirs on the given host, and both end in
 * WaitForFastFrames, which measures the frames.
 */
using System.Collections;

namespace Vantorix.Game;

// Routines that wait for something.
public partial class GameUtilities
{
    static readonly HttpClient WebClient = new() { Timeout = TimeSpan.FromSeconds(20) };

    /// <summary>Downloads a text and passes it to the callback, or null if the download fails.</summary>
    public static IEnumerator DownloadText(string url, Action<string?>? onFinish)
    {
        Task<string> request = WebClient.GetStringAsync(url);
        // Checks once per frame instead of blocking, so the callback runs as part of the routine
        // and not on a thread of the request.
        while (!request.IsCompleted)
            yield return null;
        // A timeout cancels the task, which leaves its Exception null, so the logged reason is
        // then empty. Other failures arrive wrapped in an AggregateException, hence
        // InnerException.
        if (request.IsCompletedSuccessfully)
            Log.Info("Downloaded: " + request.Result);
        else
            Log.Error("The download failed: " + request.Exception?.InnerException?.Message);
        onFinish?.Invoke(request.IsCompletedSuccessfully ? request.Result : null);
    }

    /// <summary>Keeps running while the game is paused.</summary>
    public static IEnumerator WaitForRealSeconds(float time)
    {
        // Zero or less ends the routine without waiting for a frame.
        if (time > 0)
            yield return Wait.RealSeconds(time);
    }

    public static void RunOnceFrameRateReached(
        Component host,
        int desiredFrameRate,
        Action? onAchieved,
        int continuousFrames,
        int maxCheckFrames,
        bool skipFirstFrame = false
    ) =>
        RunOnceFramesAreFast(host, 1f / desiredFrameRate, onAchieved, continuousFrames, maxCheckFrames, skipFirstFrame);

    /// <summary>
    /// Runs the action as soon as <paramref name="continuousFrames"/> frames in a row were fast enough. Gives up after
    /// <paramref name="maxCheckFrames"/> frames.
    /// </summary>
    public static void RunOnceFramesAreFast(
        Component host,
        float desiredDeltaTime,
        Action? onAchieved,
        int continuousFrames,
        int maxCheckFrames,
        bool skipFirstFrame = false
    ) =>
        host.StartRoutine(
            WaitForFastFrames(desiredDeltaTime, onAchieved, continuousFrames, maxCheckFrames, skipFirstFrame)
        );

    static IEnumerator WaitForFastFrames(
        float desiredDeltaTime,
        Action? onAchieved,
        int continuousFrames,
        int maxCheckFrames,
        bool skipFirstFrame
    )
    {
        // Allows 5 % more time: for 60 frames per second the limit is 16.67 ms * 1.05 = 17.5 ms,
        // so about 57 are enough.
        const double Tolerance = 1.05;
        if (skipFirstFrame)
            yield return null;
        int fastFrames = 0;
        // The limit counts all measured frames and does not start again after a slow one. With
        // continuousFrames = 3, the sequence fast, fast, slow, fast, fast, fast succeeds at the
        // sixth frame, if maxCheckFrames is at least 6. On giving up, only the log tells;
        // onAchieved is not called.
        for (int i = 0; i < maxCheckFrames; i++)
        {
            double before = Time.SecondsSinceLaunch;
            yield return null;
            bool isFast = Time.SecondsSinceLaunch - before <= desiredDeltaTime * Tolerance;
            fastFrames = isFast ? fastFrames + 1 : 0;
            if (fastFrames < continuousFrames)
                continue;
            Log.Info(
                $"{continuousFrames} frames in a row took at most {desiredDeltaTime:F5} seconds, after {i + 1} frames"
            );
            onAchieved?.Invoke();
            yield break;
        }
        Log.Info(
            $"Not even {continuousFrames} of {maxCheckFrames} frames in a row took at most {desiredDeltaTime:F5} seconds"
        );
    }
}
