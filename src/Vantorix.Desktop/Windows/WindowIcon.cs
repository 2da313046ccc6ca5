using Raylib_cs;

namespace Vantorix.Desktop;

static class WindowIcon
{
    const string Drawing = "ships/ship-01";

    public static unsafe void Show(Drawings drawings)
    {
        if (!Sprite.Exists(Drawing) || drawings.Take(Drawing, "", 0.5f) is not { } pixels)
            return;
        byte[] plain = [.. pixels.Data];
        // The system wants colours that are not multiplied by their opacity.
        for (int i = 0; i < plain.Length; i++)
        {
            int opacity = plain[i | 3];
            if ((i & 3) != 3 && opacity > 0)
                plain[i] = (byte)Math.Min(255, plain[i] * 255 / opacity);
        }
        fixed (byte* data = plain)
        {
            Raylib.SetWindowIcon(new Raylib_cs.Image
            {
                Data = data, Width = pixels.Width, Height = pixels.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8,
            });
        }
    }
}
