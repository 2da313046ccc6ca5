namespace Vantorix.Desktop;

/// <summary>
/// The pictures of <see cref="Sprite.WhitePixel"/> and <see cref="Sprite.SoftBand"/>, which have no drawing.
/// </summary>
static class BuiltInPictures
{
    const int BytesPerPixel = 4;

    public static PictureWithRim White { get; } = MakeWhite();

    static PictureWithRim MakeWhite()
    {
        const int Size = 4;
        byte[] data = new byte[Size * Size * BytesPerPixel];
        data.AsSpan().Fill(255);
        return PictureWithRim.Create(new Pixels(Size, Size, data));
    }

    /// <summary>Makes a white picture that fades out towards its left and right edge.</summary>
    public static PictureWithRim MakeBand()
    {
        const int Width = 32;
        const int Height = 4;
        const int FadeWidth = 7;
        byte[] data = new byte[Width * Height * BytesPerPixel];
        for (int x = 0; x < Width; x++)
        {
            float distanceToEdge = Math.Min(x + 0.5f, Width - 0.5f - x);
            float t = Math.Clamp(distanceToEdge / FadeWidth, 0, 1);
            byte alpha = (byte)(255 * t * t * (3 - 2 * t));
            for (int y = 0; y < Height; y++)
                data.AsSpan((y * Width + x) * BytesPerPixel, BytesPerPixel).Fill(alpha);
        }
        return PictureWithRim.Create(new Pixels(Width, Height, data));
    }
}
