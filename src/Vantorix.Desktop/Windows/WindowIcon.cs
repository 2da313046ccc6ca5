/*
 * Turns the drawing of the app icon into uncompressed RGBA pixels for the window library, and
 * leaves the window's icon alone if there is no drawing.
 */
using Raylib_cs;
using Image = Raylib_cs.Image;

namespace Vantorix.Desktop;

static unsafe class WindowIcon
{
    public static void Show(Drawings drawings)
    {
        if (drawings.Make("ui/app-icon", "", 0.25f) is not { } icon)
            return;
        // Pinned, as the library reads through a bare pointer while the garbage collector may move
        // the array.
        fixed (byte* pixels = icon.Data)
        {
            Raylib.SetWindowIcon(new Image
            {
                Data = pixels,
                Width = icon.Width,
                Height = icon.Height,
                Mipmaps = 1,
                Format = PixelFormat.UncompressedR8G8B8A8,
            });
        }
    }
}
