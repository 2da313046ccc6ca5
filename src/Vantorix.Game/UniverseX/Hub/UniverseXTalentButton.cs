/*
 * Draws one talent of the tree and passes clicks on to the talent tab. UniverseXTalentRow calls
 * Show with the talent for each side, or with null where its row has none, which hides the button.
 * A click hands the talent shown last to the tab's Select, which refreshes the rows and so leads
 * back to Show. That round trip is what moves the selection mark.
 */
namespace Vantorix.Game;

/// <summary>
/// A talent in the tree. A line links it to the talent below it or, where a side branch begins, to the middle.
/// </summary>
public sealed class UniverseXTalentButton : Component
{
    const float LinkOffset = 113;

    static readonly Color LockedColor = new(0.5f, 0.56f, 0.68f);

    public Button Button = null!;
    public Image FrameImage = null!;
    public Image IconImage = null!;
    public Image LinkBelow = null!;
    public Image LinkToMiddle = null!;
    public GameObject SelectionMark = null!;
    public GameObject Padlock = null!;

    UniverseXTalent? shownTalent;

    static UniverseXTalentTab? TalentTab => GameObject.FindFirst<UniverseXTalentTab>();

    /// <summary>
    /// The listener is set once and reads shownTalent only when clicked, so a recycled row needs no
    /// new listener.
    /// </summary>
    protected override void Start() =>
        Button.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            TalentTab?.Select(shownTalent);
            Transform.TweenScale(1, 0.3f).From(1.15f).Ease(Ease.OutBack);
        });

    public void Show(UniverseXTalent? talent)
    {
        shownTalent = talent;
        GameObject.SetActive(talent != null);
        if (talent == null)
            return;
        bool isLearned = UniverseXTalentTree.IsLearned(talent);
        bool canBeLearned = UniverseXTalentTree.IsPrerequisiteLearned(talent);
        FrameImage.Sprite = Sprite.Load(isLearned ? talent.LearnedFrame : "ui/node-idle");
        FrameImage.Get<UIRect>()!.SizeDelta = new Vector2(talent.IsMajor ? 124 : 104);
        IconImage.Sprite = talent.Icon;
        IconImage.Color = isLearned || canBeLearned ? Color.White : LockedColor;
        LinkBelow.Sprite = LinkToMiddle.Sprite = Sprite.Load(isLearned ? "ui/link-active" : "ui/link-idle");
        // Rows count upwards from 0 at the bottom, so a talent in row 3 looks for one in row 2 on
        // its own side.
        LinkBelow.GameObject.SetActive(UniverseXTalentTree.Find(talent.Row - 1, talent.Side) != null);
        // A left talent whose prerequisite is in the middle starts a branch. One without a
        // prerequisite doesn't.
        bool startsBranch =
            UniverseXTalentTree.FindPrerequisite(talent) is { } prerequisite && prerequisite.Side != talent.Side;
        LinkToMiddle.GameObject.SetActive(startsBranch);
        LinkToMiddle.Get<UIRect>()!.AnchoredPosition = new Vector2(
            talent.Side == TalentSide.Left ? LinkOffset : -LinkOffset,
            0
        );
        Padlock.SetActive(!isLearned && !canBeLearned);
        // Without a tab, the left side is null while talent is not, so the mark stays off.
        SelectionMark.SetActive(TalentTab?.Selected == talent);
    }
}
