namespace Vantorix.Tests;

public sealed class BossEnduranceTests : GameTest
{
    const float TargetSeconds = 20;

    /// <summary>A ship with nine times the firepower of another one still has to fight, but wins sooner.</summary>
    [Fact]
    public void Strong_and_weak_ships_need_about_the_same_time_for_a_boss()
    {
        float strong = Fight(3);
        float usual = Fight(1);
        float weak = Fight(1 / 3f);

        Assert.InRange(usual, 0.8f * TargetSeconds, 1.2f * TargetSeconds);
        Assert.InRange(strong, 0.5f * TargetSeconds, 0.95f * usual);
        Assert.InRange(weak, 1.05f * usual, 2 * TargetSeconds);
    }

    /// <summary>Otherwise, the boss's endurance would soon cancel most of the bonus.</summary>
    [Fact]
    public void Damage_bonus_from_boss_crystals_shortens_the_fight_in_full()
    {
        float usual = Fight(1);
        float helped = Fight(1, static () => new GameObject("Bonus").Add<BossMasteryBonus>().IsOn = true);

        Assert.InRange(usual / helped, 1.04f, 1.06f);
    }

    /// <summary>
    /// Otherwise, the boss would resist all later damage more, and the fight would last longer than without the bomb.
    /// </summary>
    [Fact]
    public void Bomb_at_the_beginning_shortens_a_boss_fight()
    {
        float usual = Fight(1);
        float bombed = Fight(1, static () => BombAndShield.Instance.DetonateBomb(true));

        Assert.InRange(bombed / usual, 0.6f, 0.95f);
    }

    [Fact]
    public void Instant_kill_works_despite_the_endurance_of_a_boss()
    {
        TinyBoss boss = new([1], static boss => boss.Endurance = new BossEndurance(TargetSeconds, 1));

        boss.GetPart(0).KillOrWeaken(false);

        Assert.True(boss.GetPart(0).IsDead);
    }

    static float Fight(float fire, Action? help = null)
    {
        TinyBoss boss = new([1], static boss => boss.Endurance = new BossEndurance(TargetSeconds, 1));
        help?.Invoke();
        BossPart part = boss.GetPart(0);
        float perShot = fire * part.MaxHealth / TargetSeconds / 10;
        double began = Time.Now;
        while (!part.IsDead && Time.Now - began < 10 * TargetSeconds)
        {
            part.ChangeHealth(-perShot, DamageType.ShieldPiercing);
            part.DieIfOutOfHealth();
            Run(0.1f);
        }
        return (float)(Time.Now - began);
    }
}
