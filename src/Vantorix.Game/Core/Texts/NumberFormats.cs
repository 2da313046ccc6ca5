/*
 * Maps each language to one of three shared number formats, built once, and gives every language
 * without a case of its own the one that groups by comma.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Number separators of each language: "12,500" means twelve and a half where the comma is the decimal separator.
/// </summary>
public static class NumberFormats
{
    const string NonBreakingSpace = "\u00A0";

    static readonly NumberFormatInfo GroupedByPoint = Create(".", ",");
    static readonly NumberFormatInfo GroupedBySpace = Create(NonBreakingSpace, ",");
    static readonly NumberFormatInfo GroupedByComma = Create(",", ".");

    public static NumberFormatInfo GetFormat(LanguageSetting language) =>
        language switch
        {
            LanguageSetting.German
            or LanguageSetting.Spanish
            or LanguageSetting.Italian
            or LanguageSetting.Portuguese
            or LanguageSetting.Turkish
            or LanguageSetting.Indonesian
            or LanguageSetting.Vietnamese => GroupedByPoint,
            LanguageSetting.French or LanguageSetting.Russian => GroupedBySpace,
            _ => GroupedByComma,
        };

    /// <summary>
    /// A new NumberFormatInfo does not depend on the current culture, so only the two separators
    /// differ between the formats. ReadOnly keeps callers from changing an instance that several
    /// languages share.
    /// </summary>
    static NumberFormatInfo Create(string thousands, string decimals) =>
        NumberFormatInfo.ReadOnly(new() { NumberGroupSeparator = thousands, NumberDecimalSeparator = decimals });
}
