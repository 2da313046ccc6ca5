/*
 * Drops one gift down the field until the ship touches it or it leaves the bottom. ShowGift must
 * follow each spawn: it sets the gift and its look and puts the pickup on offer in SurvivalGifts.
 * A touch passes the gift to TakeGift, which despawns the wave's pickups, this one included.
 */
namespace Vantorix.Game;

/// <summary>A gift that falls through the field. When the player takes it, the others of its wave disappear.</summary>
public sealed class SurvivalGiftPickup : Component
{
    const float DespawnY = -8;
    const float FallSpeed = 2.2f;

    public SpriteRenderer Frame = null!;
    public SpriteRenderer Picture = null!;
    public SpriteRenderer Glow = null!;
    public WorldText LabelText = null!;

    SurvivalGift gift = null!;

    public SurvivalGift Gift => gift;

    protected override void OnEnable() => Battlefield.Pickups.Add(this);

    protected override void OnDisable() => Battlefield.Pickups.Remove(this);

    public void ShowGift(SurvivalGift gift)
    {
        this.gift = gift;
        GiftLook look = GiftLook.Of(gift);
        Frame.Sprite = Sprite.Load("pickups/frame", look.FramePalette);
        Glow.Color = look.LightColor;
        look.ShowPicture(Picture);
        LabelText.Value = look.Label;
        SurvivalGifts.Current?.OfferedPickups.Add(this);
    }

    protected override void Update()
    {
        // Scaling by Time.Delta keeps the speed independent of the frame rate: from height 3.1 to
        // -8 takes about 5 seconds.
        Transform.Position -= new Vector2(0, FallSpeed * Time.Delta);
        if (Transform.Position.Y > DespawnY)
            return;
        SurvivalGifts.Current?.OfferedPickups.Remove(this);
        Pools.Despawn(GameObject);
    }

    protected override void OnContactBegin(Contact contact)
    {
        // TakeGift empties OfferedPickups, so touching a second gift of the same wave does
        // nothing.
        if (contact.Tag != "Player" || SurvivalGifts.Current is not { } gifts || !gifts.OfferedPickups.Contains(this))
            return;
        SoundManager.Instance.PlayEffect(Sounds.Coin);
        PlayerShip.Instance.PlayPickupEffect();
        gifts.TakeGift(gift);
    }

    public void Despawn() => Pools.Despawn(GameObject);
}
