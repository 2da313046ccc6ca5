namespace Vantorix.Game;

// The view always has the shape 9:16, in whatever window; so screens never have to make room for another one.

/// <summary>Gives the home screen's background the size that fills the view.</summary>
[Spare]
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
