using System.Collections.Concurrent;
using System.Diagnostics;

namespace Vantorix.Desktop;

// Makes all pictures in advance that are not yet on the disk, so that no battle has to wait for one.
public sealed partial class DrawingRasteriser
{
    /// <summary>
    /// Time after the launch in which only the sprites of a first start are made in advance. The launch itself keeps
    /// the processors busy.
    /// </summary>
    static readonly TimeSpan StartupTime = TimeSpan.FromSeconds(3);

    readonly Stopwatch timeSinceLaunch = Stopwatch.StartNew();

    /// <summary>
    /// Makes the pictures of these sprites in the background. All processors but one make those of a first start. Then
    /// only half of the processors make the others.
    /// </summary>
    public void FillCache(IEnumerable<string> sprites, float scale)
    {
        string[] allSprites = [.. sprites];
        string[] firstSprites = [.. FirstSprites.SelectFrom(allSprites)];
        ConcurrentQueue<string> firstQueue = new(firstSprites);
        ConcurrentQueue<string> otherQueue = new(allSprites.Except(firstSprites));
        int threadCount = Math.Max(1, Environment.ProcessorCount - 1);
        int threadsForOthers = Math.Max(1, Environment.ProcessorCount / 2);
        for (int i = 0; i < threadCount; i++)
        {
            int thread = i;
            StartThread(() =>
            {
                MakeFirstPictures(firstQueue, scale);
                if (thread < threadsForOthers)
                    MakeOtherPictures(otherQueue, scale);
                if (thread == 0)
                    cache.DeleteUnused();
            });
        }
    }

    static void StartThread(ThreadStart work) =>
        new Thread(work) { IsBackground = true, Priority = ThreadPriority.BelowNormal }.Start();

    void MakeFirstPictures(ConcurrentQueue<string> sprites, float scale)
    {
        while (sprites.TryDequeue(out string? sprite))
            PrepareSprite(sprite, scale, keepsInMemory: true);
    }

    void MakeOtherPictures(ConcurrentQueue<string> sprites, float scale)
    {
        if (!cache.CanStorePictures)
            return;
        TimeSpan remainingStartup = StartupTime - timeSinceLaunch.Elapsed;
        if (remainingStartup > TimeSpan.Zero)
            Thread.Sleep(remainingStartup);
        while (sprites.TryDequeue(out string? sprite))
            PrepareSprite(sprite, scale, keepsInMemory: false);
    }

    /// <summary>
    /// Makes the picture of a sprite in its own colours, unless it is on the disk already. Pictures that the screen is
    /// waiting for go first.
    /// </summary>
    void PrepareSprite(string name, float usualScale, bool keepsInMemory)
    {
        while (urgentCount > 0)
            Thread.Sleep(2);
        if (SvgDrawing.Read(name, "") is not { } drawing)
            return;
        float scale = SvgDrawing.GetScale(drawing, usualScale);
        if (cache.Contains(drawing, scale))
            return;
        _ = GetOrAddRequest(name, "", scale).Value;
        if (!keepsInMemory)
            requested.TryRemove((name, "", scale), out _);
    }
}
