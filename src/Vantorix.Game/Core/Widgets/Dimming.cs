namespace Vantorix.Game;

public static class Dimming
{
    static readonly Color Shade = Color.Hex("#7C86A8");

    /// <summary>Greys out a button that still accepts clicks, in order to tell the player what is missing.</summary>
    public static void Dim(this Button button, bool isDim)
    {
        Image look = button.GameObject.Get<Image>()!;
        look.Effects.Grey = isDim ? 0.85f : 0;
        look.Color = isDim ? Shade : Color.White;
    }
}
