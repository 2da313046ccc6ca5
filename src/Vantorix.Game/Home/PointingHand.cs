namespace Vantorix.Game;

/// <summary>A hand that points at the button of a new feature for a few seconds.</summary>
public sealed class PointingHand : Component
{
    const float ShownSeconds = 5;

    /// <summary>
    /// Above this height, the hand points up from below the button. The wallet would cover it otherwise.
    /// </summary>
    const float MinYForPointingUp = 4;

    public UIRect Hand = null!;

    Component? pointedButton;

    public void PointAt(HomeEntry entry)
    {
        HomeScreen home = HomeScreen.Instance;
        pointedButton = home.HiddenEntries.Contains(entry) ? home.MoreButton : home.FindButton(entry);
        bool canPoint = pointedButton is { GameObject.IsActive: true };
        Hand.GameObject.SetActive(canPoint);
        CancelCalls();
        if (canPoint)
            CallLater(() => Hand.GameObject.SetActive(false), ShownSeconds, unscaled: true);
    }

    protected override void Update()
    {
        if (!pointedButton.Exists() || !Hand.GameObject.IsActiveSelf)
            return;
        Vector2 position = pointedButton.Transform.Position;
        bool pointsUp = position.Y > MinYForPointingUp;
        Hand.Transform.Position = position;
        Hand.Transform.LocalScale = new Vector2(1, pointsUp ? -1 : 1);
    }
}
