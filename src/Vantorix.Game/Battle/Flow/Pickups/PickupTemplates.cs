namespace Vantorix.Game;

/// <summary>Templates of everything that enemies drop for the player.</summary>
static class PickupTemplates
{
    const string Layer = "Pickups";

    static readonly string[] OtherSweets =
    [
        "main=#35d08a light=#c8ffe2 dark=#0c7a4c edge=#04331f",
        "main=#a26bff light=#e4d4ff dark=#5a24b8 edge=#22084e",
    ];

    public static void Register()
    {
        Templates.Register("Bonus", ShipBonus);
        Templates.Register(
            "BonusBomb",
            static thing =>
            {
                thing.Add<BonusBomb>();
                AddPicture(thing, "pickups/bomb");
            }
        );
        Templates.Register(
            "BonusMini",
            static thing => thing.Add<BonusMiniController>().sprBonusMini = AddPicture(thing, "pickups/drone")
        );
        Templates.Register(
            "BonusEvent",
            static thing =>
            {
                BonusEvent sweet = thing.Add<BonusEvent>();
                sweet.sprItem = AddPicture(thing, "pickups/sweet");
                sweet.listItem =
                [
                    sweet.sprItem.Sprite,
                    .. OtherSweets.Select(static colours => Sprite.Load("pickups/sweet", colours)),
                ];
            }
        );
        Templates.Register("BonusGold", static thing => Drop<ItemGoldDrop>(thing, "pickups/gold-m"));
        Templates.Register("BonusTreasure", static thing => Drop<TreasureDrop>(thing, "pickups/gold-m"));
        Templates.Register(
            "BonusQuest",
            static thing =>
                Drop<ItemQuestController>(thing, "pickups/quest-01", static (item, picture) => item.sprQuest = picture)
        );
        Templates.Register(
            "BonusLucky",
            static thing =>
                Drop<ItemLuckyController>(thing, "pickups/lucky", static (item, picture) => item.sprBonus = picture)
        );
        Templates.Register("BonusCrystal", static thing => Drop<ItemCrystalDrop>(thing, "pickups/crystal"));
        Templates.Register(
            "BonusEvolve",
            static thing =>
                Drop<ItemEvolveController>(
                    thing,
                    "pickups/stone-01",
                    static (stone, picture) => stone.sprItem = picture
                )
        );
        Templates.Register(
            "BonusDailyChalenge",
            static thing =>
                Drop<ItemDropRewardDailyChallenge>(
                    thing,
                    "pickups/gold-m",
                    static (prize, picture) => prize.sprItem = picture
                )
        );
    }

    static void ShipBonus(GameObject thing)
    {
        BonusController bonus = thing.Add<BonusController>();
        bonus.picture = AddPicture(thing, "pickups/power-up");
        bonus.skinIcon = TemplateParts.Picture(
            TemplateParts.Child(bonus.picture.GameObject, "Skin", new Vector2(0.26f, -0.26f), active: false),
            "icons/star",
            2,
            Layer
        );
        bonus.skinIcon.Transform.LocalScale = new Vector2(0.3f);
        Sprite ship(int number) => Sprite.Load($"pickups/ship-{Math.Min(number, GameNumbers.MAX_SHIP):00}");
        bonus.sprites =
        [
            .. Enumerable.Range(1, 10).Select(ship),
            Sprite.Load("pickups/power-up"),
            Sprite.Load("pickups/super"),
            Sprite.Load("pickups/twin-power"),
            .. Enumerable.Range(11, 10).Select(ship),
        ];
        bonus.spritesTwinPower = [.. Enumerable.Repeat(Sprite.Load("pickups/twin-power"), 20)];
    }

    /// <summary>
    /// Adds a sprite that pulses and shines, and a large collider that makes the pickup easy to collect. Minor pickups
    /// only glow, so that power-ups stand out.
    /// </summary>
    static SpriteRenderer AddPicture(
        GameObject thing,
        string sprite,
        string light = "effects/rays",
        string colour = "#FFFFFF50"
    )
    {
        TemplateParts.Circle(thing, 0.48f, "Bonus", Layers.Pickup);
        GameObject look = TemplateParts.Child(thing, "Look");
        PickupShine shine = look.Add<PickupShine>();
        shine.light = TemplateParts.Light(TemplateParts.Child(look, "Light"), light, colour, -1, Layer);
        shine.isCoin = sprite == "pickups/gold-m";
        return TemplateParts.Picture(look, sprite, 0, Layer);
    }

    static void Drop<T>(GameObject thing, string sprite, Action<T, SpriteRenderer>? set = null)
        where T : DropItem, new()
    {
        thing.Add<Body>();
        T item = thing.Add<T>();
        SpriteRenderer picture = AddPicture(thing, sprite, "effects/glow", "#FFD27068");
        set?.Invoke(item, picture);
    }
}
