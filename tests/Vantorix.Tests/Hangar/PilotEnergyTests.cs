/*
 * Checks how the energy of pilots regenerates, who takes part in a battle because of it, and what
 * the screens show of it. The constructor stops the clock at a fixed time before it starts the
 * session, and tests about elapsed time replace the clock again. Most tests own pilots, seat them
 * and then change their energy by a difference, because AddEnergy adds to the current value
 * instead of setting it. PlayerEnergy.TryPay then stands for the start of a battle, after which
 * energy, active seats and bonuses are compared.
 */
using static Vantorix.Tests.TestHangar;

namespace Vantorix.Tests;

public class PilotEnergyTests : GameTest
{
    static readonly DateTime Now = new(2031, 3, 3, 10, 0, 0, DateTimeKind.Utc);

    public PilotEnergyTests()
    {
        // The clock is replaced before the session starts, so that preparing the progress already
        // sees the fixed time. Otherwise saved times could lie far away from the ones that the
        // tests compute.
        DeviceClock.SystemClock = static () => Now;
        TrustedTime.UtcOffsetSeconds = 0;
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
    }

    [Fact]
    public void Pilot_energy_regenerates_without_losing_the_seconds_of_a_started_interval()
    {
        // The pilot drops from 50 to 20. The expected values fit one point per 900 seconds: 1900
        // seconds contain two whole intervals, which gives 22, and the 100 seconds left over count
        // towards the third, which ends at 2700.
        PilotManager.AddEnergy(3, -30, 0);
        DeviceClock.SystemClock = static () => Now.AddSeconds(1900);
        PilotManager.RegenerateEnergy(3);
        Assert.Equal((22, Now.AddSeconds(2700)), (PilotManager.GetEnergy(3), PilotManager.GetNextEnergyTime(3)));
        // A second call at the same moment must not count the two intervals again.
        PilotManager.RegenerateEnergy(3);
        Assert.Equal(22, PilotManager.GetEnergy(3));
    }

    /// <summary>Owning ten pilots raises the maximum energy above the amount that a new pilot starts with.</summary>
    [Fact]
    public void Energy_of_a_pilot_who_has_never_flown_regenerates_too()
    {
        OwnPilots([.. Enumerable.Range(1, 10)]);
        int looks = 0;
        // Every look at the clock returns a slightly later time, so regeneration must not depend
        // on two readings being equal.
        DeviceClock.SystemClock = () => Now.AddMilliseconds(++looks);
        PilotManager.RegenerateEnergy(3);
        // Two hours are eight intervals of 900 seconds, enough to fill the gap up to the raised
        // maximum.
        DeviceClock.SystemClock = () => Now.AddHours(2).AddMilliseconds(++looks);
        PilotManager.RegenerateEnergy(3);
        Assert.Equal(PilotManager.MaxEnergy, PilotManager.GetEnergy(3));
    }

    /// <summary>Without the captain, nobody has an effect.</summary>
    [Fact]
    public void Only_pilots_who_can_pay_the_energy_for_a_battle_increase_the_damage_of_the_ship()
    {
        const int Captain = 21;
        const int Rested = 1;
        const int Tired = 4;
        OwnPilots(Captain, Rested, Tired);
        PilotManager.SetCaptain(Captain);
        PilotManager.SetCoPilot(1, Rested);
        PilotManager.SetCoPilot(2, Tired);
        // Adds the difference to the current energy, which leaves exactly 2 whatever it was
        // before.
        PilotManager.AddEnergy(Tired, 2 - PilotManager.GetEnergy(Tired), 0);
        float damage = FlyAndGetDamageBonus();
        // The tired pilot still has 2 points: whoever can't pay for the battle isn't charged
        // either.
        Assert.Equal(2, PilotManager.GetEnergy(Tired));
        PilotManager.SetCoPilot(2, 0);
        // The captain is a little better with each co-pilot, even with a tired one.
        Assert.Equal(damage, FlyAndGetDamageBonus(), 0.1f);
        // Without the rested co-pilot the bonus must fall by at least 1, which proves that he
        // contributed to the first value.
        PilotManager.SetCoPilot(1, 0);
        Assert.InRange(FlyAndGetDamageBonus(), 1, damage - 1);
        PilotManager.SetCoPilot(1, Rested);
        PilotManager.AddEnergy(Captain, -PilotManager.GetEnergy(Captain), 0);
        Assert.Equal(0, FlyAndGetDamageBonus());

        // Pays before it reads the bonus, so the result belongs to a new battle with the current
        // seats and energies. The payment is asserted, because a refused one would leave the bonus
        // of an earlier battle.
        static float FlyAndGetDamageBonus()
        {
            Assert.True(PlayerEnergy.TryPay(PlayerEnergy.CampaignCost));
            return PilotManager.Instance.SkillBonuses[(int)PilotSkill.ShipDamage];
        }
    }

    [Fact]
    public void Pilot_energy_is_regenerated_before_a_battle_even_if_no_screen_has_updated_it_for_days()
    {
        OwnPilots(21, 1);
        PilotManager.SetCaptain(21);
        PilotManager.SetCoPilot(1, 1);
        foreach (int pilot in new[] { 21, 1 })
        {
            // Leaves 2 points, too few for the cost of 10. Three days are far more than the 48
            // missing intervals, so both pilots are back at 50 before they pay, and 40 remain.
            PilotManager.AddEnergy(pilot, -48, 0);
            PlayerValues.WriteTimestamp(
                SaveKeys.PilotEnergyRegenerationTime + pilot,
                TrustedTime.Instance.Now.AddDays(-3)
            );
        }
        Assert.True(PlayerEnergy.TryPay(10));
        Assert.Equal(
            (true, true, 40, 40),
            (
                BattleEquipment.IsCaptainActive,
                BattleEquipment.IsCoPilot1Active,
                PilotManager.GetEnergy(21),
                PilotManager.GetEnergy(1)
            )
        );
    }

    /// <summary>After a restart, only the save file remains of the day on which the run began.</summary>
    [Fact]
    public void Run_that_is_resumed_on_another_day_still_has_its_pilots()
    {
        OwnPilots(21);
        PilotManager.SetCaptain(21);
        // With 2 points left, the captain couldn't pay for a new battle. The same 2 at the end
        // show that resuming the run charges him nothing.
        PilotManager.AddEnergy(21, -48, 0);
        SavedEndlessRun.Lives = 3;
        SavedEndlessRun.Exists = true;
        ProtectedData.Set(SaveKeys.CampaignLevel, 40);
        Scenes.Load("CampaignMap");
        Run(1);
        // Clears the flag in memory as a restart would, so it can become true again only through
        // resuming the run.
        BattleEquipment.IsCaptainActive = false;
        LoadoutPopup.Instance.Show(true);
        Run(1);
        LoadoutPopup.Instance.StartButton.Click();
        Run(0.5f);
        ConfirmPopup.Instance.YesButton.Click();
        Run(0.5f);
        Assert.Equal((true, 2), (BattleEquipment.IsCaptainActive, PilotManager.GetEnergy(21)));
        Assert.True(PilotManager.ShipDamageBonus > 0);
    }

    /// <summary>It does not matter who took part in the previous battle.</summary>
    [Fact]
    public void Pilots_take_part_in_modes_that_cost_no_energy()
    {
        const int Pilot = 3;
        OwnPilots(Pilot);
        PilotManager.SetCaptain(Pilot);
        // No energy is paid in this test, so starting the level must itself put the captain on
        // board.
        GuardianLevels.StartNextLevel();
        Assert.Equal([Pilot], PlayerEnergy.PilotsAboard);
    }

    /// <summary>
    /// Pilot 18 increases gold rewards. He flew in the previous battle and has just enough energy for this one, or too
    /// little.
    /// </summary>
    [Theory]
    [InlineData(5)]
    [InlineData(4)]
    public void Gold_that_the_loadout_promises_for_a_level_matches_its_reward(int energy)
    {
        const int Pilot = 18;
        const int Level = 30;
        OwnPilots(Pilot);
        PilotManager.SetCaptain(Pilot);
        // This payment is the previous battle. Afterwards the energy is set to exactly the cost of
        // 5, or to one point less.
        Assert.True(PlayerEnergy.TryPay(5));
        PilotManager.AddEnergy(Pilot, energy - PilotManager.GetEnergy(Pilot), 0);
        ProtectedData.Set(SaveKeys.CampaignLevel, CurrentBattle.Level = Level);
        ProtectedData.Set(SaveKeys.LevelStars + Level, 0);
        LoadoutPopup.Instance.Show(false);
        World.RunFrame();
        string promised = LoadoutPopup.Instance.Campaign.GoldText.Value;
        // The promise was read before this payment, as the player sees it. Paying decides whether
        // the pilot takes part, so the real reward can be calculated only afterwards.
        Assert.True(PlayerEnergy.TryPay(5));
        int gold = BattleGold.GetTotalLevelGold(Level, Difficulties.Normal, 1, 0);
        Assert.Equal(Localizer.FormatNumber(gold), promised);
    }

    [Theory]
    [InlineData(MatchHub.Scene, "ui/bar-fill-red")]
    [InlineData("CampaignMap", "ui/bar-fill-green")]
    public void Pilot_energy_bar_is_red_if_it_is_too_low_for_a_match_but_green_if_it_is_enough_for_a_level(
        string scene,
        string bar
    )
    {
        OwnPilots(21);
        PilotManager.SetCaptain(21);
        // Leaves 7 of 50 points, an amount between the cost of a level and that of a match, so the
        // same pilot gets a different colour in each scene.
        PilotManager.AddEnergy(21, -43, 0);
        ProtectedData.Set(SaveKeys.CampaignLevel, 40);
        Scenes.Load(scene);
        RunFrames(2);
        Assert.Same(Sprite.Load(bar), GameObject.FindFirst<PilotBadge>()!.EnergyBar.Sprite);
    }

    /// <summary>In the rest of the game, a plus button gets more of something instead of using it up.</summary>
    [Fact]
    public void Pilot_recharge_is_used_up_by_its_own_button_but_not_by_a_plus_button()
    {
        OwnPilots(1);
        PilotManager.AddEnergy(1, -30, 0);
        PilotManager.AddRecharges(1);
        PilotDetailsPopup.Instance.Show(1);
        Run(0.5f);
        // Finds the buttons by their icon, so plus buttons added to the popup later are covered
        // too. A plus icon outside of a button would end the test with a null reference.
        foreach (
            Image plus in PilotDetailsPopup
                .Instance.GameObject.GetAllInChildren<Image>()
                .Where(static image => image.Sprite == Sprite.Load("icons/plus"))
        )
            plus.GetInParent<Button>()!.Click();
        Assert.Equal(1, PilotManager.GetRechargeCount());
        PilotDetailsPopup.Instance.RechargeButton.Click();
        Assert.Equal((0, PilotManager.MaxEnergy), (PilotManager.GetRechargeCount(), PilotManager.GetEnergy(1)));
    }
}
