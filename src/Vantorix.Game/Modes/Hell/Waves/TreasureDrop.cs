namespace Vantorix.Game;

/// <summary>Gold that is added to the result of a hell level.</summary>
public sealed class TreasureDrop : RewardDrop
{
    const int GoldPerDrop = 8;

    /// <summary>Falls straight down, so that the drops form a trail.</summary>
    protected override void Jump() { }

    protected override void OnCollected()
    {
        HellLevels.BonusGold += GoldPerDrop;
        SoundManager.Instance.PlayEffect(Sounds.Coin, 0.2f);
    }
}
