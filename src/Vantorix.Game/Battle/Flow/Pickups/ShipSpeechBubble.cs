/*
 * Keeps one shared bubble, which is created on first use and then refilled for each new reward. A
 * call to the static method fills and shows it, a delayed call hides it, and in between it is
 * moved along with the ship every frame.
 */
namespace Vantorix.Game;

/// <summary>A speech bubble beside the ship that briefly shows what was just found.</summary>
public sealed class ShipSpeechBubble : Component
{
    const float VisibleSeconds = 3;
    const float MaxX = 2.7f;

    static readonly Vector2 Offset = new(0, 1.05f);

    static ShipSpeechBubble? instance;

    public GameObject Bubble = null!;
    public SpriteRenderer Icon = null!;
    public WorldText AmountText = null!;

    protected override void Wake() => instance = this;

    /// <summary>A single item is written as "x1", an amount of gold as the plain number.</summary>
    public static void ShowFoundReward(Sprite? picture, int amount)
    {
        // Wake has to set the instance during this creation, because the next statement already
        // uses it.
        if (!instance.Exists())
            Templates.Create("Battle/ShipSpeechBubble");
        instance!.Show(picture, amount);
    }

    void Show(Sprite? picture, int amount)
    {
        Icon.Sprite = picture;
        // Scales the icon to a width of 0.5: a sprite 2 wide gets 0.25. Without a picture the
        // scale is 1.
        Icon.Transform.LocalScale = new Vector2(0.5f / (picture?.Size.X ?? 0.5f));
        AmountText.Value = (amount == 1 ? "x" : "") + FormatNumber(amount);
        Bubble.SetActive(true);
        FollowShip();
        Transform.LocalScale = new Vector2(0.3f);
        Transform.TweenScale(Vector2.One, 0.25f).Ease(Ease.OutBack);
        // Drops the pending hide of an earlier reward, which would otherwise cut this one short.
        CancelCalls();
        CallLater(() => Bubble.SetActive(false), VisibleSeconds);
    }

    protected override void LateUpdate()
    {
        if (Bubble.IsActiveSelf)
            FollowShip();
    }

    void FollowShip()
    {
        Vector2 position = PlayerShip.Instance.Transform.Position + Offset;
        Transform.Position = new Vector2(Math.Clamp(position.X, -MaxX, MaxX), position.Y);
    }
}
