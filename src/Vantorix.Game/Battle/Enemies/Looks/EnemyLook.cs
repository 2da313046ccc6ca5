namespace Vantorix.Game;

/// <summary>The body and the two wings of a wave enemy. One drawing serves both wings.</summary>
public sealed class EnemyLook : Component
{
    public const int KindCount = 22;

    /// <summary>How white the enemy gets at the start of a flash, from 0 to 1.</summary>
    const float FlashWhiteness = 0.4f;
    const float FlashFadePerSecond = 7;
    const float MinFlashInterval = 0.4f;

    /// <summary>Sprites of the bodies, by kind.</summary>
    static readonly string[] BodySprites =
    [
        .. Enumerable.Range(1, KindCount).Select(static kind => $"enemies/e{kind:00}-body"),
    ];

    /// <summary>Sprites of the wings, by kind.</summary>
    static readonly string[] WingSprites =
    [
        .. Enumerable.Range(1, KindCount).Select(static kind => $"enemies/e{kind:00}-wing"),
    ];

    /// <summary>Alternative palettes of the same enemies, used in matches.</summary>
    static readonly string[] VariantPalettes = ["elite", "enraged", "skin-2", "skin-3", "skin-6"];

    public SpriteRenderer Body = null!;
    public SpriteRenderer RightWing = null!;
    public SpriteRenderer LeftWing = null!;

    /// <summary>Kind that an enemy with this template always has; -1 leaves it to the wave.</summary>
    public int TemplateKind = -1;

    /// <summary>Index of its palette in <see cref="VariantPalettes"/>; -1 for the usual colours.</summary>
    public int TemplateVariant = -1;

    /// <summary>Name of a body that all kinds share, as on the planets; empty gives each kind its own.</summary>
    public string SharedBody = "";

    /// <summary>From 1 at the start of a flash to 0 at its end.</summary>
    float flashStrength;
    double lastFlashTime;

    public int Kind { get; private set; }

    public Color MainColor => Body.Sprite is { } picture ? Palettes.GetMainColor(picture) : Color.White;

    /// <summary>Returns the sprites that a kind still lacks, for the data check.</summary>
    public static IEnumerable<string> FindMissingSprites() =>
        from sprite in BodySprites.Concat(WingSprites)
        where !Sprite.Exists(sprite)
        select $"{nameof(EnemyLook)}.{nameof(KindCount)} is {KindCount}, but there is no sprite \"{sprite}\"";

    protected override void Wake()
    {
        if (TemplateKind >= 0)
            Show(TemplateKind, TemplateVariant);
    }

    public void Show(int kind, int variant = -1) =>
        ShowWithPalette(kind, variant >= 0 ? VariantPalettes[variant % VariantPalettes.Length] : null);

    /// <param name="palette">Null for the usual one of the game mode.</param>
    public void ShowWithPalette(int kind, string? palette)
    {
        Kind = Math.Clamp(kind, 0, KindCount - 1);
        palette ??= BattleMode.Current.EnemyPalette;
        Body.Sprite = Sprite.Load(SharedBody == "" ? BodySprites[Kind] : $"enemies/{SharedBody}-body", palette);
        LeftWing.Sprite = RightWing.Sprite = Sprite.Load(WingSprites[Kind], palette);
    }

    /// <summary>
    /// Flashes after a hit, unless the last flash is still visible. Otherwise, steady fire would keep the enemy lit.
    /// </summary>
    public void Flash()
    {
        if (flashStrength <= 0)
            flashStrength = 1;
    }

    /// <summary>
    /// Flashes at most once in <see cref="MinFlashInterval"/> seconds. In the roguelite mode, a burning wave is hit
    /// four times a second, all enemies at once. If so large an area flashed each time, it could cause seizures.
    /// </summary>
    public void FlashRarely()
    {
        if (Time.Now - lastFlashTime >= MinFlashInterval)
        {
            flashStrength = 1;
            lastFlashTime = Time.Now;
        }
    }

    protected override void OnEnable()
    {
        flashStrength = 0;
        lastFlashTime = double.MinValue;
        ShowFlash();
    }

    protected override void LateUpdate()
    {
        if (flashStrength <= 0)
            return;
        flashStrength = Math.Max(0, flashStrength - FlashFadePerSecond * Time.Delta);
        ShowFlash();
    }

    void ShowFlash()
    {
        Body.Effects.Flash = RightWing.Effects.Flash = LeftWing.Effects.Flash = flashStrength * FlashWhiteness;
        Body.Effects.FlashColor = RightWing.Effects.FlashColor = LeftWing.Effects.FlashColor = Color.White;
    }
}
