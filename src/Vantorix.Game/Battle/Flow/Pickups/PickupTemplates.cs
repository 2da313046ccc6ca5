namespace Vantorix.Game;

/// <summary>Templates of everything that enemies drop for the player.</summary>
static class PickupTemplates
{
    const string Layer = "Pickups";

    static readonly string[] OtherCoinPalettes =
    [
        "main=#35d08a light=#c8ffe2 dark=#0c7a4c edge=#04331f",
        "main=#a26bff light=#e4d4ff dark=#5a24b8 edge=#22084e",
    ];

    public static void Register()
    {
        Templates.Register("Bonus", BuildShipPickup);
        Templates.Register(
            "BonusBomb",
            static root =>
            {
                root.Add<BonusBomb>();
                AddPicture(root, "pickups/bomb");
            }
        );
        Templates.Register(
            "BonusMini",
            static root => root.Add<BonusMiniController>().sprBonusMini = AddPicture(root, "pickups/drone")
        );
        Templates.Register(
            "BonusEvent",
            static root =>
            {
                BonusEvent coin = root.Add<BonusEvent>();
                coin.sprItem = AddPicture(root, "pickups/sweet");
                coin.listItem =
                [
                    coin.sprItem.Sprite,
                    .. OtherCoinPalettes.Select(static colours => Sprite.Load("pickups/sweet", colours)),
                ];
            }
        );
        Templates.Register("BonusGold", static root => Drop<ItemGoldDrop>(root, "pickups/gold-m"));
        Templates.Register("BonusTreasure", static root => Drop<TreasureDrop>(root, "pickups/gold-m"));
        Templates.Register(
            "BonusQuest",
            static root =>
                Drop<ItemQuestController>(root, "pickups/quest-01", static (item, picture) => item.sprQuest = picture)
        );
        Templates.Register(
            "BonusLucky",
            static root =>
                Drop<ItemLuckyController>(root, "pickups/lucky", static (item, picture) => item.sprBonus = picture)
        );
        Templates.Register("BonusCrystal", static root => Drop<ItemCrystalDrop>(root, "pickups/crystal"));
        Templates.Register(
            "BonusEvolve",
            static root =>
                Drop<ItemEvolveController>(root, "pickups/stone-01", static (stone, picture) => stone.sprItem = picture)
        );
        Templates.Register(
            "BonusDailyChalenge",
            static root =>
                Drop<ItemDropRewardDailyChallenge>(
                    root,
                    "pickups/gold-m",
                    static (prize, picture) => prize.sprItem = picture
                )
        );
    }

    static void BuildShipPickup(GameObject root)
    {
        BonusController bonus = root.Add<BonusController>();
        bonus.picture = AddPicture(root, "pickups/power-up");
        bonus.skinIcon = TemplateParts.AddSprite(
            TemplateParts.AddChild(bonus.picture.GameObject, "Skin", new Vector2(0.26f, -0.26f), active: false),
            "icons/star",
            2,
            Layer
        );
        bonus.skinIcon.Transform.LocalScale = new Vector2(0.3f);
        bonus.sprites =
        [
            .. Enumerable.Range(1, 10).Select(ShipSprite),
            Sprite.Load("pickups/power-up"),
            Sprite.Load("pickups/super"),
            Sprite.Load("pickups/twin-power"),
            .. Enumerable.Range(11, 10).Select(ShipSprite),
        ];
        bonus.spritesTwinPower = [.. Enumerable.Repeat(Sprite.Load("pickups/twin-power"), 20)];

        static Sprite ShipSprite(int number) =>
            Sprite.Load($"pickups/ship-{Math.Min(number, GameNumbers.MAX_SHIP):00}");
    }

    /// <summary>
    /// Adds a sprite that pulses and shines, and a large collider that makes the pickup easy to collect. Minor pickups
    /// only glow, so that power-ups stand out.
    /// </summary>
    static SpriteRenderer AddPicture(
        GameObject root,
        string sprite,
        string light = "effects/rays",
        string colour = "#FFFFFF50"
    )
    {
        TemplateParts.Circle(root, 0.48f, "Bonus", Layers.Pickup);
        GameObject look = TemplateParts.AddChild(root, "Look");
        PickupShine shine = look.Add<PickupShine>();
        shine.light = TemplateParts.Light(TemplateParts.AddChild(look, "Light"), light, colour, -1, Layer);
        shine.isCoin = sprite == "pickups/gold-m";
        return TemplateParts.AddSprite(look, sprite, 0, Layer);
    }

    static void Drop<T>(GameObject root, string sprite, Action<T, SpriteRenderer>? setPicture = null)
        where T : DropItem, new()
    {
        root.Add<Body>();
        T item = root.Add<T>();
        SpriteRenderer picture = AddPicture(root, sprite, "effects/glow", "#FFD27068");
        setPicture?.Invoke(item, picture);
    }
}
