namespace Vantorix.Game;

/// <summary>
/// How a gift looks: green ones strengthen the ship, gold ones bring money, and violet ones harm other players.
/// </summary>
sealed record GiftLook(string Picture, string? Colours, float Size, string Palette, Color Light, string Words)
{
    const string Help = "gift-help";
    const string Wealth = "gift-wealth";
    const string Harm = "gift-harm";

    static readonly Dictionary<string, Color> Lights = new()
    {
        [Help] = Color.Hex("#5CFFA070"),
        [Wealth] = Color.Hex("#FFD27070"),
        [Harm] = Color.Hex("#C87CFF70"),
    };

    /// <summary>Images of the traps by number, from 1.</summary>
    public static readonly string[] TrapPictures =
    [
        "hazards/rocket",
        "hazards/dynamite",
        "icons/state-poison",
        "icons/skill-super-laser",
        "effects/web",
        "hazards/ghost",
        "hazards/gift-drone",
        "hazards/totem",
        "icons/state-shock",
        "effects/black-hole",
    ];

    /// <summary>Images and texts of the cards by <see cref="CardType"/>, from 1.</summary>
    static readonly (string Picture, string Words)[] Cards =
    [
        ("icons/card-slow-enemy", "survival_gift_card_1"),
        ("icons/card-damage", "clan_boss_damage"),
        ("icons/card-slow-bullet", "survival_gift_card_3"),
        ("icons/card-power", "hangar_power"),
    ];

    static GiftLook Make(string palette, string picture, float size, string words, string? colours = null) =>
        new(picture, colours, size, palette, Lights[palette], words);

    public static GiftLook Of(SurvivalItemInfo item) =>
        item.type switch
        {
            SurvivalItem.Power => Make(Help, "icons/booster-power", 0.62f, Localize("hangar_power")),
            SurvivalItem.Super => Make(Help, $"wings/wing-{item.value:00}", 0.8f, Localize("survival_gift_super")),
            SurvivalItem.Ship or SurvivalItem.OnlyShip or SurvivalItem.Skin => Make(
                Help,
                ShipLooks.SpriteOf(item.value),
                0.7f,
                Localize("survival_gift_ship", item.value),
                ShipLooks.PaletteOf(item.skin)
            ),
            SurvivalItem.Drone or SurvivalItem.DroneSkin1 => Make(
                Help,
                $"drones/drone-{item.value:00}",
                0.6f,
                Localize("survival_gift_drone"),
                ShipLooks.PaletteOf(item.type == SurvivalItem.DroneSkin1 ? 1 : 0)
            ),
            SurvivalItem.Bomb => Make(Help, "icons/booster-bomb", 0.62f, Localize("key_bomb")),
            SurvivalItem.Shield => Make(Help, "icons/booster-shield", 0.62f, Localize("key_shield")),
            SurvivalItem.Trap => Make(Harm, TrapPictures[item.value - 1], 0.62f, Localize("survival_gift_trap")),
            SurvivalItem.GoldLeftGroup or SurvivalItem.GoldRightGroup => Make(
                Wealth,
                "icons/gold",
                0.6f,
                $"+{item.value}"
            ),
            SurvivalItem.Crystal => Make(Wealth, "icons/crystal", 0.6f, $"+{item.value}"),
            SurvivalItem.Evolve => Make(Help, "icons/evolve", 0.62f, Localize("survival_gift_evolve", item.value)),
            SurvivalItem.Card => OfCard(CardInfo.Parse(item.value)),
            SurvivalItem.Stone => Make(Wealth, $"icons/stone-{item.value:00}", 0.62f, Localize("survival_gift_stone")),
            _ => Make(Wealth, "icons/gift", 0.6f, ""),
        };

    /// <summary>A power card raises the power by several levels, so its text shows how many.</summary>
    static GiftLook OfCard(CardInfo card)
    {
        (string picture, string words) = Cards[(int)card.cardType - 1];
        string text = Localize(words);
        if (card.cardType == CardType.PowerCard)
            text += $" +{(int)card.cardLevel}";
        return Make(Help, picture, 0.62f, text);
    }

    /// <summary>Scales the image to the size of the gift, because the sprites differ in size.</summary>
    public void Show(SpriteRenderer renderer)
    {
        renderer.Sprite = Sprite.Load(Picture, Colours);
        Vector2 size = renderer.Sprite.Size;
        renderer.Transform.LocalScale = new Vector2(Size / Math.Max(size.X, size.Y));
    }
}
