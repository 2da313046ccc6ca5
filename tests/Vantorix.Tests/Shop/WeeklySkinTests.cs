/*
 * Checks when the weekly skin changes, for which ship it is offered, what it costs and how its
 * offer disappears. The tests move DeviceClock to reach another week and write ownership directly
 * into ProtectedData. WeeklySkinOffer.ChooseShip returns 0 when there is nothing to offer, which
 * the sale test relies on before and after the purchase.
 */
namespace Vantorix.Tests;

public class WeeklySkinTests : ShopTest
{
    [Fact]
    public void Weekly_skin_does_not_change_at_new_year()
    {
        static WeeklySaleSkin On(int year, int month, int day)
        {
            DeviceClock.SystemClock = () => new DateTime(year, month, day, 12, 0, 0, DateTimeKind.Utc);
            SkinOfTheWeek.StartNextIfDue();
            return SkinOfTheWeek.Current;
        }
        // 29 December 2026 is a Tuesday and 3 January 2027 the Sunday of the same week, so the
        // skin must stay. 5 January is in the next week.
        WeeklySaleSkin first = On(2026, 12, 29);
        Assert.NotEqual(default, first);
        Assert.Equal(first, On(2027, 1, 3));
        Assert.NotEqual(first, On(2027, 1, 5));
    }

    [Fact]
    public void Weekly_skin_is_sold_once_a_week_and_never_for_a_rented_ship()
    {
        ProtectedData.Set(SaveKeys.Crystals, 1000);
        RentedShip.TryRent(RentedShip.OfferedShip, forDay: false);
        // Renting a ship must not bring an offer for it.
        Assert.Equal(0, WeeklySkinOffer.ChooseShip());
        foreach (int owned in new[] { 4, 5 })
            ProtectedData.Set(Ships.GetOwnedKey(owned), 1);
        int ship = WeeklySkinOffer.ChooseShip();
        // Worked out before the purchase. The refused second attempt must not take the price
        // again.
        int left = ProtectedData.Get(SaveKeys.Crystals) - WeeklySkinOffer.GetPrice(ship).Crystals;
        Assert.True(WeeklySkinOffer.TryBuy(ship));
        Assert.False(WeeklySkinOffer.TryBuy(ship));
        Assert.Equal(
            (true, left, 0),
            (Skins.IsOwned(ship, 1), ProtectedData.Get(SaveKeys.Crystals), WeeklySkinOffer.ChooseShip())
        );
        DeviceClock.SystemClock = static () => Noon.AddDays(7);
        // Only ships 4 and 5 are owned, so 9 - ship is the other one: 4 gives 5, and 5 gives 4.
        Assert.Equal(9 - ship, WeeklySkinOffer.ChooseShip());
        // The player may win other ships while he saves for the skin. That must not change the offer.
        foreach (int won in new[] { 2, 3, 6, 7 })
        {
            ProtectedData.Set(Ships.GetOwnedKey(won), 1);
            Assert.Equal(9 - ship, WeeklySkinOffer.ChooseShip());
        }
    }

    [Theory]
    [InlineData(0, "0")]
    [InlineData(7, "7")]
    public void Skin_offered_by_the_server_operator_shows_its_price_on_the_button_even_if_it_is_free(
        int crystals,
        string shown
    )
    {
        ProtectedData.Set(Ships.GetOwnedKey(5), 1);
        ServerAnnouncements.OperatorOffers = new()
        {
            SkinOffer = new()
            {
                Ship = 5,
                CrystalPrice = crystals,
                FirstDay = DateOnly.FromDateTime(Noon),
            },
        };
        WeeklySkinPopup.Show();
        Run(0.5f);
        // Single also demands that just one part of the price tag is visible, even for a price of
        // 0.
        Assert.Equal(
            shown,
            Assert
                .Single(WeeklySkinPopup.Instance.PriceTag.Parts, static part => part.GameObject.IsActiveSelf)
                .AmountText.Value
        );
    }

    [Fact]
    public void Offer_that_ends_while_the_list_is_open_disappears_and_does_not_open()
    {
        const int Ship = 2;
        Ships.Unlock(Ship);
        OfferListPopup.Instance.ShowOnTop();
        World.RunFrame();
        OfferRow row = GameObject
            .FindAll<OfferRow>()
            .Single(static row => row.NameText.Value == Localizer.Localize("weekly_skin_title"));
        Assert.True(row.GameObject.IsActive);
        // The click comes while the offer still stands, and the skin becomes owned before the next
        // frame. The row must vanish and the click must no longer open the popup.
        row.Button.Clicked.Raise();
        // The key ends in the ship and the skin number, here "21" for skin 1 of ship 2.
        ProtectedData.Set($"{SaveKeys.ShipSkinOwned}{Ship}1", 1);
        World.RunFrame();
        Assert.False(row.GameObject.IsActive);
        Run(1);
        Assert.False(WeeklySkinPopup.HasInstance);
    }
}
