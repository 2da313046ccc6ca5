/*
 * Registers, under a name, a builder for each kind of pickup, which receives an empty root object
 * and fills it. Each builder adds the component with the behaviour and calls AddPictureAndCollider
 * for the collider, the sprite and the light. BuildPickup also prepares the sprite table and the
 * skin star that Pickup.SetType uses later. BuildDrop is the common path for the RewardDrop types,
 * which also get a physics body and a fainter glow.
 */
namespace Vantorix.Game;

/// <summary>Templates of everything that enemies drop for the player.</summary>
static class PickupTemplates
{
    const string Layer = "Pickups";

    /// <summary>
    /// Palettes that recolour the one sweet sprite. With the unchanged sprite, FlyingSweet gets
    /// three looks.
    /// </summary>
    static readonly string[] OtherSweetPalettes =
    [
        "main=#35d08a light=#c8ffe2 dark=#0c7a4c edge=#04331f",
        "main=#a26bff light=#e4d4ff dark=#5a24b8 edge=#22084e",
    ];

    /// <summary>Registers the templates. "Pickup" is the one for ships and power-ups.</summary>
    public static void Register()
    {
        Templates.Register("Pickup", BuildPickup);
        Templates.Register(
            "BombOrShipPickup",
            static root =>
            {
                root.Add<BombOrShipPickup>();
                AddPictureAndCollider(root, "pickups/bomb");
            }
        );
        Templates.Register(
            "DronePickup",
            static root => root.Add<DronePickup>().Picture = AddPictureAndCollider(root, "pickups/drone")
        );
        Templates.Register(
            "FlyingSweet",
            static root =>
            {
                FlyingSweet sweet = root.Add<FlyingSweet>();
                sweet.Picture = AddPictureAndCollider(root, "pickups/sweet");
                // The first entry reuses the sprite that the picture already shows; a further
                // palette only needs a new line in OtherSweetPalettes.
                sweet.Sprites =
                [
                    sweet.Picture.Sprite,
                    .. OtherSweetPalettes.Select(static palette => Sprite.Load("pickups/sweet", palette)),
                ];
            }
        );
        Templates.Register("GoldDrop", static root => BuildDrop<GoldDrop>(root, "pickups/gold-medium"));
        Templates.Register("TreasureDrop", static root => BuildDrop<TreasureDrop>(root, "pickups/gold-medium"));
        // The picture is handed over because QuestItemDrop replaces its sprite when it jumps; the
        // one named here is only the initial one.
        Templates.Register(
            "QuestItemDrop",
            static root =>
                BuildDrop<QuestItemDrop>(root, "pickups/quest-01", static (item, picture) => item.Picture = picture)
        );
        Templates.Register(
            "LuckyPrizeDrop",
            static root =>
                BuildDrop<LuckyPrizeDrop>(root, "pickups/lucky", static (item, picture) => item.Picture = picture)
        );
        Templates.Register("CrystalDrop", static root => BuildDrop<CrystalDrop>(root, "pickups/crystal"));
        Templates.Register(
            "EvolveStoneDrop",
            static root =>
                BuildDrop<EvolveStoneDrop>(root, "pickups/stone-01", static (stone, picture) => stone.Picture = picture)
        );
        Templates.Register(
            "DailyChallengeDrop",
            static root =>
                BuildDrop<DailyChallengeDrop>(
                    root,
                    "pickups/gold-medium",
                    static (prize, picture) => prize.Picture = picture
                )
        );
    }

    static void BuildPickup(GameObject root)
    {
        Pickup pickup = root.Add<Pickup>();
        // Only an initial sprite: SetType swaps it for the entry of Sprites at the index of the
        // pickup's type.
        pickup.Picture = AddPictureAndCollider(root, "pickups/power-up");
        // The star is a child of the picture, so it pulses along with it. It starts inactive, and
        // ShowSkinStar turns it on only for a ship with a skin above 0.
        pickup.SkinIcon = TemplateParts.AddSprite(
            TemplateParts.AddChild(pickup.Picture.GameObject, "Skin", new Vector2(0.26f, -0.26f), active: false),
            "icons/star",
            2,
            Layer
        );
        pickup.SkinIcon.Transform.LocalScale = new Vector2(0.3f);
        // One sprite for each pickup type, in the order of the constants in Pickup: ships 1 to 10, three power-ups, and
        // ships 11 to 20.
        pickup.Sprites =
        [
            .. Enumerable.Range(1, 10).Select(GetShipSprite),
            Sprite.Load("pickups/power-up"),
            Sprite.Load("pickups/super"),
            Sprite.Load("pickups/twin-power"),
            .. Enumerable.Range(11, 10).Select(GetShipSprite),
        ];
    }

    /// <summary>Returns the sprite of a ship. Ships that do not exist yet look like the last one.</summary>
    static Sprite GetShipSprite(int ship) => Sprite.Load($"pickups/ship-{Math.Min(ship, GameNumbers.ShipCount):00}");

    /// <summary>
    /// Adds a sprite that pulses and shines, and a large collider that makes the pickup easy to collect. Minor pickups
    /// only glow, so that power-ups stand out.
    /// </summary>
    static SpriteRenderer AddPictureAndCollider(
        GameObject root,
        string sprite,
        string light = "effects/rays",
        string color = "#FFFFFF50"
    )
    {
        // The collider sits on the root and the visible parts on a child, because PickupShine
        // scales its own object, starting from zero. On the same object, the collider would be
        // scaled too.
        TemplateParts.AddCircle(root, 0.48f, "Pickup", CollisionLayers.Pickup);
        GameObject look = TemplateParts.AddChild(root, "Look");
        PickupShine shine = look.Add<PickupShine>();
        // PickupShine turns the rays in each update without a null check, so they must be set
        // here. They have an object of their own, so that the picture does not turn with them.
        shine.Rays = TemplateParts.AddLight(TemplateParts.AddChild(look, "Light"), light, color, -1, Layer);
        // Whether it spins is decided once, by the sprite path. Gold, treasure and daily challenge
        // drops therefore spin, even if their picture changes later. If the sprite is renamed,
        // this text must change too.
        shine.IsCoin = sprite == "pickups/gold-medium";
        // The sprite must be on the same object as PickupShine, because Pickup.SetType finds the
        // shine through the picture to colour its rays.
        return TemplateParts.AddSprite(look, sprite, 0, Layer);
    }

    /// <summary>
    /// Drops that change their sprite pass setPicture to receive the renderer, which exists only
    /// after the component has been added. Without it, the drop keeps the given sprite.
    /// </summary>
    static void BuildDrop<T>(GameObject root, string sprite, Action<T, SpriteRenderer>? setPicture = null)
        where T : RewardDrop, new()
    {
        root.Add<PhysicsBody>();
        T item = root.Add<T>();
        SpriteRenderer picture = AddPictureAndCollider(root, sprite, "effects/glow", "#FFD27068");
        setPicture?.Invoke(item, picture);
    }
}
