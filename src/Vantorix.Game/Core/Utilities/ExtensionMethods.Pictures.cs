namespace Vantorix.Game;

public static partial class ExtensionMethods
{
    /// <summary>
    /// Sets the colour of new particles. <paramref name="withChildren"/> includes all active particle systems below
    /// this one.
    /// </summary>
    public static void SetStartColor(this ParticleSystem ps, Color c, bool withChildren = false) =>
        ps.Recolor(withChildren, _ => c);

    public static void SetStartColorAlpha(this ParticleSystem ps, float alpha) =>
        ps.StartColor = ps.StartColor.WithAlpha(alpha);

    /// <summary>Gives the particles the hue of another colour and keeps their saturation and brightness.</summary>
    public static void TintColor(this ParticleSystem ps, Color c, bool withChildren = false) =>
        ps.Recolor(withChildren, current => GameUtilities.TintColor(current, c));

    static void Recolor(this ParticleSystem ps, bool withChildren, Func<Color, Color> change)
    {
        foreach (ParticleSystem system in withChildren ? ps.GetAllInChildren<ParticleSystem>() : [ps])
            system.StartColor = change(system.StartColor);
    }

    /// <summary>Sets the sorting order of all renderers of the object and its children.</summary>
    public static void SetSortingOrder(this GameObject go, int sortingOrder)
    {
        foreach (Renderer renderer in go.GetAllInChildren<Renderer>(inactive: true))
            renderer.Order = sortingOrder;
    }

    public static void CopyFrom(this SpriteRenderer sr, SpriteRenderer from)
    {
        sr.Sprite = from.Sprite;
        sr.Color = from.Color;
        sr.FlipX = from.FlipX;
        sr.FlipY = from.FlipY;
        sr.DrawMode = from.DrawMode;
        sr.Size = from.Size;
        sr.SortingLayer = from.SortingLayer;
        sr.Order = from.Order;
        sr.Mask = from.Mask;
    }

    /// <summary>
    /// Creates a copy of the sprite at the same position, as a child of this one or of <paramref name="intoParent"/>.
    /// </summary>
    public static SpriteRenderer CloneSprite(this SpriteRenderer sr, Transform? intoParent = null)
    {
        SpriteRenderer copy = new GameObject(sr.Name, parent: sr.Transform).Add<SpriteRenderer>();
        copy.CopyFrom(sr);
        if (intoParent != null)
            copy.Transform.SetParent(intoParent);
        return copy;
    }

    /// <summary>
    /// Adds a copy of the template as a child. It keeps its world position and scale unless they are reset.
    /// </summary>
    public static GameObject InstantiateTemplate(
        this GameObject go,
        GameObject template,
        bool resetScale = false,
        bool resetPos = false
    )
    {
        GameObject copy = Templates.Clone(template);
        copy.Transform.SetParent(go.Transform);
        copy.Transform.ResetLocalTransform(resetPos, rot: false, resetScale);
        return copy;
    }

    public static T InstantiateTemplate<T>(
        this GameObject go,
        GameObject template,
        bool resetScale = false,
        bool resetPos = false
    )
        where T : Component, new() => go.InstantiateTemplate(template, resetScale, resetPos).GetOrAdd<T>();

    public static Tween TweenWidth(this LineRenderer target, float endValue, float duration) =>
        Tween.To(() => target.WidthFactor, width => target.WidthFactor = width, endValue, duration, target);

    /// <summary>
    /// Returns the object to its pool after <paramref name="time"/> seconds, or at once if that is negative.
    /// </summary>
    public static void DespawnAfter(this Transform transform, float time)
    {
        if (time < 0)
            BattlePool.Despawn(transform);
        else
            TimerManager.Instance.RunAfterSeconds(time, () => BattlePool.Despawn(transform));
    }

    public static void ForEachIndex<T>(this IReadOnlyList<T> list, Action<int>? action)
    {
        for (int i = 0; i < list.Count; i++)
            action?.Invoke(i);
    }
}
