namespace Vantorix.Game;

/// <summary>Faces that one can say, in chats and in matches.</summary>
public static class Faces
{
    /// <summary>In the order of their letters. Matches offer the first ones, by their place.</summary>
    static readonly string[] Names = ["laugh", "cool", "wow", "cry", "angry", "smile", "wink", "tongue", "love", "stars", "party", "salute", "doubt", "sad", "dizzy", "sleepy"];

    public static int Count => Names.Length;

    /// <param name="face">From 0.</param>
    public static Sprite Picture(int face) => Sprite.Load("faces/" + Names[face]);

    /// <param name="face">From 0.</param>
    public static string Letters(int face) => FaceLetters.All[face];

    /// <summary>None for words.</summary>
    public static Sprite? Find(string message) => Array.IndexOf(FaceLetters.All, message) is >= 0 and var face ? Picture(face) : null;
}
