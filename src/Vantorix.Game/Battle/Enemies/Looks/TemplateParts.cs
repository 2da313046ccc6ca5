namespace Vantorix.Game;

/// <summary>Shorthand for building templates in code.</summary>
static class TemplateParts
{
    public static GameObject AddChild(GameObject parent, string name, Vector2 position = default, bool active = true) =>
        new(name, active, parent.Transform) { Transform = { LocalPosition = position } };

    public static SpriteRenderer AddSprite(
        GameObject target,
        string sprite,
        int order = 0,
        string layer = "Enemies",
        string? palette = null
    )
    {
        SpriteRenderer picture = target.Add<SpriteRenderer>();
        picture.Sprite = Sprite.Load(sprite, palette);
        picture.SortingLayer = layer;
        picture.Order = order;
        return picture;
    }

    /// <summary>Adds a sprite that glows, because its colours are added to what is behind it.</summary>
    public static SpriteRenderer AddLight(
        GameObject target,
        string sprite,
        string color,
        int order = 0,
        string layer = "Enemies"
    )
    {
        SpriteRenderer light = AddSprite(target, sprite, order, layer);
        light.Color = Color.FromHex(color);
        light.Additive = true;
        return light;
    }

    /// <summary>Adds a round collider, and sets the tag and the layer that decide what it can touch.</summary>
    public static CircleCollider AddCircle(GameObject target, float radius, string tag, int layer)
    {
        target.Tag = tag;
        target.Layer = layer;
        CircleCollider shape = target.Add<CircleCollider>();
        shape.Radius = radius;
        return shape;
    }

    public static Animator AddAnimator(GameObject target, string animation)
    {
        Animator animator = target.Add<Animator>();
        animator.Data = AnimationData.Load(animation);
        return animator;
    }

    /// <summary>Adds a gun with a single shot. It only fires when it is started.</summary>
    /// <param name="interval">
    /// Seconds after each shot, until the next one if the gun loops, or until it can be started again.
    /// </param>
    public static (PatternGun Gun, T Shot) AddGun<T>(
        GameObject parent,
        string name,
        float interval,
        bool loops,
        bool active = true
    )
        where T : BaseShot, new()
    {
        GameObject child = AddChild(parent, name, active: active);
        PatternGun gun = child.Add<PatternGun>();
        T shot = child.Add<T>();
        gun.ShouldStartWhenEnabled = false;
        gun.IsLooping = loops;
        gun.Shots.Add(new ShotEntry { Shot = shot, DelayAfterShot = interval });
        return (gun, shot);
    }
}
