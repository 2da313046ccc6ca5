/*
 * Checks the trial flight, which is a battle begun at level 0, and that nothing of it leaks into
 * the player's own progress or into later battles. CurrentTrial.Ship holds the number of the tried
 * ship and is set before TestBattle.Begin wherever the ship matters. The evolve stages are shared
 * state in BattleEquipment, so the trial changes them for a while and has to put them back.
 */
namespace Vantorix.Tests;

public class TrialFlightTests : GameTest
{
    static BattleScreen Screen => BattleScreen.Instance!;

    /// <summary>
    /// The evolved forms are only lent. However the trial ends, an owned ship has its own evolve level again.
    /// </summary>
    [Fact]
    public void Trial_flight_shows_all_evolved_forms_and_restores_the_own_one_afterwards()
    {
        const int Ship = 5;
        const int Own = 2;
        PlayerHangar.SetEvolveStage(Ship, Own);
        PlayerHangar.LoadEvolveStages();
        CurrentTrial.Ship = Ship;
        TestBattle.Begin(0);
        EvolveTrial trial = GameObject.FindFirst<EvolveTrial>()!;
        Assert.Equal((true, 0, 0), (trial.Button.IsActive, trial.EvolveStage, PlayerShip.Instance.EvolveStage));
        // The trial starts at stage 0 and must read 3 after five taps, so the surplus taps neither
        // go past the last stage nor start again from 0.
        for (int tap = 0; tap < 5; tap++)
            trial.ClickEvolve();
        Assert.Equal(3, BattleEquipment.EvolveStages[Ship]);
        Run(6);
        Assert.True(PlayerShip.Instance.IsEvolved);
        // Here the trial ends by a change of scene, without its menu or a result, and stage 2 must
        // be back within a second.
        CurrentTrial.Ship = 0;
        Scenes.Load("Campaign");
        CurrentBattle.Level = 1;
        Run(1);
        Assert.Equal(
            (Own, false),
            (BattleEquipment.EvolveStages[Ship], GameObject.FindFirst<EvolveTrial>()!.Button.IsActive)
        );
    }

    /// <summary>The pilots of the last battle are still active, and some of them send another ship.</summary>
    [Fact]
    public void Ship_pickup_does_not_change_the_ship_of_a_trial_flight()
    {
        CurrentTrial.Ship = 5;
        TestBattle.Begin(0);
        Pickup pickup = Pools.Spawn<Pickup>("Pickup", new(0, 3));
        pickup.SetType(Pickup.GetTypeForShip(2));
        // Collected directly, so the ship need not fly to it. The pickup is for ship 2 while ship
        // 5 is on trial.
        pickup.Collect();
        Assert.Equal(5, PlayerController.Instance.CurrentShip);
    }

    /// <summary>A new player can reach the hangar after a defeat, and try out a ship there.</summary>
    [Theory]
    [InlineData(2, 2, false)]
    [InlineData(2, 3, true)]
    [InlineData(0, 2, true)]
    public void New_players_cannot_leave_a_level_but_a_trial_flight(int level, int highestOpenLevel, bool canLeave)
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, highestOpenLevel);
        TestBattle.Begin(level);
        PausePopup.PauseBattle();
        World.RunFrame();
        Assert.Equal(canLeave, PausePopup.Instance.LeaveButton.Interactable);
    }

    [Fact]
    public void Leaving_a_trial_flight_returns_to_the_tried_ship_in_the_hangar()
    {
        CurrentTrial.Ship = 5;
        TestBattle.Begin(0);
        PausePopup.PauseBattle();
        PausePopup.Instance.ClickLeave();
        Run(1);
        Assert.Equal(("Hangar", "5"), (Scenes.ActiveName, $"{HangarScreen.Instance!.SelectedShip}"));
    }

    [Fact]
    public void Won_trial_flight_shows_no_result_whatever_difficulty_was_selected_last()
    {
        CurrentBattle.CampaignDifficulty = Difficulties.Hard;
        BattleManager battle = TestBattle.Begin(0);
        battle.RecordWinAndShowResult();
        Assert.Equal((false, 0), (Screen.VictoryPanel!.IsActiveSelf, ProtectedData.Get(SaveKeys.LevelStars + 0, 0)));
    }

    [Fact]
    public void Endless_run_after_a_trial_flight_still_offers_revives()
    {
        // Level 0 is only left over here, since the scene is Endless, and must not make this a
        // trial flight. With no lives remaining, losing the ship has to offer a revive before any
        // result is shown.
        TestBattle.Begin(0, "Endless").Lives.Remaining = 0;
        TestBattle.LoseShip();
        Assert.Equal((true, false), (Screen.RevivePanel!.IsActiveSelf, Screen.Shows(s => s.EndlessResultPanel)));
    }
}
