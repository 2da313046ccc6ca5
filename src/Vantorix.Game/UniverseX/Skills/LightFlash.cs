namespace Vantorix.Game;

/// <summary>A beam of light that appears at its full length and fades.</summary>
public sealed class LightFlash : Component
{
    public const string Template = "UniverseX/LightFlash";
    const float FadeSeconds = 0.22f;

    /// <summary>The beam hits from a point in front of the ship, but is drawn from the ship's nose.</summary>
    const float NoseDistance = 0.5f;

    /// <summary>The sprites are one unit wide and high.</summary>
    public SpriteRenderer beam = null!;
    public SpriteRenderer core = null!;
    public SpriteRenderer mouth = null!;

    Vector2 size;
    Color tint;
    float left;

    public static void Show(Vector2 from, Vector2 size, Color tint)
    {
        LightFlash flash = Pools.Spawn<LightFlash>(Template, from);
        flash.size = size;
        flash.tint = tint;
        flash.left = FadeSeconds;
        flash.Draw();
    }

    void Draw()
    {
        float brightness = left / FadeSeconds;
        beam.Size = new Vector2(size.X * (0.5f + 0.5f * brightness) * 1.6f, size.Y + NoseDistance);
        core.Size = new Vector2(size.X * 0.45f * brightness, size.Y + NoseDistance);
        beam.Transform.LocalPosition = core.Transform.LocalPosition = new Vector2(0, (size.Y - NoseDistance) / 2);
        beam.Color = tint.WithAlpha(brightness);
        core.Color = Color.White.WithAlpha(brightness);
        mouth.Transform.LocalPosition = new Vector2(0, -NoseDistance);
        mouth.Size = new Vector2(size.X * (1 + brightness));
        mouth.Color = Color.Lerp(tint, Color.White, 0.35f).WithAlpha(brightness);
    }

    protected override void Update()
    {
        left -= Time.Delta;
        if (left <= 0)
            Pools.Despawn(GameObject);
        else
            Draw();
    }
}
