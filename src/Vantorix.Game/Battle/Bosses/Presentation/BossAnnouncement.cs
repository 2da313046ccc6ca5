namespace Vantorix.Game;

/// <summary>
/// Announces a boss: the sky darkens, the stars slow down, a siren sounds, and the boss's shadow passes over the stars.
/// The sky stays dim during the fight. Mini-bosses have no shadow; a ring of light in the region's colours opens for
/// them.
/// </summary>
public sealed class BossAnnouncement : Component
{
    const float Darkness = 0.5f;
    const float FightDarkness = 0.3f;
    const float DarkenSeconds = 0.6f;
    const float AnnouncementSeconds = 3.4f;
    const float StarSpeed = 0.3f;
    const float FightStarSpeed = 0.7f;
    const float ShadowDelay = 0.5f;
    const float ShadowSeconds = 2.6f;
    const float ShadowScale = 2.6f;
    const float FieldEdge = 6.5f;

    const float RingDelay = 1.4f;
    const float RingOpenSeconds = 0.7f;
    const float RingVisibleSeconds = 2.2f;
    const float RingHeight = 3.6f;

    /// <summary>
    /// The wave with the boss, which keeps the sky dim while it exists. Null before the fight begins.
    /// </summary>
    GameObject? wave;

    /// <summary>Starts the announcement. A boss without a portrait gets the ring of light.</summary>
    public static void Begin(Sprite? portrait)
    {
        if (StarField.Instance is not { } sky)
            return;
        SoundManager.Instance.PlayEffect("siren");
        sky.Darken(Darkness, DarkenSeconds);
        sky.SetSpeedFactor(StarSpeed);
        BossAnnouncement announcement = new GameObject("Boss entrance").Add<BossAnnouncement>();
        if (portrait != null)
            announcement.CastShadow(portrait);
        else
            Tween.Delay(RingDelay, () => announcement.OpenRing(sky.Region), announcement);
        Tween.Delay(AnnouncementSeconds, announcement.BeginFight, announcement);
    }

    void CastShadow(Sprite portrait)
    {
        SpriteRenderer shadow = GameObject.Add<SpriteRenderer>();
        shadow.Sprite = portrait;
        shadow.SortingLayer = "Background";
        shadow.Order = 7;
        shadow.Color = new Color(0, 0, 0, 0.8f);
        Transform.LocalScale = new Vector2(ShadowScale);
        float outsideY = FieldEdge + portrait.Size.Y * ShadowScale;
        Transform.Position = new Vector2(0, -outsideY);
        Transform.TweenY(outsideY, ShadowSeconds).Ease(Ease.InOutSine).Delay(ShadowDelay);
    }

    void OpenRing(int region)
    {
        SpriteRenderer ring = GameObject.Add<SpriteRenderer>();
        ring.Sprite = Sprite.Load("effects/arrival", "region-" + region);
        ring.SortingLayer = "Far";
        ring.Additive = true;
        ring.Color = Color.White.WithAlpha(0);
        Transform.Position = new Vector2(0, RingHeight);
        Transform.LocalScale = new Vector2(0.2f);
        Transform.TweenScale(1, RingOpenSeconds).Ease(Ease.OutBack);
        Transform.TweenRotation(120, RingOpenSeconds + RingVisibleSeconds);
        ring.TweenAlpha(1, RingOpenSeconds / 2);
        ring.TweenAlpha(0, RingVisibleSeconds / 2).Delay(RingOpenSeconds + RingVisibleSeconds / 2).Ease(Ease.InQuad);
    }

    /// <summary>Called when the announcement is over. The boss's wave has come meanwhile.</summary>
    void BeginFight()
    {
        wave = LevelManager.Instance.CurrentWave;
        StarField.Instance?.Darken(FightDarkness, 1.5f);
        StarField.Instance?.SetSpeedFactor(FightStarSpeed);
    }

    /// <summary>Lights up the sky again when the wave is gone.</summary>
    protected override void Update()
    {
        bool isFightOver = wave != null && !wave.Exists();
        if (!isFightOver)
            return;
        StarField.Instance?.Darken(0, 1.5f);
        StarField.Instance?.SetSpeedFactor(1);
        GameObject.Destroy();
    }
}
