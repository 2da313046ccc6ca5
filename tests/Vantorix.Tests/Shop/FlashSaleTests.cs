/*
 * Checks when FlashSales starts a short sale of gold, crystals or skin pieces, and what ends it:
 * time, a purchase or a completed skin. The tests ask for a sale and then look at the pictures of
 * the running ones, because a refused start only shows in that list. PlayTwoDays has to come
 * first, since no sale starts on the first day.
 */
namespace Vantorix.Tests;

public class FlashSaleTests : ShopTest
{
    /// <summary>
    /// The list is queried anew at each read, so it follows the clock and the purchases.
    /// </summary>
    static string[] FlashPictures => [.. FlashSales.GetRunningSales().Select(static flash => flash.Picture)];

    [Fact]
    public void Flash_sale_starts_on_the_second_day_ends_after_20_minutes_and_then_pauses()
    {
        FlashSales.StartGoldSale(5000);
        Assert.Empty(FlashPictures);
        PlayTwoDays();
        Assert.True(OfferPacing.TryStartOffer());
        FlashSales.StartGoldSale(5000);
        Assert.Equal(["icons/gold-pile"], FlashPictures);
        // Gold is still on sale, so the request for crystals adds nothing.
        FlashSales.StartCrystalSale(5);
        Assert.Single(FlashPictures);
        // One minute past the twenty that a sale lasts. A new one is refused during the pause.
        DeviceClock.SystemClock = static () => Noon.AddMinutes(21);
        Assert.Empty(FlashPictures);
        FlashSales.StartGoldSale(5000);
        Assert.Empty(FlashPictures);
        // After half an hour, other goods can be on sale. The next sale of gold starts a day after the last one.
        DeviceClock.SystemClock = static () => Noon.AddMinutes(31);
        FlashSales.StartGoldSale(5000);
        Assert.Empty(FlashPictures);
        FlashSales.StartCrystalSale(5);
        Assert.Equal(["icons/crystal-pile"], FlashPictures);
        // Gold last started at Noon, so a day and a minute later it is allowed again. The check 21
        // minutes after that finds it over.
        DeviceClock.SystemClock = static () => Noon.AddDays(1).AddMinutes(1);
        FlashSales.StartGoldSale(5000);
        Assert.Equal(["icons/gold-pile"], FlashPictures);
        DeviceClock.SystemClock = static () => Noon.AddDays(1).AddMinutes(22);
        Assert.Empty(FlashPictures);
    }

    [Fact]
    public void Flash_sale_ends_when_its_pack_is_bought()
    {
        PlayTwoDays();
        FlashSales.StartGoldSale(5000);
        // The purchase takes the player's way through the offer and the store card, with time
        // after each click for the next popup to open.
        FlashSales.GetRunningSales().Single().Open();
        Run(1);
        OfferPopup.Instance.BuyButton.Click();
        Run(1);
        StorePurchasePopup.Instance.BuyButton.Click();
        Run(1);
        Assert.Empty(FlashPictures);
    }

    /// <summary>Leaves four pieces of a skin of ship 4 missing, and returns the skin.</summary>
    static MatrixItem CollectSkinPieces()
    {
        MatrixItem skin = MatrixItem.Find(MatrixPieces.GetSkinReward(WeeklySaleSkin.Ship4Skin3))!;
        skin.AddPieces(skin.TotalPieces - 4, ItemSource.Matrix, null);
        return skin;
    }

    [Fact]
    public void Sale_of_skin_pieces_ends_once_the_skin_is_complete()
    {
        PlayTwoDays();
        MatrixItem skin = CollectSkinPieces();
        FlashSales.StartSkinSale(4, 3);
        Assert.Single(FlashPictures);
        // These are exactly the four pieces that CollectSkinPieces has left out.
        skin.AddPieces(4, ItemSource.Matrix, null);
        Assert.Empty(FlashPictures);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Leaving_an_incomplete_skin_in_the_hangar_starts_a_sale_of_its_pieces(bool byKey)
    {
        PlayTwoDays();
        CollectSkinPieces();
        TestHangar.OpenSkins(4, 3);
        // Looking at the skins is not enough, as only leaving them starts the sale.
        Assert.Empty(FlashPictures);
        Action leave = byKey ? SceneBackKey.Instance.HandleKey : HangarScreen.Instance!.ClickHome;
        leave();
        Assert.Single(FlashPictures);
    }
}
