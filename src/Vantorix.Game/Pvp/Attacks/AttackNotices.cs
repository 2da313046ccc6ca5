using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Shows an icon below the panel of an attacking player: the icon of the attack, or another one if it was blocked.
/// </summary>
public sealed class AttackNotices : Component
{
    const float VisibleSeconds = 2.2f;
    const float PopSeconds = 0.25f;
    const float OffsetBelowPanel = 0.74f;

    public MatchAttacks Attacks = null!;

    /// <summary>Each contains an image for the attack's icon, and the icon for a blocked attack.</summary>
    public GameObject[] Notices = [];

    /// <summary>The running animation of each notice.</summary>
    readonly List<Routine?> animations = [];

    protected override void Start()
    {
        animations.AddRange(Notices.Select(static _ => (Routine?)null));
        Array.ForEach(Notices, static notice => notice.SetActive(false));
        Attacks.Announced.Add(sent => ShowBelowPanel(sent.Seat, sent.Icon));
        Attacks.Blocked.Add(seat => ShowBelowPanel(seat, attackIcon: null));
    }

    /// <param name="attackIcon">Null if an attack was blocked.</param>
    void ShowBelowPanel(int seat, string? attackIcon)
    {
        if (MatchHud.FindPanelPosition(seat) is not { } panelPosition)
            return;
        if (attackIcon == null)
            SoundManager.Instance.PlayEffect("attack-blocked");
        // If all notices are in use, the first one is used again.
        int index = Math.Max(0, Array.FindIndex(Notices, static notice => !notice.IsActiveSelf));
        StopRoutine(animations[index]);
        animations[index] = StartRoutine(AnimateNotice(Notices[index], panelPosition, attackIcon));
    }

    IEnumerator AnimateNotice(GameObject notice, Vector2 panelPosition, string? attackIcon)
    {
        Image attackImage = notice.Transform.Find("Picture")!.GameObject.Get<Image>()!;
        GameObject blockedIcon = notice.Transform.Find("Blocked")!.GameObject;
        attackImage.GameObject.SetActive(attackIcon != null);
        blockedIcon.SetActive(attackIcon == null);
        if (attackIcon != null)
            attackImage.Sprite = Sprite.Load(attackIcon);
        notice.Transform.Position = panelPosition - new Vector2(0, OffsetBelowPanel);
        notice.Transform.LocalScale = Vector2.Zero;
        notice.SetActive(true);
        notice.Transform.TweenScale(1, PopSeconds).Ease(Ease.OutBack);
        yield return Wait.Seconds(VisibleSeconds);
        notice.Transform.TweenScale(0, PopSeconds);
        yield return Wait.Seconds(PopSeconds);
        notice.SetActive(false);
    }
}
