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

    public Text txtCount = null!;

    public static void ShowNewItems(Component home, int count)
    {
        if (count > 0 && OfferBook.IsListed(OfferBook.Piggy))
            home.StartRoutine(Fly(count));
    }

    static IEnumerator Fly(int count)
    {
        // Wait until everything else that opens by itself is closed.
        yield return Wait.Until(static () => HomeController.Instance is { IsDailyGiftHandled: true, IsIdle: true });
        yield return Wait.RealSeconds(RiseSeconds);
        if (HomeController.Instance.ButtonOf(HomeEntries.OffersNow) is not { GameObject.Active: true } button)
            yield break;
        GameObject pig = Templates.Create("UI/PiggyFlight", parent: HomeController.Instance.Transform);
        pig.Get<PiggyFlight>()!.txtCount.Value = "+" + count;
        Transform pigTransform = pig.Transform;
        pigTransform.LocalScale = Vector2.Zero;
        pigTransform.TweenScale(1, RiseSeconds).Ease(Ease.OutBack).Unscaled();
        yield return Wait.RealSeconds(RiseSeconds + FlySeconds);
        pigTransform.TweenScale(0.4f, FlySeconds).Ease(Ease.InQuad).Unscaled();
        pigTransform.TweenPosition(button.icon.Transform.Position, FlySeconds).Ease(Ease.InOutQuad).Unscaled();
        yield return Wait.RealSeconds(FlySeconds);
        pig.Destroy();
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_COIN, isOneShot: true);
        button.icon.Transform.PunchScale(new Vector2(0.3f), 0.5f, 2).Unscaled();
    }
}
