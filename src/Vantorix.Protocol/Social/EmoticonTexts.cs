namespace Vantorix.Protocol;

/// <summary>
/// Emoticons, sent as texts of at most four characters, so that older versions of the game can show them. Newer ones
/// draw an image for each.
/// </summary>
public static class EmoticonTexts
{
    public static readonly string[] All =
    [
        ":D",
        "8)",
        ":o",
        ":'(",
        ">:(",
        ":)",
        ";)",
        ":P",
        "<3",
        "*_*",
        "\\o/",
        "o7",
        ":/",
        ":(",
        "x_x",
        "zzz",
    ];

    /// <summary>Whether a message is just one of these emoticons.</summary>
    public static bool IsEmoticon(string? message) => All.Contains(message?.Trim());
}
