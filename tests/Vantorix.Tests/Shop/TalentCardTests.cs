/*
 * Follows a talent card from each source to its effect: bought, already owned when the card screen
 * opens, from a gift code, given free on a later visit, or granted by a VIP level. Each test first
 * writes gold, campaign level or cards through ProtectedData, then buys, redeems or opens the
 * popup. It then reads the result back through TalentCards or TalentLevels.
 */
namespace Vantorix.Tests;

public class TalentCardTests : ShopTest
{
    [Fact]
    public void Bought_talent_card_raises_its_talent()
    {
        ProtectedData.Set(SaveKeys.Gold, 5000);
        // Gold suffices both times, so only the campaign level decides: the same purchase is
        // refused at 2 and accepted at 30. It then costs the whole 5000, which leaves 0.
        ProtectedData.Set(SaveKeys.CampaignLevel, 2);
        Assert.False(TalentCards.TryBuy(SaveKeys.CardDamage));
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
        Assert.True(TalentCards.TryBuy(SaveKeys.CardDamage));
        Assert.Equal(
            (0, 1, true),
            (
                ProtectedData.Get(SaveKeys.Gold),
                TalentCards.GetLevel(SaveKeys.CardDamage),
                TalentLevels.CountTrainedLevels() > 0
            )
        );
        // Cards are part of the shop, so the daily quest counts the purchase.
        Assert.Equal(1, QuestManager.Instance.Daily.GetProgress((int)DailyQuest.Buy));
    }

    [Fact]
    public void Talent_card_received_as_a_bonus_raises_its_talent()
    {
        ProtectedData.Set(SaveKeys.CardShieldTime, 1);
        TalentCardsPopup.Show();
        World.RunFrame();
        Assert.True(TalentLevels.Get(TalentLevels.GetCardTalent(SaveKeys.CardShieldTime, 1).Talent) > 0);
    }

    /// <summary>The talent must rise even if the player never opens the card screen.</summary>
    [Fact]
    public void Talent_card_from_a_gift_code_raises_its_talent_at_once()
    {
        GiftCodeRequests.GrantGift(
            new RedeemedGift
            {
                Code = "C",
                Title = "T",
                ItemsJson = """{"CARD_DAMAGE_GOLD":1}""",
            }
        );
        // No popup was opened and no frame run since the grant, so the grant itself must have
        // raised the talent.
        Assert.Equal(9, TalentLevels.Get(TalentId.Damage));
    }

    [Fact]
    public void Card_screen_announces_beside_the_price_that_the_next_visit_brings_the_card_for_free()
    {
        string said = Localizer.Localize("talent_card_gift");
        ProtectedData.Set(SaveKeys.CampaignLevel, 12);
        // On the first visit the card is at level 0 and the text promises it. On the second it is
        // at level 1 and the promise is gone.
        foreach (int level in new[] { 0, 1 })
        {
            TalentCardsPopup.Show();
            Run(1);
            Assert.Equal(
                (level, level == 0),
                (
                    TalentCards.GetLevel(SaveKeys.CardSuperTime),
                    TalentCardsPopup.Instance.DetailsView.RequirementText.Value == said
                )
            );
            TalentCardsPopup.Instance.Hide();
            Run(1);
        }
    }

    [Theory]
    [InlineData(SaveKeys.CardShieldTime)]
    [InlineData(SaveKeys.CardSlowBullet)]
    public void Talent_card_names_the_VIP_level_that_grants_it(string card)
    {
        // Joins all digits of the text, which gives the level only while the text holds a single
        // number.
        int told = int.Parse(string.Concat(TalentCards.FindFreeSourceText(card)!.Where(char.IsDigit)));
        VipStatus.SetLevel(told - 1);
        Assert.Equal(0, TalentCards.GetLevel(card));
        VipStatus.SetLevel(told);
        Assert.Equal((1, null), (TalentCards.GetLevel(card), TalentCards.FindFreeSourceText(card)));
    }
}
