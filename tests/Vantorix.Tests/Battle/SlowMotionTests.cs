/*
 * Checks how slow motion, pauses and other effects share the one global value GameSpeed.Current.
 * The first test layers a pause over slow motion and takes it off again. The second leaves battles
 * in various slowed states and expects normal speed in the next scene, since the value outlives
 * the battle that set it.
 */
namespace Vantorix.Tests;

public class SlowMotionTests : GameTest
{
    [Fact]
    public void Pause_overrides_slow_motion_and_restores_it_afterwards()
    {
        ActiveBoosters.SlowMotionSeconds = 5;
        BattleManager battle = TestBattle.Begin();
        battle.SlowMotion.Start();
        Assert.Equal(SlowMotion.TimeScale, GameSpeed.Current);
        PausePopup.PauseBattle();
        float fuel = battle.SlowMotion.FuelSeconds;
        Run(2);
        // The fuel was read after pausing, so equality means that two seconds of pause cost none
        // of it.
        Assert.Equal((0, fuel, true), (GameSpeed.Current, battle.SlowMotion.FuelSeconds, CurrentBattle.IsPaused));
        PausePopup.Instance.ClickResume();
        Assert.Equal(SlowMotion.TimeScale, GameSpeed.Current);
        Run(SlowMotion.BurstSeconds + 0.1f);
        Assert.Equal((1, false), (GameSpeed.Current, battle.SlowMotion.IsActive));
        battle.SlowMotion.Start();
        PausePopup.PauseBattle();
        battle.Hud!.SpeedUpAndHideBoosters();
        // Speeding up ends slow motion but must not lift the pause, so the speed stays 0 rather
        // than going to 1.
        Assert.Equal(0, GameSpeed.Current);
    }

    /// <summary>Otherwise, the next battle would stand still.</summary>
    [Fact]
    public void Battle_that_is_left_while_time_is_slow_or_stopped_does_not_slow_down_what_follows()
    {
        (string Cause, string Scene, Action Begin)[] cases =
        [
            ("slow motion", "Campaign", static () => BattleManager.Instance.SlowMotion.Start()),
            ("a lost ship", "Campaign", static () => PlayerShip.Instance.Die(true)),
            ("the last kill", "Campaign", static () => LastKillEffect.Play(isBoss: false)),
            ("a wheel", "Endless", static () => EndlessWheelPopup.Show(null)),
            ("skill cards", "UniverseX", static () => UniverseXRunState.IsPausedForCards = true),
            ("a boss rush that waits for the player", "BossRush", static () => Run(3)),
        ];
        Assert.All(
            cases,
            static slowed =>
            {
                // Each case gets a new player, so that nothing carries over from the previous one.
                TestProfile.CreatePlayer();
                ActiveBoosters.SlowMotionSeconds = 5;
                BossRushState.ShouldWaitForClick = true;
                TestBattle.Begin(scene: slowed.Scene);
                slowed.Begin();
                // Proves that the case has really slowed time. Otherwise, the final check would
                // pass without testing anything.
                Assert.True(GameSpeed.Current < 1);
                PopupManager.Instance.HideAllPopups();
                Scenes.Load("Home");
                Run(1);
                Assert.Equal(1, GameSpeed.Current);
            }
        );
    }
}
