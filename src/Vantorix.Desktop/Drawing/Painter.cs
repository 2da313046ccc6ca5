using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>The engine's eyes: loads pictures into the atlas when they are first needed, and draws the frame.</summary>
public sealed class Painter(Drawings drawings) : IGraphicsBackend
{
    static readonly Pixels White = new(4, 4, [.. Enumerable.Repeat((byte)255, 64)]);

    readonly QuadBatcher batcher = new();
    readonly Atlas atlas = new();
    Region white;

    /// <summary>Pixels of the screen for one of the 720 × 1280 view: drawings are made at the size in use.</summary>
    public float Scale { get; private set; } = 1;

    public Region Load(Sprite sprite)
    {
        if (!white.IsReady)
            white = atlas.Add(White) ?? default;
        if (sprite.Name == "")
            return white;
        Pixels? pixels = drawings.Get(sprite.Name, sprite.Palette, Scale);
        return pixels == null ? white : Add(pixels);
    }

    /// <summary>For pictures made while the game runs, such as lines of text.</summary>
    public Region Add(Pixels pixels)
    {
        if (atlas.Add(pixels) is { } region)
            return region;
        Log.Warning("All textures are full: pictures are loaded anew");
        Forget();
        white = atlas.Add(White) ?? default;
        return atlas.Add(pixels) ?? white;
    }

    /// <summary>Raised when regions handed out before are no longer valid.</summary>
    public event Action? Forgotten;

    public void SetScale(float scale)
    {
        if (Math.Abs(scale - Scale) < 0.01f)
            return;
        Scale = scale;
        Forget();
    }

    void Forget()
    {
        atlas.Clear();
        white = default;
        Sprite.ForgetRegions();
        Forgotten?.Invoke();
    }

    public void Draw(DrawList list, float behind) => batcher.Draw(list, atlas, behind);
}
