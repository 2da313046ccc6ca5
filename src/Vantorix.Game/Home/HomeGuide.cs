namespace Vantorix.Game;

/// <summary>A hand that points at the button of a new feature for a few seconds.</summary>
public sealed class HomeGuide : Component
{
    const float ShownSeconds = 5;

    /// <summary>Height above which the hand points from below, because the wallet would cover it.</summary>
    const float UpperRow = 4;

    public UIRect hand = null!;

    Component? target;

    public void PointAt(HomeEntry entry)
    {
        HomeController home = HomeController.Instance;
        target = home.HiddenEntries.Contains(entry) ? home.btnMore : home.ButtonOf(entry);
        bool canPoint = target is { GameObject.Active: true };
        hand.GameObject.SetActive(canPoint);
        CancelInvoke();
        if (canPoint)
            Invoke(() => hand.GameObject.SetActive(false), ShownSeconds, unscaled: true);
    }

    protected override void Update()
    {
        if (target.IsAlive() && hand.GameObject.ActiveSelf)
        {
            hand.Transform.Position = target.Transform.Position;
            hand.Transform.LocalScale = new Vector2(1, target.Transform.Position.Y > UpperRow ? -1 : 1);
        }
    }
}
