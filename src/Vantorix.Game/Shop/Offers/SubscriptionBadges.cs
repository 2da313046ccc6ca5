namespace Vantorix.Game;

/// <summary>
/// Shows a badge for each running subscription on the player's own card. A tap shows its benefits and how long it
/// lasts.
/// </summary>
public sealed class SubscriptionBadges : Component
{
    protected override void Start()
    {
        foreach (
            SubscriptionState kind in ClientSubscriptionManager.Products.Keys.Where(ClientSubscriptionManager.IsActive)
        )
        {
            GameObject badge = Templates.Create("UI/RoundButton", parent: Transform);
            badge.Name = kind.ToString();
            badge.Get<UIRect>()!.SizeDelta = new Vector2(52, 52);
            GameObject icon = badge.Transform.Find("Icon")!.GameObject;
            icon.Get<UIRect>()!.SizeDelta = new Vector2(34, 34);
            icon.Get<Image>()!.Sprite = Sprite.Load(ClientSubscriptionManager.PictureOf(kind));
            badge
                .Get<Button>()!
                .OnClick.Set(() =>
                {
                    SoundManager.PlayClick();
                    UiSubscription.Show(kind, null);
                });
        }
    }
}
