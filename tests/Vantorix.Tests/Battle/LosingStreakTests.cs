/*
 * Covers the help that players get after defeats: guaranteed drops, calmer enemies, and a gift
 * offered for another try. The first tests raise the loss counter and look at what the next battle
 * makes of it. The others set a gift in RetryGift, follow it through the loadout into the battle,
 * and compare the stock before and after. A gift must come on top of what the player owns: it is
 * never paid from the stock, it goes back to the player if not used, and it lasts for one battle.
 */
using System.Numerics;

namespace Vantorix.Tests;

public class LosingStreakTests : GameTest
{
    [Theory]
    [InlineData(5, 1, 1, true)]
    [InlineData(5, 3, 1, false)]
    [InlineData(5, 3, 2, true)]
    [InlineData(5, 2, 9, false)]
    [InlineData(6, 1, 2, false)]
    [InlineData(6, 1, 3, true)]
    [InlineData(180, 5, 32, false)]
    [InlineData(180, 5, 33, true)]
    public void After_enough_losses_in_a_row_an_early_kill_drops_help(int level, int wave, int losses, bool helps)
    {
        LosingStreakHelp.ResetLosses();
        for (int i = 0; i < losses; i++)
            LosingStreakHelp.CountLoss();
        // The help is a drop from one of the kills 1 to 14. How many losses it takes depends on
        // level and wave: at level 5 a single one is enough in wave 1, while wave 3 needs two and
        // wave 2 gives nothing even after nine.
        int kill = LosingStreakHelp.PickGuaranteedDropKill(level, wave, 17);
        Assert.Equal(helps, kill is >= 1 and < 15);
        LosingStreakHelp.ResetLosses();
        // Without losses there is no such kill, which is reported as -1.
        Assert.Equal(-1, LosingStreakHelp.PickGuaranteedDropKill(level, wave, 17));
    }

    [Theory]
    [InlineData(7, 0, false)]
    [InlineData(7, 3, true)]
    [InlineData(9, 3, false)]
    public void Enemies_of_the_newest_level_fire_less_after_several_losses(int newest, int losses, bool areCalmer)
    {
        // The battle is always level 7. With 9 as the newest level it is an old one, where three
        // losses must change nothing.
        ProtectedData.Set(SaveKeys.CampaignLevel, newest);
        for (int i = 0; i < losses; i++)
            LosingStreakHelp.CountLoss();
        TestBattle.Begin(7);
        PlayerShip.Instance.CanDie = false;
        // Waits for at least five enemies, so that the count of more than three calmer ones below
        // can be reached.
        RunUntil(static () => Battlefield.Enemies.Count >= 5);
        Assert.Equal(areCalmer, Battlefield.Enemies.Count(static enemy => enemy.Fire.ChancePercent < 100) > 3);
        // Skipping is left to chance, so 50 tries are made. One skip is enough when help is due,
        // and none is allowed otherwise.
        Assert.Equal(areCalmer, Enumerable.Range(0, 50).Any(static _ => LosingStreakHelp.ShouldSkipHazard));
    }

    [Fact]
    public void Gift_after_a_defeat_is_offered_after_some_defeats_and_then_not_at_once_again()
    {
        const int MaxLosses = 5;
        ProtectedData.Set(SaveKeys.CampaignLevel, 9);
        TestBattle.Begin(9);
        for (int offer = 0; offer < 3; offer++)
        {
            // The first defeat must not bring an offer and the fifth must. What happens in between
            // is left open.
            bool[] offers =
            [
                .. Enumerable.Range(0, MaxLosses).Select(static _ => RetryOfferPopup.CountDefeatAndRollOffer()),
            ];
            Assert.Equal((false, true), (offers[0], offers[^1]));
            // Shows the offer before the next round, whose first defeat must then bring none
            // again.
            RetryOfferPopup.Instance.PickAndShowOffer();
        }
    }

    /// <summary>What happens to the offer. The player only wins the booster by accepting it.</summary>
    static readonly Dictionary<string, Action> Answers = new()
    {
        ["accepted"] = static () => RetryOfferPopup.Instance.ClickAccept(),
        ["declined"] = static () => RetryOfferPopup.Instance.Hide(),
        ["closed with all other popups"] = static () => PopupManager.Instance.HideAllPopups(),
    };

    /// <summary>What the player does instead of trying again.</summary>
    static readonly Dictionary<string, Action> WaysOut = new()
    {
        ["goes home"] = static () => PopupManager.Instance.HideAllPopups(static () => Scenes.Load("Home")),
        ["fights elsewhere"] = static () =>
            PopupManager.Instance.HideAllPopups(static () => Scenes.Load("BossCampaign")),
        ["closes the window"] = World.Quit,
        ["closes the window while the battle loads"] = static () =>
        {
            // Accepting leads to a loadout, which needs a moment to open before its button can be
            // clicked.
            Run(1);
            LoadoutPopup.Instance.StartButton.Click();
            TestServer.RunUntil(static () => Scenes.ActiveName == "LoadingCampaign");
            World.Quit();
            TestProfile.Restart();
            // Called after the restart, as the new session is where an entry paid for an unflown
            // battle is given back.
            PaidEntry.Refund();
        },
    };

    [Theory]
    [InlineData("accepted", "goes home", 1)]
    [InlineData("accepted", "fights elsewhere", 1)]
    [InlineData("accepted", "closes the window", 1)]
    [InlineData("accepted", "closes the window while the battle loads", 1)]
    [InlineData("declined", "goes home", 0)]
    [InlineData("closed with all other popups", "goes home", 0)]
    [InlineData("", "closes the window", 0)]
    public void Booster_won_after_a_defeat_is_kept_if_the_player_does_not_try_again(
        string answer,
        string wayOut,
        int kept
    )
    {
        // Counts boosters of all kinds together, so a gift returned as the wrong kind together
        // with a loss elsewhere would go unnoticed, but a missing or doubled one is found.
        static int Owned() => LoadoutBoosters.All.Sum(static booster => booster.OwnedPieces);
        SessionRunner.EnsureInstance();
        ProtectedData.Set(SaveKeys.CampaignLevel, 9);
        TestBattle.Begin(9).RecordLossAndShowResult();
        RetryOfferPopup.Instance.PickAndShowOffer();
        // Replaces whatever was picked for the offer. A ship, for example, would not appear in the
        // count of boosters.
        RetryGift.Booster = RetryBooster.Shield;
        int before = Owned();
        // An empty answer leaves the offer open while the window closes, and nothing is won.
        if (answer != "")
        {
            // The popup has to be gone before the player leaves, so that the answer has taken
            // effect.
            Answers[answer]();
            TestServer.RunUntil(static () => !RetryOfferPopup.HasInstance);
        }
        WaysOut[wayOut]();
        Run(0.5f);
        Assert.Equal(before + kept, Owned());
    }

    /// <summary>Shown in the slot that would otherwise sell the same booster.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void Loadout_shows_a_won_booster_and_the_next_loadout_does_not_replace_it_from_stock(int owned)
    {
        LoadoutBooster life = RetryHelp.ExtraLife;
        ProtectedData.Set(SaveKeys.CampaignLevel, 9);
        // Adds or removes the difference to reach exactly the wanted stock: with 1 owned and 3
        // wanted, 2 are added.
        Rewards.AddOrRemove(life.Item, owned - life.OwnedPieces, TransactionSource.None, null);
        TestBattle.Begin(9).RecordLossAndShowResult();
        RetryGift.Booster = RetryBooster.ExtraLife;
        ResultButtons.Replay();
        Run(1);
        BoosterButton shown = Array.Find(LoadoutPopup.Instance.Boosters.BoosterButtons, button => button.IsFor(life))!;
        // The booster appears selected, yet the stock is the same as before, even if it is 0.
        Assert.Equal(
            (true, true, owned),
            (shown.GameObject.IsActive, shown.SelectedMark.IsActiveSelf, life.OwnedPieces)
        );
        LoadoutPopup.Instance.StartButton.Click();
        TestServer.RunUntil(static () => Scenes.ActiveName == "Campaign" && BattleManager.HasInstance);
        Assert.True(ActiveBoosters.HasExtraLife);
        // Repeats what a following loadout does with the last selection. The won booster must not
        // be remembered there, or a piece would be taken from the stock.
        LoadoutBoosters.ClearSelection();
        LoadoutBoosters.RestoreSelection();
        Assert.Equal((false, owned), (life.IsSelected(), life.OwnedPieces));
    }

    /// <summary>Bombs found during the battle are basic ones as well.</summary>
    [Fact]
    public void Won_bomb_is_a_basic_one_even_if_the_last_battle_had_a_special_one()
    {
        LoadoutBooster bomb = LoadoutBoosters.Find(RewardType.BombBooster);
        ProtectedData.Set(SaveKeys.ThunderBombs, 1);
        Rewards.Grant(bomb.Item, 2, TransactionSource.None, null);
        // Makes the Electro bomb the last one chosen, which is the choice that the gift has to
        // override.
        Assert.True(bomb.TryTakeFromStock((int)BombType.Electro));
        TestBattle.Begin(9).RecordLossAndShowResult();
        RetryGift.Booster = RetryBooster.Bomb;
        // Enters the battle without a loadout, so nothing but the gift can have selected the bomb.
        Scenes.Load("Campaign");
        Run(1);
        Assert.Equal(
            (true, 0, BombType.Basic),
            (bomb.IsSelected(), bomb.SelectedVariant, PlayerController.Instance.BombType)
        );
    }

    /// <summary>The loadout automatically selects the boosters of the last battle.</summary>
    [Theory]
    [InlineData(false, ShieldType.Basic, 3)]
    [InlineData(true, ShieldType.Ice, 2)]
    public void Shield_won_after_a_defeat_neither_uses_up_nor_replaces_one_from_the_loadout(
        bool isBrought,
        ShieldType flown,
        int left
    )
    {
        LoadoutBooster shield = LoadoutBoosters.Find(RewardType.Shield);
        ProtectedData.Set(SaveKeys.IceShields, 1);
        // Brings the stock to exactly 3. Taking the ice shield leaves 2, and the won shield must
        // not lower either number.
        Rewards.AddOrRemove(shield.Item, 3 - shield.OwnedPieces, TransactionSource.None, null);
        Assert.True(!isBrought || shield.TryTakeFromStock((int)ShieldType.Ice));
        RetryGift.Booster = RetryBooster.Shield;
        TestBattle.Begin(9);
        Assert.Equal(
            (true, flown, left),
            (ActiveBoosters.HasShield, PlayerController.Instance.ShieldType, shield.OwnedPieces)
        );
    }

    /// <summary>The loadout automatically selects that ship, too.</summary>
    [Fact]
    public void Ship_won_after_a_defeat_is_flown_instead_of_the_usual_starting_ship()
    {
        const int Usual = 5;
        const int Won = 3;
        TypicalPlayers.SetUpPlayer(20);
        LoadoutBoosters.SavedStartingShip = Usual;
        // With one usual ship in the stock, the loadout could select it. It still being there at
        // the end shows that the won ship took its place.
        PlayerHangar.AddExtraShips(Usual, 1);
        BattleManager battle = TestBattle.Begin(15);
        battle.RecordLossAndShowResult();
        RetryGift.Ship = Won;
        ResultButtons.Replay();
        Run(1);
        Assert.Equal(
            (HangarDetailsPanel.GetShipName(Won, 0), 1),
            (LoadoutPopup.Instance.Boosters.StartingShipText.Value, ExtraShips.GetStock(Usual))
        );
        // Selecting the won ship costs nothing.
        int gold = ProtectedData.Get(SaveKeys.Gold);
        StartingShipPopup.Instance.ShowOnTop();
        Run(0.5f);
        // Finds the row by the name on display and clicks it as the player would. If the won ship
        // is not listed, the test fails here.
        Array
            .Find(
                StartingShipPopup.Instance.ShipRows,
                static choice => choice.NameText.Value == HangarDetailsPanel.GetShipName(Won, 0)
            )!
            .Button.Click();
        Assert.Equal(
            (HangarDetailsPanel.GetShipName(Won, 0), gold),
            (LoadoutPopup.Instance.Boosters.StartingShipText.Value, ProtectedData.Get(SaveKeys.Gold))
        );
    }

    /// <summary>"Try again with this ship!" applies only to the next battle.</summary>
    [Fact]
    public void Ship_promised_for_a_retry_is_flown_only_once()
    {
        (RetryGift.Ship, RetryGift.Skin) = (3, 2);
        TestBattle.Begin(12);
        Assert.Equal((3, 2), (PlayerController.Instance.CurrentShip, BattleSkins.GetSkin(3)));
        // Loading the scene again begins a second battle. The gift is used up by then, so ship 1
        // flies and ship 3 is back to skin 0.
        Scenes.Load("Campaign");
        Run(1.8f);
        Assert.Equal((1, 0), (PlayerController.Instance.CurrentShip, BattleSkins.GetSkin(3)));
    }
}
