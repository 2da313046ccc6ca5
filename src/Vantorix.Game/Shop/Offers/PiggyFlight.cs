using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Shows how many items recent battles have put into the piggy bank: a pig flies to the button of the offers once
/// nothing else needs the player's attention.
/// </summary>
public sealed class PiggyFlight : Component
{
    const float RiseSeconds = 0.5f;
    const float FlySeconds = 0.8f;

    public Text CountText = null!;

    public static void ShowNewItems(Component home, int count)
    {
        if (count > 0 && OfferCatalog.PiggyBankOffer.IsListed)
            home.StartRoutine(Fly(count));
    }

    static IEnumerator Fly(int count)
    {
        // Wait until everything else that opens by itself is closed.
        yield return Wait.Until(static () => HomeScreen.Instance is { IsDailyGiftHandled: true, IsIdle: true });
        yield return Wait.RealSeconds(RiseSeconds);
        if (HomeScreen.Instance.FindButton(HomeEntries.OffersNow) is not { GameObject.IsActive: true } button)
            yield break;
        GameObject pig = Templates.Create("UI/PiggyFlight", parent: HomeScreen.Instance.Transform);
        pig.Get<PiggyFlight>()!.CountText.Value = "+" + count;
        Transform pigTransform = pig.Transform;
        pigTransform.LocalScale = Vector2.Zero;
        pigTransform.TweenScale(1, RiseSeconds).Ease(Ease.OutBack).RunWhilePaused();
        yield return Wait.RealSeconds(RiseSeconds + FlySeconds);
        pigTransform.TweenScale(0.4f, FlySeconds).Ease(Ease.InQuad).RunWhilePaused();
        pigTransform.TweenPosition(button.Icon.Transform.Position, FlySeconds).Ease(Ease.InOutQuad).RunWhilePaused();
        yield return Wait.RealSeconds(FlySeconds);
        pig.Destroy();
        SoundManager.Instance.PlayInterfaceSound(Sounds.Coin, isOneShot: true);
        button.Icon.Transform.BounceScale(new Vector2(0.3f), 0.5f, 2).RunWhilePaused();
    }
}
