namespace Vantorix.Game;

/// <summary>The emoticons for chats and matches.</summary>
public static class Faces
{
    /// <summary>
    /// In the order of <see cref="FaceLetters.All"/>. Matches offer the first ones and identify them by index.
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

    /// <param name="face">Index of the emoticon, from 0.</param>
    public static Sprite Picture(int face) => Sprite.Load("faces/" + Names[face]);

    /// <param name="face">Index of the emoticon, from 0.</param>
    public static string Letters(int face) => FaceLetters.All[face];

    /// <summary>Returns null if the message is not an emoticon.</summary>
    public static Sprite? Find(string message) =>
        Array.IndexOf(FaceLetters.All, message) is >= 0 and var face ? Picture(face) : null;
}
