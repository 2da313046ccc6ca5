/*
 * Checks how gift boxes are granted, opened and counted, and how the number of opened boxes
 * unlocks the reward stages. The constructor fixes the clock on a day when the boxes are running
 * and raises the campaign level.
 */
namespace Vantorix.Tests;

public class GiftBoxTests : GameTest
{
    static readonly DateTime Holiday = new(2031, 6, 18, 10, 0, 0, DateTimeKind.Utc);

    public GiftBoxTests()
    {
        DeviceClock.SystemClock = static () => Holiday;
        ProtectedData.Set(SaveKeys.CampaignLevel, 31);
    }

    [Fact]
    public void Gift_box_opened_before_the_first_visit_to_the_home_screen_still_counts()
    {
        GiftBoxes.AddBoxTo(new(), TransactionSource.None);
        Assert.NotNull(GiftBoxes.OpenBox());
        GiftBoxes.ResetForNewYear();
        Assert.Equal(1, EventCounters.GetOpenedGiftBoxes());
    }

    [Fact]
    public void Gift_boxes_are_opened_one_by_one_and_pay_rewards_for_the_number_opened()
    {
        Assert.True(GiftBoxes.IsRunning);
        Rewards.Grant(RewardType.GiftBox, 15, TransactionSource.Cheat, null);
        Assert.Null(GiftBoxes.Claim(0));
        // Sixteen attempts on 15 boxes: the last one returns null.
        Assert.Equal(15, Enumerable.Range(0, 16).Count(static _ => GiftBoxes.OpenBox() != null));
        // Stage 0 pays once and then returns null. Stage 1 needs more than the 15 boxes opened so
        // far.
        Assert.Equal([true, false, false], new[] { 0, 0, 1 }.Select(static stage => GiftBoxes.Claim(stage) != null));
        Assert.Equal(1, Enumerable.Range(1, GameNumbers.PilotCount).Count(static pilot => PilotManager.IsOwned(pilot)));
        // This makes 60 opened boxes, enough for stage 2, which can be claimed although stage 1
        // has not been.
        EventCounters.AddOpenedGiftBoxes(45);
        Ships.Unlock(1);
        // The skin is for the only ship that the player owns.
        Assert.Contains((RewardType)GiftBoxes.Claim(2)!.Ids[0], new[] { RewardType.Ship1Skin2, RewardType.Ship1Skin3 });
        DeviceClock.SystemClock = static () => Holiday.AddDays(8);
        Assert.False(GiftBoxes.IsRunning);
    }
}
