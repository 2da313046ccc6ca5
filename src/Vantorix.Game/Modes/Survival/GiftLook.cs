namespace Vantorix.Game;

/// <summary>
/// How a gift looks. The colour of its frame tells players what it is for: green ones strengthen the ship, gold ones
/// bring money, and violet ones harm other players.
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
    // The palettes of the frames.
    const string Green = "gift-help";
    const string Gold = "gift-wealth";
    const string Violet = "gift-harm";

    // The size in which the pictures look equally large, by their shape.
    const float IconSize = 0.62f;
    const float RoundSize = 0.6f;
    const float ShipSize = 0.7f;
    const float WingSize = 0.8f;

    static readonly Dictionary<string, Color> LightByPalette = new()
    {
        [Green] = Color.FromHex("#5CFFA070"),
        [Gold] = Color.FromHex("#FFD27070"),
        [Violet] = Color.FromHex("#C87CFF70"),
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
        ("icons/card-slow-enemy", "survival_gift_slow_enemies"),
        ("icons/card-damage", "clan_boss_damage"),
        ("icons/card-slow-bullet", "survival_gift_slow_bullets"),
        ("icons/card-power", "hangar_firepower"),
    ];

    /// <summary>Returns the image of a trap by its number.</summary>
    public static string GetTrapPicture(int trap) => TrapPictures[Math.Clamp(trap, 1, TrapPictures.Length) - 1];

    public static GiftLook Of(SurvivalGift gift) =>
        gift.Type switch
        {
            SurvivalGiftType.Power => Create(Green, "icons/booster-power", IconSize, Localize("hangar_firepower")),
            SurvivalGiftType.SuperWing => Create(
                Green,
                $"wings/wing-{gift.Wing:00}",
                WingSize,
                Localize("survival_gift_super")
            ),
            SurvivalGiftType.Ship or SurvivalGiftType.ShipWithoutSkin or SurvivalGiftType.Skin => Create(
                Green,
                ShipLooks.GetSpriteName(gift.Ship),
                ShipSize,
                Localize("survival_gift_ship", gift.Ship),
                ShipLooks.GetPalette(gift.Skin)
            ),
            SurvivalGiftType.Drone or SurvivalGiftType.DroneWithSkin => Create(
                Green,
                $"drones/drone-{gift.Drone:00}",
                RoundSize,
                Localize("survival_gift_drone"),
                ShipLooks.GetPalette(gift.Type == SurvivalGiftType.DroneWithSkin ? 1 : 0)
            ),
            SurvivalGiftType.Bomb => Create(Green, "icons/booster-bomb", IconSize, Localize("key_bomb")),
            SurvivalGiftType.Shield => Create(Green, "icons/booster-shield", IconSize, Localize("key_shield")),
            SurvivalGiftType.Evolve => Create(
                Green,
                "icons/evolve",
                IconSize,
                Localize("survival_gift_evolve", gift.EvolveStage)
            ),
            SurvivalGiftType.Card => OfCard(gift.Card!),
            SurvivalGiftType.LittleGold or SurvivalGiftType.Gold => Create(
                Gold,
                "icons/gold",
                RoundSize,
                $"+{gift.Amount}"
            ),
            SurvivalGiftType.Crystal => Create(Gold, "icons/crystal", RoundSize, $"+{gift.Amount}"),
            SurvivalGiftType.EvolveStone => Create(
                Gold,
                $"icons/stone-{gift.Stone:00}",
                IconSize,
                Localize("survival_gift_stone")
            ),
            SurvivalGiftType.Trap => Create(
                Violet,
                GetTrapPicture(gift.Trap),
                IconSize,
                Localize("survival_gift_trap")
            ),
            _ => Create(Gold, "icons/gift", RoundSize, ""),
        };

    /// <summary>A power card raises the power by several levels, so its text shows how many.</summary>
    static GiftLook OfCard(SurvivalCard card)
    {
        (string picture, string labelKey) = CardLooks[(int)card.Type - 1];
        string label = Localize(labelKey);
        if (card.Type == SurvivalCardType.Power)
            label += $" +{(int)card.Level}";
        return Create(Green, picture, IconSize, label);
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
