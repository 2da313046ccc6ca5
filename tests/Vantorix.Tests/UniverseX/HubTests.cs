/*
 * Tests what the player does between runs of UniverseX: talents, weapons, the shop, energy,
 * chapter rewards and seasons. A test usually calls Begin, which prepares the hub and fills the
 * wallet, and then works either on the mode's classes directly or on the loaded hub scene through
 * clicks and taps. The wallet, the talents and the mode are shared static state that belongs to
 * the current player. PrepareHub is also where a change of season takes effect, so tests call it
 * again to simulate a later visit.
 */
namespace Vantorix.Tests;

public class HubTests : GameTest
{
    static UniverseXManager Mode => UniverseXManager.Instance;

    /// <summary>
    /// Grants come after PrepareHub, because that call can empty the wallet when it ends a season.
    /// </summary>
    static void Begin(int coins = 0, int sapphires = 0)
    {
        Mode.PrepareHub();
        Rewards.Grant(RewardType.UniverseXCoin, coins, TransactionSource.UniX_Test, null);
        Rewards.Grant(RewardType.UniverseXSapphire, sapphires, TransactionSource.UniX_Test, null);
    }

    /// <summary>
    /// Offers are renewed before the scene loads, so that the panel already finds them when it is
    /// shown.
    /// </summary>
    static UniverseXShopPanel OpenShop()
    {
        UniverseXManager.RenewDailyOffers();
        Scenes.Load("UniverseXHub");
        Run(1);
        UniverseXShopPanel shop = GameObject.FindFirst<UniverseXHubScreen>()!.ShopPanel;
        shop.Show();
        World.RunFrame();
        return shop;
    }

    static UniverseXTalent MiddleTalent(int row) => UniverseXTalentTree.Find(row, TalentSide.Middle)!;

    [Fact]
    public void Talents_are_unlocked_row_by_row_and_the_tree_branches_every_fourth_row()
    {
        Begin(coins: 10_000, sapphires: 19);
        UniverseXTalent side = UniverseXTalentTree.Find(4, TalentSide.Right)!;
        // Row 2 is refused while row 1 is missing, although there is enough money at this point.
        Assert.False(UniverseXTalentTree.TryLearn(MiddleTalent(2)));
        for (int row = 1; row <= 3; row++)
            Assert.True(UniverseXTalentTree.TryLearn(MiddleTalent(row)));
        // Row 3 is not enough for the side talent of row 4: it needs the middle one of its own row
        // first.
        Assert.False(UniverseXTalentTree.IsPrerequisiteLearned(side));
        Assert.True(UniverseXTalentTree.TryLearn(MiddleTalent(4)));
        Assert.True(UniverseXTalentTree.TryLearn(side));
        Assert.False(UniverseXTalentTree.TryLearn(UniverseXTalentTree.Find(5, TalentSide.Right)!));
        // A talent that has been learned cannot be bought a second time.
        Assert.False(UniverseXTalentTree.TryLearn(side));
        Assert.True(UniverseXWallet.Coins < 10_000 && UniverseXWallet.Sapphires < 19);
    }

    [Theory]
    [InlineData(1, TalentSide.Right)]
    [InlineData(2, TalentSide.Middle)]
    public void Talent_tree_recommends_only_upgrades_for_the_equipped_weapon(int weapon, TalentSide proposed)
    {
        Begin(coins: 50, sapphires: 10);
        Assert.True(UniverseXTalentTree.TryLearn(MiddleTalent(1)) && UniverseXTalentTree.TryLearn(MiddleTalent(2)));
        // After two rows, weapon 1 gets the talent on the right as a worthwhile proposal. With
        // weapon 2, the proposal is the middle one, and nothing counts as worth learning.
        Mode.Weapons.SetEquipped(weapon);
        Assert.Equal(
            (proposed, weapon == 1),
            (UniverseXTalentTree.SuggestedTalent.Side, UniverseXTalentTree.HasTalentWorthLearning)
        );
    }

    [Fact]
    public void Repeated_taps_learn_talents_for_coins_but_not_for_sapphires_until_the_player_pauses()
    {
        Begin(coins: 50, sapphires: 10);
        Mode.TabToOpen = UniverseXHubScreen.TalentTab;
        Scenes.Load("UniverseXHub");
        Run(1);
        ScriptedInput hand = new();
        Input.Source = hand;
        Button learn = GameObject.FindFirst<UniverseXTalentTab>()!.DetailView.LearnButton;
        List<(int Coins, int Sapphires)> left = [];
        // Twelve quick taps use up the 50 coins but must stop at the talent that costs sapphires.
        // After a pause of one second, a single tap spends the 10 sapphires.
        foreach (int taps in new[] { 12, 1 })
        {
            hand.Tap(learn.GetTapPoint(), taps);
            // Read before the pause, so the values show what the quick taps alone have done.
            left.Add((UniverseXWallet.Coins, UniverseXWallet.Sapphires));
            Run(1);
        }
        Assert.Equal([(0, 10), (0, 0)], left);
    }

    /// <summary>
    /// Weapon 1 needs no talent, so the expected numbers run from 2 to the number of weapons. A
    /// weapon that is missing, repeated or out of order breaks the sequence.
    /// </summary>
    [Fact]
    public void Each_weapon_is_unlocked_by_exactly_one_talent() =>
        Assert.Equal(
            Enumerable.Range(2, UniverseXWeapons.Count - 1),
            UniverseXTalentTree
                .All.Where(static talent => talent.Action == TalentAction.UnlockWeapon)
                .Select(static talent => talent.UnlockedWeapon)
        );

    [Fact]
    public void Each_talent_has_a_name_and_says_what_it_does()
    {
        Begin();
        // Compares whole texts, so it finds a name or an effect that is nothing but the
        // placeholder.
        Assert.DoesNotContain(
            LocalizationManager.MissingText,
            UniverseXTalentTree.All.SelectMany(static talent => new[] { talent.Name, talent.Effect })
        );
    }

    [Fact]
    public void Opening_the_hub_again_does_not_increase_the_bonuses_of_talents()
    {
        Begin();
        UniverseXTalentTree.LearnAllTalents();
        // The values are taken with all talents learned. Preparing the hub again has to calculate
        // them anew; adding the bonuses to the old values would raise them, and unlocking skills
        // again would lengthen the list.
        UniverseXShipStats ship = UniverseXShipStats.Instance;
        (float, int, int) first = (ship.TalentDamage, ship.MaxHealth, ship.UnlockedActiveSkills.Count);
        Mode.PrepareHub();
        Assert.Equal(first, (ship.TalentDamage, ship.MaxHealth, ship.UnlockedActiveSkills.Count));
        Assert.All(Mode.Weapons.Levels[1..], static level => Assert.Equal(UniverseXSkill.MaxLevel, level));
        Assert.Equal(UniverseXTypes.ShipClass.SSR, ship.ShipClass);
    }

    [Fact]
    public void Run_needs_energy_and_an_unlocked_chapter()
    {
        Begin();
        Assert.False(Mode.TryStartRun(2));
        Assert.True(Mode.TryStartRun(1));
        Assert.False(Mode.TryStartRun(1));
        Assert.Equal(4, UniverseXWallet.Energy);
        // Completing chapter 1 unlocks chapter 2, and the remaining 4 energy are taken away. The
        // last refusal is therefore about energy, while the first one was about the chapter.
        Mode.SetHighestWave(UniverseXWaves.WaveCount, chapterNumber: 1);
        UniverseXWallet.AddEnergy(-4, TransactionSource.UniX_Test, null);
        Mode.PrepareHub();
        Assert.False(Mode.TryStartRun(2));
    }

    [Fact]
    public void Two_taps_on_a_free_reward_grant_it_once()
    {
        Begin();
        UniverseXShopPanel shop = OpenShop();
        // Both clicks come before the next frame, so the first must block the second at once. Two
        // grants would give 10 sapphires instead of 5.
        shop.FreeGiftButtons[2].Click();
        shop.FreeGiftButtons[2].Click();
        Run(1);
        Assert.Equal(5, UniverseXWallet.Sapphires);
    }

    [Fact]
    public void Double_tap_on_Claim_does_not_buy_the_offer_below_it()
    {
        Begin(sapphires: 10);
        OpenShop().FreeGiftButtons[1].Click();
        Run(3);
        ScriptedInput hand = new();
        Input.Source = hand;
        // Remembered now, because the same point is used again after the popup has closed.
        Vector2 claim = RewardPopup.Instance.ClaimButton.GetTapPoint();
        hand.Click(claim);
        hand.Click(claim);
        Run(1);
        // The gift of 60 coins has arrived, and the 10 sapphires are still there, so the second
        // click did not reach the shop.
        Assert.Equal((false, 60, 10), (RewardPopup.Instance.IsOpen, UniverseXWallet.Coins, UniverseXWallet.Sapphires));
        // Proves that an offer really lies at that point: the same click now pays 10 sapphires for
        // 200 coins. Without this, the check above could pass for the wrong reason.
        hand.Click(claim);
        Run(1);
        Assert.Equal((260, 0), (UniverseXWallet.Coins, UniverseXWallet.Sapphires));
    }

    [Fact]
    public void Shop_offers_for_play_money_are_charged_and_granted()
    {
        Begin();
        // Adds just enough play money for both offers, so that a balance of 0 at the end shows
        // that each was charged once.
        ProtectedData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + 98);
        UniverseXShopPanel shop = OpenShop();
        foreach (Button offer in new[] { shop.SapphirePackButton, shop.PassButton })
        {
            // The offer only opens a card. The purchase follows with the buy button, and the
            // reward popup must be claimed before the next offer is clicked.
            offer.Click();
            Run(1);
            StorePurchasePopup.Instance.BuyButton.Click();
            Run(3);
            RewardPopup.Instance.ClaimButton.Click();
            Run(1);
        }
        Assert.Equal((0, 50, true), (PlayMoney.Balance, UniverseXWallet.Sapphires, UniverseXManager.HasPass));
        // One of two sapphire packs is left, while the pass can be bought only once and its button
        // disappears.
        Assert.Equal(("1/2", false), (shop.SapphirePacksLeftText.Value, shop.PassButton.GameObject.IsActive));
    }

    [Fact]
    public void Back_key_closes_the_store_card_before_the_shop()
    {
        Begin();
        UniverseXShopPanel shop = OpenShop();
        shop.SapphirePackButton.Click();
        Run(1);
        List<(int Popups, bool IsShopOpen)> seen = [];
        for (int presses = 0; presses < 2; presses++)
        {
            // Noted before each press: the card is open over the shop, then the shop alone. The
            // second press closes the shop, which is checked after the loop.
            seen.Add((PopupManager.Instance.OpenPopups.Count, shop.GameObject.IsActive));
            SceneBackKey.Instance.HandleKey();
            Run(1);
        }
        Assert.Equal([(1, true), (0, true)], seen);
        Assert.False(shop.GameObject.IsActive);
    }

    [Fact]
    public void Chapter_rewards_unlock_with_their_wave_and_the_golden_ones_also_need_the_pass()
    {
        Begin();
        Mode.SetHighestWave(8, chapterNumber: 1);
        int Open() =>
            Mode.Chapters[0]
                .Rewards.Count(static reward => reward.State == UniverseXTypes.ChapterRewardState.Claimable);
        // Wave 8 makes two rewards claimable. The purchase adds the pass and with it a third one,
        // while the rest of the chapter's ten stay locked.
        Assert.Equal(2, Open());
        Mode.ApplyPurchase(1);
        Assert.Equal(3, Open());
        Assert.Equal(10, Mode.Chapters[0].Rewards.Count);
    }

    [Fact]
    public void Season_end_pays_out_all_rewards_and_resets_the_rest()
    {
        Begin(coins: 500, sapphires: 57);
        UniverseXTalentTree.TryLearn(MiddleTalent(1));
        Mode.SetHighestWave(UniverseXWaves.WaveCount, chapterNumber: 1);
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        // Crystals that the completed chapter owes a player without the pass. They are added up
        // before the season ends, because the chapters start anew then.
        int promised = Mode.GetChapter(1)
            .Rewards.Where(static reward => reward.Prize.Id == RewardType.Crystal && !reward.IsPassOnly)
            .Sum(static reward => reward.Prize.Amount);
        // Makes the hub believe that the player was last here one season ago, which triggers the
        // payout and the reset.
        EnterSeason(-1);
        Assert.Equal(
            (0, 0, 1, 5),
            (UniverseXWallet.Coins, UniverseXWallet.Sapphires, Mode.FirstIncompleteChapter, UniverseXWallet.Energy)
        );
        Assert.False(UniverseXTalentTree.IsLearned(MiddleTalent(1)));
        // Sapphires were converted to crystals at once.
        Assert.True(Rewards.GetOwnedAmount(RewardType.Crystal) - crystals > promised);
        // Sapphires that were already converted must not be paid out again as an unclaimed reward.
        Assert.DoesNotContain((int)RewardType.UniverseXSapphire, UnclaimedRewards.EndPeriodsAndTake()!.Ids);
    }

    /// <summary>Opens the hub as if the player had last seen it so many seasons from now.</summary>
    static void EnterSeason(int lastSeenFromNow)
    {
        // Shifts the saved season number, which must be that of the current season, so Begin has
        // to come first. A negative number means an earlier season, a positive one a season that
        // has not come yet.
        ProtectedData.Set(SaveKeys.UniverseSeason, ProtectedData.Get(SaveKeys.UniverseSeason) + lastSeenFromNow);
        Mode.PrepareHub();
    }

    [Fact]
    public void New_season_is_announced_only_once()
    {
        Begin();
        EnterSeason(-1);
        for (int visit = 1; visit <= 2; visit++)
        {
            // The first visit shows the announcement. It is then hidden, and the second visit must
            // not bring it back.
            UniverseXManager.AnnounceNewSeason();
            Assert.Equal(visit == 1, ConfirmPopup.Instance.IsShown);
            ConfirmPopup.Instance.Hide();
            Run(1);
        }
    }

    /// <summary>The clock was ahead when the player last saw the hub.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(120)]
    public void Wrong_clock_does_not_end_a_season_twice(int seasonsAhead)
    {
        Begin(coins: 30);
        EnterSeason(seasonsAhead);
        // A reset would have set the coins to 0. They must stay, whether the saved season is 1 or
        // 120 ahead.
        Assert.Equal(30, UniverseXWallet.Coins);
    }

    [Fact]
    public void Chapter_progress_is_kept_if_the_mode_is_accessed_before_the_save_is_loaded()
    {
        Begin();
        Mode.SetHighestWave(UniverseXWaves.WaveCount, chapterNumber: 1);
        SaveData.Save();
        World.RunFrame();
        // Repeats the steps of a restart by hand, since TestProfile.Restart leaves no room to
        // access the mode before the save is open. The folder is kept because World.Reset may
        // clear it.
        string folder = SavedValues.Folder;
        World.Reset();
        SavedValues.Folder = folder;
        // This early access creates the mode without a save, so it reports chapter 1 as for a new
        // player. That state must neither remain nor overwrite the saved progress, which is back
        // once the save is open and the hub is prepared.
        Assert.Equal(1, Mode.FirstIncompleteChapter);
        SaveData.OpenWithoutBoot();
        Mode.PrepareHub();
        Assert.Equal(2, Mode.FirstIncompleteChapter);
    }
}
