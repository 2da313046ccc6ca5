namespace Vantorix.Game;

/// <summary>The body and the two wings of a wave enemy. One drawing serves both wings.</summary>
public sealed class EnemyLook : Component
{
    public const int KindCount = 22;
    const float FlashGap = 0.4f;

    /// <summary>Sprite names by kind.</summary>
    static readonly string[] Bodies =
    [
        .. Enumerable.Range(1, KindCount).Select(static kind => $"enemies/e{kind:00}-body"),
    ];
    static readonly string[] Wings =
    [
        .. Enumerable.Range(1, KindCount).Select(static kind => $"enemies/e{kind:00}-wing"),
    ];

    /// <summary>Alternative palettes of the same enemies, used in matches.</summary>
    static readonly string[] Variants = ["elite", "enraged", "skin-2", "skin-3", "skin-6"];

    public SpriteRenderer body = null!;
    public SpriteRenderer right = null!;
    public SpriteRenderer left = null!;

    /// <summary>Kind and palette that the template shows; -1 leaves them to the wave.</summary>
    public int kind = -1;
    public int paletteIndex = -1;

    /// <summary>Name of a body that all kinds share, as on the planets; empty gives each kind its own.</summary>
    public string sharedBody = "";

    float flash;
    double lastFlashTime;

    public int Kind { get; private set; }

    /// <summary>The enemy's main colour.</summary>
    public Color Main => body.Sprite is { } picture ? Palettes.MainColorOf(picture) : Color.White;

    protected override void Wake()
    {
        if (kind >= 0)
            Show(kind, paletteIndex);
    }

    public void Show(int kind, int variant = -1) =>
        SetSprites(kind, variant >= 0 ? Variants[variant % Variants.Length] : null);

    public void SetSprites(int kind, string? palette)
    {
        Kind = Math.Clamp(kind, 0, KindCount - 1);
        palette ??= GameManager.Instance?.Mode.EnemyPalette;
        body.Sprite = Sprite.Load(sharedBody == "" ? Bodies[Kind] : $"enemies/{sharedBody}-body", palette);
        left.Sprite = right.Sprite = Sprite.Load(Wings[Kind], palette);
    }

    /// <summary>
    /// Flashes at most once per <see cref="FlashGap"/>. Burning enemies are hit four times a second, often a whole wave
    /// in unison, and so large an area flashing that often could trigger seizures.
    /// </summary>
    public void Flash()
    {
        if (Time.Now - lastFlashTime >= FlashGap)
        {
            flash = 1;
            lastFlashTime = Time.Now;
        }
    }

    /// <summary>
    /// Starts a flash only when the last one has faded, as steady fire would otherwise keep the enemy lit.
    /// </summary>
    public void Flicker()
    {
        if (flash <= 0)
            flash = 1;
    }

    protected override void OnEnable()
    {
        flash = 0;
        lastFlashTime = double.MinValue;
        ShowFlash();
    }

    protected override void LateUpdate()
    {
        if (flash <= 0)
            return;
        flash = Math.Max(0, flash - 7 * Time.Delta);
        ShowFlash();
    }

    void ShowFlash()
    {
        body.Effects.Flash = right.Effects.Flash = left.Effects.Flash = flash * 0.4f;
        body.Effects.FlashColor = right.Effects.FlashColor = left.Effects.FlashColor = Color.White;
    }
}
