using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>The engine's eyes: loads pictures into the atlas when they are first needed, and draws the frame.</summary>
public sealed class Painter(Drawings drawings) : IGraphicsBackend
{
    /// <summary>Larger ones are as good at their own size.</summary>
    const float LargestMagnified = 3;

    static readonly Pixels White = new(4, 4, [.. Enumerable.Repeat((byte)255, 64)]);

    readonly QuadBatcher batcher = new();
    readonly Atlas atlas = new();
    Region white, band;
    Lazy<Pixels?>[] coming = [];
    float comingScale;

    /// <summary>Pixels of the screen for one of the 720 × 1280 view: drawings are made at the size in use.</summary>
    public float Scale { get; private set; } = 1;

    public Region Load(Sprite sprite, float scale)
    {
        if (!white.IsReady)
            (white, band) = (atlas.Add(White) ?? default, atlas.Add(MakeBand()) ?? default);
        if (sprite == Sprite.White || sprite == Sprite.Band)
            return sprite == Sprite.White ? white : band;
        if (scale > 1 && Math.Max(sprite.Size.X, sprite.Size.Y) > LargestMagnified)
            scale = 1;
        if (scale == 1)
            return drawings.Take(sprite.Name, sprite.Palette, Scale) is { } own ? Add(own) : white;
        return drawings.TryTake(sprite.Name, sprite.Palette, Scale * scale, out Pixels? pixels) && pixels != null ? Add(pixels) : default;
    }

    public void Expect(Sprite sprite) => drawings.Begin(sprite.Name, sprite.Palette, Scale);

    /// <summary>White that fades out towards both sides.</summary>
    static Pixels MakeBand()
    {
        const int Width = 32, Height = 4;
        byte[] data = new byte[Width * Height * 4];
        for (int x = 0; x < Width; x++)
        {
            float inside = Math.Clamp(Math.Min(x + 0.5f, Width - 0.5f - x) / 7, 0, 1);
            for (int y = 0; y < Height; y++)
                data.AsSpan((y * Width + x) * 4, 4).Fill((byte)(255 * inside * inside * (3 - 2 * inside)));
        }
        return new Pixels(Width, Height, data);
    }

    /// <summary>For pictures made while the game runs, such as lines of text.</summary>
    public Region Add(Pixels pixels)
    {
        if (atlas.Add(pixels) is { } region)
            return region;
        Log.Warning("All textures are full: pictures are loaded anew");
        Forget();
        return atlas.Add(pixels) ?? default;
    }

    /// <summary>Raised when regions handed out before are no longer valid.</summary>
    public event Action? Forgotten;

    /// <summary>Goes on with the old pictures until those of the new size are there.</summary>
    public void SetScale(float scale)
    {
        if (scale == Scale)
            return;
        if (scale != comingScale)
        {
            comingScale = scale;
            drawings.Drop();
            coming = [.. Sprite.InUse.Select(s => drawings.Begin(s.Name, s.Palette, scale))];
        }
        if (!Array.TrueForAll(coming, static c => c.IsValueCreated))
            return;
        coming = [];
        Scale = scale;
        Forget();
        Graphics.Collect();
    }

    void Forget()
    {
        atlas.Clear();
        white = band = default;
        Sprite.ForgetRegions();
        Forgotten?.Invoke();
    }

    /// <summary>Draw calls of the last frame.</summary>
    public int Runs => batcher.Runs;

    public void Draw(DrawList list, float behind) => batcher.Draw(list, atlas, behind);
}
