namespace Vantorix.Game;

/// <summary>
/// A small news card below a battle result. It changes every few seconds; after it, none appears for some minutes.
/// </summary>
public sealed class NewsCardSmall : Component
{
    const int FirstLevel = 10;
    const float ChangeSeconds = 8;
    const float Tilt = 1.5f;
    const double CooldownSeconds = 600;

    static double cooldownEnd;

    public CardPlate plate = null!;

    /// <summary>Each card is shown once per result, and the last one stays.</summary>
    readonly HashSet<string> seen = [];

    static NewsCardSmall() => World.OnReset(static () => cooldownEnd = 0);

    public static void ShowBelow(Transform result)
    {
        if (
            DecodeData.Get(SaveKeys.LEVEL) < FirstLevel
            || Time.UnscaledNow < cooldownEnd
            || NewsCardManager.Instance.Next() is not { } card
        )
            return;
        NewsCardSmall shown = Templates.Create("UI/NewsCardSmall", parent: result).Get<NewsCardSmall>()!;
        shown.Transform.Rotation = Rng.Range(0, 2) == 0 ? Tilt : -Tilt;
        shown.Show(card);
        shown.InvokeRepeating(nameof(ShowNextCard), ChangeSeconds, ChangeSeconds, unscaled: true);
    }

    void Show(NewsCard card)
    {
        seen.Add(card.Id);
        plate.Show(card);
        Transform.LocalScale = 0.6f * Vector2.One;
        Transform.TweenScale(1, 0.4f).Ease(Ease.OutBack).Unscaled();
    }

    /// <summary>
    /// Changes the card, but not while the window is in the background, because each may only be shown so often.
    /// </summary>
    void ShowNextCard()
    {
        if (!World.IsPaused && NewsCardManager.Instance.Next(seen) is { } card)
            Show(card);
    }

    protected override void OnDestroy() => cooldownEnd = Time.UnscaledNow + CooldownSeconds;
}
