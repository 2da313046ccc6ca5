/*
 * Runs a timed beam whose subclasses decide what a hit does. Build assembles the template for a
 * subclass, OnSpawned resets each pooled copy, and Update moves it from warning to strike to
 * despawn. The collider is on only during the strike, and its contacts are passed to OnHitEnemy or
 * OnHitStone.
 */
namespace Vantorix.Game;

/// <summary>A beam over the whole height of the field. It stays where the ship was, and strikes what is in it or flies into it.</summary>
public abstract class MGInstantColumn : Component
{
    const float Width = 1.3f, Height = 14, Swelling = 0.25f, Thin = 0.12f;

    public float lifeTime = 2;

    /// <summary>Seconds of a thin line before it strikes.</summary>
    public float warning;
    public LineRenderer beam = null!;
    public Collider col = null!;

    float age;

    protected static T Build<T>(GameObject thing, string colour, string effect) where T : MGInstantColumn, new()
    {
        thing.Layer = Layers.PlayerBullet;
        BoxCollider area = thing.Add<BoxCollider>();
        area.Size = new Vector2(Width, Height);
        T column = thing.Add<T>();
        column.col = area;
        column.beam = ShipLooks.Child(thing, "Beam").Add<LineRenderer>();
        (column.beam.Texture, column.beam.Additive, column.beam.SortingLayer, column.beam.Order) = (Sprite.Load("effects/beam-wide"), true, "Effects", -3);
        column.beam.WorldSpace = false;
        column.beam.StartColor = column.beam.EndColor = Color.Hex(colour);
        column.beam.Points.AddRange([new Vector2(0, -Height / 2), new Vector2(0, Height / 2)]);
        ShipLooks.Effect(thing, "Particles", effect, Vector2.Zero).PlayOnEnable = true;
        return column;
    }

    /// <summary>
    /// Age starts below zero by the length of the warning, so lifeTime counts from the strike: a
    /// warning of 0.6 and a lifetime of 2 keep the column for 2.6 seconds. Without a warning the
    /// collider is on at once.
    /// </summary>
    protected override void OnSpawned() => (age, col.Enabled) = (-warning, warning <= 0);

    protected override void Update()
    {
        age += Time.Delta;
        col.Enabled = age >= 0;
        // During the warning the ratio is negative, so the lower limit of 0.12 holds the beam at
        // 1.3 * 1.5 * 0.12 = 0.234 wide. From age 0 the limit is 0, and the beam opens and closes
        // over 0.25 seconds each.
        float open = Math.Clamp(Math.Min(age / Swelling, (lifeTime - age) / Swelling), age < 0 ? Thin : 0, 1);
        beam.StartWidth = beam.EndWidth = Width * 1.5f * open;
        if (age >= lifeTime)
            Pools.Despawn(GameObject);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Other.GetInParent<Enemy>() is { } enemy)
            OnHitEnemy(enemy);
        else if (contact.Other.GetInParent<Stone>() is { } rock)
            OnHitStone(rock);
    }

    protected abstract void OnHitEnemy(Enemy e);

    /// <summary>
    /// Does nothing by default, so stones are affected only by subclasses that override it.
    /// </summary>
    protected virtual void OnHitStone(Stone s) { }
}
