/*
 * Plays the opening of one chest whose contents have already been granted, so nothing here changes
 * what the player owns. Show resets the view and starts the routine Play, which runs the flight,
 * the shake, the burst and then PopOutItem for each card. Only when Play has finished does Close
 * take effect. Waits use real time and tweens run while the game is paused, so both keep the same
 * pace.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>The opening of a chest: it flies in, shakes and bursts open, and its items pop out one by one.</summary>
public sealed class ChestReveal : Component
{
    const float FlySeconds = 0.45f;
    const float ShakeSeconds = 0.55f;
    const float SecondsBetweenItems = 0.16f;
    const float PopOutSeconds = 0.42f;
    const float CellWidth = 176;
    const float CellHeight = 200;

    static readonly Vector2 ChestPosition = new(0, -250);
    static readonly Vector2 ItemsCenter = new(0, 140);

    public Image ChestImage = null!;
    public Image Rays = null!;
    public List<RewardCard> ItemCards = [];
    public Button CloseButton = null!;
    public Text ClickHintText = null!;

    /// <summary>
    /// Set at the end of Play. Until then Close ignores clicks.
    /// </summary>
    bool isFinished;

    /// <summary>
    /// The reveal whose routine is still running. Play clears it after the last card has landed,
    /// even though the view stays open until it is closed.
    /// </summary>
    static ChestReveal? current;

    /// <summary>
    /// Whether a chest is being opened. The top bar waits for its end, because new amounts would give the contents
    /// away.
    /// </summary>
    public static bool IsAnyOpening => current.Exists() && current.GameObject.IsActive;

    protected override void Start() => CloseButton.Clicked.SetOnlyListener(Close);

    public void Show(ChestType kind, Vector2 from, RewardList rewards)
    {
        GameObject.SetActive(true);
        ClickHintText.GameObject.SetActive(false);
        isFinished = false;
        current = this;
        // The last opening left the rays visible, so they are hidden before the new burst.
        Rays.Color = Rays.Color.WithAlpha(0);
        foreach (RewardCard card in ItemCards)
            card.Clear();
        StartRoutine(Play(Chests.GetPicture(kind), from, rewards));
    }

    IEnumerator Play(string picture, Vector2 from, RewardList rewards)
    {
        Transform chest = ChestImage.Transform;
        UIRect rect = ChestImage.Rect;
        ChestImage.Sprite = Sprite.Load(picture);
        // Tweens left from an earlier opening would otherwise go on changing the scale and
        // position set below.
        Tweens.StopAll(chest.GameObject);
        chest.LocalScale = new Vector2(0.5f);
        // Turns the position of the chest in its row into an offset from this view, so the flight
        // starts where the player clicked.
        rect.AnchoredPosition = from - Transform.Position;
        rect.TweenAnchoredPosition(ChestPosition, FlySeconds).Ease(Ease.OutCubic).RunWhilePaused();
        chest.TweenScale(1, FlySeconds).Ease(Ease.OutBack).RunWhilePaused();
        SoundManager.Instance.PlayInterfaceSound(Sounds.DroneFlight, isOneShot: true);
        yield return Wait.RealSeconds(FlySeconds);
        chest.ShakeRotation(ShakeSeconds, strength: 16, swingsPerSecond: 18).RunWhilePaused();
        yield return Wait.RealSeconds(ShakeSeconds);
        SoundManager.Instance.PlayInterfaceSound(Sounds.ChestOpen, isOneShot: true);
        ChestImage.Sprite = Sprite.Load(picture + "-open");
        chest.BounceScale(new Vector2(0.28f), 0.45f, 2).RunWhilePaused();
        Rays.TweenAlpha(0.5f, 0.3f).RunWhilePaused();
        // Stops when either the rewards or the cards run out.
        for (int i = 0; i < Math.Min(rewards.Ids.Count, ItemCards.Count); i++)
        {
            PopOutItem(i, rewards);
            yield return Wait.RealSeconds(SecondsBetweenItems);
        }
        // Lets the last card finish its flight. With five items the whole routine waits 0.45 +
        // 0.55 + 5 * 0.16 + 0.42 = 2.22 seconds.
        yield return Wait.RealSeconds(PopOutSeconds);
        ClickHintText.GameObject.SetActive(true);
        isFinished = true;
        current = null;
    }

    void PopOutItem(int index, RewardList rewards)
    {
        RewardCard card = ItemCards[index];
        card.Show((RewardType)rewards.Ids[index], rewards.Amounts[index], "");
        UIRect rect = card.GameObject.Get<UIRect>()!;
        // Uses the same limit as the loop in Play, so that rows are centred by the cards really
        // shown.
        Vector2 goal = GetItemPosition(index, Math.Min(rewards.Ids.Count, ItemCards.Count));
        // Pulls the curve upwards but isn't touched by it. Halfway, the card is at a quarter of
        // the start, half of the peak and a quarter of the goal.
        Vector2 peak = new(goal.X * 0.6f, goal.Y + 120);
        rect.AnchoredPosition = ChestPosition;
        card.Transform.LocalScale = new Vector2(0.2f);
        card.Transform.TweenScale(1, PopOutSeconds).Ease(Ease.OutBack).RunWhilePaused();
        Tween
            .Value(
                0,
                1,
                PopOutSeconds,
                t =>
                {
                    // Blending both movements gives an arc from the chest over the peak to the goal.
                    Vector2 rising = Vector2.Lerp(ChestPosition, peak, t);
                    Vector2 falling = Vector2.Lerp(peak, goal, t);
                    rect.AnchoredPosition = Vector2.Lerp(rising, falling, t);
                },
                card.GameObject
            )
            .Ease(Ease.OutCubic)
            .RunWhilePaused();
        SoundManager.Instance.PlayInterfaceSound("pickup", isOneShot: true);
    }

    /// <summary>Returns the position of an item in rows of three, the last row centred.</summary>
    static Vector2 GetItemPosition(int index, int count)
    {
        const int Columns = 3;
        int row = index / Columns;
        int column = index % Columns;
        // The last row may be shorter: with five items, row 1 holds min(3, 5 - 3) = 2.
        int countInRow = Math.Min(Columns, count - row * Columns);
        // Two rows lie 100 above and 100 below the centre, while a single row lies on it.
        float firstRowY = count > Columns ? CellHeight / 2 : 0;
        // Dividing by 2f keeps half steps: two items in a row get x = -88 and 88.
        return ItemsCenter + new Vector2((column - (countInRow - 1) / 2f) * CellWidth, firstRowY - row * CellHeight);
    }

    public void Close()
    {
        if (!isFinished)
            return;
        SoundManager.PlayClick();
        GameObject.SetActive(false);
        if (OpenScreens.IsHomeOpen)
            HomeScreen.Instance.IsChestOpening = false;
    }
}
