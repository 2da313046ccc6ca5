namespace Vantorix.Game;

/// <summary>
/// The mini-bosses by number. The first eight have bodies of their own, which the others reuse in other colours.
/// </summary>
public static class MiniBossCatalog
{
    const int MiniBossCount = 20;
    const float FightSeconds = 28;

    /// <summary>Added to their numbers in the paths of their waves, to keep them apart from other bosses.</summary>
    const int LevelOffset = 600;

    /// <summary>Names of the mini-bosses. They are not translated.</summary>
    static readonly string[] Names =
    [
        "Lightshorn",
        "Thornblight",
        "Morticia",
        "Portent",
        "Typhus",
        "Corpsebreath",
        "Archlich",
        "Abolusha",
        "Craven",
        "Tempest",
        "Embergaze",
        "Deathmire",
        "Kane",
        "Tarsus",
        "Ashencroft",
        "Gluttonous",
        "Damnerstake",
        "Limper",
        "Stormbringer",
        "Extraveous",
    ];

    static readonly (string Template, string Portrait)[] Bodies =
    [
        ("MiniTwins", "portrait-MiniTwins"),
        ("MiniTwoGuns", "mini-two-guns"),
        ("MiniMeteorite", "portrait-MiniMeteorite"),
        ("MiniBlackHoles", "mini-black-holes"),
        ("MiniMineThrower", "mini-mine-thrower"),
        ("MiniGolem", "mini-golem"),
        ("MiniHealer", "mini-healer"),
        ("MiniStealth", "mini-stealth"),
    ];

    /// <summary>The palette of the first eight mini-bosses, of the next eight, and of the rest.</summary>
    static readonly string[] PaletteNames = ["", "blood-crimson", "blood-frost"];

    public static string GetWavePath(int boss) => $"BossWaves/LevelBoss{LevelOffset + boss}-1";

    public static string GetName(int boss) => Names[(boss - 1) % Names.Length];

    public static Sprite GetPortrait(int boss)
    {
        string palette = GetPalette(boss);
        return Sprite.Load("bosses/" + GetBody(boss).Portrait, palette == "" ? null : palette);
    }

    static (string Template, string Portrait) GetBody(int boss) => Bodies[(boss - 1) % Bodies.Length];

    static string GetPalette(int boss) => PaletteNames[(boss - 1) / Bodies.Length];

    internal static void Register()
    {
        for (int boss = 1; boss <= MiniBossCount; boss++)
            Register(boss);
    }

    static void Register(int boss) =>
        Templates.Register(
            GetWavePath(boss),
            wave =>
            {
                BossVariant variant = wave.Add<BossVariant>();
                variant.Template = "Bosses/" + GetBody(boss).Template;
                variant.FightSeconds = FightSeconds;
                variant.Palette = GetPalette(boss);
                variant.MaxHealth = 1500;
            }
        );
}
