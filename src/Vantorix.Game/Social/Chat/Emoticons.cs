namespace Vantorix.Game;

/// <summary>The emoticons for chats and matches.</summary>
public static class Emoticons
{
    /// <summary>
    /// In the order of <see cref="EmoticonTexts.All"/>. Matches offer the first ones and identify them by index.
    /// </summary>
    static readonly string[] Names =
    [
        "laugh",
        "cool",
        "wow",
        "cry",
        "angry",
        "smile",
        "wink",
        "tongue",
        "love",
        "stars",
        "party",
        "salute",
        "doubt",
        "sad",
        "dizzy",
        "sleepy",
    ];

    public static int Count => Names.Length;

    /// <param name="index">Index of the emoticon, from 0.</param>
    public static Sprite GetPicture(int index) => Sprite.Load("faces/" + Names[index]);

    /// <param name="index">Index of the emoticon, from 0.</param>
    public static string GetText(int index) => EmoticonTexts.All[index];

    /// <summary>Returns null if the message is not an emoticon.</summary>
    public static Sprite? FindPicture(string message) =>
        Array.IndexOf(EmoticonTexts.All, message) is >= 0 and var index ? GetPicture(index) : null;
}
