namespace Vantorix.Game;

/// <summary>The look of buttons that cannot be used at the moment.</summary>
public static class Dimming
{
    const float GreyAmount = 0.85f;

    static readonly Color ShadeColor = Color.FromHex("#7C86A8");

    /// <summary>Greys out a button that still accepts clicks, in order to tell the player what is missing.</summary>
    public static void Dim(this Button button, bool isDim)
    {
        Image image = button.GameObject.Get<Image>()!;
        image.Effects.Grey = isDim ? GreyAmount : 0;
        image.Color = isDim ? ShadeColor : Color.White;
    }
}
