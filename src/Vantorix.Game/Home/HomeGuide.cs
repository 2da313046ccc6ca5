namespace Vantorix.Game;

/// <summary>A hand that points at the button of a new feature for a few seconds.</summary>
public sealed class HomeGuide : Component
{
    const float ShownSeconds = 5;

    /// <summary>Height above which the hand points from below, because the wallet would cover it.</summary>
    const float MinYForPointingUp = 4;

    public UIRect Hand = null!;

    Component? pointedButton;

    public void PointAt(HomeEntry entry)
    {
        HomeScreen home = HomeScreen.Instance;
        pointedButton = home.HiddenEntries.Contains(entry) ? home.MoreButton : home.ButtonOf(entry);
        bool canPoint = pointedButton is { GameObject.Active: true };
        Hand.GameObject.SetActive(canPoint);
        CancelCalls();
        if (canPoint)
            CallLater(() => Hand.GameObject.SetActive(false), ShownSeconds, unscaled: true);
    }

    protected override void Update()
    {
        if (pointedButton.IsAlive() && Hand.GameObject.IsActiveItself)
        {
            Hand.Transform.Position = pointedButton.Transform.Position;
            Hand.Transform.LocalScale = new Vector2(1, pointedButton.Transform.Position.Y > MinYForPointingUp ? -1 : 1);
        }
    }
}
