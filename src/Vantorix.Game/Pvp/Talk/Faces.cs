namespace Vantorix.Game;

/// <summary>The faces that players send each other. In a talk one travels as its letters, and a message of just these shows it.</summary>
public static class Faces
{
    static readonly (string Letters, string Name)[] All = [(":D", "laugh"), ("8)", "cool"), (":o", "wow"), (":'(", "cry"), (">:(", "angry")];

    /// <param name="face">From 0.</param>
    public static Sprite Picture(int face) => Sprite.Load("faces/" + All[face].Name);

    /// <summary>A row of them, for a talk.</summary>
    public static void Offer(Button[] buttons, Action<string> say)
    {
        for (int i = 0; i < buttons.Length; i++)
        {
            string letters = All[i].Letters;
            buttons[i].Get<Image>()!.Sprite = Picture(i);
            buttons[i].OnClick.Set(() => say(letters));
        }
    }

    /// <summary>None for words.</summary>
    public static Sprite? Find(string message) => Array.FindIndex(All, face => face.Letters == message) is var face and >= 0 ? Picture(face) : null;
}
