namespace Vantorix.Game;

/// <summary>Animations that show and hide popups, in real time.</summary>
static class PopupAnimation
{
    public const string Open = "Open";
    public const string Close = "Close";
    public const string FadeIn = "Fade";
    public const string FadeOut = "FadeOut";

    /// <summary>Fades in so late that a popup that closes at once is never seen.</summary>
    public const string FadeInLate = "Late";
    public const string Rise = "Rise";
    public const string Sink = "Sink";

    /// <summary>An animation between the normal panel and the hidden one.</summary>
    /// <param name="Scale">The scale of the hidden panel.</param>
    /// <param name="Drop">The vertical offset of the hidden panel.</param>
    /// <param name="Out">Whether the animation hides the panel.</param>
    /// <param name="Movement">How the panel moves.</param>
    sealed record Clip(float Seconds, float Scale, float Drop, bool Out, Ease Movement)
    {
        /// <summary>How the panel becomes visible or invisible.</summary>
        public Ease Fading { get; init; } = Ease.OutQuad;
    }

    static readonly Dictionary<string, Clip> Clips = new()
    {
        [Open] = new(0.28f, Scale: 0.82f, Drop: 0, Out: false, Ease.OutBack),
        [Close] = new(0.16f, Scale: 0.9f, Drop: 0, Out: true, Ease.InQuad),
        [FadeIn] = new(0.2f, Scale: 1, Drop: 0, Out: false, Ease.OutQuad),
        [FadeOut] = new(0.16f, Scale: 1, Drop: 0, Out: true, Ease.InQuad),
        [FadeInLate] = new(0.5f, Scale: 1, Drop: 0, Out: false, Ease.OutQuad) { Fading = Ease.InCubic },
        [Rise] = new(0.32f, Scale: 1, Drop: -140, Out: false, Ease.OutCubic),
        [Sink] = new(0.2f, Scale: 1, Drop: -140, Out: true, Ease.InCubic),
    };

    /// <summary>Share of the animation after which a popup that opens is opaque.</summary>
    const float FadeInShare = 0.6f;

    public static float GetSeconds(string name) => Clips.TryGetValue(name, out Clip? clip) ? clip.Seconds : 0;

    /// <summary>Makes the popup invisible until its animation starts.</summary>
    public static void MakeInvisible(BasePopup popup) => popup.GameObject.GetOrAdd<ControlGroup>().Alpha = 0;

    /// <summary>
    /// Plays an animation and returns its length in seconds. Until its end, the popup ignores clicks, so that a double
    /// click cannot press what has just appeared.
    /// </summary>
    public static float Play(string name, BasePopup popup)
    {
        if (!Clips.TryGetValue(name, out Clip? clip))
            return 0;
        ControlGroup group = popup.GameObject.GetOrAdd<ControlGroup>();
        Transform panel = popup.AnimatedPart ??= popup.Transform.Find("Panel") ?? popup.Transform;
        Tweens.StopAll(popup);
        // 0 is the hidden panel, and 1 the normal one. A popup that closes while it is still fading in starts from its
        // current alpha; otherwise it would flash.
        float from = clip.Out ? group.Alpha : 0;
        float to = clip.Out ? 0 : 1;
        float fadeSeconds = clip.Out ? clip.Seconds : clip.Seconds * FadeInShare;
        void MovePanel(float progress)
        {
            panel.LocalScale = new Vector2(clip.Scale + (1 - clip.Scale) * progress);
            if (clip.Drop != 0 && panel.GameObject.Get<UIRect>() is { } rect)
                rect.AnchoredPosition = rect.AnchoredPosition with { Y = clip.Drop * (1 - progress) };
        }
        MovePanel(from);
        group.Alpha = from;
        group.Interactable = !clip.Out;
        group.IsReadyForClicks = false;
        Tween
            .Value(from, to, clip.Seconds, MovePanel, popup)
            .Ease(clip.Movement)
            .RunWhilePaused()
            .OnComplete(() => group.IsReadyForClicks = true);
        Tween.Value(from, to, fadeSeconds, alpha => group.Alpha = alpha, popup).Ease(clip.Fading).RunWhilePaused();
        return clip.Seconds;
    }
}
