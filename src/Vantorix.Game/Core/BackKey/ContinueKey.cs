namespace Vantorix.Game;

/// <summary>
/// Enter and Space press the topmost button with a <see cref="ContinueKeyTarget"/>, so that players who steer by
/// keyboard need no mouse between battles. All other buttons are ignored, and so are those that have just appeared. The
/// battle handles keys first, so a Space that ends a pause does not slow time down as well.
/// </summary>
[Priority(100)]
public sealed class ContinueKey : Component
{
    internal const double NewButtonSeconds = 0.4;

    protected override void Update()
    {
        // A friend's invitation to a match can only be answered by a click, and no key may replace it with another
        // screen.
        if (IsPressed && (!BattleManager.IsPlaying || BattleManager.IsDecided) && !TopBar.IsChallengeVisible)
            FindButton()?.Click();
    }

    static bool IsPressed => Input.WasKeyPressed(Key.Enter) || (Input.WasKeyPressed(Key.Space) && !IsSpaceForShip);

    /// <summary>
    /// Whether Space may still be meant for the ship: a player who has just lost it may have wanted to slow time down.
    /// </summary>
    static bool IsSpaceForShip => BattleManager.State == BattleState.ShipLost && !BattleManager.IsDecided;

    /// <summary>
    /// Returns the lowest marked button, which leads on. Those above it hand over gifts, which can wait. Buttons with
    /// the same name belong to the rows of a list, and the first row counts.
    /// </summary>
    internal static Button? FindButton()
    {
        Button[] buttons =
        [
            .. GameObject
                .FindAll<ContinueKeyTarget>()
                .Where(static mark => mark.Enabled)
                .Select(static mark => mark.Get<Button>()!)
                .Where(static button => button.CanBeClicked(NewButtonSeconds)),
        ];
        string? name = buttons.MinBy(GetHeight)?.Name;
        return buttons.Where(button => button.Name == name).MaxBy(GetHeight);
    }

    static float GetHeight(Button button) => button.Rect.WorldBounds.Center.Y;
}
