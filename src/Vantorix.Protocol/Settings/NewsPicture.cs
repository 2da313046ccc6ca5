using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Vantorix.Protocol;

/// <summary>Limits for the pictures of news cards, checked by the server and the game.</summary>
public static class NewsPicture
{
    public const int MaxSidePixels = 2000;
    public const int MaxBytes = 1 << 20;

    /// <summary>A PNG file begins with these bytes. Width and height follow, four bytes each.</summary>
    static ReadOnlySpan<byte> FileHeader =>
        [
            0x89,
            (byte)'P',
            (byte)'N',
            (byte)'G',
            13,
            10,
            26,
            10,
            0,
            0,
            0,
            13,
            (byte)'I',
            (byte)'H',
            (byte)'D',
            (byte)'R',
        ];

    /// <summary>
    /// Checks the size before anything decodes the picture, because a tiny file can unpack to one that fills the
    /// memory.
    /// </summary>
    public static bool IsValid(ReadOnlySpan<byte> png)
    {
        int widthStart = FileHeader.Length;
        int heightStart = widthStart + sizeof(int);
        int sizeEnd = heightStart + sizeof(int);
        return png.Length > sizeEnd
            && png.Length <= MaxBytes
            && png.StartsWith(FileHeader)
            && IsValidSide(png[widthStart..])
            && IsValidSide(png[heightStart..]);
    }

    static bool IsValidSide(ReadOnlySpan<byte> number) =>
        BinaryPrimitives.ReadInt32BigEndian(number) is > 0 and <= MaxSidePixels;

    public static string CalculateHash(ReadOnlySpan<byte> png) => Convert.ToHexStringLower(SHA256.HashData(png));
}
