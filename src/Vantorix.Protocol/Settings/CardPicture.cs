using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Vantorix.Protocol;

/// <summary>Limits for the pictures of news cards, checked by the server and the game.</summary>
public static class CardPicture
{
    public const int LongestSide = 2000;
    public const int MostBytes = 1 << 20;

    static ReadOnlySpan<byte> Beginning =>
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
    /// Checks the size in the file header before anything decodes the picture, because a tiny file can unpack to one
    /// that fills the memory.
    /// </summary>
    public static bool IsSound(ReadOnlySpan<byte> png) =>
        png.Length is > 24 and <= MostBytes && png.StartsWith(Beginning) && IsSide(png[16..]) && IsSide(png[20..]);

    static bool IsSide(ReadOnlySpan<byte> number) =>
        BinaryPrimitives.ReadInt32BigEndian(number) is > 0 and <= LongestSide;

    public static string NameOf(ReadOnlySpan<byte> png) => Convert.ToHexStringLower(SHA256.HashData(png));
}
