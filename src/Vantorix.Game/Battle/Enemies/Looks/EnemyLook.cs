namespace Vantorix.Game;

/// <summary>The body and the two wings of a wave enemy. One drawing serves both wings.</summary>
public sealed class EnemyLook : Component
{
    public const int Kinds = 22;
    const float FlashGap = 0.4f;

    /// <summary>By kind.</summary>
    static readonly string[] Bodies = [.. Enumerable.Range(1, Kinds).Select(static kind => $"enemies/e{kind:00}-body")], Wings = [.. Enumerable.Range(1, Kinds).Select(static kind => $"enemies/e{kind:00}-wing")];

    /// <summary>Other colours of the same enemies, as matches use them.</summary>
    static readonly string[] Variants = ["elite", "enraged", "skin-2", "skin-3", "skin-6"];

    public SpriteRenderer body = null!, right = null!, left = null!;

    /// <summary>What its template shows; -1 leaves it to the wave.</summary>
    public int kind = -1, colours = -1;

    /// <summary>A body that all kinds share, as the people of a planet do.</summary>
    public string people = "";

    float flash;
    double flashed;

    public int Kind { get; private set; }

    /// <summary>The colour that one knows him by.</summary>
    public Color Main => body.Sprite is { } picture ? Palettes.MainOf(picture) : Color.White;

    protected override void Wake()
    {
        if (kind >= 0)
            Show(kind, colours);
    }

    public void Show(int kind, int variant = -1) => Dress(kind, variant >= 0 ? Variants[variant % Variants.Length] : null);

    public void Dress(int kind, string? palette)
    {
        Kind = Math.Clamp(kind, 0, Kinds - 1);
        palette ??= GameManager.Instance?.Mode.Colours;
        body.Sprite = Sprite.Load(people == "" ? Bodies[Kind] : $"enemies/{people}-body", palette);
        left.Sprite = right.Sprite = Sprite.Load(Wings[Kind], palette);
    }

    /// <summary>What burns is hurt four times a second, and a whole wave may burn in time: a place as large as that can give a seizure if it flashes as often.</summary>
    public void Flash()
    {
        if (Time.Now - flashed >= FlashGap)
            (flash, flashed) = (1, Time.Now);
    }

    /// <summary>For steady fire, under which it would never go out.</summary>
    public void Flicker()
    {
        if (flash <= 0)
            flash = 1;
    }

    protected override void OnEnable()
    {
        (flash, flashed) = (0, double.MinValue);
        Light();
    }

    protected override void LateUpdate()
    {
        if (flash <= 0)
            return;
        flash = Math.Max(0, flash - 7 * Time.Delta);
        Light();
    }

    void Light()
    {
        body.Effects.Flash = right.Effects.Flash = left.Effects.Flash = flash * 0.4f;
        body.Effects.FlashColor = right.Effects.FlashColor = left.Effects.FlashColor = Color.White;
    }
}
