namespace Vantorix.Tests;

/// <summary>Players who cannot use an item yet read this before they pay.</summary>
public class PurchaseWarningTests : GameTest
{
    /// <summary>A skin's icon looks like the ship or drone itself, and its price takes months to collect.</summary>
    [Theory]
    [InlineData(RewardType.Drone10Skin3, 10, false)]
    [InlineData(RewardType.Ship10Skin6, 10, true)]
    [InlineData(RewardType.TwinPower10, 10, true)]
    [InlineData(RewardType.Ship7SportCostume, 7, true)]
    public void Player_is_warned_before_buying_a_skin_for_a_ship_or_drone_that_is_not_owned(
        RewardType look,
        int number,
        bool isForShip
    )
    {
        string question = ExchangeQuestion.Format(new(look, 1), new Price(Tickets: 130, Crystals: 350).Text);
        Assert.All(
            (string[])[ItemInfo.Of(look).Name, "130", "350"],
            part => Assert.Contains(part, question, StringComparison.Ordinal)
        );
        string Asked()
        {
            ExchangeQuestion.Ask(new(look, 1), question, static () => { });
            return ConfirmPopup.Instance.ContentText.Value;
        }
        string warning = Localizer.Localize(isForShip ? "reward_needs_ship" : "reward_needs_drone");
        Assert.Contains(warning, Asked(), StringComparison.Ordinal);
        if (isForShip)
            Ships.Unlock(number);
        else
            PlayerHangar.SetDroneOwned(number);
        Assert.Equal(question, Asked());
    }

    /// <summary>A golden chest costs the coins of a whole event, and each one needs a key of its own.</summary>
    [Theory]
    [InlineData(RewardType.GoldenChest, RewardType.GoldenKey, "golden_no_key")]
    [InlineData(RewardType.GoldenKey, RewardType.GoldenChest, "golden_no_chest")]
    public void Player_is_warned_before_buying_a_golden_chest_without_a_key_or_a_key_without_a_chest(
        RewardType thing,
        RewardType other,
        string warning
    )
    {
        bool IsTold()
        {
            ExchangeQuestion.Ask(new(thing, 1), "", static () => { });
            return ConfirmPopup.Instance.ContentText.Value.Contains(
                Localizer.Localize(warning),
                StringComparison.Ordinal
            );
        }
        Assert.True(IsTold());
        Rewards.Grant(other, 1, TransactionSource.Cheat, null);
        Assert.False(IsTold());
        Rewards.Grant(thing, 1, TransactionSource.Cheat, null);
        Assert.Equal(thing == RewardType.GoldenChest, IsTold());
    }
}
