namespace Vantorix.Game;

/// <summary>Once all players are there, the stakes fly as coins from all seats to the prize.</summary>
public sealed class StakeCoins : Component
{
    const float FlightSeconds = 0.6f;
    const float CoinInterval = 0.07f;
    const int CoinsPerSeat = 4;

    public Transform prize = null!;
    public Image[] coins = [];

    public void Fly(MatchTerms terms, IEnumerable<Transform> seats)
    {
        if (terms.bet == 0)
            return;
        Sprite picture = Sprite.Load(terms.currency == BetType.Crystal ? "icons/crystal" : "icons/gold");
        IEnumerable<Transform> starts = seats.SelectMany(static seat => Enumerable.Repeat(seat, CoinsPerSeat));
        int sent = 0;
        foreach (Transform start in starts.Take(coins.Length))
        {
            coins[sent].Sprite = picture;
            Fly(coins[sent], start.Position, sent * CoinInterval);
            sent++;
        }
    }

    void Fly(Image coin, Vector2 from, float delay)
    {
        coin.Transform.Position = from;
        coin.GameObject.SetActive(true);
        coin.Transform.TweenPosition(prize.Position, FlightSeconds)
            .Delay(delay)
            .Ease(Ease.InQuad)
            .Unscaled()
            .OnComplete(() =>
            {
                coin.GameObject.SetActive(false);
                SoundManager.Instance.PlaySoundUI(Sounds.SOUND_COIN, isOneShot: true, dupDelay: 0.06f);
                prize.PunchScale(new Vector2(0.1f), 0.18f, 1).Unscaled();
            });
    }
}
