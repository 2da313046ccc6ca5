/*
 * Draws one node of the talent tree and selects its talent on a click. The selection lives in
 * UIUniverseXTalent, whose Select redraws the rows and so moves the selection mark. Show may be
 * called repeatedly with different talents, or with null for an empty place.
 */
namespace Vantorix.Game;

/// <summary>
/// A talent in the tree, with the line to the one below it, or to the middle where a side branch begins.
/// </summary>
public sealed class UIUniverseXTalentObject : Component
{
    const float LinkOffset = 113;

    static readonly Color LockedColor = new(0.5f, 0.56f, 0.68f);

    public Button button = null!;
    public Image frame = null!;
    public Image icon = null!;
    public Image link = null!;
    public Image across = null!;
    public GameObject select = null!;
    public GameObject padlock = null!;

    /// <summary>
    /// The click handler reads this when clicked, so it needs no change when Show gets another
    /// talent.
    /// </summary>
    UniverseXTalentSO? shown;

    /// <summary>
    /// Searches the scene on each use and may find nothing, hence the null checks.
    /// </summary>
    static UIUniverseXTalent? Tree => GameObject.FindFirst<UIUniverseXTalent>();

    protected override void Start() =>
        button.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            Tree?.Select(shown);
            Transform.TweenScale(1, 0.3f).From(1.15f).Ease(Ease.OutBack);
        });

    public void Show(UniverseXTalentSO? talent)
    {
        shown = talent;
        GameObject.SetActive(talent != null);
        if (talent == null)
            return;
        bool isBought = UniverseXTalent.IsBought(talent);
        bool isOpen = UniverseXTalent.IsOpen(talent);
        frame.Sprite = Sprite.Load(isBought ? talent.NodeSprite : "ui/node-idle");
        frame.Get<UIRect>()!.SizeDelta = new Vector2(talent.IsMajor ? 124 : 104);
        icon.Sprite = talent.Icon;
        icon.Color = isBought || isOpen ? Color.White : LockedColor;
        // Both lines light up with this talent, not with the one they lead to.
        link.Sprite = across.Sprite = Sprite.Load(isBought ? "ui/link-active" : "ui/link-idle");
        // The vertical line needs a talent on the same side one row below.
        link.GameObject.SetActive(UniverseXTalent.Find(talent.Row - 1, talent.Side) != null);
        // The horizontal line is for a talent whose prerequisite is on another side, as at the
        // start of a side branch.
        across.GameObject.SetActive(
            UniverseXTalent.Prerequisite(talent) is { } prerequisite && prerequisite.Side != talent.Side
        );
        // The line is moved towards the middle: by +113 for a talent on the left, by -113 for one
        // on the right.
        across.Get<UIRect>()!.AnchoredPosition = new Vector2(
            talent.Side == TALENT_SIDE.Left ? LinkOffset : -LinkOffset,
            0
        );
        padlock.SetActive(!isBought && !isOpen);
        select.SetActive(Tree?.Selected == talent);
    }
}
