using Raylib_cs;
using Image = Raylib_cs.Image;

namespace Vantorix.Desktop;

/// <summary>The icon that the desktop shows for the window, for example in the taskbar.</summary>
static unsafe class WindowIcon
{
    /// <summary>The name of the icon's sprite.</summary>
    public const string SpriteName = "ui/app-icon";

    /// <summary>The size of the icon, relative to its drawing.</summary>
    public const float Scale = 0.25f;

    public static void Show(DrawingRasteriser drawings)
    {
        if (drawings.LoadPixels(SpriteName, "", Scale) is not { } icon)
            return;
        fixed (byte* pixels = icon.Data)
        {
            Raylib.SetWindowIcon(
                new Image
                {
                    Data = pixels,
                    Width = icon.Width,
                    Height = icon.Height,
                    Mipmaps = 1,
                    Format = PixelFormat.UncompressedR8G8B8A8,
                }
            );
        }
    }
}
