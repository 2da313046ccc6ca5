/*
 * Covers what happens when a battle ends and what may remain of it afterwards: revives, payouts,
 * boosters, leftover bosses and the state of the next battle. The tests end a battle through
 * TestBattle.LoseShip, through BattleManager or by loading another scene. Then they repeat the
 * ending, keep attacking the ship or begin a new battle. Much of the checked state is static, such
 * as BattleManager.State, PatternClock and ActiveBoosters, so it outlives a scene unless it is
 * reset.
 */
namespace Vantorix.Tests;

public class BattleEndTests : GameTest
{
    static BattleScreen Screen => BattleScreen.Instance!;

    static int Gold => ProtectedData.Get(SaveKeys.Gold, 0);

    [Fact]
    public void Revives_are_offered_until_none_is_left_and_the_defeat_pays_gold_only_once()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 1);
        BattleManager battle = TestBattle.Begin();
        int gold = Gold;
        // Two losses are followed by an offer, and accepting it returns the battle to Playing with
        // a living ship. The third loss, after the loop, goes straight to the defeat panel.
        for (int offer = 1; offer <= 2; offer++)
        {
            TestBattle.LoseShip();
            Assert.Equal(
                (offer, true, BattleState.ShipLost),
                (BattleManager.Instance.Revives.OffersMade, Screen.RevivePanel!.IsActiveSelf, BattleManager.State)
            );
            Screen.ReviveDialog.AcceptFree();
            Run(0.1f);
            Assert.Equal((BattleState.Playing, false), (BattleManager.State, PlayerShip.Instance.IsDead));
        }
        // A defeat in wave 0 pays nothing, so a later wave is needed for the payout to be above
        // zero.
        LevelManager.Instance.WaveNumber = 4;
        TestBattle.LoseShip();
        Assert.Equal((false, true), (Screen.RevivePanel!.IsActiveSelf, Screen.DefeatPanel!.IsActiveSelf));
        int paid = Gold - gold;
        Assert.True(paid > 0 && paid == BattleEarnings.Gold, $"paid {paid}, shown {BattleEarnings.Gold}");
        Assert.Equal((1, 1), (CampaignResult.LostTries, LosingStreakHelp.ConsecutiveLosses));
        // The loss was already recorded when the last ship was lost. This second call must not add
        // to the gold.
        battle.RecordLossAndShowResult();
        Run(1);
        Assert.Equal(paid, Gold - gold);
    }

    [Fact]
    public void Boss_that_dies_while_the_ship_is_lost_counts_as_beaten_after_the_revive()
    {
        TestBattle.Begin(8, "BossCampaign");
        Run(8);
        TestBattle.LoseShip();
        // Without a boss, the loop below would do nothing and the test would prove nothing.
        Assert.NotEmpty(BattleEndingBoss.ActiveBosses);
        // Disabling a boss can change ActiveBosses, so the loop goes through a copy.
        foreach (BattleEndingBoss boss in BattleEndingBoss.ActiveBosses.ToArray())
            boss.GameObject.SetActive(false);
        Screen.ReviveDialog.AcceptFree();
        Run(6);
        Assert.True(Screen.VictoryPanel!.IsActiveSelf);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Ship_takes_no_damage_after_the_end_of_the_battle(bool byClock)
    {
        BattleManager battle = TestBattle.Begin();
        if (byClock)
            battle.FlyOffAfterTimeout();
        else
            battle.OnFieldCleared();
        // Ten seconds of frames at 60 per second. Protection is cleared before each hit, so that
        // no shield can hide damage, and the loss is also reported directly to the battle.
        for (int tick = 0; tick < 600; tick++)
        {
            World.RunFrame();
            PlayerShip.Instance.Protection.Clear();
            PlayerShip.Instance.TakeHit(null, 1);
            battle.OnShipLost();
        }
        Assert.Equal((false, BattleState.Survived), (PlayerShip.Instance.IsDead, BattleManager.State));
        Assert.NotEqual(BattleOutcome.None, battle.Outcome);
    }

    [Theory]
    [InlineData("lost")]
    [InlineData("won")]
    [InlineData("left")]
    public void Booster_chosen_for_a_battle_is_used_up_however_the_battle_ends(string way)
    {
        LoadoutBooster slow = LoadoutBoosters.Find(RewardType.SlowMotion);
        // Two pieces are granted and one is taken for the battle, which leaves one. Returning the
        // booster afterwards must keep it at one, because the battle has used the other.
        Rewards.Grant(slow.Item, 2, TransactionSource.None, null);
        Assert.True(slow.TryTakeFromStock(0));
        TestBattle.Begin(12);
        // Shows that the booster has reached the battle. For "left", neither branch below applies,
        // and the battle is simply abandoned by loading the home screen.
        Assert.True(BattleManager.Instance.SlowMotion.FuelSeconds > 0);
        if (way == "lost")
            BattleManager.Instance.RecordLossAndShowResult();
        else if (way == "won")
            BattleManager.Instance.FinishWonBattle();
        LoadingOverlay.LoadScene("Home");
        Run(0.5f);
        Assert.Equal((false, 1), (slow.IsSelected(), slow.OwnedPieces));
        slow.ReturnToStock();
        Assert.Equal(1, slow.OwnedPieces);
    }

    [Fact]
    public void Lost_battle_leaves_no_state_behind_for_the_next_one()
    {
        TestBattle.Begin();
        TestBattle.LoseShip();
        // The clock has to be paused here, or finding it running later would mean nothing.
        Assert.True(PatternClock.IsPaused);
        Scenes.Load("Home");
        Run(0.1f);
        Assert.Equal((false, BattleState.Starting, 0), (PatternClock.IsPaused, BattleManager.State, WaveTracker.Count));
    }

    [Fact]
    public void Enemy_bullets_move_normally_in_the_battle_after_a_defeat()
    {
        TestBattle.Begin();
        TestBattle.LoseShip();
        // Waits until the revive offer has expired, so the battle is really lost before the next
        // one loads.
        Run(OperatorSettings.ReviveChoiceSeconds + 2f);
        Scenes.Load("Campaign");
        Run(1.8f);
        GameObject gun = new("Gun", active: false);
        LinearShot shot = gun.Add<LinearShot>();
        shot.BulletTemplate = "orb@red";
        shot.BulletCount = 1;
        shot.BulletSpeed = 3;
        shot.Angle = 90;
        gun.SetActive(true);
        shot.FireShot();
        Run(1);
        // At speed 3, the bullet is about 3 away from the centre after one second. It would still
        // be near 0 if the clock had stayed paused, and near 6 at double speed.
        Assert.InRange(PatternField.Bullets[0].Position.Length(), 2, 4);
    }

    /// <summary>
    /// The boss stays alive behind the loadout, and its helpers are destroyed when the next battle loads.
    /// </summary>
    [Fact]
    public void Leftover_boss_and_its_helpers_do_not_use_up_a_booster_of_the_next_battle()
    {
        const int LongestWait = 10;
        BattleManager battle = TestBattle.Begin(12);
        GameObject boss = Templates.Create("Bosses/Spider");
        battle.RecordLossAndShowResult();
        // Set only after the loss is recorded, so the booster belongs to the next battle. Anything
        // that uses it up from here on is a leftover of the old one.
        ActiveBoosters.HasPowerBooster = true;
        Run(LongestWait);
        // The helpers are created right before the scene changes, so they still exist when it is
        // unloaded.
        boss.Add<WormSpawner>().Spawn();
        Scenes.Load("Campaign");
        Run(0.5f);
        Assert.True(ActiveBoosters.HasPowerBooster);
    }

    [Fact]
    public void Further_clicks_after_leaving_a_battle_open_no_second_confirmation()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 5);
        TestBattle.Begin(5);
        PausePopup.PauseBattle();
        PausePopup.Instance.ClickLeave();
        ConfirmPopup.Instance.ClickYes();
        // Keeps clicking both exits for as long as the popup exists. It can disappear in any
        // frame, so its presence is checked again each time.
        for (int frame = 0; frame < 60; frame++)
        {
            if (PausePopup.HasInstance)
            {
                PausePopup.Instance.LeaveButton.Click();
                PausePopup.Instance.QuitGameButton.Click();
            }
            World.RunFrame();
        }
        Assert.Equal((false, false), (BattleManager.HasInstance, ConfirmPopup.HasInstance));
    }
}
