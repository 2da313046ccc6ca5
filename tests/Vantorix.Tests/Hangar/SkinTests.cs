/*
 * Buys, upgrades and previews ship skins on the hangar pages and compares the outcome with saved
 * data and battle damage. Where something is bought, the funds are set to the exact price, so an
 * empty balance shows that the right amount was taken. The purchase tests then restart the profile
 * and call EquipShipSkins, so that the equipped skin comes from what was saved.
 */
using static Vantorix.Tests.TestHangar;

namespace Vantorix.Tests;

public class SkinTests : GameTest
{
    [Fact]
    public void Bought_skin_is_equipped_at_once_and_can_be_upgraded()
    {
        Own(1);
        // Covers the skin and its first upgrade and nothing more, so the default price, which is
        // empty, must be left at the end.
        SetFunds(Skins.GetPrice(1, 1)!.Value + Skins.GetUpgradePrice(1, 1, 0));
        FavouriteShip.Choose(1);
        SkinsPage page = OpenSkins(1, 1);
        page.BuyOrEquip();
        Confirm();
        Run(0.6f);
        page.ClickUpgradeSkin();
        // Only 0.05 seconds pass between the click and the restart, so the upgrade has to be saved
        // almost at once.
        Run(0.05f);
        TestProfile.Restart();
        EquippedLooks.EquipShipSkins();
        Assert.Equal((1, 1, default), (BattleSkins.GetSkin(1), PlayerHangar.GetSkinLevel(1, 1), GetFunds()));
        // The home screen shows the favourite ship in this skin.
        Assert.Equal((1, 1), FavouriteShip.Shown);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Upgrading_a_skin_asks_for_confirmation_if_its_ship_is_not_owned(bool hasShip)
    {
        const int Ship = 7;
        const int Skin = 2;
        Price price = Skins.GetUpgradePrice(Ship, Skin, 0);
        SetFunds(price);
        // Granting the skin as a reward makes it possible to have it without its ship.
        Rewards.Grant(RewardType.Ship7Skin2, 1, TransactionSource.None, null);
        if (hasShip)
            Own(Ship);
        OpenSkins(Ship, Skin).ClickUpgradeSkin();
        if (!hasShip)
        {
            // Before the confirmation neither level nor funds may change. GetFunds receives the
            // stone kind of the price, so that the stones are compared too.
            Assert.Equal((0, price), (PlayerHangar.GetSkinLevel(Ship, Skin), GetFunds(price.StoneKind)));
            Confirm();
        }
        Assert.Equal((1, default), (PlayerHangar.GetSkinLevel(Ship, Skin), GetFunds()));
    }

    /// <summary>
    /// Players can start a battle with the ship for gold before they own it, so the skin is already useful.
    /// </summary>
    [Fact]
    public void Skin_bought_before_its_ship_is_equipped_at_once()
    {
        const int Ship = 4;
        SetFunds(Skins.GetPrice(Ship, 1)!.Value);
        OpenSkins(Ship, 1).BuyOrEquip();
        Confirm();
        TestProfile.Restart();
        EquippedLooks.EquipShipSkins();
        Assert.Equal((false, true, 1), (Ships.IsOwned(Ship), Skins.IsOwned(Ship, 1), BattleSkins.GetSkin(Ship)));
    }

    [Fact]
    public void Merged_skin_shows_its_two_source_skins_and_greys_out_the_missing_one()
    {
        const int Ship = 3;
        // Only the first source skin is stored as owned, so its image must have grey 0 and the
        // second one grey 1.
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
        OpenSkins(Ship, 1).BuyOrEquip();
        Confirm();
        Assert.Equal("Vip", Scenes.ActiveName);
        SceneHistory.GoBack();
        Run(1);
        // The screen is looked up anew, because the hangar was left for the VIP scene in between.
        HangarDetailsPanel panel = HangarScreen.Instance!.DetailsPanel;
        Assert.Equal(
            (Ship, true, 1),
            (HangarScreen.Instance.SelectedShip, panel.ShowsSkins, panel.SkinsPage.PreviewedSkin)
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
        // Measured before any pieces are added, so this is the damage of the default skin without
        // their bonus.
        float plain = DamageIn(0);
        foreach (
            MatrixItem skin in new[] { RewardType.Ship4Skin2, RewardType.Ship4Skin3 }
                .Select(MatrixItem.Find)
                .OfType<MatrixItem>()
        )
            MatrixStock.AddPieces((int)skin.Rank, skin.Number, 15);
        SkinsPage skins = Open(Ship).DetailsPanel.SkinsPage;
        // The texts are collected in an array while the hangar is open, before DamageIn sets up
        // further ships for the comparison.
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
        // The ratio to the plain damage gives the percentage: 1.2 times as much becomes "Damage
        // +20%".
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
}
