/*
 * Checks what the shop puts on sale and how its cards present it. Some tests ask the catalogs
 * directly for their offers, and others open a popup and read its widgets after Run has let frames
 * pass. All start from the noon clock and campaign level 30 of the base class, then change the
 * level, ships or items they depend on. That setup has to come before the query or popup whose
 * result it should affect.
 */
using Vantorix.Desktop;

namespace Vantorix.Tests;

public class ShopContentsTests : ShopTest
{
    [Theory]
    [InlineData(6, 3, false, "matrixturns8 pilotenergy2 ball20 normal3 shield10 stonesrare stonesepic")]
    [InlineData(20, 4, false, "pilotenergy2 ball20 stonesrare stonesepic")]
    [InlineData(60, 5, false, "pilotenergy2 ball20 stonesepic")]
    [InlineData(150, 8, true, "")]
    public void Shop_does_not_list_items_that_the_player_cannot_use_yet(
        int level,
        int ships,
        bool hasPilot,
        string missing
    )
    {
        // Replaces level 30 from the base constructor, so each row decides the level itself.
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        OwnFirstShips(ships);
        PilotManager.SetOwned(1, hasPilot, PilotSource.None, null);
        HashSet<string> sold =
        [
            .. ShopContents.GetOffers(ShopContents.Tab.Items).Select(static offer => offer.Product.Id),
        ];
        // The eight candidates are filtered in the order listed here, so a row must name the
        // missing ones in that same order. No row names ticket10, so it has to be on sale even at
        // level 6, where the other seven are missing.
        Assert.Equal(
            missing,
            string.Join(
                ' ',
                new[]
                {
                    "matrixturns8",
                    "pilotenergy2",
                    "ball20",
                    "normal3",
                    "ticket10",
                    "shield10",
                    "stonesrare",
                    "stonesepic",
                }.Where(id => !sold.Contains(id))
            )
        );
    }

    /// <summary>
    /// Sales and events also sell items that the shop does not list yet, so the store card must explain what is
    /// missing.
    /// </summary>
    [Theory]
    [InlineData("stonepack8sale", 8, "")]
    [InlineData("stonepack8sale", 7, "store_ships_to_come", 8)]
    [InlineData("monthlysale2", 5, "store_ships_to_come", 6, 7)]
    [InlineData("pilotenergy2", 8, "pilot_none")]
    [InlineData("hextechchests8", 8, "golden_no_key")]
    [InlineData("hextechkeys8", 8, "golden_no_chest")]
    public void Store_card_explains_what_the_player_needs_before_he_can_use_the_goods(
        string sku,
        int ships,
        string key,
        params int[] named
    )
    {
        // Unlocks ships 1 up to the count. With 5 ships, monthlysale2 must name ships 6 and 7;
        // with 7 ships, stonepack8sale must name only ship 8, and with all 8 it must say nothing.
        OwnFirstShips(ships);
        ProductStore.Buy(sku);
        // The expected text is built from the same localized key and ship names, so the test holds
        // in whatever language is active. Rows without ship numbers pass an empty list of names.
        Assert.Equal(
            key == ""
                ? ""
                : Localizer.Localize(
                    key,
                    string.Join(", ", named.Select(static ship => HangarDetailsPanel.GetShipName(ship, 0)))
                ),
            StorePurchasePopup.Instance.DescriptionText.Value
        );
    }

    [Fact]
    public void Piece_packs_are_sold_until_all_their_items_are_complete()
    {
        // Asks for the offers anew on each call, so each answer reflects the items unlocked up to
        // then.
        static bool Sells(int page, string sku) => ZorvaneShop.GetOffers(page).Any(offer => offer.Product.Id == sku);
        Assert.Equal((true, true), (Sells(1, "zorvane12"), Sells(2, "zorvane21")));
        MatrixItem.Find(RewardType.Ship5Skin3)!.Unlock(ItemSource.Iap, null);
        foreach (MatrixItem item in MatrixItem.GetItems(MatrixRank.B))
        {
            // Checked before each unlock, including the last, so a single incomplete rank B item
            // must be enough to keep the pack on sale.
            Assert.True(Sells(1, "zorvane12"));
            item.Unlock(ItemSource.Iap, null);
        }
        // Only the packs whose items are now complete may go. Their neighbours zorvane13 and
        // zorvane22 must stay, which shows that completion is judged for each pack and not for the
        // page.
        Assert.Equal(
            (false, true, false, true),
            (Sells(1, "zorvane12"), Sells(1, "zorvane13"), Sells(2, "zorvane21"), Sells(2, "zorvane22"))
        );
    }

    /// <summary>
    /// Only the first item of each pack is compared, so a piece of choice has to lead the contents
    /// to be found.
    /// </summary>
    [Theory]
    [InlineData("CHOICE_B")]
    [InlineData("CHOICE_A")]
    [InlineData("CHOICE_S")]
    [InlineData("CHOICE_EXPERT")]
    public void Weekly_packs_include_pieces_of_choice_of_every_kind(string kind) =>
        Assert.Contains(ZorvaneShop.GetOffers(1), offer => offer.Product.Contents.Items[0].Name == kind);

    [Fact]
    public void Amounts_in_packs_are_readable_on_a_small_screen()
    {
        // Replaced before the popup opens, so that the amounts are laid out with these fonts.
        Text.Fonts = new SystemFonts(static _ => default);
        ShopPopup.Show(ShopContents.Tab.Packs);
        Run(1);
        Text[] numbers =
        [
            .. GameObject
                .FindAll<GoodsView>()
                .SelectMany(static view => view.GetAllInChildren<RewardCard>())
                .Where(static good => good.Amount > 0)
                .Select(static good => good.AmountText),
        ];
        // Assert.All passes on an empty list, so without this check the test would succeed even if
        // no amounts were found.
        Assert.NotEmpty(numbers);
        // The shown size times the world scale and the pixels per unit gives the height in screen
        // pixels. Both limits are inclusive: a size of 24 with a combined factor of 0.75 gives 18
        // and passes, while a factor of 0.7 gives 16.8 and fails.
        Assert.All(
            numbers,
            static number =>
                Assert.InRange(
                    number.ShownSize * number.Transform.WorldScale.X * Camera.PixelsPerUnit,
                    17,
                    number.FontSize
                )
        );
    }

    [Fact]
    public void Shop_updates_which_packs_are_affordable_when_the_cards_on_top_of_it_close()
    {
        // Looks the card up again on each call. Single throws unless exactly one card has this
        // name, so a missing card cannot pass for one without a note.
        static bool Waits() =>
            GameObject
                .FindAll<ProductCard>()
                .Single(static card => card.GameObject.Name == "crystal4")
                .WaitNote.IsActive;
        ShopPopup.Show(ShopContents.Tab.Crystals);
        Run(1);
        Assert.False(Waits());
        TalentCardsPopup.Show();
        Run(1);
        // The payment happens while the cards cover the shop, and it must succeed, or the balance
        // would stay high enough for crystal4 and the last check would prove nothing.
        Assert.True(PlayMoney.TryPay(199));
        TalentCardsPopup.Instance.Hide();
        Run(1);
        Assert.True(Waits());
    }
}
