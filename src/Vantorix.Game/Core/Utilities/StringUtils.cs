/*
 * Draws each character independently from a fixed set, so characters can repeat and nothing
 * ensures that two texts differ. A length of 0 gives an empty text.
 */
namespace Vantorix.Game;

/// <summary>Random texts for ids and nicknames.</summary>
public static class StringUtils
{
    const string Letters = "0123456789ABCDEFGHIJKLMNOPQRSTabcdefghijklmnopqrst";
    const string Digits = "0123456789";

    public static string RandomString(int length) => Pick(Letters, length);

    public static string RandomStringNumber(int length) => Pick(Digits, length);

    static string Pick(string from, int length) => new(Random.Shared.GetItems(from.AsSpan(), length));
}
