using System.IO.Compression;
using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>
/// The file format of rasterised pictures: width, height, then all pixels compressed. If the width is negative, each
/// pixel is stored as its difference from the one on its left, which compresses soft colours far better.
/// </summary>
public static class PictureFormat
{
    const int BytesPerPixel = 4;

    /// <summary>
    /// Uses the fastest compression while the game runs. A picture that is delivered with the game is compressed in two
    /// slow ways, and the smaller result is kept.
    /// </summary>
    public static byte[] Pack(Pixels pixels, bool isDelivered = false)
    {
        if (!isDelivered)
            return Compress(pixels.Width, pixels.Height, pixels.Data, CompressionLevel.Fastest);
        byte[] plain = Compress(pixels.Width, pixels.Height, pixels.Data, CompressionLevel.SmallestSize);
        byte[] differences = EncodeDifferences(pixels);
        byte[] encoded = Compress(-pixels.Width, pixels.Height, differences, CompressionLevel.SmallestSize);
        return encoded.Length < plain.Length ? encoded : plain;
    }

    static byte[] Compress(int width, int height, byte[] data, CompressionLevel level)
    {
        using MemoryStream stream = new();
        stream.Write(MemoryMarshal.AsBytes<int>(new[] { width, height }));
        using (DeflateStream packed = new(stream, level, leaveOpen: true))
            packed.Write(data);
        return stream.ToArray();
    }

    static byte[] EncodeDifferences(Pixels pixels)
    {
        byte[] differences = [.. pixels.Data];
        for (int i = BytesPerPixel; i < differences.Length; i++)
        {
            bool isFirstInRow = i / BytesPerPixel % pixels.Width == 0;
            if (!isFirstInRow)
                differences[i] -= pixels.Data[i - BytesPerPixel];
        }
        return differences;
    }

    /// <summary>Returns null when the data are damaged.</summary>
    public static Pixels? Unpack(Stream stream)
    {
        try
        {
            Span<int> size = stackalloc int[2];
            stream.ReadExactly(MemoryMarshal.AsBytes(size));
            bool hasDifferences = size[0] < 0;
            // In damaged data this may be the lowest number, which has no positive counterpart.
            int width = size[0] == int.MinValue ? 0 : Math.Abs(size[0]);
            int height = size[1];
            if (width is < 1 or > TextureAtlas.PageSize || height is < 1 or > TextureAtlas.PageSize)
                return null;
            byte[] data = new byte[width * height * BytesPerPixel];
            using DeflateStream packed = new(stream, CompressionMode.Decompress);
            packed.ReadExactly(data);
            if (hasDifferences)
                DecodeDifferences(data, width);
            return new Pixels(width, height, data);
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>Adds up the differences in each row, separately for each of the four colour channels.</summary>
    static void DecodeDifferences(byte[] data, int width)
    {
        int rowLength = width * BytesPerPixel;
        for (int row = 0; row < data.Length; row += rowLength)
        {
            Span<byte> pixels = data.AsSpan(row, rowLength);
            byte r = 0;
            byte g = 0;
            byte b = 0;
            byte a = 0;
            for (int i = 0; i + 3 < pixels.Length; i += BytesPerPixel)
            {
                r += pixels[i];
                g += pixels[i + 1];
                b += pixels[i + 2];
                a += pixels[i + 3];
                pixels[i] = r;
                pixels[i + 1] = g;
                pixels[i + 2] = b;
                pixels[i + 3] = a;
            }
        }
    }
}
