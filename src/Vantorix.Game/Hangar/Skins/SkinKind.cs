namespace Vantorix.Game;

/// <summary>
/// A skin, with everything that it has in common on all ships. To add a skin, add it at the end of <see cref="All"/>.
/// </summary>
/// <param name="GlowColor">The colour of the light around evolved ships and around drones.</param>
/// <param name="Stars">What it adds to the stars beside the name of the ship.</param>
/// <param name="PromotionOrbs">The orbs that a promotion costs. It lets the skin rise beyond level 10.</param>
/// <param name="CombatPower">
/// What it adds to the combat power of its ship. Only the last skin that the player owns counts.
/// </param>
/// <param name="Experience">What it adds to the experience of its ship.</param>
/// <param name="HasSpecialAbility">Whether it gives most ships a special ability, such as an extra weapon.</param>
public sealed record SkinKind(
    string Palette,
    string GlowColor,
    int Stars,
    int PromotionOrbs,
    int CombatPower,
    int Experience,
    bool HasSpecialAbility
)
{
    /// <summary>In the order of their numbers, which count from 1 and are stored.</summary>
    public static readonly SkinKind[] All =
    [
        // Crimson.
        new(
            Palette: "skin-1",
            GlowColor: "#FFB04A",
            Stars: 0,
            PromotionOrbs: 10,
            CombatPower: 10000,
            Experience: 200,
            HasSpecialAbility: false
        ),
        // Glacier.
        new(
            Palette: "skin-5",
            GlowColor: "#A8FFFF",
            Stars: 1,
            PromotionOrbs: 15,
            CombatPower: 20000,
            Experience: 400,
            HasSpecialAbility: false
        ),
        // Gilded.
        new(
            Palette: "skin-4",
            GlowColor: "#FFF07A",
            Stars: 2,
            PromotionOrbs: 20,
            CombatPower: 20000,
            Experience: 600,
            HasSpecialAbility: false
        ),
        // Nightfall.
        new(
            Palette: "skin-6",
            GlowColor: "#FF3D6E",
            Stars: 0,
            PromotionOrbs: 25,
            CombatPower: 30000,
            Experience: 800,
            HasSpecialAbility: true
        ),
        // Solar.
        new(
            Palette: "solar",
            GlowColor: "#FF9A3A",
            Stars: 0,
            PromotionOrbs: 30,
            CombatPower: 35000,
            Experience: 1000,
            HasSpecialAbility: true
        ),
        // Prism.
        new(
            Palette: "prism",
            GlowColor: "#FF8CF4",
            Stars: 0,
            PromotionOrbs: 35,
            CombatPower: 40000,
            Experience: 0,
            HasSpecialAbility: true
        ),
    ];

    /// <summary>Returns null for skin 0, which is the basic look of a ship.</summary>
    public static SkinKind? Find(int skin) => All.ElementAtOrDefault(skin - 1);
}
