/*
 * Sends up to eight pooled icons per claimed card, one after another, by way of a random point to
 * the target that the top bar gives. The active flag of an icon is what marks it as taken: Send
 * picks inactive ones, FlyIcon activates them, and landing frees them again.
 */
namespace Vantorix.Game;

/// <summary>Animates coins and crystals that fly from a claimed reward to their total in the top bar.</summary>
public class RewardFlight : Component
{
    const int IconsPerReward = 8;
    const float FlightSeconds = 0.55f;
    const float SecondsBetweenIcons = 0.04f;
    const float Spread = 1.3f;

    public List<Image> FlyingIcons = [];

    double firstArrivalTime;

    /// <summary>
    /// Turns false when the first icon of the latest Send is due. With eight icons, the last one
    /// starts 7 × 0.04 = 0.28 s later and is still flying then.
    /// </summary>
    public bool IsFlying => Time.UnscaledNow < firstArrivalTime;

    /// <summary>Starts the animation for one reward. Does nothing if the top bar has no total for it.</summary>
    public void Send(RewardCard card)
    {
        if (TopBar.FindIcon(card.Reward) is not { } target)
            return;
        firstArrivalTime = Time.UnscaledNow + FlightSeconds;
        Image[] free = [.. FlyingIcons.Where(static icon => !icon.GameObject.IsActiveSelf).Take(IconsPerReward)];
        for (int i = 0; i < free.Length; i++)
            FlyIcon(free[i], card, target, delay: i * SecondsBetweenIcons);
    }

    static void FlyIcon(Image icon, RewardCard card, Transform target, float delay)
    {
        icon.Sprite = Rewards.FindIcon(card.Reward);
        // Activated before its delay has passed, so that a Send for the next card cannot pick it
        // too.
        icon.GameObject.SetActive(true);
        Tweens.StopAll(icon.GameObject);
        Vector2 from = card.ItemImage.Transform.Position;
        Vector2 to = target.Position;
        Vector2 aside = from + new Vector2(GameRandom.Range(-Spread, Spread), GameRandom.Range(-Spread, Spread) / 2);
        icon.Transform.Position = from;
        icon.Transform.LocalScale = Vector2.One;
        icon.Transform.TweenPath([from, aside, to], FlightSeconds)
            .Delay(delay)
            .Ease(Ease.InQuad)
            .RunWhilePaused()
            .OnComplete(() =>
            {
                icon.GameObject.SetActive(false);
                SoundManager.Instance.PlayInterfaceSound(Sounds.Coin, isOneShot: true, minGap: 0.06f);
                // The target may have been destroyed during the flight.
                if (target.Exists())
                    target.BounceScale(new Vector2(0.2f), 0.18f, 1).RunWhilePaused();
            });
    }
}
