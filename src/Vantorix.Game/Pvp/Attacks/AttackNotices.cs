using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Shows an icon below a player's panel when that player sends an attack, or when the attack was blocked.
/// </summary>
public sealed class AttackNotices : Component
{
    const float VisibleSeconds = 2.2f;
    const float PopSeconds = 0.25f;
    const float OffsetBelowPanel = 74;

    public MatchAttacks Attacks = null!;

    /// <summary>Each contains an image for the attack's icon, and the icon for a blocked attack.</summary>
    public GameObject[] Notices = [];

    readonly List<Routine?> animations = [];

    protected override void Start()
    {
        animations.AddRange(Notices.Select(static _ => (Routine?)null));
        Array.ForEach(Notices, static notice => notice.SetActive(false));
        Attacks.Announced.Add(sent => ShowBelowPanel(sent.Seat, sent.Icon));
        Attacks.Blocked.Add(seat => ShowBelowPanel(seat, null));
    }

    void ShowBelowPanel(int seat, string? icon)
    {
        int free = Math.Max(0, Array.FindIndex(Notices, static notice => !notice.IsActiveItself));
        if (MatchHud.PositionOf(seat) is not { } place)
            return;
        if (icon == null)
            SoundManager.Instance.PlayEffect("attack-blocked");
        StopRoutine(animations[free]);
        animations[free] = StartRoutine(AnimateNotice(Notices[free], place, icon));
    }

    IEnumerator AnimateNotice(GameObject notice, Vector2 place, string? icon)
    {
        Image picture = notice.Transform.Find("Picture")!.GameObject.Get<Image>()!;
        picture.GameObject.SetActive(icon != null);
        notice.Transform.Find("Held")!.GameObject.SetActive(icon == null);
        if (icon != null)
            picture.Sprite = Sprite.Load(icon);
        notice.Transform.Position = place - new Vector2(0, OffsetBelowPanel / 100);
        notice.Transform.LocalScale = Vector2.Zero;
        notice.SetActive(true);
        notice.Transform.TweenScale(1, PopSeconds).Ease(Ease.OutBack);
        yield return Wait.Seconds(VisibleSeconds);
        notice.Transform.TweenScale(0, PopSeconds);
        yield return Wait.Seconds(PopSeconds);
        notice.SetActive(false);
    }
}
