namespace Vantorix.Game;

/// <summary>
/// A small news card below a battle result. Every few seconds it is replaced by another one. The next results have none
/// for some minutes.
/// </summary>
public sealed class SmallNewsCard : Component
{
    const int FirstLevel = 10;
    const float ChangeSeconds = 8;
    const float TiltDegrees = 1.5f;
    const double CooldownSeconds = 600;

    static double cooldownEnd;

    public NewsCardView CardView = null!;

    /// <summary>The cards shown below this result. None is repeated, so the last one stays.</summary>
    readonly HashSet<string> seenCards = [];

    static SmallNewsCard() => World.OnReset(static () => cooldownEnd = 0);

    public static void ShowBelow(Transform result)
    {
        if (ProtectedData.Get(SaveKeys.CampaignLevel) < FirstLevel || Time.UnscaledNow < cooldownEnd)
            return;
        if (NewsCardManager.Instance.ChooseNextCard() is not { } card)
            return;
        SmallNewsCard shown = Templates.Create("UI/SmallNewsCard", parent: result).Get<SmallNewsCard>()!;
        shown.Transform.Rotation = GameRandom.Range(0, 2) == 0 ? TiltDegrees : -TiltDegrees;
        shown.Show(card);
        shown.CallRepeatedly(nameof(ShowNextCard), ChangeSeconds, ChangeSeconds, unscaled: true);
    }

    void Show(NewsCard card)
    {
        seenCards.Add(card.Id);
        CardView.Show(card);
        Transform.LocalScale = 0.6f * Vector2.One;
        Transform.TweenScale(1, 0.4f).Ease(Ease.OutBack).RunWhilePaused();
    }

    void ShowNextCard()
    {
        // Each card may only be shown so often, so do not waste one while the player cannot see it.
        if (!World.IsInBackground && NewsCardManager.Instance.ChooseNextCard(seenCards) is { } card)
            Show(card);
    }

    protected override void OnDestroy() => cooldownEnd = Time.UnscaledNow + CooldownSeconds;
}
