namespace Vantorix.Game;

/// <summary>A beam of light that appears at its full length and fades.</summary>
public sealed class LightFlash : Component
{
    public const string Template = "UniverseX/LightFlash";
    const float FadeSeconds = 0.22f;

    /// <summary>The beam hits from a point in front of the ship, but is drawn from the ship's nose.</summary>
    const float NoseDistance = 0.5f;

    /// <summary>The sprites are one unit wide and high.</summary>
    public SpriteRenderer Beam = null!;
    public SpriteRenderer Core = null!;
    public SpriteRenderer MuzzleFlash = null!;

    Vector2 size;
    Color tint;
    float secondsLeft;

    public static void Show(Vector2 from, Vector2 size, Color tint)
    {
        LightFlash flash = Pools.Spawn<LightFlash>(Template, from);
        flash.size = size;
        flash.tint = tint;
        flash.secondsLeft = FadeSeconds;
        flash.Draw();
    }

    void Draw()
    {
        float brightness = secondsLeft / FadeSeconds;
        Beam.Size = new Vector2(size.X * (0.5f + 0.5f * brightness) * 1.6f, size.Y + NoseDistance);
        Core.Size = new Vector2(size.X * 0.45f * brightness, size.Y + NoseDistance);
        Beam.Transform.LocalPosition = Core.Transform.LocalPosition = new Vector2(0, (size.Y - NoseDistance) / 2);
        Beam.Color = tint.WithAlpha(brightness);
        Core.Color = Color.White.WithAlpha(brightness);
        MuzzleFlash.Transform.LocalPosition = new Vector2(0, -NoseDistance);
        MuzzleFlash.Size = new Vector2(size.X * (1 + brightness));
        MuzzleFlash.Color = Color.Lerp(tint, Color.White, 0.35f).WithAlpha(brightness);
    }

    protected override void Update()
    {
        secondsLeft -= Time.Delta;
        if (secondsLeft <= 0)
            Pools.Despawn(GameObject);
        else
            Draw();
    }
}
