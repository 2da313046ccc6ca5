namespace Vantorix.Game;

/// <summary>The ice around a frozen enemy. It is hidden until then.</summary>
public sealed class IceShell : Component
{
    public const int ShapeCount = 3;

    public Sprite[] Shapes = [];

    public void Show(int shape)
    {
        Get<SpriteRenderer>()!.Sprite = Shapes[shape];
        GameObject.SetActive(true);
    }

    public void Hide() => GameObject.SetActive(false);
}
