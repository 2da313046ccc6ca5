namespace Vantorix.Game;

/// <summary>Takes the place of the ship: follows the pointer, flashes when a bullet hits it, and cannot die.</summary>
public sealed class GalleryTarget : Component
{
    SpriteRenderer picture = null!;

    public int Hits { get; private set; }

    public static GalleryTarget Make()
    {
        GameObject ship = new("Target", active: false) { Tag = "Player", Layer = Layers.Player };
        ship.Transform.Position = new Vector2(0, -4.5f);
        ship.Add<CircleCollider>().Radius = 0.12f;
        GalleryTarget target = ship.Add<GalleryTarget>();
        target.picture = ship.Add<SpriteRenderer>();
        target.picture.Sprite = Sprite.Load("ships/ship-01");
        target.picture.SortingLayer = "Player";
        ship.SetActive(true);
        return target;
    }

    protected override void Update()
    {
        if (Input.PointerHeld)
            Transform.Position = Camera.Main.ToWorld(Input.Pointer) + new Vector2(0, 0.6f);
        picture.Effects.Flash = Math.Max(0, picture.Effects.Flash - 4 * Time.Delta);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != "Ebull")
            return;
        Hits++;
        picture.Effects.Flash = 1;
        picture.Effects.FlashColor = Color.White;
    }
}
