/*
 * Checks how flight time turns into experience for ships and pilots. The tests write the seconds
 * directly into battle.Experience instead of flying, grant the experience or end the battle, and
 * read the amount waiting in the piggy bank or the progress of a pilot. Granting must use up the
 * seconds, so several tests trigger it more than once and expect the same total.
 */
namespace Vantorix.Tests;

public class BattleExperienceTests : GameTest
{
    [Fact]
    public void Flight_time_is_converted_into_experience_only_once()
    {
        BattleManager battle = TestBattle.Begin();
        battle.Experience.SecondsWithCurrentShip = 95;
        battle.Experience.SecondsByShip[3] = 40;
        battle.Experience.GrantExperience();
        int earned = EventCounters.GetWaitingPiggyBankExperience();
        battle.Experience.GrantExperience();
        Assert.True(earned > 0);
        Assert.Equal(earned, EventCounters.GetWaitingPiggyBankExperience());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    public void Battle_subscription_adds_its_full_share_of_experience_however_much_was_earned(int ships)
    {
        // Starts with a new player, so that the two calls do not influence each other, and returns
        // only what this one grant added.
        int Earned(bool isSubscribed)
        {
            TestProfile.CreatePlayer();
            ProtectedData.Set(SaveKeys.CampaignLevel, 6);
            BattleManager battle = TestBattle.Begin(6);
            if (isSubscribed)
                Subscriptions.StartTerm(SubscriptionKind.BattleSubscription, new RewardList());
            LevelManager.Instance.WaveNumber = 10;
            for (int ship = 1; ship <= ships; ship++)
                battle.Experience.SecondsByShip[ship] = 300;
            int before = EventCounters.GetWaitingPiggyBankExperience();
            battle.Experience.GrantExperience();
            return EventCounters.GetWaitingPiggyBankExperience() - before;
        }
        int usual = Earned(false);
        // Integer division drops fractions: at a bonus of 50 percent, 7 points would become 7 + 3
        // = 10. Expecting the exact sum for one ship and for six rules out a cap on the bonus.
        Assert.Equal(usual + usual * Subscriptions.ExperienceBonusPercent / 100, Earned(true));
    }

    [Fact]
    public void Pilots_gain_experience_from_a_lost_battle_too()
    {
        const int Pilot = 4;
        ProtectedData.Set(SaveKeys.CampaignLevel, 12);
        BattleManager battle = TestBattle.Begin(12);
        PilotManager.SetCaptain(Pilot);
        BattleEquipment.IsCaptainActive = true;
        battle.Experience.SecondsWithCurrentShip = 200;
        LevelManager.Instance.WaveNumber = 5;
        battle.RecordLossAndShowResult();
        Assert.Equal("6/30", PilotManager.DescribeLevelProgress(Pilot));
    }

    [Theory]
    [InlineData(MatchOutcome.Lost, true)]
    [InlineData(MatchOutcome.Won, true)]
    [InlineData(MatchOutcome.CalledOff, false)]
    public void Finished_match_earns_ship_experience_and_a_wheel_spin_but_a_cancelled_one_does_not(
        MatchOutcome outcome,
        bool counts
    )
    {
        TestStore.Buy("subbattle");
        BattleManager battle = TestBattle.Begin();
        battle.Experience.SecondsWithCurrentShip = 95;
        MatchBattleEnd.EndBattle(outcome);
        int earned = EventCounters.GetWaitingPiggyBankExperience();
        Assert.Equal((counts, counts ? 1 : 0), (earned > 0, ResultWheelPopup.EarnedSpins));
        // New seconds are filled in, so a second grant would have something to convert. Neither
        // ending the match again nor leaving it may add to the total.
        battle.Experience.SecondsWithCurrentShip = 95;
        MatchBattleEnd.EndBattle(outcome);
        MatchBattleEnd.GrantExperienceAfterLeaving();
        Assert.Equal(earned, EventCounters.GetWaitingPiggyBankExperience());
    }
}
