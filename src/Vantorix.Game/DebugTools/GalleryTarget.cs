namespace Vantorix.Game;

/// <summary>Takes the place of the ship: follows the pointer, flashes when a bullet hits it, and cannot die.</summary>
public sealed class GalleryTarget : Component
{
    const string EnemyBulletTag = "Deadly";

    SpriteRenderer pictureRenderer = null!;

    public int HitCount { get; private set; }

    public static GalleryTarget Create()
    {
        // The object stays inactive until pictureRenderer is assigned, because Update and
        // OnContactBegin use that field without a null check.
        GameObject ship = new("Target", active: false) { Tag = "Player", Layer = CollisionLayers.Player };
        ship.Transform.Position = new Vector2(0, -4.5f);
        ship.Add<CircleCollider>().Radius = 0.12f;
        GalleryTarget target = ship.Add<GalleryTarget>();
        target.pictureRenderer = ship.Add<SpriteRenderer>();
        target.pictureRenderer.Sprite = Sprite.Load("ships/ship-01");
        target.pictureRenderer.SortingLayer = "Player";
        ship.SetActive(true);
        return target;
    }

    protected override void Update()
    {
        // The ship is held 0.6 above the pointer, and stays where it was when the pointer is
        // released.
        if (Input.IsPointerHeld)
            Transform.Position = Camera.Main.ToWorld(Input.PointerPosition) + new Vector2(0, 0.6f);
        // The flash fades by 4 per second, so a hit shows for a quarter of a second.
        pictureRenderer.Effects.Flash = Math.Max(0, pictureRenderer.Effects.Flash - 4 * Time.Delta);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != EnemyBulletTag)
            return;
        HitCount++;
        pictureRenderer.Effects.Flash = 1;
        pictureRenderer.Effects.FlashColor = Color.White;
    }
}
