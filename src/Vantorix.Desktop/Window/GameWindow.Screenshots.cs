using Raylib_cs;
using Image = Raylib_cs.Image;

namespace Vantorix.Desktop;

public sealed partial class GameWindow
{
    /// <summary>Saves a screenshot of the view as a PNG file.</summary>
    public unsafe void SaveScreenshot(string file)
    {
        DrawWithAllTextures();
        ViewArea view = View;
        int width = Raylib.GetRenderWidth();
        int height = Raylib.GetRenderHeight();
        Image image = new()
        {
            Data = Rlgl.ReadScreenPixels(width, height),
            Width = width,
            Height = height,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        };
        Raylib.ImageCrop(ref image, new Rectangle(view.X, view.Y, view.Width, view.Height));
        Write(image, file);
        Raylib.UnloadImage(image);
        Raylib.EndDrawing();
    }

    /// <summary>
    /// Draws a frame without showing it, and waits for textures that are still loading. A headless game usually draws
    /// nothing, so it gets a sprite loader for this frame only.
    /// </summary>
    void DrawWithAllTextures()
    {
        ISpriteLoader? previousLoader = Graphics.SpriteLoader;
        bool waitedForAll = Painter.Textures.WaitsForAll;
        Graphics.SpriteLoader = Painter.Textures;
        Painter.Textures.WaitsForAll = true;
        Graphics.RebuildDrawList();
        DrawFrame(0);
        Graphics.SpriteLoader = previousLoader;
        Painter.Textures.WaitsForAll = waitedForAll;
    }

    /// <summary>Deletes the file again if only a part of it could be written, as on a full disk.</summary>
    static unsafe void Write(Image image, string file)
    {
        int length = 0;
        void* png;
        fixed (byte* extension = ".png"u8)
            png = Raylib.ExportImageToMemory(image, (sbyte*)extension, &length);
        try
        {
            File.WriteAllBytes(file, new ReadOnlySpan<byte>(png, length));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Cannot save the screenshot {file}: {error.Message}");
            if (error is IOException && File.Exists(file))
                File.Delete(file);
        }
        Raylib.MemFree(png);
    }
}
