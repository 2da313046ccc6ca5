/*
 * Darkens and slows the star field as a warning, sets a milder dusk for the fight, and restores
 * the sky once the wave is gone. Begin creates the object and schedules BeginFight, which stores
 * the current wave. From then on Update waits for that wave to end, resets the sky and destroys
 * the object.
 */
namespace Vantorix.Game;

/// <summary>
/// Before a boss comes, the sky goes dark and still, a siren sounds, and its shadow passes over the stars.
/// The sky stays dusky for the fight.
/// </summary>
public sealed class BossEntrance : Component
{
    const float Night = 0.5f, Dusk = 0.3f, NightFalls = 0.6f, DawnAfter = 3.4f, StillPace = 0.3f, FightPace = 0.7f;
    const float ShadowAfter = 0.5f, ShadowSeconds = 2.6f, ShadowScale = 2.6f, FieldEdge = 6.5f;

    /// <summary>
    /// Null until BeginFight, so Update does nothing during the warning.
    /// </summary>
    GameObject? wave;

    /// <summary>Without a portrait no shadow passes.</summary>
    public static void Begin(Sprite? portrait)
    {
        if (StarField.Instance is not { } sky)
            return;
        SoundManager.Instance.PlaySoundFx("siren");
        sky.Darken(Night, NightFalls);
        sky.SetPace(StillPace);
        BossEntrance entrance = new GameObject("Boss entrance").Add<BossEntrance>();
        if (portrait != null)
            entrance.CastShadow(portrait);
        Tween.Delay(DawnAfter, entrance.BeginFight, entrance);
    }

    void CastShadow(Sprite portrait)
    {
        SpriteRenderer shadow = GameObject.Add<SpriteRenderer>();
        (shadow.Sprite, shadow.SortingLayer, shadow.Order, shadow.Color) = (portrait, "Background", 7, new Color(0, 0, 0, 0.8f));
        Transform.LocalScale = new Vector2(ShadowScale);
        // Adds the full scaled height: a portrait 2 units high travels from -11.7 to 11.7.
        float beyond = FieldEdge + portrait.Size.Y * ShadowScale;
        Transform.Position = new Vector2(0, -beyond);
        // Ends after 0.5 + 2.6 = 3.1 seconds, before BeginFight runs at 3.4.
        Transform.TweenY(beyond, ShadowSeconds).Ease(Ease.InOutSine).Delay(ShadowAfter);
    }

    void BeginFight()
    {
        wave = LevelManager.Instance.assignedWaveObj;
        StarField.Instance?.Darken(Dusk, 1.5f);
        StarField.Instance?.SetPace(FightPace);
    }

    protected override void Update()
    {
        if (wave == null || wave.IsAlive())
            return;
        StarField.Instance?.Darken(0, 1.5f);
        StarField.Instance?.SetPace(1);
        GameObject.Destroy();
    }
}
