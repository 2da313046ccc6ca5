namespace Vantorix.Game;

/// <summary>Shorthand for building templates in code.</summary>
static class TemplateParts
{
    public static GameObject Child(GameObject parent, string name, Vector2 at = default, bool active = true) =>
        new(name, active, parent.Transform) { Transform = { LocalPosition = at } };

    public static SpriteRenderer Picture(
        GameObject thing,
        string sprite,
        int order = 0,
        string layer = "Enemies",
        string? palette = null
    )
    {
        SpriteRenderer picture = thing.Add<SpriteRenderer>();
        picture.Sprite = Sprite.Load(sprite, palette);
        picture.SortingLayer = layer;
        picture.Order = order;
        return picture;
    }

    public static SpriteRenderer Light(
        GameObject thing,
        string sprite,
        string color,
        int order = 0,
        string layer = "Enemies"
    )
    {
        SpriteRenderer light = Picture(thing, sprite, order, layer);
        light.Color = Color.Hex(color);
        light.Additive = true;
        return light;
    }

    public static CircleCollider Circle(GameObject thing, float radius, string tag, int layer)
    {
        thing.Tag = tag;
        thing.Layer = layer;
        CircleCollider shape = thing.Add<CircleCollider>();
        shape.Radius = radius;
        return shape;
    }

    public static Animator Animate(GameObject thing, string animation)
    {
        Animator animator = thing.Add<Animator>();
        animator.Data = AnimationData.Load(animation);
        return animator;
    }

    /// <summary>Adds a gun with a single shot, which only fires when started.</summary>
    public static (SkarvelShotCtrl Gun, T Shot) Gun<T>(
        GameObject parent,
        string name,
        float every,
        bool loops,
        bool active = true
    )
        where T : SkarvelBaseShot, new()
    {
        GameObject thing = Child(parent, name, active: active);
        SkarvelShotCtrl gun = thing.Add<SkarvelShotCtrl>();
        T shot = thing.Add<T>();
        gun._StartOnCreate = false;
        gun._Loop = loops;
        gun.canStartWhileShooting = false;
        gun._ShotList.Add(new ShotInfo { _ShotObj = shot, _AfterDelay = every });
        return (gun, shot);
    }
}
