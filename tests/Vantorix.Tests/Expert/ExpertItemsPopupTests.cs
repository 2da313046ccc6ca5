/*
 * Drives the expert items popup by clicking its buttons as a player would. Each test prepares the
 * player's data first, opens the hangar and then shows the popup for a ship. The short runs in
 * between let popups open and close and let the pause between purchases pass.
 */
namespace Vantorix.Tests;

public class ExpertItemsPopupTests : GameTest
{
    [Fact]
    public void Double_click_on_the_expert_rank_button_buys_only_one_rank()
    {
        // Gives enough experience for several ranks, so that a refused second click cannot be due
        // to a lack of it.
        Inventory.AddBattleExperience(1, Inventory.ExperienceByExpertRank[3]);
        // Read before the purchase, because the price belongs to the next rank and changes with
        // it.
        Price first = ExpertSlots.GetRankPrice(1);
        TestHangar.SetFunds(new(Gold: 500_000, Stones: 500, StoneKind: 1));
        TestHangar.Open(1);
        ExpertItemsPopup.Instance.Show(1);
        Run(0.5f);
        int rank = Inventory.GetExpertRank(1);
        ExpertItemsPopup.Instance.RankUpButton.Click();
        ExpertItemsPopup.Instance.RankUpButton.Click();
        Assert.Equal((rank + 1, 500_000 - first.Gold), (Inventory.GetExpertRank(1), ProtectedData.Get(SaveKeys.Gold)));
        // The button must work again after a short while, so the block applies to quick clicks
        // only.
        Run(0.6f);
        ExpertItemsPopup.Instance.RankUpButton.Click();
        Assert.Equal(rank + 2, Inventory.GetExpertRank(1));
    }

    [Fact]
    public void Closing_the_matrix_returns_to_the_expert_item_that_was_looked_up_there()
    {
        const int Ship = 3;
        TestHangar.Open(Ship);
        ExpertItemId wanted = ExpertItemRewards.All[5];
        // The highest rank opens the slots, so the second one can be selected.
        ProtectedData.Set(SaveKeys.ShipExpertRank + Ship, GameNumbers.MaxExpertRank);
        ExpertItemsPopup.Instance.Show(Ship, wanted);
        Run(0.5f);
        ExpertItemsPopup.Instance.SlotCards[1].Button.Click();
        // The player does not own the item, so this button leads to the matrix where it can be
        // won.
        ExpertItemsPopup.Instance.EquipButton.Click();
        Run(0.5f);
        Assert.True(GachaPopup.Instance.Matrix.GameObject.IsActiveSelf);
        GachaPopup.Instance.CloseButton.Click();
        Run(0.5f);
        Assert.Equal(ExpertItemCatalog.FindInfo(wanted)!.Name, ExpertItemsPopup.Instance.ItemNameText.Value);
        Assert.True(ExpertItemsPopup.Instance.SlotCards[1].SelectionMark.IsActiveSelf);
    }

    [Fact]
    public void Use_button_of_an_expert_item_is_grey_without_an_open_slot_and_enough_energy()
    {
        const int Ship = 3;
        Inventory.AddItem(
            new OwnedExpertItem { Id = (int)ExpertItemId.Amplifier, Rarity = (int)ExpertItemRarity.Mythical },
            default,
            isCheat: true
        );
        TestHangar.Open(Ship);
        bool[] isGrey = new bool[3];
        // Shows the popup anew at each step and then raises the rank once. The button is grey at
        // first and after one raise, and usable after two.
        for (int rank = 0; rank < isGrey.Length; rank++)
        {
            ExpertItemsPopup.Instance.Show(Ship, ExpertItemId.Amplifier);
            Run(0.5f);
            isGrey[rank] = ExpertItemsPopup.Instance.EquipButton.GameObject.Get<Image>()!.Effects.Grey > 0;
            ExpertItemsPopup.Instance.Hide();
            Run(0.5f);
            Inventory.RaiseExpertRank(Ship);
        }
        Assert.Equal([true, true, false], isGrey);
    }
}
