using System.Collections;

namespace Vantorix.Game;

/// <summary>Routines that wait for a download, for some time, or until the game runs smoothly.</summary>
public static class WaitingRoutines
{
    static readonly HttpClient WebClient = new() { Timeout = TimeSpan.FromSeconds(20) };

    /// <summary>Downloads a text and passes it to the callback, or null if the download fails.</summary>
    public static IEnumerator DownloadText(string url, Action<string?>? onFinished)
    {
        Task<string> request = WebClient.GetStringAsync(url);
        while (!request.IsCompleted)
            yield return null;
        if (request.IsCompletedSuccessfully)
            Log.Info("Downloaded: " + request.Result);
        else
            Log.Error("The download failed: " + request.Exception?.InnerException?.Message);
        onFinished?.Invoke(request.IsCompletedSuccessfully ? request.Result : null);
    }

    /// <summary>Waits some seconds, even while the game is paused. Does not wait at all if there are none.</summary>
    public static IEnumerator WaitForRealSeconds(float time)
    {
        if (time > 0)
            yield return Wait.RealSeconds(time);
    }

    /// <summary>
    /// The same as <see cref="RunOnceFrameTimeReached"/>, with a number of frames per second instead of a time per
    /// frame.
    /// </summary>
    public static void RunOnceFrameRateReached(
        Component host,
        int minFrameRate,
        Action? whenFast,
        int framesInARow,
        int maxFrames,
        bool skipFirstFrame = false
    ) => RunOnceFrameTimeReached(host, 1f / minFrameRate, whenFast, framesInARow, maxFrames, skipFirstFrame);

    /// <summary>
    /// Runs the action as soon as <paramref name="framesInARow"/> frames in a row took at most <paramref
    /// name="maxFrameSeconds"/>. Gives up after <paramref name="maxFrames"/> frames.
    /// </summary>
    public static void RunOnceFrameTimeReached(
        Component host,
        float maxFrameSeconds,
        Action? whenFast,
        int framesInARow,
        int maxFrames,
        bool skipFirstFrame = false
    ) => host.StartRoutine(WaitForFastFrames(maxFrameSeconds, whenFast, framesInARow, maxFrames, skipFirstFrame));

    static IEnumerator WaitForFastFrames(
        float maxFrameSeconds,
        Action? whenFast,
        int framesInARow,
        int maxFrames,
        bool skipFirstFrame
    )
    {
        const double Tolerance = 1.05;
        if (skipFirstFrame)
            yield return null;
        int fastFrames = 0;
        for (int i = 0; i < maxFrames; i++)
        {
            double before = Time.SecondsSinceLaunch;
            yield return null;
            bool isFast = Time.SecondsSinceLaunch - before <= maxFrameSeconds * Tolerance;
            fastFrames = isFast ? fastFrames + 1 : 0;
            if (fastFrames < framesInARow)
                continue;
            Log.Info($"{framesInARow} frames in a row took at most {maxFrameSeconds:F5} seconds, after {i + 1} frames");
            whenFast?.Invoke();
            yield break;
        }
        Log.Info($"Not even {framesInARow} of {maxFrames} frames in a row took at most {maxFrameSeconds:F5} seconds");
    }
}
