namespace Vantorix.Game;

// The view has an aspect ratio of 9:16 in every window, so screens need no other layout.

/// <summary>Sizes the home screen's background to fill the view.</summary>
[AvailableForTemplates]
public class BackgroundScaler : Component
{
    public Transform? Background;
    public Vector2 BackgroundScale = new(7.2f, 12.83f);

    protected override void Start()
    {
        if (Background != null)
            Background.LocalScale = BackgroundScale;
    }
}
