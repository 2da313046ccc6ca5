/*
 * Fills the save with numbers that this version does not define, such as a ship one past the last
 * or an item 9999, and then runs ordinary scenes, offers and counters on it. The tests have no
 * fields of their own; they work through the static save stores, so each one writes its values
 * before it opens a scene or asks for an offer. Some tests check the result, while others mainly
 * rely on an exception to fail them.
 */
using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>
/// A player has continued in a newer version on another device, and uses equipment there that this version does not
/// know.
/// </summary>
public class NewerSaveTests : GameTest
{
    /// <summary>
    /// With ship 1, only the skin and the captain are unknown. With ShipCount + 1, the ship itself
    /// is unknown, too.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(GameNumbers.ShipCount + 1)]
    public void Player_can_go_on_with_equipment_of_a_newer_version(int ship)
    {
        TestProfile.Begin();
        ProtectedData.Set(SaveKeys.CampaignLevel, 60);
        ProtectedData.Set(Ships.GetOwnedKey(ship), 1);
        SaveData.SetInt(SaveKeys.FavouriteShip, ship);
        SaveData.SetInt(SaveKeys.EquippedSkin + ship, GameNumbers.SkinsPerShip + 1);
        ProtectedData.Set(SaveKeys.Captain, GameNumbers.PilotCount + 1);
        SavedEndlessRun.Exists = true;
        SavedEndlessRun.Lives = 2;
        SavedEndlessRun.Ship = ship;
        // Must follow the writes above and precede the first scene, or values cached earlier could
        // hide them.
        SessionStart.RefreshCachedValues();
        Visit("Home");
        LoadoutPopup.Instance.Show(isEndless: false);
        Visit("Campaign");
        Assert.True(BattleManager.HasInstance);
        Visit("Endless");
        // For ShipCount + 1, this passes only if the battle replaces the saved ship with a known
        // one.
        Assert.InRange(PlayerShip.Instance.GetCurrentShipNumber(), 1, GameNumbers.ShipCount);
    }

    /// <summary>The player would pay for it, and get nothing.</summary>
    [Fact]
    public void Event_does_not_sell_an_item_of_a_newer_version()
    {
        string name = EventRuns.BigEventName;
        foreach (string key in new[] { $"PLS{name}1", $"PLS{name}2", "FestivalWings" + name, "FestivalCostume" + name })
            ProtectedData.Set(key, 9999);
        RewardType[] prizes = [.. EventExchange.Offers.Select(static offer => offer.Prize().Id)];
        Assert.DoesNotContain(RewardType.None, prizes);
        // An unknown number cast to the enum is not None, so the check above would miss it.
        Assert.All(prizes, static prize => Assert.True(Enum.IsDefined(prize)));
    }

    [Fact]
    public void Shop_and_mission_track_offer_no_skin_of_a_newer_version()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 60);
        ProtectedData.Set(SaveKeys.SkinOnSale, 99);
        ProtectedData.Set(SaveKeys.MissionTrackRewardSkin, 99);
        Assert.DoesNotContain(
            CrystalExchange.GetTrades(ShopContents.Tab.Items),
            static trade => trade.SkinPackNumber > 0
        );
        Assert.True(Enum.IsDefined(MissionTrack.GetRewardSkin()));
    }

    /// <summary>The test fails if any screen causes an exception.</summary>
    [Fact]
    public void All_screens_open_with_levels_and_items_of_a_newer_version()
    {
        const int UnknownItem = 9999;
        TypicalPlayers.SetUpPlayer(GameNumbers.CampaignLevelCount);
        // Comes after SetUpPlayer, so that the level beyond the last one is what remains in the
        // save.
        ProtectedData.Set(SaveKeys.CampaignLevel, GameNumbers.CampaignLevelCount + 1);
        ProtectedData.Set(SaveKeys.LevelStars + GameNumbers.CampaignLevelCount, 1);
        Inventory.ReplaceItems([
            new()
            {
                Id = UnknownItem,
                EquippedShip = 1,
                EquippedSlot = 1,
            },
        ]);
        RewardList rewards = new();
        rewards.AddGranted((RewardType)UnknownItem, 5);
        UnclaimedRewards.Add(rewards);
        Visit(nameof(ShopRoom));
        foreach ((_, string scene, Action open) in ScreenVisitor.FindPages())
        {
            Visit(scene);
            open();
            Run(1);
        }
        Visit("Hangar");
        ExpertItemsPopup.Instance.Show(ship: 1);
        Run(1);
        ExpertItemsPopup.Instance.SlotCards[0].Button.Click();
        Assert.NotEqual("", ExpertItemsPopup.Instance.ItemNameText.Value);
        // Showing the unknown item must not remove or replace it, or the newer version would lose
        // it.
        Assert.Equal(UnknownItem, Assert.Single(Inventory.Items).Id);
    }

    [Fact]
    public void Battles_of_a_newer_version_in_its_new_levels_stay_counted()
    {
        // Holds 1, 2, 3 and so on, with entries for one extra level. As all numbers differ, a
        // shifted or cut list would be noticed.
        int[] tries = [.. Enumerable.Range(1, (GameNumbers.CampaignLevelCount + 1) * Difficulties.Count)];
        SaveData.SetString(SaveKeys.CampaignTries, JsonSerializer.Serialize(tries));
        LevelTries.CountBattle(1, Difficulties.Normal);
        // Level 1 on Normal is the first entry, so it goes from 1 to 2 and the rest must stay
        // equal.
        tries[0]++;
        Assert.Equal(tries, LevelTries.LoadAllTries());
    }

    static void Visit(string scene)
    {
        Scenes.Load(scene);
        Run(3);
    }
}
