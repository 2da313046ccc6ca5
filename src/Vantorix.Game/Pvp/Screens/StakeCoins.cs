/*
 * Sends coin images from the seats to the prize, staggered by a fixed interval; each image is
 * placed, shown, moved and hidden again on arrival, so the same images serve every flight.
 */
namespace Vantorix.Game;

/// <summary>Once all players are there, the stakes fly as coins from all seats to the prize.</summary>
public sealed class StakeCoins : Component
{
    const float FlightSeconds = 0.6f;
    const float CoinInterval = 0.07f;
    const int CoinsPerSeat = 4;

    public Transform Prize = null!;
    public Image[] Coins = [];

    public void FlyToPrize(MatchTerms terms, IEnumerable<Transform> seats)
    {
        if (terms.Stake == 0)
            return;
        Sprite picture = Sprite.Load(terms.Currency == StakeCurrency.Crystal ? "icons/crystal" : "icons/gold");
        // Repeats each seat four times in a row, so coins leave seat by seat. The images cap the
        // total: 6 images for 2 seats give 4 coins and 2.
        IEnumerable<Transform> starts = seats.SelectMany(static seat => Enumerable.Repeat(seat, CoinsPerSeat));
        int coin = 0;
        foreach (Transform start in starts.Take(Coins.Length))
        {
            Coins[coin].Sprite = picture;
            SendCoin(Coins[coin], start.Position, delay: coin * CoinInterval);
            coin++;
        }
    }

    void SendCoin(Image coin, Vector2 from, float delay)
    {
        // Placed and shown before the delay, the coin waits visibly at its seat.
        coin.Transform.Position = from;
        coin.GameObject.SetActive(true);
        coin.Transform.TweenPosition(Prize.Position, FlightSeconds)
            .Delay(delay)
            .Ease(Ease.InQuad)
            .RunWhilePaused()
            .OnComplete(() =>
            {
                coin.GameObject.SetActive(false);
                // Coins land 0.07 s apart, just over this minimum gap.
                SoundManager.Instance.PlayInterfaceSound(Sounds.Coin, isOneShot: true, minGap: 0.06f);
                Prize.BounceScale(new Vector2(0.1f), 0.18f, 1).RunWhilePaused();
            });
    }
}
