namespace Vantorix.Game;

// Extension methods for particles, sprites and lines, and for objects that come from templates.
public static partial class ExtensionMethods
{
    /// <summary>
    /// Sets the colour of new particles. <paramref name="withChildren"/> includes all active particle systems below
    /// this one.
    /// </summary>
    public static void SetStartColor(this ParticleSystem particles, Color color, bool withChildren = false) =>
        particles.Recolor(withChildren, _ => color);

    public static void SetStartColorAlpha(this ParticleSystem particles, float alpha) =>
        particles.StartColor = particles.StartColor.WithAlpha(alpha);

    /// <summary>Gives the particles the hue of another colour and keeps their saturation and brightness.</summary>
    public static void TintColor(this ParticleSystem particles, Color color, bool withChildren = false) =>
        particles.Recolor(withChildren, current => ColorConversion.Tint(current, color));

    static void Recolor(this ParticleSystem particles, bool withChildren, Func<Color, Color> change)
    {
        List<ParticleSystem> systems = withChildren ? particles.GetAllInChildren<ParticleSystem>() : [particles];
        foreach (ParticleSystem system in systems)
            system.StartColor = change(system.StartColor);
    }

    /// <summary>Sets the sorting order of all renderers of the object and its children.</summary>
    public static void SetSortingOrder(this GameObject gameObject, int sortingOrder)
    {
        foreach (Renderer renderer in gameObject.GetAllInChildren<Renderer>(inactive: true))
            renderer.Order = sortingOrder;
    }

    public static void CopyFrom(this SpriteRenderer renderer, SpriteRenderer from)
    {
        renderer.Sprite = from.Sprite;
        renderer.Color = from.Color;
        renderer.FlipX = from.FlipX;
        renderer.FlipY = from.FlipY;
        renderer.DrawMode = from.DrawMode;
        renderer.Size = from.Size;
        renderer.SortingLayer = from.SortingLayer;
        renderer.Order = from.Order;
        renderer.Mask = from.Mask;
    }

    /// <summary>Creates a copy of the sprite at the same position.</summary>
    /// <param name="parent">The parent of the copy. By default, it is a child of this sprite.</param>
    public static SpriteRenderer CloneSprite(this SpriteRenderer renderer, Transform? parent = null)
    {
        SpriteRenderer copy = new GameObject(renderer.Name, parent: renderer.Transform).Add<SpriteRenderer>();
        copy.CopyFrom(renderer);
        if (parent != null)
            copy.Transform.SetParent(parent);
        return copy;
    }

    /// <summary>
    /// Adds a copy of the template as a child. It keeps its world position and scale unless they are reset.
    /// </summary>
    public static GameObject InstantiateTemplate(
        this GameObject gameObject,
        GameObject template,
        bool resetScale = false,
        bool resetPosition = false
    )
    {
        GameObject copy = Templates.Clone(template);
        copy.Transform.SetParent(gameObject.Transform);
        copy.Transform.ResetLocalTransform(resetPosition, rotation: false, resetScale);
        return copy;
    }

    public static T InstantiateTemplate<T>(
        this GameObject gameObject,
        GameObject template,
        bool resetScale = false,
        bool resetPosition = false
    )
        where T : Component, new() => gameObject.InstantiateTemplate(template, resetScale, resetPosition).GetOrAdd<T>();

    public static Tween TweenWidth(this LineRenderer target, float endValue, float duration) =>
        Tween.To(() => target.WidthFactor, width => target.WidthFactor = width, endValue, duration, target);

    /// <summary>Returns the object to its pool later, or at once if the number of seconds is negative.</summary>
    public static void DespawnAfter(this Transform transform, float seconds)
    {
        if (seconds < 0)
            BattlePool.Despawn(transform);
        else
            TimerManager.Instance.RunAfterSeconds(seconds, () => BattlePool.Despawn(transform));
    }
}
