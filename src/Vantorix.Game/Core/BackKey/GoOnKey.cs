namespace Vantorix.Game;

/// <summary>
/// Whoever flies by keys needs no mouse between two battles: Enter and Space press the button with a <see cref="GoOnMark"/> that lies on top.
/// All others are left to the pointer, and so is what has only just appeared. The battle hears a key first: the Space that ends a pause
/// slows nothing down.
/// </summary>
[Priority(100)]
public sealed class GoOnKey : Component
{
    internal const double JustAppeared = 0.4;

    protected override void Update()
    {
        // A friend who asks for a match waits for a hand: nothing takes the place of his question.
        if (IsStruck && (!GameManager.isPlaying || GameManager.IsDecided) && !Wallet.Asks)
            Find()?.Click();
    }

    static bool IsStruck => Input.KeyDown(Key.Enter) || (Input.KeyDown(Key.Space) && !IsSpaceForShip);

    /// <summary>Whoever has just lost his ship may have wanted to slow time down.</summary>
    static bool IsSpaceForShip => GameManager.state == GameManager.State.GameOver && !GameManager.IsDecided;

    /// <summary>Of several the lowest: there the way goes on, and what lies above is a gift that can wait.</summary>
    internal static Button? Find() => GameObject.FindAll<GoOnMark>().Where(static mark => mark.Enabled).Select(static mark => mark.Get<Button>()!)
        .Where(static button => button.IsWithinReach(JustAppeared)).MinBy(static button => button.Rect.WorldBounds.Center.Y);
}
