namespace Vantorix.Tests;

public class HangarTests : GameTest
{
    public HangarTests()
    {
        for (int ship = 1; ship <= 3; ship++)
            Own(ship);
    }

    static void Own(int ship) => ProtectedData.Set(Ships.GetOwnedKey(ship), 1);

    static void Give(int gold = 0, int crystals = 0, int pieces = 0, int orbs = 0, int stones = 0, int kind = 1)
    {
        ProtectedData.Set(SaveKeys.Gold, gold);
        ProtectedData.Set(SaveKeys.Crystals, crystals);
        ProtectedData.Set(SaveKeys.ShipPieces, pieces);
        ProtectedData.Set(SaveKeys.BossRushOrbs, orbs);
        ProtectedData.Set(SaveKeys.EvolveStones + kind, stones);
    }

    static string BalanceText(int kind) =>
        $"{ProtectedData.Get(SaveKeys.Gold)} {ProtectedData.Get(SaveKeys.Crystals)} {ItemStock.GetShipPieces()} {BossRushState.GetOrbs()} {StoneStock.GetCount(kind)}";

    static HangarScreen Open(int ship)
    {
        Scenes.Load("Hangar");
        Run(0.2f);
        HangarScreen hub = HangarScreen.Instance!;
        hub.ClickShip(ship);
        Run(0.1f);
        return hub;
    }

    static void ConfirmDialog()
    {
        Run(0.5f);
        ConfirmPopup.Instance.YesButton.Click();
        Run(0.5f);
    }

    [Theory]
    [InlineData(1, 0, 1000, 0, 0, 0, 1, "0 0 0 0 0")]
    [InlineData(1, 0, 999, 0, 0, 0, 0, "999 0 0 0 0")]
    [InlineData(1, 4, 4000, 0, 0, 0, 4, "4000 0 0 0 0")] // every fifth level also costs stones
    [InlineData(1, 4, 4000, 0, 0, 1, 5, "0 0 0 0 0")]
    [InlineData(1, 14, 0, 10, 0, 9, 15, "0 0 0 0 5")]
    [InlineData(12, 0, 9, 9, 1, 0, 1, "9 9 0 0 0")]
    [InlineData(1, 30, 0, 99, 0, 99, 30, "0 99 0 0 99")] // not promoted
    [InlineData(1, 40, 99, 99, 0, 99, 40, "99 99 0 0 99")]
    public void Double_click_on_a_power_upgrade_pays_and_upgrades_only_once(
        int ship,
        int power,
        int gold,
        int crystals,
        int pieces,
        int stones,
        int then,
        string left
    )
    {
        Own(ship);
        ProtectedData.Set(SaveKeys.ShipPowerLevel + ship, power);
        Give(gold, crystals, pieces, 0, stones, ShipPrices.GetStoneKind(ship));
        HangarScreen hub = Open(ship);
        // The second click comes while the upgrade effect is still playing.
        hub.PowerUpgradeCard.ClickUpgrade();
        hub.PowerUpgradeCard.ClickUpgrade();
        Assert.Equal((then, left), (Ships.GetPowerLevel(ship), BalanceText(ShipPrices.GetStoneKind(ship))));
    }

    /// <summary>
    /// Taps six times in quick succession and, after a pause, once more. Returns the gold and crystals left after each
    /// series.
    /// </summary>
    static (int Gold, int Crystals)[] TapRapidlyThenOnce(Vector2 at)
    {
        ScriptedInput hand = new();
        Input.Source = hand;
        return
        [
            .. new[] { 6, 1 }.Select(taps =>
            {
                hand.Tap(at, taps);
                Run(1);
                return (ProtectedData.Get(SaveKeys.Gold), ProtectedData.Get(SaveKeys.Crystals));
            }),
        ];
    }

    /// <summary>From a certain level on, upgrades of the first ship cost crystals instead of gold.</summary>
    [Theory]
    [InlineData(false, 13, 14000, 10)]
    [InlineData(true, 4, 50000, 50)]
    public void Rapid_upgrade_taps_stop_when_the_price_changes_from_gold_to_crystals(
        bool isLimit,
        int level,
        int gold,
        int crystals
    )
    {
        ProtectedData.Set((isLimit ? SaveKeys.ShipLimitLevel : SaveKeys.ShipPowerLevel) + 1, level);
        Give(gold, crystals, stones: 99);
        HangarScreen hub = Open(1);
        Assert.Equal(
            [(0, crystals), (0, 0)],
            TapRapidlyThenOnce((isLimit ? hub.LimitUpgradeCard : hub.PowerUpgradeCard).LevelCard.Button.GetTapPoint())
        );
    }

    [Fact]
    public void Rapid_upgrade_taps_do_not_buy_the_missing_gold_with_crystals()
    {
        Give(ShipPrices.GetNextPowerLevelPrice(3, 0).Gold, crystals: 10);
        Button raise = Open(3).PowerUpgradeCard.LevelCard.Button;
        Bounds box = raise.Rect.WorldBounds;
        // The button that buys the missing gold appears at this position.
        (int Gold, int Crystals)[] left = TapRapidlyThenOnce(
            Canvas.ToView(raise.Transform, box.Center + box.Size * new Vector2(0.4f, 0.2f))
        );
        Assert.Equal((0, 10), left[0]);
        Assert.True(left[1].Crystals < 10);
    }

    [Fact]
    public void Rapid_taps_on_the_buy_button_of_a_drone_do_not_upgrade_it()
    {
        const int Gold = 500_000;
        Give(Gold);
        ItemStock.AddDroneTickets(99, false, null, TransactionSource.None);
        HangarScreen hub = Open(1);
        hub.DetailsPanel.ShowTab(HangarDetailsPanel.DroneTab);
        HangarDronePanel drones = hub.DetailsPanel.DronesPage;
        drones.Select(Enumerable.Range(1, GameNumbers.DroneCount).First(static drone => !Drones.IsOwned(drone)));
        Run(0.5f);
        int bought = Gold - Drones.GetPrice(drones.SelectedDrone, false).Gold;
        int raised = Drones.GetNextUpgradePrice(drones.SelectedDrone, 0)!.Value.Gold;
        Bounds box = drones.BuyWithTicketsButton.Rect.WorldBounds;
        (int Gold, int Crystals)[] left = TapRapidlyThenOnce(
            Canvas.ToView(drones.BuyWithTicketsButton.Transform, box.Center - box.Size * new Vector2(0.25f, 0))
        );
        Assert.Equal((bought, bought - raised), (left[0].Gold, left[1].Gold));
    }

    [Fact]
    public void Drone_at_its_first_maximum_level_needs_a_promotion_before_the_next_upgrade()
    {
        const int Drone = 1;
        while (Drones.GetLevel(Drone, 0) < GameNumbers.MaxSkinLevelBeforePromotion)
        {
            Assert.True(Drones.GetNextUpgradePrice(Drone, 0) is { Gold: > 0, Orbs: 0 });
            PlayerHangar.RaiseDroneLevel(Drone);
        }
        Assert.True(Drones.GetNextUpgradePrice(Drone, 0) is { Gold: 0, Orbs: > 0 });
        Drones.Promote(Drone, 0);
        Assert.True(Drones.GetNextUpgradePrice(Drone, 0) is { Gold: > 0, Orbs: 0 });
    }

    [Fact]
    public void Drone_list_opens_scrolled_to_the_best_drone()
    {
        PlayerHangar.SetDroneOwned(8);
        HangarScreen hub = Open(1);
        hub.DetailsPanel.ShowTab(HangarDetailsPanel.DroneTab);
        HangarDronePanel drones = hub.DetailsPanel.DronesPage;
        Bounds card = drones.DroneCards[drones.SelectedDrone - 1].Rect.WorldBounds;
        Bounds strip = drones.CardScroll.Get<UIRect>()!.WorldBounds;
        Assert.Equal(8, drones.SelectedDrone);
        Assert.InRange(card.Center.X, strip.Min.X, strip.Max.X);
    }

    [Fact]
    public void Double_click_on_the_expert_rank_button_buys_only_one_rank()
    {
        Inventory.AddBattleExperience(1, Inventory.ExperienceByExpertRank[3]);
        Price first = ExpertSlots.GetRankPrice(1);
        Give(gold: 500_000, stones: 500);
        Open(1);
        ExpertItemsPopup.Instance.Show(1);
        Run(0.5f);
        int rank = Inventory.GetExpertRank(1);
        ExpertItemsPopup.Instance.RankUpButton.Click();
        ExpertItemsPopup.Instance.RankUpButton.Click();
        Assert.Equal((rank + 1, 500_000 - first.Gold), (Inventory.GetExpertRank(1), ProtectedData.Get(SaveKeys.Gold)));
        Run(0.6f);
        ExpertItemsPopup.Instance.RankUpButton.Click();
        Assert.Equal(rank + 2, Inventory.GetExpertRank(1));
    }

    [Fact]
    public void Double_click_selects_a_costume_or_a_luck_item_without_deselecting_it_again()
    {
        const int Ship = 1;
        const int Costume = 3;
        Open(Ship);
        PlayerHangar.SetCostumeOwned(Ship, Costume, true);
        ItemStock.AddDroneTickets(1, false, null, TransactionSource.None);
        ScriptedInput hand = new();
        Input.Source = hand;

        void Click(Button button, int times)
        {
            Vector2 at = button.GetTapPoint();
            for (int i = 0; i < times; i++)
                hand.Click(at);
            hand.RunSteps();
            Run(1);
        }

        CostumePopup.Instance.Show(Ship);
        Run(0.5f);
        Button dress = CostumePopup.Instance.CostumeButtons[Costume - 1];
        Click(dress, 2);
        Assert.Equal(Costume, Costumes.GetEquippedCostume(Ship));
        Click(dress, 1);
        Assert.Equal(0, Costumes.GetEquippedCostume(Ship));
        StoneFusionPopup.Instance.Show(Ship);
        Run(0.5f);
        FusionLuckItem ticket = StoneFusionPopup.Instance.LuckItems[1];
        Click(ticket.Button, 2);
        Assert.True(ticket.IsChosen);
    }

    [Fact]
    public void Closing_the_matrix_returns_to_the_expert_item_that_was_looked_up_there()
    {
        const int Ship = 3;
        Open(Ship);
        ExpertItemId wanted = ExpertItemRewards.All[5];
        ProtectedData.Set(SaveKeys.ShipExpertRank + Ship, GameNumbers.MaxExpertRank);
        ExpertItemsPopup.Instance.Show(Ship, wanted);
        Run(0.5f);
        ExpertItemsPopup.Instance.SlotCards[1].Button.Click();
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
        Open(Ship);
        bool[] isGrey = new bool[3];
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

    [Fact]
    public void Upgrade_quest_opens_the_hangar_at_a_ship_that_can_be_upgraded()
    {
        const int Best = 5;
        Own(Best);
        ProtectedData.Set(SaveKeys.ShipPowerLevel + Best, 20);
        Give(gold: ShipUpgrades.GetNextPrices(2).First().Gold);
        QuestDestinations.FindAction(QuestPlace.Upgrade)!();
        Run(2);
        Assert.True(
            ShipUpgrades.CanUpgrade(HangarScreen.Instance!.SelectedShip),
            $"ship {HangarScreen.Instance.SelectedShip}"
        );
    }

    [Theory]
    [InlineData(0)]
    [InlineData(8)]
    public void Upgrade_quest_opens_the_best_owned_ship_and_not_one_on_sale_if_no_upgrade_is_affordable(int lent)
    {
        const int Best = 5;
        Own(Best);
        Give(crystals: RentedShip.DayPrice);
        Assert.Equal(lent > 0, RentedShip.TryRent(lent, forDay: true));
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        SaveData.SetInt(SaveKeys.DaysPlayed, 9);
        SaveData.SetInt(SaleOfTheDay.PackKey, (int)SalePackType.Ship6);
        SaveData.SetInt("TimeSale", TrustedTime.Instance.Now.DayOfYear);
        PlayerValues.WriteTimestamp(SaveKeys.SalePackEnd, TrustedTime.Instance.Now.AddHours(1));
        Give();
        QuestDestinations.FindAction(QuestPlace.Upgrade)!();
        Run(2);
        Assert.Equal((true, Best), (SaleOfTheDay.IsRunning, HangarScreen.Instance!.SelectedShip));
    }

    [Fact]
    public void Power_and_limit_upgrades_take_effect_in_the_next_battle()
    {
        float before = new TestShip(2, 5).Controller.Weapons.Current.CalculateDamage(1);
        int cap = WeaponPower.GetCap(2);
        Give(gold: 5000, stones: 1, kind: 2);
        HangarScreen hub = Open(2);
        hub.PowerUpgradeCard.ClickUpgrade();
        Run(0.6f);
        hub.LimitUpgradeCard.ClickUpgrade();
        Run(0.05f);
        TestProfile.Restart();
        Assert.True(new TestShip(2, 5).Controller.Weapons.Current.CalculateDamage(1) > before);
        Assert.Equal((cap + 1, "3000 0 0 0 0"), (WeaponPower.GetCap(2), BalanceText(2)));
    }

    [Fact]
    public void Gain_in_combat_power_is_formatted_for_the_selected_language()
    {
        LocalizationManager.Instance.ChangeLanguage(LanguageSetting.German);
        HangarScreen hub = Open(1);
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 1, 30);
        hub.UpdateCombatPower(false);
        Assert.Matches(@"^\+\d{1,3}\.\d{3}$", hub.CombatPowerGainText.Value);
    }

    [Fact]
    public void Promotion_allows_power_upgrades_beyond_level_30()
    {
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 1, 30);
        Give(crystals: 25, orbs: 21, stones: 10);
        HangarScreen hub = Open(1);
        hub.PowerUpgradeCard.ClickUpgrade();
        ConfirmDialog();
        Run(0.6f);
        hub.PowerUpgradeCard.ClickUpgrade();
        Assert.Equal((31, "0 0 0 1 0", 1), (Ships.GetPowerLevel(1), BalanceText(1), TechProgress.GetAvailableCores()));
    }

    [Theory]
    [InlineData(4, 20000, 0, 0, true, "0 0 0 0 0")]
    [InlineData(5, 99999, 0, 0, false, "99999 0 0 0 0")] // requires ship 4
    [InlineData(11, 0, 500, 50, true, "0 0 0 0 0")]
    [InlineData(12, 0, 999, 99, false, "0 999 99 0 0")] // requires ship 8, which has not evolved twice
    public void Ship_can_be_bought_only_after_the_ships_that_it_requires(
        int ship,
        int gold,
        int crystals,
        int pieces,
        bool owned,
        string left
    )
    {
        foreach (int source in (int[])[3, 7, 2])
        {
            if (ship > 10)
                Own(source);
            ProtectedData.Set(SaveKeys.ShipEvolveStage + source, 2);
        }
        Give(gold, crystals, pieces);
        HangarScreen hub = Open(ship);
        hub.DetailsPanel.ClickUnlock();
        if (owned)
            ConfirmDialog();
        Assert.Equal((owned, left), (Ships.IsOwned(ship), BalanceText(1)));
    }

    [Theory]
    [InlineData(4, 10, 40, 1, 0)]
    [InlineData(3, 10, 40, 0, 40)]
    [InlineData(4, 9, 40, 0, 40)]
    [InlineData(4, 10, 39, 0, 39)]
    public void Evolving_requires_limit_and_power_levels_and_costs_stones(
        int limit,
        int power,
        int stones,
        int stage,
        int left
    )
    {
        ProtectedData.Set(SaveKeys.ShipLimitLevel + 2, limit);
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 2, power);
        Give(stones: stones, kind: 2);
        Open(2).DetailsPanel.ClickEvolve();
        Assert.Equal((stage, left), (PlayerHangar.GetEvolveStage(2), StoneStock.GetCount(2)));
    }

    [Fact]
    public void Switching_ships_quickly_does_not_show_the_halo_of_an_evolved_ship_on_another_one()
    {
        ProtectedData.Set(SaveKeys.ShipEvolveStage + 2, 1);
        HangarScreen hub = Open(2);
        Run(0.65f);
        hub.ClickShip(1);
        Run(1.5f);
        Assert.Equal(0, GameObject.FindFirst<ShipSkin>()!.Halo!.Color.A);
        hub.ClickShip(2);
        Run(2);
        Assert.NotEqual(0, GameObject.FindFirst<ShipSkin>()!.Halo!.Color.A);
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 0)]
    public void Unowned_merged_ship_shows_its_two_parts_and_greys_out_those_that_have_not_evolved_twice(
        int evolved,
        float grey
    )
    {
        const int Merged = 11;
        foreach (int part in Ships.GetRequiredShips(Merged))
        {
            Own(part);
            PlayerHangar.SetEvolveStage(part, evolved);
        }
        Image[] parts = Open(Merged).DetailsPanel.RequiredShipImages;
        Assert.All(parts, part => Assert.Equal((true, grey), (part.GameObject.IsActive, part.Effects.Grey)));
    }

    [Fact]
    public void Bought_skin_is_equipped_at_once_and_can_be_upgraded()
    {
        Give(gold: 101500, stones: 12);
        FavouriteShip.Choose(1);
        HangarScreen hub = Open(1);
        hub.DetailsPanel.ShowTab(HangarDetailsPanel.SkinTab);
        hub.DetailsPanel.SkinsPage.PreviewSkin(1);
        hub.DetailsPanel.SkinsPage.BuyOrEquip();
        ConfirmDialog();
        Run(0.6f);
        hub.DetailsPanel.SkinsPage.ClickUpgradeSkin();
        Run(0.05f);
        TestProfile.Restart();
        EquippedLooks.EquipShipSkins();
        Assert.Equal((1, 1, "500 0 0 0 1"), (BattleSkins.GetSkin(1), PlayerHangar.GetSkinLevel(1, 1), BalanceText(1)));
        // The home screen shows the favourite ship in this skin.
        Assert.Equal((1, 1), FavouriteShip.Shown);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void Upgrading_a_skin_asks_for_confirmation_if_its_ship_is_not_owned(bool hasShip, int level)
    {
        const int Ship = 7;
        const int Skin = 2;
        Price cost = Skins.GetUpgradePrice(Ship, Skin, 0);
        Give(gold: cost.Gold, stones: cost.Stones, kind: cost.StoneKind);
        Rewards.Grant(RewardType.Ship7Skin2, 1, TransactionSource.None, null);
        if (hasShip)
            Own(Ship);
        HangarScreen hub = Open(Ship);
        hub.DetailsPanel.ShowTab(HangarDetailsPanel.SkinTab);
        hub.DetailsPanel.SkinsPage.PreviewSkin(Skin);
        hub.DetailsPanel.SkinsPage.ClickUpgradeSkin();
        Assert.Equal(
            (level, hasShip ? 0 : cost.Gold),
            (PlayerHangar.GetSkinLevel(Ship, Skin), ProtectedData.Get(SaveKeys.Gold))
        );
        if (!hasShip)
            ConfirmDialog();
        Assert.Equal((1, 0), (PlayerHangar.GetSkinLevel(Ship, Skin), ProtectedData.Get(SaveKeys.Gold)));
    }

    /// <summary>
    /// Players can start a battle with the ship for gold before they own it, so the skin is already useful.
    /// </summary>
    [Fact]
    public void Skin_bought_before_its_ship_is_equipped_at_once()
    {
        const int Ship = 4;
        Price cost = Skins.GetPrice(Ship, 1)!.Value;
        Give(crystals: cost.Crystals, stones: cost.Stones, kind: cost.StoneKind);
        HangarScreen hub = Open(Ship);
        hub.DetailsPanel.ShowTab(HangarDetailsPanel.SkinTab);
        hub.DetailsPanel.SkinsPage.PreviewSkin(1);
        hub.DetailsPanel.SkinsPage.BuyOrEquip();
        ConfirmDialog();
        TestProfile.Restart();
        EquippedLooks.EquipShipSkins();
        Assert.Equal((false, true, 1), (Ships.IsOwned(Ship), Skins.IsOwned(Ship, 1), BattleSkins.GetSkin(Ship)));
    }

    [Fact]
    public void Merged_skin_shows_its_two_source_skins_and_greys_out_the_missing_one()
    {
        const int Ship = 3;
        ProtectedData.Set($"{SaveKeys.ShipSkinOwned}{Ship}{Skins.GetMergeSources(Ship)[0]}", 1);
        SkinsPage skins = Open(Ship).DetailsPanel.SkinsPage;
        skins.PreviewSkin(Skins.MergedSkin);
        Assert.Equal(
            (true, 0, 1),
            (
                skins.MergeSection.IsActiveSelf,
                skins.MergeSourceImages[0].Effects.Grey,
                skins.MergeSourceImages[1].Effects.Grey
            )
        );
    }

    [Fact]
    public void Skin_that_requires_a_VIP_level_leads_to_the_VIP_page_and_back_to_the_skin()
    {
        const int Ship = 9;
        HangarScreen hub = Open(Ship);
        hub.DetailsPanel.ShowTab(HangarDetailsPanel.SkinTab);
        hub.DetailsPanel.SkinsPage.PreviewSkin(1);
        hub.DetailsPanel.SkinsPage.BuyOrEquip();
        ConfirmDialog();
        Assert.Equal("Vip", Scenes.ActiveName);
        SceneHistory.GoBack();
        Run(1);
        Assert.Equal(
            (Ship, true, 1),
            (
                HangarScreen.Instance!.SelectedShip,
                HangarScreen.Instance.DetailsPanel.ShowsSkins,
                HangarScreen.Instance.DetailsPanel.SkinsPage.PreviewedSkin
            )
        );
    }

    /// <summary>
    /// Collected skin pieces add damage only to the default skin and the first one, so changing to another skin costs
    /// some damage.
    /// </summary>
    [Fact]
    public void Damage_bonus_shown_for_each_skin_matches_its_damage_in_battle()
    {
        const int Ship = 4;
        float plain = DamageIn(0);
        foreach (
            MatrixItem skin in new[] { RewardType.Ship4Skin2, RewardType.Ship4Skin3 }
                .Select(MatrixItem.Find)
                .OfType<MatrixItem>()
        )
            MatrixStock.AddPieces((int)skin.Rank, skin.Number, 15);
        SkinsPage skins = Open(Ship).DetailsPanel.SkinsPage;
        string[] told =
        [
            .. Enumerable
                .Range(0, 4)
                .Select(look =>
                {
                    skins.PreviewSkin(look);
                    return skins.DamageText.Value;
                }),
        ];
        Assert.Equal(
            Enumerable.Range(0, 4).Select(look => $"Damage +{MathF.Round(100 * (DamageIn(look) / plain - 1))}%"),
            told
        );

        static float DamageIn(int look)
        {
            TestShip ship = new(Ship, 5);
            BattleSkins.SetSkin(Ship, look);
            return ship.Controller.Weapons.Current.CalculateDamage(1) * HitDamage.ApplyBonuses(1, DamageType.None);
        }
    }

    [Theory]
    [InlineData(1, false, 4000, 12, 0, 1, "0 0 0")]
    [InlineData(1, true, 4000, 12, 12, 1, "4000 12 0")]
    [InlineData(1, false, 4000, 11, 12, 0, "2000 1 12")] // bought, but not upgraded
    [InlineData(3, false, 90000, 90, 90, -1, "90000 90 90")] // requires drone 2
    public void Drone_can_be_bought_and_upgraded_with_tickets_or_pieces(
        int drone,
        bool inPieces,
        int gold,
        int tickets,
        int pieces,
        int level,
        string left
    )
    {
        Give(gold, pieces: pieces);
        ProtectedData.Set(SaveKeys.DroneTickets, tickets);
        HangarDetailsPanel screen = Open(1).DetailsPanel;
        screen.ShowTab(HangarDetailsPanel.DroneTab);
        screen.DronesPage.Select(drone);
        screen.DronesPage.BuyDrone(inPieces);
        screen.DronesPage.Upgrade(0, inPieces);
        Assert.Equal(
            (level, left),
            (
                Drones.IsOwned(drone) ? Drones.GetLevel(drone, 0) : -1,
                $"{ProtectedData.Get(SaveKeys.Gold)} {ItemStock.GetDroneTickets()} {ItemStock.GetShipPieces()}"
            )
        );
    }

    [Theory]
    [InlineData(9, 10000, 3, 1, 10, "0 0 0 0 0")]
    [InlineData(9, 9999, 3, 1, 0, "9999 0 1 0 3")]
    [InlineData(9, 10000, 2, 1, 0, "10000 0 1 0 2")]
    [InlineData(9, 10000, 3, 0, 0, "10000 0 0 0 3")]
    public void Fusion_turns_three_stones_into_one_of_a_higher_kind(
        int kind,
        int gold,
        int stones,
        int pieces,
        int made,
        string left
    )
    {
        Give(gold, pieces: pieces, stones: stones, kind: kind);
        Assert.Equal(
            (made, left),
            (StoneFusion.Fuse(kind, withShip: false, withTicket: false, withPiece: true), BalanceText(kind))
        );
        Assert.Equal(made == 10 ? 1 : 0, StoneStock.GetCount(10));
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(5, true)]
    [InlineData(9, true)]
    public void Fusion_popup_warns_if_all_possible_stones_are_for_ships_that_are_not_owned(int kind, bool says)
    {
        for (int ship = 1; ship <= 5; ship++)
            Own(ship);
        StoneFusionPopup furnace = StoneFusionPopup.Instance;
        furnace.Show(kind);
        string words = Localizer.Localize(
            "store_ships_to_come",
            string.Join(
                ", ",
                StoneFusion.GetOutcomes(kind, 0).Select(static o => HangarDetailsPanel.GetShipName(o.Kind, 0))
            )
        );
        Assert.Equal(says ? words : "", furnace.UnownedShipsText.Value);
    }

    [Fact]
    public void Fusion_popup_can_be_closed_after_an_attempt_with_too_few_stones()
    {
        Give(gold: 9000, stones: 2);
        StoneFusionPopup furnace = StoneFusionPopup.Instance;
        furnace.Show(1);
        Run(0.5f);
        furnace.ClickFuse();
        furnace.ClickClose();
        Run(0.5f);
        Assert.False(furnace.IsShown);
    }

    [Fact]
    public void Ship_for_fusion_luck_can_be_bought_in_the_fusion_popup_and_is_then_selected()
    {
        Give(gold: 600, stones: 3, kind: 2);
        StoneFusionPopup.Instance.Show(2);
        World.RunFrame();
        StoneFusionPopup.Instance.LuckItems[0].Button.Click();
        ConfirmDialog();
        Assert.Equal(
            (100, 1, true),
            (ProtectedData.Get(SaveKeys.Gold), ExtraShips.GetStock(2), StoneFusionPopup.Instance.LuckItems[0].IsChosen)
        );
    }

    [Fact]
    public void Reward_of_golden_chests_is_shown_even_if_the_player_closes_the_popup_right_after_opening()
    {
        GoldenShipStock.AddChests(2, TransactionSource.Cheat, null);
        GoldenShipStock.AddKeys(2, TransactionSource.Cheat, null);
        GoldenShipPopup.Instance.ShowChests();
        Run(0.5f);
        GoldenShipPopup.Instance.OpenChestsButton.Click();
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
        popup.Show(5);
        Run(0.5f);
        Assert.Equal(HangarDetailsPanel.GetShipName(1, 0), popup.WorkshopPage.ShipNameText.Value);
        popup.WorkshopPage.ClickNextShip();
        foreach (int tab in (int[])[2, 1])
            popup.Tabs[tab].Click();
        Assert.Equal(HangarDetailsPanel.GetShipName(2, 0), popup.WorkshopPage.ShipNameText.Value);
        // The new parts may have completed another ship.
        GoldenShipStock.AddChests(1, TransactionSource.Cheat, null);
        GoldenShipStock.AddKeys(1, TransactionSource.Cheat, null);
        popup.Tabs[0].Click();
        popup.OpenChestsButton.Click();
        popup.Tabs[1].Click();
        Assert.Equal(HangarDetailsPanel.GetShipName(1, 0), popup.WorkshopPage.ShipNameText.Value);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(GameNumbers.ShipCount)] // has no golden form itself
    public void Red_dot_for_golden_ships_leads_to_a_key_that_can_be_made_and_disappears_once_it_is_made(int shown)
    {
        Own(shown);
        ProtectedData.Set(SaveKeys.CampaignLevel, 45);
        GoldenShipStock.AddKeyPieces(GoldenShipWorkshop.PiecesPerKey, TransactionSource.Cheat, null);
        HangarOptions side = Open(shown).DetailsPanel.Options;
        Assert.True(side.GoldenFormButton.CanBeClicked(0) && side.GoldenFormRedDot.IsActiveSelf);
        side.GoldenFormButton.Click();
        Run(0.5f);
        Assert.True(GoldenShipPopup.Instance.CraftKeysButton.CanBeClicked(0));
        GoldenShipPopup.Instance.CraftKeysButton.Click();
        GoldenShipPopup.Instance.ClickClose();
        Assert.False(side.GoldenFormRedDot.IsActiveSelf);
    }

    [Theory]
    [InlineData(60, 50, false)]
    [InlineData(60, 161, true)] // leaves enough for the next ship
    [InlineData(20, 50, true)] // the savings goal is not mentioned yet at this level
    public void Red_dot_ignores_upgrades_that_would_use_crystals_saved_for_the_next_ship(
        int level,
        int crystals,
        bool calls
    )
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 1, 15);
        Give(crystals: crystals);
        Assert.Equal(calls, ShipUpgrades.CanUpgrade(1));
        Assert.Equal(calls, Open(1).PowerUpgradeCard.LevelCard.SavingsText.Value == "");
    }

    [Theory]
    [InlineData(3000, 4, 2, 1)]
    [InlineData(2999, 4, 0, 0)] // not enough gold for both the fusion and the upgrade
    [InlineData(3000, 3, 0, 0)] // ship 1 needs one of them itself
    public void Fusion_is_suggested_if_spare_stones_can_pay_for_the_upgrade_of_another_ship(
        int gold,
        int stones,
        int ship,
        int kind
    )
    {
        Give(gold, stones: stones);
        Assert.Equal((ship, kind), StoneGuide.SuggestedFusion);
    }

    [Theory]
    [InlineData(10, false)]
    [InlineData(11, true)] // the planet before is finished
    public void Dialog_for_missing_stones_suggests_the_planet_that_drops_them_only_if_it_is_unlocked(
        int reached,
        bool leads
    )
    {
        const int Wanted = 3;
        TypicalPlayers.SetUpPlayer(180);
        ProtectedData.Set(SaveKeys.PlanetLevel, reached);
        Scenes.Load("Hangar");
        Run(0.2f);
        StoneGuide.ShowSources(new(Stones: 1, StoneKind: Wanted));
        Assert.Equal(
            leads,
            ConfirmPopup.Instance.ContentText.Value.Contains(Planet.All[1].Title, StringComparison.Ordinal)
        );
    }

    [Fact]
    public void Combat_power_includes_ship_upgrades_and_evolution_as_well_as_wings_and_expert_items()
    {
        for (int ship = 2; ship <= 3; ship++)
            ProtectedData.Set(Ships.GetOwnedKey(ship), 0);
        CombatPowerCalculator power = new();
        Assert.Equal(34000, power.CalculateTotal());
        ProtectedData.Set(SaveKeys.ShipPowerLevel + 1, 10);
        ProtectedData.Set(SaveKeys.ShipLimitLevel + 1, 5);
        ProtectedData.Set(SaveKeys.ShipEvolveStage + 1, 1);
        PlayerHangar.SetWingOwned(3, true);
        // Ship 1 counts 18,500: once as the first ship, once as the best one, and a tenth in the sum of all ships.
        Assert.Equal(34000 + 2 * 8500 + 800 + 1500 + 15000, power.CalculateTotal());
        Inventory.AddItem(
            new OwnedExpertItem { Id = (int)ExpertItemId.Amplifier, Rarity = (int)ExpertItemRarity.Epic },
            default,
            isCheat: true
        );
        Assert.Equal(34000 + 2 * 8500 + 800 + 1500 + 15000 + 7000, power.CalculateTotal());
    }

    [Theory]
    [InlineData(20000, 1)]
    [InlineData(200000, 2)]
    [InlineData(1835000, 5)]
    public void Combat_power_determines_the_range_of_opponents_for_matches(int power, int range)
    {
        SaveData.SetInt(CombatPowerCalculator.CheatKey, power);
        CombatPowerCalculator strength = new();
        Assert.Equal(range, strength.GetMatchRange(CombatPowerCalculator.GetMatchRangeLimits()));
    }

    [Fact]
    public void Price_turns_from_red_to_white_once_the_player_can_afford_it()
    {
        Give();
        Text cost = Open(4).DetailsPanel.UnlockPrice.Parts[0].AmountText;
        Assert.Equal(PriceTag.UnaffordableColor, cost.Color);
        Give(gold: ShipPrices.GetShipPrice(4).Gold);
        Run(0.1f);
        Assert.Equal(Color.White, cost.Color);
    }

    [Fact]
    public void Popups_below_the_shop_show_what_was_bought_when_it_closes()
    {
        HangarScreen hub = Open(4);
        ExpertItemsPopup.Instance.Show(1);
        Run(0.5f);
        StoneFusionPopup.Instance.Show(1);
        Run(0.5f);
        ShopPopup.Show(ShopContents.Tab.Gold);
        Run(0.5f);
        Own(4);
        StoneStock.Add(1, 7, null, TransactionSource.None);
        ItemStock.AddDroneTickets(10, false, null, TransactionSource.None);
        ShopPopup.Instance.Hide();
        Run(0.5f);
        Assert.Equal("x10", StoneFusionPopup.Instance.LuckItems[1].StockText.Value);
        StoneFusionPopup.Instance.Hide();
        Run(0.5f);
        Assert.Equal("7/10", ExpertItemsPopup.Instance.RankPrice.Parts[1].AmountText.Value);
        ExpertItemsPopup.Instance.Hide();
        Run(0.5f);
        Assert.True(hub.DetailsPanel.OwnedShipPage.IsActiveSelf);
    }

    [Fact]
    public void New_ship_is_presented_after_the_player_has_claimed_the_reward()
    {
        RewardPopup.Instance.Show(new RewardList().Grant(RewardType.Ship8, 1, TransactionSource.Spin));
        Run(3);
        Assert.False(ShipUnlockedPopup.HasInstance);
        RewardPopup.Instance.ClickClaim();
        Run(4);
        Assert.True(ShipUnlockedPopup.HasInstance);
    }
}
