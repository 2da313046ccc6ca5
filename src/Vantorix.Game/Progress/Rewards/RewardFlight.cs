namespace Vantorix.Game;

/// <summary>Animates coins and crystals that fly from a claimed reward to their total in the top bar.</summary>
public class RewardFlight : Component
{
    const int IconsPerReward = 8;
    const float FlightSeconds = 0.55f;
    const float SecondsBetweenIcons = 0.04f;
    const float Spread = 1.3f;

    public List<Image> pieces = [];

    double firstArrival;

    public bool IsFlying => Time.UnscaledNow < firstArrival;

    /// <summary>Starts the animation for one reward. Does nothing if the top bar has no total for it.</summary>
    public void Send(ItemRewardAll card)
    {
        if (Wallet.IconOf(card.Id) is not { } place)
            return;
        firstArrival = Time.UnscaledNow + FlightSeconds;
        Image[] free = [.. pieces.Where(static piece => !piece.GameObject.ActiveSelf).Take(IconsPerReward)];
        for (int i = 0; i < free.Length; i++)
            Fly(free[i], card, place, delay: i * SecondsBetweenIcons);
    }

    static void Fly(Image piece, ItemRewardAll card, Transform place, float delay)
    {
        piece.Sprite = Rewards.Icon(card.Id);
        piece.GameObject.SetActive(true);
        Tweens.KillAll(piece.GameObject);
        Vector2 from = card.imgItem.Transform.Position;
        Vector2 to = place.Position;
        Vector2 aside = from + new Vector2(Rng.Range(-Spread, Spread), Rng.Range(-Spread, Spread) / 2);
        piece.Transform.Position = from;
        piece.Transform.LocalScale = Vector2.One;
        piece
            .Transform.TweenPath([from, aside, to], FlightSeconds)
            .Delay(delay)
            .Ease(Ease.InQuad)
            .Unscaled()
            .OnComplete(() =>
            {
                piece.GameObject.SetActive(false);
                SoundManager.instance.PlaySoundUI(Sounds.SOUND_COIN, isOneShot: true, dupDelay: 0.06f);
                if (place.IsAlive())
                    place.PunchScale(new Vector2(0.2f), 0.18f, 1).Unscaled();
            });
    }
}
