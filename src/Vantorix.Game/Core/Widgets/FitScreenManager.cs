namespace Vantorix.Game;

// The view has an aspect ratio of 9:16 in every window, so screens need no other layout.

/// <summary>Sizes the home screen's background to fill the view.</summary>
[Unused]
public class FitScreenManager : Component
{
    public Transform? bgHome;
    public Vector2 scale169 = new(7.2f, 12.83f);

    protected override void Start()
    {
        if (bgHome != null)
            bgHome.LocalScale = scale169;
    }
}
