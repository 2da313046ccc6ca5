/*
 * Gives the ship single skills in a roguelite battle and checks their effect on shots, enemies,
 * the weapon or the skill cards. Skills are learned by type through TestRun, or found by their
 * data name among the active skills of UniverseXSkillManager. Learning the same skill again
 * upgrades it. Time passes only through Run and World.RunFrame, so a test can look at the field
 * after a single frame.
 */
namespace Vantorix.Tests;

/// <summary>Single skills of the ship in a roguelite run.</summary>
public class RunSkillTests : GameTest
{
    [Fact]
    public void Upgraded_skill_acts_as_often_as_its_new_level_allows()
    {
        const float Seconds = 18;
        TestRun.BeginEmpty();
        UniverseXSkill skill = TestRun.Learn<EnergyBallSkill>(level: 1);
        TestRun.Learn<EnergyBallSkill>();
        // The new cooldown begins with the next activation.
        Run(3);
        int activations = 0;
        bool wasBallThere = false;
        for (int frame = 0; frame < Seconds * 60; frame++)
        {
            World.RunFrame();
            // Counts the moments at which a ball appears, not the frames in which it is there. A
            // ball that stays for 30 frames is one activation.
            bool isBallThere = GameObject.FindAll<SkillShot>().Any(shot => shot.Owner == skill);
            if (isBallThere && !wasBallThere)
                activations++;
            wasBallThere = isBallThere;
        }
        // The cooldown is that of the upgraded skill. A difference of one is allowed, because the
        // 18 seconds can begin anywhere within a cooldown.
        Assert.Equal(Seconds / skill.Data.Cooldown, activations, 1f);
    }

    [Theory]
    [InlineData("SoulReaper")]
    [InlineData("SuperLaser")]
    public void Weapon_resumes_after_a_skill_that_was_upgraded_while_active(string name)
    {
        TestBattle.Begin(scene: "UniverseX");
        UniverseXSkillManager skills = UniverseXSkillManager.Instance!;
        UniverseXShipStats.Instance.IsImmortal = true;
        UniverseXSkill skill = skills.AllActiveSkills.Find(skill =>
            UniverseXSkill.GetDataName(skill.GetType()) == name
        )!;
        skills.LearnOrUpgradeSkill(skill);
        Run(1);
        // Makes sure that the skill is still active, as the upgrade below has to come while the
        // weapon is paused.
        Assert.True(skills.IsWeaponPaused);
        skills.LearnOrUpgradeSkill(skill);
        Run(5);
        Assert.False(skills.IsWeaponPaused);
    }

    [Fact]
    public void Fast_missiles_fired_at_the_edge_of_the_screen_are_not_lost()
    {
        const int Missiles = 2;
        const int Volley = 4;
        TestBattle.Begin(scene: "UniverseX");
        // Without the level no waves come, and the enemy added below has enough health to remain
        // the target throughout.
        LevelManager.Instance.GameObject.SetActive(false);
        TestBattle.AddEnemy(new Vector2(0, 4), 1e6f);
        UniverseXSkillManager skills = UniverseXSkillManager.Instance!;
        UniverseXShipStats.Instance.RunSpeedBonusPercent = 50;
        skills.SetWeapon(Missiles, 1);
        PlayerShip.Instance.Transform.Position = new Vector2(PlayerShip.MaxX, -4);
        int most = 0;
        for (int i = 0; i < 120; i++)
        {
            World.RunFrame();
            // Shots come and go, so the highest number seen at once in 120 frames counts. If one
            // of the four were lost at the edge, a volley would show only three.
            most = Math.Max(most, GameObject.FindAll<SkillShot>().Count(shot => shot.Owner == skills.Weapon));
        }
        Assert.Equal(Volley, most);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Electric_orbs_strike_back_at_the_enemy_that_has_fired(bool aims)
    {
        const float Health = 1e6f;
        TestRun.BeginEmpty();
        Enemy enemy = TestBattle.AddEnemy(new Vector2(0, 3), Health);
        TestRun.Learn<ElectricBallProtectionSkill>();
        for (int shot = 0; shot < 20; shot++)
        {
            // An enemy can fire with its own sniper gun or by the rules of the run, and the orbs
            // have to answer both.
            if (aims)
                enemy.Flight!.SniperGun!.StartShooting();
            else
                UniverseXEnemyRules.Fire(enemy);
            Run(0.5f);
        }
        // One lost point of health is enough, since the test asks whether the orbs strike and not
        // how hard.
        Assert.InRange(enemy.Health, 0, Health - 1);
    }

    [Theory]
    [InlineData("SpreadThunder", "universe_x_reaction_overload")]
    [InlineData("IceBallProtection", "universe_x_reaction_melt")]
    [InlineData("SummonBoomerang", null)]
    public void Skill_card_lists_its_combinations_with_the_skills_of_the_ship(string card, string? textKey)
    {
        TestBattle.Begin(scene: "UniverseX");
        UniverseXSkillManager skills = UniverseXSkillManager.Instance!;
        UniverseXSkill Skill(string name) =>
            skills.AllActiveSkills.Find(skill => UniverseXSkill.GetDataName(skill.GetType()) == name)!;
        skills.LearnOrUpgradeSkill(Skill("FireSpirit"));
        UniverseXRunScreen screen = UniverseXRunScreen.Instance!;
        screen.ShowCards([Skill(card)]);
        Run(1.2f);
        // Rows that are not active belong to no combination. For a card without a text key, no row
        // may be active.
        string[] shown =
        [
            .. screen
                .Cards[0]
                .ReactionRows.Where(static row => row.GameObject.IsActive)
                .Select(static row => row.ReactionText.Value),
        ];
        Assert.Equal(textKey == null ? [] : [LocalizationManager.Instance.GetText(textKey)], shown);
    }
}
