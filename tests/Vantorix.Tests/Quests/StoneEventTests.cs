/*
 * Checks how gathered stones turn into rewards and unlock the offers of the stone event. The
 * constructor starts that event alone for three days, and the tests then grant stones of chosen or
 * random kinds. Claims and purchases return null when they are refused, which the tests use to see
 * what went through.
 */
namespace Vantorix.Tests;

public class StoneEventTests : GameTest
{
    public StoneEventTests() => TestEvents.Start(days: 3, MiniEvent.Stones);

    static void GiveStones(int kind, int amount) =>
        Rewards.Grant(StoneStock.GetReward(kind), amount, TransactionSource.Cheat, null);

    [Fact]
    public void Each_complete_kind_of_stones_pays_once()
    {
        for (int kind = 1; kind <= 5; kind++)
            GiveStones(kind, 20);
        // Twenty stones complete a kind, so kinds 1 to 5 pay in the first round. In the second
        // round, these are already claimed and 6 to 10 are still incomplete.
        Assert.Equal([1, 2, 3, 4, 5], Enumerable.Range(1, 10).Where(static kind => StoneEvent.Claim(kind) != null));
        Assert.All(Enumerable.Range(1, 10), static kind => Assert.Null(StoneEvent.Claim(kind)));
    }

    [Fact]
    public void First_offer_is_unlocked_by_half_of_all_kinds_and_the_others_by_all()
    {
        Rewards.Grant(RewardType.Crystal, 1000, TransactionSource.Cheat, null);
        for (int kind = 1; kind <= 5; kind++)
            GiveStones(kind, 20);
        Assert.Equal([true, false, false], StoneEvent.Offers.Select(static offer => StoneEvent.Buy(offer) != null));
        Assert.Equal((true, 12), (PlayerHangar.IsWingOwned(12), EquippedLooks.GetWing()));
        for (int kind = 6; kind <= 10; kind++)
            GiveStones(kind, 30);
        // The first offer is bought for the second time here. The first purchase gave wing 12, so
        // this one adds a star to it.
        Assert.Equal([true, true, true], StoneEvent.Offers.Select(static offer => StoneEvent.Buy(offer) != null));
        Assert.Equal(1, PlayerHangar.GetWingStars(12));
    }

    [Fact]
    public void Double_tap_on_an_offer_neither_buys_a_second_star_nor_closes_its_description()
    {
        Rewards.Grant(RewardType.Crystal, 1000, TransactionSource.Cheat, null);
        for (int kind = 1; kind <= 10; kind++)
            GiveStones(kind, 30);
        StoneEvent.Buy(StoneEvent.Offers[0]);
        StoneEventPopup.Instance.Show();
        Button star = GameObject.FindAll<OfferCard>().First().Button;
        Run(0.5f);
        Assert.True(star.CanBeClicked(0));
        star.Click();
        World.RunFrame();
        Button backdrop = ItemInfoPopup.Instance!.Transform.Find("Backdrop")!.GameObject.Get<Button>()!;
        // The wing is owned since the purchase above, so one star is the result of the single
        // click. A frame later, neither button accepts a tap, and after half a second the backdrop
        // does.
        Assert.Equal(
            (1, false, false),
            (PlayerHangar.GetWingStars(12), star.CanBeClicked(0), backdrop.CanBeClicked(0))
        );
        Run(0.5f);
        Assert.True(backdrop.CanBeClicked(0));
    }

    /// <summary>Outside the event, stones for ships that the player does not own are useless.</summary>
    [Fact]
    public void Player_with_few_ships_can_still_complete_all_kinds_of_stones()
    {
        for (int ship = 1; ship <= 5; ship++)
            Ships.Unlock(ship);
        // The limit of 2000 grants makes a kind that never completes fail the assertion below
        // instead of looping forever.
        for (int i = 0; i < 2000 && !Enumerable.Range(1, 5).All(StoneEvent.IsComplete); i++)
            Rewards.Grant(RewardType.RandomEvolveStone, 1, TransactionSource.Cheat, null);
        Assert.Equal(5, StoneEvent.CompleteKindCount);
        Assert.Equal(0, StoneEvent.GetGatheredStones(6));
        for (int i = 0; i < 2000; i++)
            Rewards.Grant(RewardType.RandomEvolveStone, 1, TransactionSource.Cheat, null);
        Assert.Equal(StoneEvent.KindCount, StoneEvent.CompleteKindCount);
    }
}
