namespace Vantorix.Game;

/// <summary>A bomb for the whole screen, or a ship with high power.</summary>
public sealed class BombOrShipPickup : FallingPickup
{
    public enum Bonus
    {
        Bomb,
        StrongShip,
    }

    const int StrongShipNumber = 10;
    const int StrongShipPower = 8;

    public Bonus Content;

    protected override void OnCollected()
    {
        if (Content == Bonus.Bomb)
            BombAndShield.Instance.DetonateBomb(isFree: false);
        else
            PlayerShip.Instance.ChangeShipAndSetPower(StrongShipNumber, StrongShipPower);
    }
}
