namespace Vantorix.Game;

/// <summary>Finds objects in the scene, and changes them.</summary>
public static class SceneObjects
{
    /// <summary>
    /// Returns the first descendant whose name ends with the text, depth first. Inactive ones count, too.
    /// </summary>
    public static Transform? FindDescendantEndingWith(Transform root, string text)
    {
        foreach (Transform child in root.Children)
        {
            if (child.GameObject.Name.EndsWith(text, StringComparison.Ordinal))
                return child;
            if (FindDescendantEndingWith(child, text) is { } below)
                return below;
        }
        return null;
    }

    /// <summary>Returns all active objects whose name ends with the text, including the root itself.</summary>
    public static Transform[] FindActiveObjectsEndingWith(Transform root, string text) =>
        [.. GetActiveTree(root).Where(part => part.GameObject.Name.EndsWith(text, StringComparison.Ordinal))];

    /// <summary>Returns all active objects whose name contains the text, including the root itself.</summary>
    public static Transform[] FindActiveObjectsContaining(Transform root, string text) =>
        [.. GetActiveTree(root).Where(part => part.GameObject.Name.Contains(text, StringComparison.Ordinal))];

    /// <summary>
    /// Returns all objects that show a sprite with this text in its name, including the root and inactive ones.
    /// </summary>
    public static Transform[] FindObjectsShowingSprite(Transform root, string spriteNamePart) =>
        [
            .. root
                .GameObject.GetAllInChildren<SpriteRenderer>(inactive: true)
                .Where(part => part.Sprite?.Name.Contains(spriteNamePart, StringComparison.Ordinal) == true)
                .Select(static part => part.Transform),
        ];

    /// <summary>Returns the object and all its descendants, without those that are inactive.</summary>
    static IEnumerable<Transform> GetActiveTree(Transform root) =>
        root.GameObject.IsActive ? root.Children.SelectMany(GetActiveTree).Prepend(root) : [];

    public static void ActivateOnlyOne(GameObject active, GameObject[] all)
    {
        active.SetActive(true);
        foreach (GameObject other in all)
        {
            if (other != active)
                other.SetActive(false);
        }
    }

    /// <summary>
    /// Puts another object in the place of the referenced one, which is deactivated, and updates the reference.
    /// </summary>
    public static void Replace(ref Transform current, Transform replacement)
    {
        replacement.SetParent(current.Parent, keepWorld: false);
        replacement.LocalScale = current.LocalScale;
        replacement.LocalPosition = current.LocalPosition;
        current.GameObject.SetActive(false);
        replacement.GameObject.SetActive(true);
        current = replacement;
    }

    /// <summary>Stretches an image into a line between two points in world space.</summary>
    /// <param name="shouldMove">Whether the image moves to the first point. Otherwise it must be there already.</param>
    public static void StretchIntoLine(
        Vector2 pointA,
        Vector2 pointB,
        UIRect image,
        float lineWidth,
        bool shouldMove = true
    )
    {
        image.Pivot = new Vector2(0, 0.5f);
        image.SizeDelta = new Vector2(Vector2.Distance(pointA, pointB) / image.Transform.WorldScale.Y, lineWidth);
        if (shouldMove)
            image.Transform.Position = pointA;
        image.Transform.Rotation = Angles.FromDirection(pointB - pointA);
    }

    /// <summary>Calls back on every pointer event of that kind on the object.</summary>
    public static PointerTrigger AddPointerListener(GameObject target, PointerTrigger.Kind kind, Action callback) =>
        target.AddPointerHandler(callback, kind);

    /// <summary>Returns all components of that type in the scene, including those on inactive objects.</summary>
    public static List<T> FindAll<T>()
        where T : class => [.. World.SceneRoots.SelectMany(root => root.GetAllInChildren<T>(inactive: true))];

    /// <summary>
    /// Returns the centre of the object's own sprite, or of its child "Sprite". Without either, returns a rough centre
    /// of all sprites below it, to which the last ones contribute most.
    /// </summary>
    public static Vector2 GetCenter(GameObject gameObject)
    {
        SpriteRenderer? mainSprite =
            gameObject.Get<SpriteRenderer>() ?? gameObject.Transform.Find("Sprite")?.GameObject.Get<SpriteRenderer>();
        if (mainSprite != null)
            return mainSprite.Bounds.Center;
        Vector2 center = Vector2.Zero;
        foreach (SpriteRenderer part in gameObject.GetAllInChildren<SpriteRenderer>())
            center = center == Vector2.Zero ? part.Bounds.Center : (center + part.Bounds.Center) / 2;
        return center.LengthSquared() < 1e-10f ? gameObject.Transform.Position : center;
    }
}
