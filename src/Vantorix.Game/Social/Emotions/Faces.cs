namespace Vantorix.Game;

/// <summary>Faces that one can say, in chats and in matches. In a chat they travel as letters of four signs at most, so that an older game shows those.</summary>
public static class Faces
{
    /// <summary>Matches offer the first ones, by their place.</summary>
    static readonly (string Letters, string Name)[] All =
    [
        (":D", "laugh"), ("8)", "cool"), (":o", "wow"), (":'(", "cry"), (">:(", "angry"), (":)", "smile"), (";)", "wink"), (":P", "tongue"),
        ("<3", "love"), ("*_*", "stars"), ("\\o/", "party"), ("o7", "salute"), (":/", "doubt"), (":(", "sad"), ("x_x", "dizzy"), ("zzz", "sleepy"),
    ];

    public static int Count => All.Length;

    /// <param name="face">From 0.</param>
    public static Sprite Picture(int face) => Sprite.Load("faces/" + All[face].Name);

    /// <param name="face">From 0.</param>
    public static string Letters(int face) => All[face].Letters;

    /// <summary>None for words.</summary>
    public static Sprite? Find(string message) => Array.FindIndex(All, face => face.Letters == message) is var face and >= 0 ? Picture(face) : null;
}
