/*
 * Freezes enemies that touch a vertical beam, which stands at a given x for two seconds by
 * default. Register builds the template once with collider, beam and particles, and Activate
 * spawns pooled copies of it. Update then animates the width and returns the copy to the pool,
 * while contacts do the freezing.
 */
namespace Vantorix.Game;

/// <summary>Stands over the whole field where the ship was, and freezes what flies into it.</summary>
public sealed class MGIceColumn : Component
{
    const string Template = "IceColumn";
    const float Width = 1.3f, Height = 14, Swelling = 0.25f;

    public float lifeTime = 2, frozenDur = 3;
    public LineRenderer beam = null!;

    float age;

    public static void Register() => Templates.Register(Template, static thing =>
    {
        thing.Layer = Layers.PlayerBullet;
        thing.Add<BoxCollider>().Size = new Vector2(Width, Height);
        MGIceColumn column = thing.Add<MGIceColumn>();
        column.beam = ShipLooks.Child(thing, "Beam").Add<LineRenderer>();
        (column.beam.Texture, column.beam.Additive, column.beam.SortingLayer, column.beam.Order) = (Sprite.Load("effects/beam-wide"), true, "Effects", -3);
        column.beam.WorldSpace = false;
        column.beam.StartColor = column.beam.EndColor = Color.Hex("#A8F0FF");
        column.beam.Points.AddRange([new Vector2(0, -Height / 2), new Vector2(0, Height / 2)]);
        ShipLooks.Effect(thing, "Snow", "Ship/IceColumn", Vector2.Zero).PlayOnEnable = true;
    });

    public static void Activate(float x)
    {
        Pools.Spawn<MGIceColumn>(Template, new Vector2(x, 0));
        SoundManager.instance.PlaySoundFx("frost");
    }

    /// <summary>
    /// A reused copy still has the age at which it was despawned, and would vanish on its first
    /// update without this reset.
    /// </summary>
    protected override void OnSpawned() => age = 0;

    protected override void Update()
    {
        age += Time.Delta;
        // The smaller ratio wins, so the beam opens for 0.25 seconds and closes for the last 0.25.
        // With a lifetime of 2, ages 0.1 and 1.9 both give 0.4.
        float open = Math.Clamp(Math.Min(age / Swelling, (lifeTime - age) / Swelling), 0, 1);
        beam.StartWidth = beam.EndWidth = Width * 1.5f * open;
        if (age >= lifeTime)
            Pools.Despawn(GameObject);
    }

    /// <summary>
    /// Runs once as a contact begins. Anything without an Enemy above it, or whose eFly is null, is
    /// left alone.
    /// </summary>
    protected override void OnContactBegin(Contact contact) => contact.Other.GetInParent<Enemy>()?.eFly?.BeFrozen(frozenDur);
}
