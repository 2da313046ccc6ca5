/*
 * Brings ships, their skins and drones to just below a promotion or their highest level, then
 * clicks the hangar's own buttons and compares the saved levels and the displayed text with the
 * expected ones. The fact calls Begin first, because the delegates need the loaded hangar scene
 * and a profile that owns what is upgraded. It then builds Upgrade records whose delegates write a
 * level, read it and open the right page, and hands them one by one to TakeLastSteps. Mismatches
 * collect in a shared list that is asserted once at the end.
 */
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

/// <summary>Takes the last steps of everything that is upgraded level by level in the hangar.</summary>
public sealed class LastStepTests : GameTest
{
    const int Plenty = 10_000_000;

    /// <summary>Enough to reach a promotion, to get it, and to go on.</summary>
    const int ClickCount = 3;

    /// <param name="Starts">Shortly before a promotion, and before the highest level.</param>
    /// <param name="Find">Opens the page, and returns the button for the next level and the text with the current one.</param>
    sealed record Upgrade(
        string Name,
        int MaxLevel,
        int[] Starts,
        Func<int> GetLevel,
        Action<int> SetLevel,
        Func<(Button Button, Text Level)> Find
    );

    /// <summary>
    /// Mismatches are gathered instead of asserted on the spot, so one run reports all upgrades
    /// that went wrong.
    /// </summary>
    readonly List<string> wrong = [];

    static HangarScreen Hangar => HangarScreen.Instance!;

    static IEnumerable<Upgrade> CreateUpgradesOfShip(int ship)
    {
        yield return new(
            $"Power of ship {ship}",
            GameNumbers.MaxShipPowerLevel,
            [GameNumbers.MaxShipPowerLevelBeforePromotion - 1, GameNumbers.MaxShipPowerLevel - 1],
            () => Ships.GetPowerLevel(ship),
            level => ProtectedData.Set(SaveKeys.ShipPowerLevel + ship, level),
            () => FindCard(ship, Hangar.PowerUpgradeCard.LevelCard)
        );
        // There is only one start here, as no promotion is expected on the way: one click leads
        // from the level below the maximum to the maximum.
        yield return new(
            $"Limit of ship {ship}",
            GameNumbers.MaxShipLimitLevel,
            [GameNumbers.MaxShipLimitLevel - 1],
            () => Ships.GetLimitLevel(ship),
            level => ProtectedData.Set(SaveKeys.ShipLimitLevel + ship, level),
            () => FindCard(ship, Hangar.LimitUpgradeCard.LevelCard)
        );
        foreach (int skin in Enumerable.Range(1, GameNumbers.SkinsPerShip))
        {
            yield return new(
                $"Skin {skin} of ship {ship}",
                GameNumbers.MaxSkinLevel,
                [GameNumbers.MaxSkinLevelBeforePromotion - 1, GameNumbers.MaxSkinLevel - 1],
                () => PlayerHangar.GetSkinLevel(ship, skin),
                level => PlayerHangar.SetSkinLevel(ship, skin, level),
                () => FindSkin(ship, skin)
            );
        }
    }

    /// <summary>
    /// The caller reads the card from the hangar before the ship is selected, so this relies on the
    /// hangar using the same card object for all ships.
    /// </summary>
    static (Button, Text) FindCard(int ship, LevelUpCard card)
    {
        Hangar.Select(ship);
        Hangar.DetailsPanel.ShowTab(0);
        return (card.Button, card.LevelText);
    }

    /// <summary>
    /// The skin has to be previewed before the button and the text are used, because the page has
    /// one upgrade button for whichever skin is shown.
    /// </summary>
    static (Button, Text) FindSkin(int ship, int skin)
    {
        Hangar.Select(ship);
        Hangar.DetailsPanel.ShowTab(HangarDetailsPanel.SkinTab);
        SkinsPage page = Hangar.DetailsPanel.SkinsPage;
        page.PreviewSkin(skin);
        return (page.UpgradeButton, page.LevelText);
    }

    /// <summary>
    /// Skin 0 stands for the drone without a skin, hence one more entry than there are skins. It
    /// has its own save key, made of the drone number alone, while the other keys end with the
    /// drone and then the skin.
    /// </summary>
    static IEnumerable<Upgrade> CreateUpgradesOfDrone(int drone) =>
        from skin in Enumerable.Range(0, Drones.SkinCount + 1)
        let maxLevel = Drones.GetPromotedMaxLevel(skin)
        select new Upgrade(
            $"Drone {drone} with skin {skin}",
            maxLevel,
            [GameNumbers.MaxSkinLevelBeforePromotion - 1, maxLevel - 1],
            () => Drones.GetLevel(drone, skin),
            level =>
                ProtectedData.Set(
                    skin == 0 ? SaveKeys.DroneLevel + drone : $"{SaveKeys.DroneSkinLevel}{drone}{skin}",
                    level
                ),
            () => FindDrone(drone, skin)
        );

    /// <summary>
    /// The level of skin 0 is on another card than the levels of the real skins, so the returned
    /// pair depends on the skin that was clicked.
    /// </summary>
    static (Button, Text) FindDrone(int drone, int skin)
    {
        Hangar.DetailsPanel.ShowTab(HangarDetailsPanel.DroneTab);
        HangarDronePanel page = Hangar.DetailsPanel.DronesPage;
        page.Select(drone);
        page.ClickSkin(skin);
        LevelUpCard card = skin == 0 ? page.LevelCard : page.SkinLevelCard;
        return (card.Button, card.LevelText);
    }

    [Fact]
    public void Everything_in_the_hangar_can_be_upgraded_to_its_highest_level_and_no_further()
    {
        Begin();
        Upgrade[] upgrades =
        [
            .. Enumerable.Range(1, GameNumbers.ShipCount).SelectMany(CreateUpgradesOfShip),
            .. Enumerable.Range(1, GameNumbers.DroneCount).SelectMany(CreateUpgradesOfDrone),
        ];
        foreach (Upgrade upgrade in upgrades)
            TakeLastSteps(upgrade);
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>
    /// Ownership and campaign progress are written before the scene is loaded, so the hangar
    /// already finds them when it starts. With the last campaign level reached and everything
    /// owned, only levels and funds are left to decide whether an upgrade is possible.
    /// </summary>
    static void Begin()
    {
        TestProfile.Begin();
        ProtectedData.Set(SaveKeys.CampaignLevel, GameNumbers.CampaignLevelCount);
        for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
        {
            ProtectedData.Set(Ships.GetOwnedKey(ship), 1);
            for (int skin = 1; skin <= GameNumbers.SkinsPerShip; skin++)
                ProtectedData.Set($"{SaveKeys.ShipSkinOwned}{ship}{skin}", 1);
        }
        for (int drone = 1; drone <= GameNumbers.DroneCount; drone++)
        {
            PlayerHangar.SetDroneOwned(drone);
            for (int skin = 1; skin <= Drones.SkinCount; skin++)
                ProtectedData.Set($"{SaveKeys.DroneSkinOwned}{drone}{skin}", 1);
        }
        Scenes.Load("Hangar");
        Run(0.2f);
    }

    /// <summary>
    /// Called again for each start, so what earlier upgrades have cost can't make a later one fail.
    /// </summary>
    static void MakeRich()
    {
        foreach (
            string key in new[]
            {
                SaveKeys.Gold,
                SaveKeys.Crystals,
                SaveKeys.ShipPieces,
                SaveKeys.BossRushOrbs,
                SaveKeys.DroneTickets,
            }
        )
            ProtectedData.Set(key, Plenty);
        for (int kind = 1; kind <= StoneStock.KindCount; kind++)
            ProtectedData.Set(SaveKeys.EvolveStones + kind, Plenty);
    }

    /// <summary>
    /// The level and the funds are set before the page is opened, and a frame runs after that, so
    /// the button and the text reflect them at the first click.
    /// </summary>
    void TakeLastSteps(Upgrade upgrade)
    {
        foreach (int start in upgrade.Starts)
        {
            upgrade.SetLevel(start);
            MakeRich();
            (Button button, Text text) = upgrade.Find();
            World.RunFrame();
            List<int> levels = [];
            // A button that disappears at the highest level ends the loop early. If it stayed
            // usable there, further entries would be added to the list and the comparison below
            // would fail, which is how "no further" is checked.
            for (int click = 0; click < ClickCount && button.IsActiveAndEnabled; click++)
            {
                button.Click();
                AnswerQuestion();
                levels.Add(upgrade.GetLevel());
            }
            // Removes markup, so that "<b>5</b>/10" is compared as "5/10".
            string shown = Regex.Replace(text.Value, "<[^>]*>", "");
            // The click between the two levels promotes the ship, skin or drone.
            int[] expected = start == upgrade.MaxLevel - 1 ? [start + 1] : [start + 1, start + 1, start + 2];
            // With a promotion at level 10 and a maximum of 20, start 9 expects the levels 10, 10,
            // 11 and the text "11/20", while start 19 expects only 20 and "20/20".
            string expectedText = $"{expected[^1]}/{upgrade.MaxLevel}";
            if (!levels.SequenceEqual(expected) || shown != expectedText)
                wrong.Add(
                    $"{upgrade.Name} from level {start}: {string.Join(", ", levels)} and \"{shown}\" instead of {string.Join(", ", expected)} and \"{expectedText}\""
                );
        }
    }

    /// <summary>Confirms a promotion, and waits until the effect of an upgrade has ended.</summary>
    static void AnswerQuestion()
    {
        // An ordinary upgrade opens no question, so the pattern doesn't match and only the wait
        // for the effect remains.
        if (PopupManager.Instance.OpenPopups.LastOrDefault() is ConfirmPopup question)
        {
            Run(0.3f);
            question.YesButton.Click();
            Run(0.3f);
        }
        Run(0.55f);
        // Rewards that an upgrade has brought up are closed before the next click.
        ScreenVisitor.CloseRewards(Run);
    }
}
