namespace Vantorix.Tests;

/// <summary>The red dot of the hangar, and where the hangar opens because of it.</summary>
public class HangarNewsTests : HomeTest
{
    /// <summary>
    /// The hangar opens at a ship that can be upgraded or bought, not at a better one without news. The red dot after a
    /// battle leads there, too.
    /// </summary>
    [Theory]
    [InlineData(1, 5_000, 2)]
    [InlineData(0, 50_000, 4)]
    public void Hangar_opens_at_the_ship_for_which_it_has_a_red_dot(int ownsFourth, int gold, int shown)
    {
        BeginAt(12);
        ProtectedData.Set(Ships.GetOwnedKey(4), ownsFourth);
        ProtectedData.Set(SaveKeys.Gold, gold);
        FavouriteShip.Choose(2);
        Assert.Equal(shown, HangarNews.TargetAfterBattle.Ship);
        HomeEntries.Hangar.Open();
        Run(2);
        Assert.Equal(("Hangar", shown), (Scenes.ActiveName, HangarScreen.Instance!.SelectedShip));
    }

    /// <summary>This also works if the red dot of the hangar is for another ship.</summary>
    [Fact]
    public void Tapping_the_ship_on_the_home_screen_opens_the_hangar_at_that_ship()
    {
        BeginAt(12);
        FavouriteShip.Choose(2);
        ProtectedData.Set(SaveKeys.Gold, 50_000);
        Assert.NotEqual(2, HangarNews.Target.Ship);
        Scenes.Load("Home");
        World.RunFrame();
        GameObject.FindFirst<HomeScreen>()!.ShipButton!.Clicked.Raise();
        Run(2);
        Assert.Equal(("Hangar", 2), (Scenes.ActiveName, HangarScreen.Instance!.SelectedShip));
    }

    const int Favourite = 3;

    /// <summary>Makes an upgrade affordable for a player who has enough gold, but nothing else.</summary>
    static readonly Dictionary<string, Action> Upgrades = new()
    {
        ["power"] = static () => ProtectedData.Set(SaveKeys.ShipPowerLevel + Favourite, 0),
        ["limit"] = static () =>
        {
            // The skin costs the same stones.
            PlayerHangar.SetSkinLevel(Favourite, 1, Skins.GetMaxLevel(Favourite, 1));
            ProtectedData.Set(SaveKeys.ShipLimitLevel + Favourite, 0);
            StoneStock.Add(Favourite, 1, null, TransactionSource.None);
        },
        ["skin"] = static () => StoneStock.Add(Favourite, 1, null, TransactionSource.None),
        ["expert rank"] = static () =>
        {
            // Skins and evolution cost the same stones.
            PlayerHangar.SetEvolveStage(Favourite, 3);
            PlayerHangar.SetSkinLevel(Favourite, 1, Skins.GetMaxLevel(Favourite, 1));
            Inventory.AddBattleExperience(Favourite, Inventory.ExperienceByExpertRank[1]);
            StoneStock.Add(Favourite, 10, null, TransactionSource.None);
        },
        ["drone"] = static () => ItemStock.AddDroneTickets(2, false, null, TransactionSource.None),
    };

    public static TheoryData<string> UpgradeNames => [.. Upgrades.Keys];

    [Theory, MemberData(nameof(UpgradeNames))]
    public void Hangar_has_a_red_dot_for_each_affordable_upgrade_opens_there_and_loses_the_dot(string upgrade)
    {
        BeginAt(30);
        FavouriteShip.Choose(Favourite);
        ProtectedData.Set(SaveKeys.ShipPowerLevel + Favourite, GameNumbers.MaxShipPowerLevelBeforePromotion);
        ProtectedData.Set(SaveKeys.ShipLimitLevel + Favourite, GameNumbers.MaxShipLimitLevel);
        ProtectedData.Set($"{SaveKeys.ShipSkinOwned}{Favourite}1", 1);
        PlayerHangar.SetDroneOwned(1);
        ProtectedData.Set(SaveKeys.Gold, 20_000);
        // Pieces could also pay for the drone, but most players save them for a ship.
        ProtectedData.Set(SaveKeys.ShipPieces, 5);
        while (HangarNews.NewShip is > 0 and var ship)
            HangarNews.MarkShipSeen(ship);
        Assert.False(HomeEntries.Hangar.HasRedDot);
        Upgrades[upgrade]();
        Assert.True(HomeEntries.Hangar.HasRedDot);
        HomeEntries.Hangar.Open();
        Run(2);
        Assert.Equal(upgrade == "drone", HangarDetailsPanel.Instance!.ShowsDrones);
        if (upgrade == "drone")
            Assert.Equal(1, HangarDetailsPanel.Instance.DronesPage.SelectedDrone);
        else
            Assert.Equal(Favourite, HangarScreen.Instance!.SelectedShip);
        Assert.False(HomeEntries.Hangar.HasRedDot);
    }

    /// <summary>
    /// There is no red dot before drones are introduced, nor again the next day. Seeing the drone while it was too
    /// expensive does not count.
    /// </summary>
    [Fact]
    public void Hangar_has_a_red_dot_once_for_an_affordable_drone_and_opens_at_it()
    {
        BeginAt(16);
        HangarNews.MarkDroneSeen(1);
        Assert.False(HomeEntries.Hangar.HasRedDot);
        ProtectedData.Set(SaveKeys.ShipPieces, 10);
        Assert.True(HomeEntries.Hangar.HasRedDot);
        ProtectedData.Set(SaveKeys.CampaignLevel, 15);
        Assert.False(HomeEntries.Hangar.HasRedDot);
        ProtectedData.Set(SaveKeys.CampaignLevel, 16);
        HomeEntries.Hangar.Open();
        Run(2);
        Assert.Equal(
            (true, 1),
            (HangarDetailsPanel.Instance!.ShowsDrones, HangarDetailsPanel.Instance.DronesPage.SelectedDrone)
        );
        GoToNextDay();
        Assert.False(HomeEntries.Hangar.HasRedDot);
    }
}
