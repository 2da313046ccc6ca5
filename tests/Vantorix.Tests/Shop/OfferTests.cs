/*
 * Checks the offers that the game puts before the player: single purchases, reduced prices, the
 * invitation to a first purchase, the thank-you gifts, the boss packs and the offers after lost
 * battles. Each test sets the balance, campaign level, sessions or purchases that an offer depends
 * on, and then asks its class whether it runs or what it grants. Offers with a time limit are
 * ended by moving DeviceClock.SystemClock 25 hours past Noon.
 */
namespace Vantorix.Tests;

public class OfferTests : ShopTest
{
    [Fact]
    public void Offers_appear_if_the_player_has_at_least_their_price()
    {
        PlayTwoDays();
        // The prices are one cent below the balance, equal to it and one cent above, so only the
        // last is refused.
        Assert.Equal(
            [true, true, false],
            Enumerable.Range(-1, 3).Select(static cents => OfferPacing.CanAddOffer(PlayMoney.Balance + cents))
        );
    }

    /// <summary>Each row opens a popup and returns its button.</summary>
    static readonly Dictionary<string, Func<Button>> SinglePurchases = new()
    {
        ["subscription"] = static () =>
        {
            SubscriptionPopup.Show(SubscriptionKind.CrystalSubscription);
            return SubscriptionPopup.Instance.BuyButton;
        },
        ["piggy bank"] = static () =>
        {
            PiggyBankPopup.Show();
            return PiggyBankPopup.Instance.BuyButton;
        },
        ["offer"] = static () =>
        {
            OfferPopup.Show(new("crystal4"));
            return OfferPopup.Instance.BuyButton;
        },
    };

    /// <summary>
    /// Only the names are passed as test data, which gives each case a readable name. The test
    /// looks up the delegate by it.
    /// </summary>
    public static TheoryData<string> SinglePurchaseNames => [.. SinglePurchases.Keys];

    [Theory, MemberData(nameof(SinglePurchaseNames))]
    public void Offer_closes_after_the_purchase_but_stays_open_if_it_was_cancelled(string name)
    {
        ProtectedData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 20_000);
        Button button = SinglePurchases[name]();
        Run(0.5f);
        // Cancelling has to come first, because the purchase closes the popup and takes its button
        // away.
        foreach (bool isBought in new[] { false, true })
        {
            button.Click();
            Run(0.5f);
            StorePurchasePopup card = StorePurchasePopup.Instance;
            (isBought ? card.BuyButton : card.CancelButton).Click();
            Run(0.5f);
            Assert.Equal(isBought, !button.Exists());
        }
    }

    [Fact]
    public void Reduced_products_cross_out_the_price_that_they_have_without_the_sale()
    {
        (Product Regular, Product Reduced)[] pairs =
        [
            .. from regular in ProductCatalog.All
            let reduced = ProductCatalog.Find(regular.Id + "sale")
            where reduced != null
            select (regular, reduced),
        ];
        // Assert.All passes on an empty list, so without this line the test would check nothing if
        // no product matched.
        Assert.NotEmpty(pairs);
        Assert.All(pairs, static pair => Assert.Equal(pair.Regular.PriceText, new Offer(pair.Reduced.Id).UsualPrice));
    }

    [Fact]
    public void Invitation_to_a_first_purchase_appears_in_the_second_session_of_a_day_at_most_twice()
    {
        PlayTwoDays();
        // The first session of the day brings no invitation, so a second one is counted before the
        // real check.
        PlayHistory.CountSessionToday();
        Assert.False(FirstPurchase.TryInvite());
        PlayHistory.CountSessionToday();
        Assert.Equal(
            [true, false, true, false],
            Enumerable
                .Range(0, 4)
                .Select(static visit =>
                {
                    // Visit 1 keeps the marks of visit 0 and is refused for that reason. Visits 2
                    // and 3 start with cleared marks, so the refusal of visit 3 comes from the
                    // limit of two.
                    if (visit != 1)
                    {
                        SessionNotices.HasShownFirstPurchaseOffer = false;
                        SaveData.SetInt("OfferedOn", 0);
                    }
                    return FirstPurchase.TryInvite();
                })
        );
    }

    [Fact]
    public void Thank_you_offer_after_the_first_purchase_grants_one_gift_for_each_tier_that_was_reached()
    {
        static int Gold() => ProtectedData.Get(SaveKeys.Gold);
        // Claims the gift and judges by the gold whether it was paid, as a refused claim leaves
        // the amount unchanged.
        static bool GrantsGold(int tier)
        {
            int before = Gold();
            ThankYouGifts.Claim(tier, 0);
            return Gold() > before;
        }
        Assert.False(ThankYouGifts.IsRunning);
        TestStore.Buy("crystal3");
        Assert.True(ThankYouGifts.IsRunning);
        ThankYouGifts.StartOffer();
        // One purchase reaches only tier 0. Its gift is paid once, the repeated claim gives
        // nothing, and tier 1 is still locked.
        Assert.Equal([true, false, false], new[] { 0, 0, 1 }.Select(GrantsGold));
        TestStore.Buy("crystal3");
        // The second purchase adds up with the first and reaches tier 1, while tier 0 stays
        // claimed.
        Assert.Equal([false, true, false], new[] { 0, 1, 1 }.Select(GrantsGold));
        DeviceClock.SystemClock = static () => Noon.AddHours(25);
        Assert.False(ThankYouGifts.IsRunning);
    }

    [Fact]
    public void Purchase_after_the_end_of_the_thank_you_offer_does_not_unlock_its_gifts()
    {
        TestStore.Buy("crystal3");
        ThankYouGifts.StartOffer();
        DeviceClock.SystemClock = static () => Noon.AddHours(25);
        // This call pays the gift of tier 0, which was earned in time but not claimed. The later
        // call must not do the same for tier 1.
        ThankYouGifts.PayLeftoversAfterEnd();
        TestStore.Buy("crystal5");
        ThankYouGifts.PayLeftoversAfterEnd();
        // Points still count after the end. This makes sure that tier 1 was really reached, so
        // that its gift is held back only because of the date.
        Assert.True(ThankYouGifts.EarnedPoints >= ThankYouGifts.Tiers[1].Points);
        Assert.Equal((true, false), (ThankYouGifts.IsClaimed(0), ThankYouGifts.IsClaimed(1)));
    }

    [Fact]
    public void Boss_pack_is_offered_every_sixteen_levels_for_one_day_and_sold_once()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 15);
        BossOffer.StartNextOffer();
        Assert.False(BossOffer.IsRunning);
        // Level 15 was just short of the first sixteen levels, and 33 is past the second.
        ProtectedData.Set(SaveKeys.CampaignLevel, 33);
        BossOffer.StartNextOffer();
        Assert.True(BossOffer.IsRunning);
        TestStore.Buy("bosspack5");
        Assert.False(BossOffer.IsRunning);
        // The level has not changed, yet another offer can start after the purchase.
        BossOffer.StartNextOffer();
        Assert.True(BossOffer.IsRunning);
        DeviceClock.SystemClock = static () => Noon.AddHours(25);
        // The offer has run out after its day, and asking again at the same level does not renew
        // it.
        BossOffer.StartNextOffer();
        Assert.False(BossOffer.IsRunning);
    }

    /// <summary>
    /// Bosses 1, 5, 9 and so on have a pack, from when the campaign has passed them until the pack is bought.
    /// </summary>
    [Fact]
    public void Every_fourth_boss_that_the_player_has_passed_offers_a_pack()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        Assert.Equal([1], Enumerable.Range(1, GameNumbers.BossCount).Where(BossPacks.HasPack));
        ProtectedData.Set(SaveKeys.CampaignLevel, 180);
        // The tenth boss in steps of four is 1 + 9 * 4 = 37.
        Assert.Equal(10, Enumerable.Range(1, GameNumbers.BossCount).Count(BossPacks.HasPack));
        // The number in the product name is not that of the boss: this purchase removes the pack
        // of boss 5, so 1 and 9 remain among the first twelve.
        TestStore.Buy("bosspack25");
        Assert.Equal([1, 9], Enumerable.Range(1, 12).Where(BossPacks.HasPack));
    }

    [Fact]
    public void Every_third_lost_battle_shows_another_running_offer_until_all_were_shown()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 12);
        // Six battles would include two turns for an offer, so null each time means that level 12
        // is too early.
        Assert.All(Enumerable.Range(0, 6), static _ => Assert.Null(ResultOffers.RollNextOffer()));
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        ListedOffer?[] shown = [.. Enumerable.Range(0, 60).Select(static _ => ResultOffers.RollNextOffer())];
        // An offer may come only at index 1, 4, 7 and so on. Null is allowed there too, because
        // the offers run out before the battles do.
        Assert.All(shown.Index(), static battle => Assert.True(battle.Item == null || battle.Index % 3 == 1));
        // Without the nulls, the shown offers must match the catalog in order, with none repeated
        // or left out.
        Assert.Equal(
            OfferCatalog.Running.Select(static offer => offer.TextKey),
            shown.OfType<ListedOffer>().Select(static offer => offer.TextKey)
        );
    }
}
