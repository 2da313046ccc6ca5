/*
 * Checks what an endless run keeps when it is saved, left and loaded again: ship, power, score,
 * lives and whether ship 10 has used its second life. Saving goes through the back key or
 * EndlessRun.Save, and loading the "Endless" scene afterwards continues the saved run. Other modes
 * played in between must neither change the saved values nor inherit them.
 */
namespace Vantorix.Tests;

/// <summary>Endless runs that the player leaves and continues later.</summary>
public class SuspendedRunTests : GameTest
{
    [Fact]
    public void Back_key_saves_an_endless_run_unless_its_stage_is_already_won()
    {
        BattleManager battle = TestBattle.Begin(scene: "Endless");
        Run(3);
        SceneBackKey.Instance.HandleKey();
        Assert.Equal((true, true), (CurrentBattle.IsPaused, SavedEndlessRun.Exists));
        SceneBackKey.Instance.HandleKey();
        // Clears the mark of the first save, so that the last check can only see a save made after
        // the stage was won.
        SavedEndlessRun.Exists = false;
        battle.EndlessResult.EndStage();
        SceneBackKey.Instance.HandleKey();
        Assert.False(SavedEndlessRun.Exists);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void Resumed_endless_run_keeps_the_ship_with_its_power_and_the_score(int ship)
    {
        BattleManager battle = TestBattle.Begin(scene: "Endless");
        Run(3);
        PlayerShip.Instance.ChangeShipAndSetPower(ship, 5);
        BattleScreen.Instance!.Score!.AddPoints(700);
        // The score is read back instead of expecting 700, because points may already have been
        // earned during the first three seconds.
        int score = BattleScreen.Instance!.Score.Points;
        EndlessRun.Save(battle);
        Scenes.Load("Endless");
        Run(1.5f);
        Assert.Equal(
            (ship, 5, score),
            (
                PlayerShip.Instance.GetCurrentShipNumber(),
                PlayerShip.Instance.GetWeaponPower(),
                BattleScreen.Instance!.Score!.Points
            )
        );
    }

    /// <summary>Plays a tournament while the endless run is suspended, and a new run after it.</summary>
    [Theory]
    [InlineData(false, 10)]
    [InlineData(true, 10)]
    [InlineData(true, 3)]
    public void Ship_10_gets_its_second_life_back_only_in_a_new_run(bool isSpent, int left)
    {
        const int Ship = 10;
        static bool Spent() => PlayerShip.Instance.Ship10Guard!.IsSecondLife;
        // Loads a scene, switches to ship 10 and requires its second life to be unused, then uses
        // it up on request by destroying the ship. It therefore suits only new runs, not the
        // resumption of one in which the second life is spent.
        static void Fly(string scene, bool spend)
        {
            Scenes.Load(scene);
            Run(4);
            PlayerShip.Instance.ChangeShipAndSetPower(Ship, 5);
            Assert.False(Spent());
            if (spend)
                PlayerShip.Instance.Die(true);
            Assert.Equal(spend, Spent());
        }
        TestBattle.Begin(scene: "Endless");
        Fly("Endless", isSpent);
        // With 3, the run is saved while another ship is flying, so the spent second life has to
        // be remembered even though ship 10 is not in use.
        PlayerShip.Instance.ChangeShipAndSetPower(left, 5);
        EndlessRun.Save(BattleManager.Instance);
        // The tournament does the opposite of the endless run, so a state that leaks from one into
        // the other would show in the check below.
        Fly("TournamentBattle", !isSpent);
        Scenes.Load("Endless");
        Run(4);
        Assert.Equal((left, isSpent), (PlayerShip.Instance.GetCurrentShipNumber(), Spent()));
        // Nothing was saved since the run was resumed, so this load starts a new one. The check
        // inside Fly then expects an unused second life.
        Fly("Endless", false);
    }

    [Fact]
    public void Tournament_lives_do_not_overwrite_those_of_a_suspended_endless_run()
    {
        BattleManager battle = TestBattle.Begin(5);
        SavedEndlessRun.Lives = 3;
        // Only the mode is swapped in a running campaign battle, which is enough to decide where
        // ShowAndSave stores the lives.
        battle.Mode = Array.Find(BattleMode.All, static mode => mode.Id == BattleModeId.Tournament)!;
        battle.Lives.ShowAndSave();
        Assert.Equal(3, SavedEndlessRun.Lives);
    }
}
