/*
 * Checks how golden chests, keys and parts turn into golden ships, and how the popup presents
 * this. Most tests put items into GoldenShipStock, call GoldenShipWorkshop and compare levels and
 * remaining parts. The others click through GoldenShipPopup and the hangar. Workshop calls that
 * cannot be carried out return null or false, and the tests rely on this to tell a refusal from a
 * success.
 */
namespace Vantorix.Tests;

public class GoldenWorkshopTests : GameTest
{
    /// <summary>
    /// Runs after the constructor of GameTest, so the progress is prepared for the new player.
    /// </summary>
    public GoldenWorkshopTests()
    {
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
    }

    /// <summary>
    /// Counts the parts of ships 1 to 13 anew at each read, so a test can compare it before and
    /// after a step.
    /// </summary>
    static int AllParts =>
        Enumerable
            .Range(1, 13)
            .Sum(static ship =>
                Enumerable
                    .Range(1, GoldenShipStock.PartsPerShip[ship])
                    .Sum(part => GoldenShipStock.GetOwnedPartCount(ship, part))
            );

    /// <summary>
    /// The first count is for part 1, the next for part 2 and so on, and zeros are skipped. Seven
    /// zeros and a 1 add just one part 8.
    /// </summary>
    static void AddParts(int ship, params int[] counts)
    {
        for (int i = 0; i < counts.Length; i++)
        {
            if (counts[i] > 0)
                GoldenShipStock.AddParts(ship, part: i + 1, counts[i], TransactionSource.Cheat, null);
        }
    }

    [Fact]
    public void Each_golden_chest_uses_up_a_key_and_contains_one_part()
    {
        GoldenShipStock.AddChests(7, TransactionSource.Cheat, null);
        GoldenShipStock.AddKeyPieces(34, TransactionSource.Cheat, null);
        // Without a key nothing is opened, and null is returned although there are chests.
        Assert.Null(GoldenShipWorkshop.OpenChests());
        Assert.NotNull(GoldenShipWorkshop.CraftKeys());
        Assert.Equal(3, GoldenShipWorkshop.OpenChests()!.Amounts.Sum());
        // The 34 pieces make 3 keys and leave 4, so a key takes 10. Three keys open 3 of the 7
        // chests, which leaves 4 chests, no key and 3 parts.
        Assert.Equal(
            (4, 0, 4, 3),
            (
                GoldenShipStock.GetChestCount(),
                GoldenShipStock.GetKeyCount(),
                GoldenShipStock.GetKeyPieceCount(),
                AllParts
            )
        );
        // Chests opened together make one entry in the history, not one for each chest.
        Assert.Equal(3, Assert.Single(GoldenShipHistory.Entries).Parts.Length);
    }

    /// <summary>
    /// Once all ships are at their highest level, chests still contain parts, because there is nothing else in them.
    /// </summary>
    [Fact]
    public void Golden_chests_contain_only_parts_of_ships_that_can_still_be_upgraded()
    {
        const int Growing = 5;
        for (int ship = 1; ship <= GoldenShipWorkshop.ShipsWithParts; ship++)
            GoldenShipStock.SetShipLevel(ship, ship == Growing ? 1 : GameNumbers.MaxGoldenShipLevel);
        // Twice the limit, so that enough is left for the second opening at the end. The first
        // must stop at MaxChestsAtOnce.
        GoldenShipStock.AddChests(2 * GoldenShipWorkshop.MaxChestsAtOnce, TransactionSource.Cheat, null);
        GoldenShipStock.AddKeys(2 * GoldenShipWorkshop.MaxChestsAtOnce, TransactionSource.Cheat, null);
        GoldenShipWorkshop.OpenChests();
        Assert.Equal(
            GoldenShipWorkshop.MaxChestsAtOnce,
            Enumerable
                .Range(1, GoldenShipStock.PartsPerShip[Growing])
                .Sum(static part => GoldenShipStock.GetOwnedPartCount(Growing, part))
        );
        GoldenShipStock.SetShipLevel(Growing, GameNumbers.MaxGoldenShipLevel);
        Assert.NotNull(GoldenShipWorkshop.OpenChests());
    }

    [Fact]
    public void First_complete_set_of_parts_builds_the_golden_ship_and_the_next_one_upgrades_it()
    {
        // These are 7 * 2 + 1 = 15 parts. Building takes one of each kind and leaves 7, but no
        // part 8, so the second attempt fails. One more part 8 completes the set for level 2.
        AddParts(ship: 1, 2, 2, 2, 2, 2, 2, 2, 1);
        Assert.True(GoldenShipWorkshop.TryBuild(1));
        Assert.False(GoldenShipWorkshop.TryBuild(1));
        Assert.Equal((1, 7), (GoldenShipWorkshop.GetLevel(1), AllParts));
        AddParts(ship: 1, 0, 0, 0, 0, 0, 0, 0, 1);
        Assert.True(GoldenShipWorkshop.TryBuild(1));
        Assert.Equal((2, 0), (GoldenShipWorkshop.GetLevel(1), AllParts));
    }

    [Fact]
    public void Upgrading_a_golden_ship_shows_its_new_level()
    {
        AddParts(ship: 1, 3, 3, 3, 3, 3, 3, 3, 3);
        GoldenShipPopup.Instance.Show(1);
        World.RunFrame();
        foreach (int level in new[] { 1, 2, 3 })
        {
            // Cleared so that the message of the click before cannot pass for a new one. Level 1
            // is the building of the ship, which is not announced as a new level.
            ToastManager.Instance.MessageText.Value = "";
            GoldenShipPopup.Instance.WorkshopPage.BuildButton.Click();
            Assert.Equal(
                (level, level > 1),
                (
                    GoldenShipWorkshop.GetLevel(1),
                    ToastManager.Instance.MessageText.Value.EndsWith(Localizer.Localize("level_number", level))
                )
            );
            Run(3);
        }
    }

    [Fact]
    public void Merging_two_spare_parts_gives_a_part_that_is_missing()
    {
        AddParts(ship: 3, 1, 3, 1, 1, 1, 1, 1, 0);
        // Part 1 is owned once and cannot be merged with itself. Part 2 is owned three times: two
        // are used up, part 8 is gained, and 9 parts become 8, one of each.
        Assert.Null(GoldenShipWorkshop.MergeParts(3, 1, 1));
        Assert.NotNull(GoldenShipWorkshop.MergeParts(3, 2, 2));
        Assert.True(GoldenShipWorkshop.CanBuild(3));
        Assert.Equal(8, AllParts);
    }

    [Fact]
    public void Merging_two_parts_that_are_owned_only_once_gives_the_missing_part_and_neither_of_them()
    {
        for (int ship = 1; ship <= GoldenShipWorkshop.ShipsWithParts; ship++)
        {
            int last = GoldenShipStock.PartsPerShip[ship];
            // Gives one of each part but the last. Merging parts 1 and 2 makes these two missing
            // as well, and the result must still be the last part, or the merge would gain
            // nothing.
            AddParts(ship: ship, [.. Enumerable.Repeat(1, last - 1)]);
            Assert.NotNull(GoldenShipWorkshop.MergeParts(ship, 1, 2));
            Assert.Equal(1, GoldenShipStock.GetOwnedPartCount(ship, last));
        }
    }

    [Fact]
    public void Spare_parts_cannot_be_merged_while_the_set_is_complete()
    {
        AddParts(ship: 1, 3, 1, 1, 1, 1, 1, 1, 1);
        // Part 1 has two to spare, but no part is missing that a merge could give. After the build
        // takes one of each, two of part 1 remain and the others are missing, so the same merge
        // succeeds.
        Assert.Null(GoldenShipWorkshop.MergeParts(1, 1, 1));
        Assert.Equal(10, AllParts);
        Assert.True(GoldenShipWorkshop.TryBuild(1));
        Assert.NotNull(GoldenShipWorkshop.MergeParts(1, 1, 1));
    }

    [Fact]
    public void Reward_of_golden_chests_is_shown_even_if_the_player_closes_the_popup_right_after_opening()
    {
        GoldenShipStock.AddChests(2, TransactionSource.Cheat, null);
        GoldenShipStock.AddKeys(2, TransactionSource.Cheat, null);
        GoldenShipPopup.Instance.ShowChests();
        Run(0.5f);
        GoldenShipPopup.Instance.OpenChestsButton.Click();
        // Closed in the same frame as the click, before an opening animation could run. The reward
        // must not depend on the popup staying open.
        GoldenShipPopup.Instance.ClickClose();
        Run(1);
        Assert.True(RewardPopup.Instance.IsOpen);
    }

    [Fact]
    public void Golden_workshop_opens_at_a_buildable_ship_and_keeps_the_selected_one_until_new_parts_come()
    {
        for (int part = 1; part <= GoldenShipStock.PartsPerShip[1]; part++)
            GoldenShipStock.AddParts(1, part, 1, TransactionSource.Cheat, null);
        GoldenShipPopup popup = GoldenShipPopup.Instance;
        // Asks for ship 5, but ship 1 has a complete set and takes precedence.
        popup.Show(5);
        Run(0.5f);
        Assert.Equal(HangarDetailsPanel.GetShipName(1, 0), popup.WorkshopPage.ShipNameText.Value);
        popup.WorkshopPage.ClickNextShip();
        // Leaving the workshop tab and coming back must not undo the choice of ship 2.
        foreach (int tab in (int[])[2, 1])
            popup.Tabs[tab].Click();
        Assert.Equal(HangarDetailsPanel.GetShipName(2, 0), popup.WorkshopPage.ShipNameText.Value);
        // The new parts may have completed another ship.
        GoldenShipStock.AddChests(1, TransactionSource.Cheat, null);
        GoldenShipStock.AddKeys(1, TransactionSource.Cheat, null);
        popup.Tabs[0].Click();
        popup.OpenChestsButton.Click();
        popup.Tabs[1].Click();
        // Ship 1 is still buildable, so the new part makes the workshop select it again in place
        // of ship 2.
        Assert.Equal(HangarDetailsPanel.GetShipName(1, 0), popup.WorkshopPage.ShipNameText.Value);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(GameNumbers.ShipCount)] // has no golden form itself
    public void Red_dot_for_golden_ships_leads_to_a_key_that_can_be_made_and_disappears_once_it_is_made(int shown)
    {
        TestHangar.Own(shown);
        ProtectedData.Set(SaveKeys.CampaignLevel, 45);
        // Exactly enough for one key, so once it is made no pieces are left that could keep the
        // red dot on.
        GoldenShipStock.AddKeyPieces(GoldenShipWorkshop.PiecesPerKey, TransactionSource.Cheat, null);
        HangarOptions options = TestHangar.Open(shown).DetailsPanel.Options;
        Assert.True(options.GoldenFormButton.CanBeClicked(0) && options.GoldenFormRedDot.IsActiveSelf);
        options.GoldenFormButton.Click();
        Run(0.5f);
        Assert.True(GoldenShipPopup.Instance.CraftKeysButton.CanBeClicked(0));
        GoldenShipPopup.Instance.CraftKeysButton.Click();
        GoldenShipPopup.Instance.ClickClose();
        // The options were opened before the popup, so the dot has to be updated when the popup
        // closes.
        Assert.False(options.GoldenFormRedDot.IsActiveSelf);
    }
}
