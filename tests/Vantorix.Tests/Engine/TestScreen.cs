namespace Vantorix.Tests;

/// <summary>Builds small screens, for tests of the controls on them.</summary>
static class TestScreen
{
    /// <summary>The middle of the screen, for taps.</summary>
    public static readonly Vector2 Middle = new(360, 640);

    public static Transform Create() => new GameObject("Screen").Add<Canvas>().Transform;

    public static T AddPart<T>(Transform parent, Vector2 position, Vector2 size)
        where T : Component, new()
    {
        GameObject part = new(typeof(T).Name, parent: parent);
        UIRect rect = part.Add<UIRect>();
        rect.SizeDelta = size;
        rect.AnchoredPosition = position;
        return part.GetOrAdd<T>();
    }

    /// <summary>Adds a button and returns a function that counts its clicks.</summary>
    public static Func<int> AddButton(Transform parent, Vector2 position)
    {
        int clicks = 0;
        Image box = AddPart<Image>(parent, position, new Vector2(200, 80));
        box.Color = Color.Black;
        box.GameObject.Add<Button>().Clicked.Add(() => clicks++);
        return () => clicks;
    }
}
