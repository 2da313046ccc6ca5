/*
 * Places and animates the rewards in two stages: ShowReveal pops up the bare icons, and ShowResult
 * sizes the panel and brings in the cards. Both take their number from shown and their places from
 * CardPositions, so the slots, cards, header and footer must be set before. The tweens are
 * unscaled and do not depend on the speed of the game. Old tweens on an object are stopped before
 * new ones start, so that a quick second reveal does not fight with the first.
 */
namespace Vantorix.Game;

// Layout and animation: icons pop up one after another, then their cards appear and count up.
public partial class UIRewardAll
{
    const int Columns = 4;
    /// <summary>
    /// Upper limit for the seconds between two icons; ShowReveal shortens it when there are many.
    /// </summary>
    const float PopInterval = 0.11f;
    const float CardWidth = 150;
    const float CardHeight = 186;

    const float SpaceAboveCards = 76;
    const float HeaderHeight = 84;
    const float SpaceBelowCards = 150;
    const float NoteHeight = 44;
    const float SkinsHeight = 160;
    const float SkinsY = 222;

    public Transform rays = null!;
    public Transform rays2 = null!;
    public UIRect resultPanel = null!;
    public UIRect totalPanel = null!;
    public UIRect cards = null!;
    public UIRect totalCards = null!;

    /// <summary>
    /// Number of filled places from 0 upwards. FillCard and Slot raise it, and DisableAll sets it
    /// to 0.
    /// </summary>
    int shown;

    /// <summary>
    /// Returns positions in centred rows: five or six cards in rows of three, any other number in rows of four.
    /// </summary>
    static IEnumerable<Vector2> CardPositions(int count, float width, float height)
    {
        // Five cards become 3 + 2 instead of 4 + 1, and six become 3 + 3 instead of 4 + 2.
        int columns = count is 5 or 6 ? 3 : Columns;
        int rows = (count + columns - 1) / columns;
        for (int i = 0; i < count; i++)
        {
            int row = i / columns;
            int inRow = Math.Min(columns, count - row * columns);
            // Each row is centred by its own number of cards. Of five cards at 150 by 186, the
            // fourth starts row 1 with two cards: x = (0 - 0.5) * 150 = -75, y = (0.5 - 1) * 186 =
            // -93.
            yield return new Vector2((i % columns - (inRow - 1) / 2f) * width, ((rows - 1) / 2f - row) * height);
        }
    }

    /// <summary>
    /// Must follow the same rule as CardPositions, or the height of the panel no longer fits the
    /// rows.
    /// </summary>
    static int RowsOf(int count) => count is 5 or 6 ? 2 : (count + Columns - 1) / Columns;

    static void Arrange(List<ItemRewardAll> cards, int count)
    {
        foreach ((int i, Vector2 position) in CardPositions(count, CardWidth, CardHeight).Index())
            cards[i].GameObject.Get<UIRect>()!.AnchoredPosition = position;
    }

    void ShowReveal()
    {
        backdrop.SetActive(true);
        uiReward.SetActive(true);
        Rotate(rays, 360, 14);
        Rotate(rays2, -360, 20);
        // The scale is animated only after Rotate, because Rotate stops all tweens of the rays.
        rays.LocalScale = rays2.LocalScale = new Vector2(0.2f);
        rays.TweenScale(1, 0.5f).Ease(Ease.OutBack).Unscaled();
        rays2.TweenScale(1.25f, 0.7f).Ease(Ease.OutCubic).Unscaled();
        float size = shown switch
        {
            1 => 230,
            2 or 3 => 176,
            _ => 130,
        };
        // Up to six icons keep the full 0.11 seconds; ten get 0.07, so the last one always starts
        // within 0.7 seconds of the first.
        float gap = Math.Min(PopInterval, 0.7f / shown);
        foreach ((int i, Vector2 position) in CardPositions(shown, size + 30, size + 30).Index())
            Pop(imgItem[i], position, size, delay: 0.12f + gap * i);
    }

    /// <summary>
    /// Turns without end, so the turn of an earlier reveal must be stopped first. A full circle
    /// ends where it began, hence shortest is false.
    /// </summary>
    static void Rotate(Transform rays, float degrees, float seconds)
    {
        Tweens.KillAll(rays.GameObject);
        rays.LocalRotation = 0;
        rays.TweenLocalRotation(degrees, seconds, shortest: false).Ease(Ease.Linear).Loops(-1).Unscaled();
    }

    static void Pop(Image slot, Vector2 place, float size, float delay)
    {
        Tweens.KillAll(slot.GameObject);
        UIRect rect = slot.GameObject.Get<UIRect>()!;
        rect.SizeDelta = new Vector2(size);
        // The icon starts at a fifth of its distance from the centre and flies outwards while it
        // grows.
        rect.AnchoredPosition = place * 0.2f;
        slot.Transform.LocalScale = Vector2.Zero;
        slot.Effects.Flash = 1;
        slot.Transform.TweenScale(1, 0.34f)
            .Delay(delay)
            .Ease(Ease.OutBack)
            .Unscaled()
            .OnStart(static () => SoundManager.instance.PlaySoundUI("pickup", isOneShot: true));
        rect.TweenAnchored(place, 0.34f).Delay(delay).Ease(Ease.OutCubic).Unscaled();
        Tween.Value(1, 0, 0.35f, flash => slot.Effects.Flash = flash, slot.GameObject).Delay(delay + 0.08f).Unscaled();
    }

    void ShowResult()
    {
        backdrop.SetActive(true);
        Arrange(itemReward, shown);
        // Heights are read from the active parts, so header, note and skins must be decided before
        // this call. The note also pushes the skins up by its own height.
        float more = txtGetMore.GameObject.ActiveSelf ? NoteHeight : 0;
        skin2Obj.Get<UIRect>()!.AnchoredPosition = new Vector2(0, SkinsY + more);
        FitHeight(
            resultPanel,
            cards,
            shown,
            topSub.ActiveSelf ? HeaderHeight : 0,
            more + (skin2Obj.ActiveSelf ? SkinsHeight : 0)
        );
        uiRewardResult.SetActive(true);
        AnnounceMode();
        AnimateIn(uiRewardResult, itemReward, shown);
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_CLICK_GETCOINDAILY, isOneShot: true);
    }

    /// <summary>Fits the height of the panel to its content.</summary>
    static void FitHeight(UIRect panel, UIRect cards, int count, float head, float foot)
    {
        // Two rows with header and note need 76 + 84 + 2 * 186 + 44 + 150 = 726. The width stays.
        panel.SizeDelta = panel.SizeDelta with
        {
            Y = SpaceAboveCards + head + CardHeight * RowsOf(count) + foot + SpaceBelowCards,
        };
        // Shifts the cards by half the difference between the space below and above them: 37
        // without header and footer.
        cards.AnchoredPosition = new Vector2(0, (foot + SpaceBelowCards - SpaceAboveCards - head) / 2);
    }

    static void AnimateIn(GameObject panel, List<ItemRewardAll> cards, int count)
    {
        CanvasGroup group = panel.GetOrAdd<CanvasGroup>();
        Tweens.KillAll(panel);
        group.Alpha = 0;
        Tween.Value(0, 1, 0.18f, alpha => group.Alpha = alpha, panel).Unscaled();
        panel.Transform.LocalScale = new Vector2(0.9f);
        panel.Transform.TweenScale(1, 0.3f).Ease(Ease.OutBack).Unscaled();
        for (int i = 0; i < count; i++)
        {
            Transform card = cards[i].Transform;
            Tweens.KillAll(card.GameObject);
            card.LocalScale = new Vector2(0.4f);
            card.TweenScale(1, 0.3f).Delay(0.05f * i).Ease(Ease.OutBack).Unscaled();
            // Counting starts 0.12 seconds after the card begins to grow, so the third card grows
            // at 0.1 and counts from 0.22.
            cards[i].CountUp(0.12f + 0.05f * i);
        }
    }
}
