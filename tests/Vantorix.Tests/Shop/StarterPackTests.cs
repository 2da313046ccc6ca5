/*
 * Tests how long starter and beginner packs stay on offer and what a purchase or claim changes.
 * The tests move the device clock forward from noon and then ask StarterPack or the offer lists
 * again.
 */
namespace Vantorix.Tests;

public class StarterPackTests : ShopTest
{
    [Fact]
    public void Starter_pack_can_be_claimed_once_a_day()
    {
        SaveData.SetInt(SaveKeys.DaysPlayed, 30);
        TestStore.Buy(StarterPack.CurrentSku);
        StarterPack.ClaimNextDay();
        Assert.Equal((1, 0), (StarterPack.ClaimedDays, ItemStock.GetChests(ChestType.NormalChest)));
        DeviceClock.SystemClock = static () => Noon.AddDays(1);
        // The second claim on the same day must change nothing, so the count stops at 2 and not 3.
        StarterPack.ClaimNextDay();
        StarterPack.ClaimNextDay();
        Assert.Equal((2, 1), (StarterPack.ClaimedDays, ItemStock.GetChests(ChestType.NormalChest)));
        Assert.True(StarterPack.IsOffered);
        DeviceClock.SystemClock = static () => Noon.AddDays(2);
        StarterPack.ClaimNextDay();
        Assert.False(StarterPack.IsOffered);
    }

    [Fact]
    public void Starter_pack_countdown_begins_when_the_player_first_opens_it()
    {
        // Leaves the clock at the time it was given, so the order of calls matters to whatever is
        // read next.
        static string After(int days, int hours = 0)
        {
            DeviceClock.SystemClock = () => Noon.AddDays(days).AddHours(hours);
            return OfferCatalog.Running.Any(static offer => offer.TextKey == "pack_starter") ? "offered" : "gone";
        }
        Assert.Equal(["offered", "offered"], [After(0), After(10)]);
        StarterPackPopup.Show();
        Run(1);
        // The elements are evaluated in order. The first SKU is read on day 10, just after
        // opening, and the second six hours later, when the usual one has replaced it.
        Assert.Equal(
            ["startpack3sub", "offered", StarterPack.UsualSku, "gone"],
            [StarterPack.CurrentSku, After(10, 6), StarterPack.CurrentSku, After(15)]
        );
    }

    [Fact]
    public void Beginner_packs_are_sold_once_each_and_are_cheaper_before_the_first_purchase()
    {
        Assert.Equal(["pack9sale", "pack121sale"], Beginners());
        TestStore.Buy("pack9sale");
        // One purchase removes the pack that was bought and also moves the other from its sale SKU
        // to the regular one.
        Assert.Equal(["pack121"], Beginners());
        Assert.False(StarterPack.IsBought);

        static IEnumerable<string> Beginners() =>
            ShopContents
                .GetOffers(ShopContents.Tab.Packs)
                .Select(static offer => offer.Product)
                .Where(static product => product.Kind == PurchaseCategory.StartPack)
                .Select(static product => product.Id);
    }
}
