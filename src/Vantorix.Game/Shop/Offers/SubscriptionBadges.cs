namespace Vantorix.Game;

/// <summary>
/// Shows a badge for each running subscription on the player's own card. A tap shows its benefits and how long it
/// lasts.
/// </summary>
public sealed class SubscriptionBadges : Component
{
    protected override void Start()
    {
        foreach (SubscriptionKind kind in Subscriptions.Products.Keys.Where(Subscriptions.IsActive))
        {
            GameObject badge = Templates.Create("UI/RoundButton", parent: Transform);
            badge.Name = kind.ToString();
            badge.Get<UIRect>()!.SizeDelta = new Vector2(52, 52);
            GameObject icon = badge.Transform.Find("Icon")!.GameObject;
            icon.Get<UIRect>()!.SizeDelta = new Vector2(34, 34);
            icon.Get<Image>()!.Sprite = Sprite.Load(Subscriptions.IconOf(kind));
            badge
                .Get<Button>()!
                .OnClick.SetOnlyListener(() =>
                {
                    SoundManager.PlayClick();
                    SubscriptionPopup.Show(kind, null);
                });
        }
    }
}
