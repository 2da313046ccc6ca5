using System.IO.Compression;
using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>The file format of rasterised pictures: width, height, then all pixels compressed.</summary>
public static class PackedPicture
{
    /// <summary>
    /// Uses the fastest compression while the game runs. A picture that is packed once for many starts is compressed in
    /// two slow ways, and the smaller result is kept.
    /// </summary>
    public static byte[] Pack(Pixels pixels, bool isForMany = false)
    {
        if (!isForMany)
            return Pack(pixels.Width, pixels.Height, pixels.Data, CompressionLevel.Fastest);
        byte[] plain = Pack(pixels.Width, pixels.Height, pixels.Data, CompressionLevel.SmallestSize);
        byte[] stepwise = Pack(-pixels.Width, pixels.Height, EncodeDifferences(pixels), CompressionLevel.SmallestSize);
        return stepwise.Length < plain.Length ? stepwise : plain;
    }

    static byte[] Pack(int width, int height, byte[] data, CompressionLevel level)
    {
        using MemoryStream stream = new();
        stream.Write(MemoryMarshal.AsBytes<int>(new[] { width, height }));
        using (DeflateStream packed = new(stream, level, leaveOpen: true))
            packed.Write(data);
        return stream.ToArray();
    }

    /// <summary>
    /// Stores each pixel as its difference from the one on its left, which compresses soft colours far better. A
    /// negative width marks this format.
    /// </summary>
    static byte[] EncodeDifferences(Pixels pixels)
    {
        byte[] steps = [.. pixels.Data];
        for (int i = steps.Length - 1; i >= 4; i--)
        {
            if (i / 4 % pixels.Width != 0)
                steps[i] -= pixels.Data[i - 4];
        }
        return steps;
    }

    /// <summary>Returns null when the data are damaged.</summary>
    public static Pixels? Unpack(Stream stream)
    {
        try
        {
            Span<int> size = stackalloc int[2];
            stream.ReadExactly(MemoryMarshal.AsBytes(size));
            int width = size[0] == int.MinValue ? 0 : Math.Abs(size[0]);
            int height = size[1];
            if (width is < 1 or > Atlas.PageSize || height is < 1 or > Atlas.PageSize)
                return null;
            byte[] data = new byte[width * height * 4];
            using DeflateStream packed = new(stream, CompressionMode.Decompress);
            packed.ReadExactly(data);
            if (size[0] < 0)
                DecodeDifferences(data, width);
            return new Pixels(width, height, data);
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            return null;
        }
    }

    static void DecodeDifferences(byte[] data, int width)
    {
        for (int row = 0; row < data.Length; row += width * 4)
        {
            Span<byte> pixels = data.AsSpan(row, width * 4);
            byte r = 0;
            byte g = 0;
            byte b = 0;
            byte a = 0;
            for (int i = 0; i + 3 < pixels.Length; i += 4)
            {
                pixels[i] = r += pixels[i];
                pixels[i + 1] = g += pixels[i + 1];
                pixels[i + 2] = b += pixels[i + 2];
                pixels[i + 3] = a += pixels[i + 3];
            }
        }
    }
}
