namespace Vantorix.Game;

/// <summary>
/// Shows a badge for each running subscription on the player's own card. A tap shows its benefits and how long it
/// lasts.
/// </summary>
public sealed class SubscriptionBadges : Component
{
    const float BadgeSize = 52;
    const float IconSize = 34;

    protected override void Start()
    {
        foreach (SubscriptionKind kind in Subscriptions.Products.Keys.Where(Subscriptions.IsActive))
        {
            GameObject badge = Templates.Create("UI/RoundButton", parent: Transform);
            badge.Name = kind.ToString();
            badge.Get<UIRect>()!.SizeDelta = new Vector2(BadgeSize);
            GameObject icon = badge.Transform.Find("Icon")!.GameObject;
            icon.Get<UIRect>()!.SizeDelta = new Vector2(IconSize);
            icon.Get<Image>()!.Sprite = Sprite.Load(Subscriptions.GetIcon(kind));
            badge
                .Get<Button>()!
                .Clicked.SetOnlyListener(() =>
                {
                    SoundManager.PlayClick();
                    SubscriptionPopup.Show(kind);
                });
        }
    }
}
