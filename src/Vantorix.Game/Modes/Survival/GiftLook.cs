namespace Vantorix.Game;

/// <summary>
/// How a gift looks: green ones strengthen the ship, gold ones bring money, and violet ones harm other players.
/// </summary>
/// <param name="PicturePalette">Other colours for the picture. Null for its own.</param>
/// <param name="Size">Size of the picture in the field.</param>
sealed record GiftLook(
    string Picture,
    string? PicturePalette,
    float Size,
    string FramePalette,
    Color LightColor,
    string Label
)
{
    const string HelpPalette = "gift-help";
    const string WealthPalette = "gift-wealth";
    const string HarmPalette = "gift-harm";

    static readonly Dictionary<string, Color> LightByPalette = new()
    {
        [HelpPalette] = Color.FromHex("#5CFFA070"),
        [WealthPalette] = Color.FromHex("#FFD27070"),
        [HarmPalette] = Color.FromHex("#C87CFF70"),
    };

    /// <summary>Images of the traps, trap 1 first.</summary>
    static readonly string[] TrapPictures =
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

    /// <summary>Images and texts of the cards by <see cref="SurvivalCardType"/>, from 1.</summary>
    static readonly (string Picture, string LabelKey)[] CardLooks =
    [
        ("icons/card-slow-enemy", "survival_gift_card_1"),
        ("icons/card-damage", "clan_boss_damage"),
        ("icons/card-slow-bullet", "survival_gift_card_3"),
        ("icons/card-power", "hangar_power"),
    ];

    /// <summary>Returns the image of a trap by its number.</summary>
    public static string GetTrapPicture(int trap) => TrapPictures[Math.Clamp(trap, 1, TrapPictures.Length) - 1];

    public static GiftLook Of(SurvivalGift gift) =>
        gift.Type switch
        {
            SurvivalGiftType.Power => Create(HelpPalette, "icons/booster-power", 0.62f, Localize("hangar_power")),
            SurvivalGiftType.SuperWing => Create(
                HelpPalette,
                $"wings/wing-{gift.NumberOrAmount:00}",
                0.8f,
                Localize("survival_gift_super")
            ),
            SurvivalGiftType.Ship or SurvivalGiftType.ShipWithoutSkin or SurvivalGiftType.Skin => Create(
                HelpPalette,
                ShipLooks.GetSpriteName(gift.NumberOrAmount),
                0.7f,
                Localize("survival_gift_ship", gift.NumberOrAmount),
                ShipLooks.GetPalette(gift.Skin)
            ),
            SurvivalGiftType.Drone or SurvivalGiftType.DroneWithSkin => Create(
                HelpPalette,
                $"drones/drone-{gift.NumberOrAmount:00}",
                0.6f,
                Localize("survival_gift_drone"),
                ShipLooks.GetPalette(gift.Type == SurvivalGiftType.DroneWithSkin ? 1 : 0)
            ),
            SurvivalGiftType.Bomb => Create(HelpPalette, "icons/booster-bomb", 0.62f, Localize("key_bomb")),
            SurvivalGiftType.Shield => Create(HelpPalette, "icons/booster-shield", 0.62f, Localize("key_shield")),
            SurvivalGiftType.Trap => Create(
                HarmPalette,
                GetTrapPicture(gift.NumberOrAmount),
                0.62f,
                Localize("survival_gift_trap")
            ),
            SurvivalGiftType.LittleGold or SurvivalGiftType.Gold => Create(
                WealthPalette,
                "icons/gold",
                0.6f,
                $"+{gift.NumberOrAmount}"
            ),
            SurvivalGiftType.Crystal => Create(WealthPalette, "icons/crystal", 0.6f, $"+{gift.NumberOrAmount}"),
            SurvivalGiftType.Evolve => Create(
                HelpPalette,
                "icons/evolve",
                0.62f,
                Localize("survival_gift_evolve", gift.NumberOrAmount)
            ),
            SurvivalGiftType.Card => OfCard(gift.Card!),
            SurvivalGiftType.EvolveStone => Create(
                WealthPalette,
                $"icons/stone-{gift.NumberOrAmount:00}",
                0.62f,
                Localize("survival_gift_stone")
            ),
            _ => Create(WealthPalette, "icons/gift", 0.6f, ""),
        };

    /// <summary>A power card raises the power by several levels, so its text shows how many.</summary>
    static GiftLook OfCard(SurvivalCard card)
    {
        (string picture, string labelKey) = CardLooks[(int)card.Type - 1];
        string label = Localize(labelKey);
        if (card.Type == SurvivalCardType.PowerCard)
            label += $" +{(int)card.Level}";
        return Create(HelpPalette, picture, 0.62f, label);
    }

    static GiftLook Create(
        string framePalette,
        string picture,
        float size,
        string label,
        string? picturePalette = null
    ) => new(picture, picturePalette, size, framePalette, LightByPalette[framePalette], label);

    /// <summary>Scales the image to the size of the gift, because the sprites differ in size.</summary>
    public void ShowPicture(SpriteRenderer renderer)
    {
        renderer.Sprite = Sprite.Load(Picture, PicturePalette);
        Vector2 size = renderer.Sprite.Size;
        renderer.Transform.LocalScale = new Vector2(Size / Math.Max(size.X, size.Y));
    }
}
