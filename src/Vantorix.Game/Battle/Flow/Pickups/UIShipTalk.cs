/*
 * Reuses a single popup for successive finds: the static entry point makes sure that an instance
 * exists, then fills it and restarts its pop-in and its hide timer. While the popup is active, its
 * position is taken from the player again each frame.
 */
namespace Vantorix.Game;

/// <summary>A speech bubble beside the ship that briefly shows what was just found.</summary>
public sealed class UIShipTalk : Component
{
    const float VisibleSeconds = 3;
    const float MaxX = 2.7f;

    static readonly Vector2 Offset = new(0, 1.05f);

    static UIShipTalk? instance;

    public GameObject popupTalk = null!;
    public SpriteRenderer imgIconLucky = null!;
    public TextMesh txtValueLucky = null!;

    protected override void Wake() => instance = this;

    /// <summary>A single item is written as "x1", an amount of gold as the plain number.</summary>
    public static void ShowTalk(Sprite? picture, int amount)
    {
        if (!instance.IsAlive())
            Templates.Create("MG/ShipTalk");
        instance!.Show(picture, amount);
    }

    void Show(Sprite? picture, int amount)
    {
        imgIconLucky.Sprite = picture;
        // Dividing by the sprite's own width makes icons of different sizes equally wide; the
        // fallback of 0.5 avoids a null width and gives scale 1.
        imgIconLucky.Transform.LocalScale = new Vector2(0.5f / (picture?.Size.X ?? 0.5f));
        txtValueLucky.Value = (amount == 1 ? "x" : "") + Number(amount);
        popupTalk.SetActive(true);
        Follow();
        Transform.LocalScale = new Vector2(0.3f);
        Transform.TweenScale(Vector2.One, 0.25f).Ease(Ease.OutBack);
        // Must come before the new timer is set, or it would cancel that one too.
        CancelInvoke();
        Invoke(() => popupTalk.SetActive(false), VisibleSeconds);
    }

    protected override void LateUpdate()
    {
        if (popupTalk.ActiveSelf)
            Follow();
    }

    void Follow()
    {
        Vector2 position = Player.Instance.Transform.Position + Offset;
        // Only X is limited, so with the player at 3.1 the popup stays at 2.7.
        Transform.Position = new Vector2(Math.Clamp(position.X, -MaxX, MaxX), position.Y);
    }
}
