/*
 * Checks the gift of the first pilot, the way from experience to levels and their display, and the
 * bonuses that pilots bring into battles. Tests of experience start from a newly prepared session,
 * so the amount that they add is the pilot's total. Tests of bonuses write straight into the
 * shared PilotManager.Instance.SkillBonuses, which leaves seats, levels and energy out of the
 * calculation.
 */
using static Vantorix.Tests.TestHangar;

namespace Vantorix.Tests;

public class PilotTests : GameTest
{
    public PilotTests()
    {
        SessionRunner.EnsureInstance();
        SessionStart.PrepareProgress();
    }

    /// <summary>Players can win or buy other pilots before their first visit. They must still get the gift.</summary>
    [Theory]
    [InlineData(0, RewardType.Pilot1)]
    [InlineData(7, RewardType.Pilot1)]
    [InlineData(1, RewardType.Crystal)]
    public void First_visit_gives_the_first_pilot_or_crystals_if_the_player_already_owns_it(int bought, RewardType gift)
    {
        OwnPilots(bought);
        // Whatever the gift was, pilot 1 is owned and captain afterwards. A second call returns
        // null, so the gift can't be collected twice.
        Assert.Equal([(int)gift], PilotManager.GrantFirstPilot()!.Ids);
        Assert.Equal((true, 1), (PilotManager.IsOwned(1), PilotManager.GetCaptain()));
        Assert.Null(PilotManager.GrantFirstPilot());
    }

    [Theory]
    [InlineData(29, 1, "29/30")]
    [InlineData(30, 2, "0/40")]
    [InlineData(100, 3, "30/50")]
    [InlineData(3479, 19, "449/450")]
    [InlineData(5000, 20, "MAX")]
    public void Experience_determines_the_level_of_a_pilot_and_the_progress_text(
        int experience,
        int level,
        string progress
    )
    {
        // Experience is a running total, and the text shows the part that belongs to the current
        // level. Of 100 points, 30 are used up by level 1 and 40 by level 2, which leaves "30/50"
        // at level 3. The highest level is reached at 3480, one point above the fourth row.
        PilotManager.AddExperience(4, experience, null);
        Assert.Equal((level, progress), (PilotManager.GetLevel(4), PilotManager.DescribeLevelProgress(4)));
    }

    [Theory]
    [InlineData(20, "0/40")]
    [InlineData(25, "5/40")]
    [InlineData(3475, "MAX")]
    public void Experience_bar_after_a_battle_matches_its_progress_text(int experience, string progress)
    {
        PilotManager.AddExperience(4, experience, null);
        PilotExperienceRow gain = Templates.Create("Battle/PilotExperienceRow").Get<PilotExperienceRow>()!;
        // Ten points are added to the total: 20 becomes 30 and just reaches level 2, 25 becomes 35
        // and carries 5 over, and 3475 passes the 3480 of the highest level.
        gain.GrantExperience(4, 10, "", 0, 0.1f);
        Run(0.5f);
        Assert.Equal(
            (progress, PilotManager.GetLevelProgress(4)),
            (gain.ExperienceText.Value, gain.ExperienceBar.Fill)
        );
    }

    [Theory]
    [InlineData(3480, 3479, true)]
    [InlineData(3480, 3480, false)]
    public void Battle_result_shows_the_pilots_unless_all_of_them_are_at_the_highest_level(
        int captainExperience,
        int coPilotExperience,
        bool isShown
    )
    {
        OwnPilots(1, 2);
        PilotManager.SetCaptain(1);
        PilotManager.SetCoPilot(1, 2);
        PilotManager.AddExperience(1, captainExperience, null);
        PilotManager.AddExperience(2, coPilotExperience, null);
        // Paying puts both pilots on board. One of them being a single point short of 3480 is
        // enough for the panel to appear.
        Assert.True(PlayerEnergy.TryPay(5));
        Assert.Equal(isShown, PilotExperiencePanel.CanAnyPilotLearn);
    }

    [Fact]
    public void Gold_bonus_of_pilots_applies_in_every_mode_that_pays_gold()
    {
        Func<int>[] battles =
        [
            static () => PlanetRewards.GrantRewards(Planet.All[0], 1, isWon: false, 5),
            static () => HellLevels.GrantRewards(isWon: false, 1),
            static () => GuardianLevels.GrantRewards(isWon: false, 5),
            static () => MiniBossStages.GrantRewards(2, isWon: false, 1),
            static () =>
                MatchGain.Apply(new(MatchKind.PvP1vs1, false, 20, 0, 15, ["rival"]), isWon: false, 10, "match").Gold,
        ];
        // The array makes the battles pay now. A lazy query would run only in the assertion, when
        // the bonus already applies, and both sides would contain it.
        int[] usual = [.. battles.Select(static pay => pay())];
        PilotManager.Instance.SkillBonuses[(int)PilotSkill.BattleGold] = 20;
        // A bonus of 20 means 20 percent more, rounded down: 7 gold become 42 / 5 = 8.
        Assert.Equal(usual.Select(static gold => gold * 6 / 5), battles.Select(static pay => pay()));
    }

    [Fact]
    public void Pilots_and_squads_slow_down_enemies_even_without_the_matching_talents()
    {
        _ = new TestShip();
        BattleScreen.Instance!.ActivePilotSquad = (int)PilotSquad.Snowflake;
        // The squad and the skills both contribute to the total of 0.25 expected below, and no
        // talent is set up.
        foreach (PilotSkill skill in new[] { PilotSkill.SlowBullets, PilotSkill.SlowEnemies })
            PilotManager.Instance.SkillBonuses[(int)skill] = 5;
        Enemy enemy = Pools.Spawn<Enemy>("Enemies/WaveEnemy", new(0, 4));
        World.RunFrame();
        Assert.Equal(0.25f, SlowdownTalents.TotalBulletSlowdown, 1e-4f);
        Assert.Equal(0.25f, SlowdownTalents.TotalJumpSlowdown, 1e-4f);
        // Enemies have guns on planets and in hell mode.
        BaseShot gun = PlanetEnemyAddOn.Attach(enemy, "Guns/Terra").Get<BaseShot>()!;
        gun.BulletTemplate = "orb";
        gun.FireShot();
        World.RunFrame();
        // A slowdown of 0.25 leaves three quarters of the speed. Checking a fired bullet shows
        // that the total is really applied and not only calculated.
        Assert.Equal(0.75f * gun.BulletSpeed, PatternField.Bullets[0].Speed, 1e-4f);
    }
}
