/*
 * Checks how damage, death, shields, cloaks and hit boxes of single parts affect the whole boss.
 * Shield and reviving-arm tests meet full bosses by number, while the others build a TinyBoss from
 * a list of part counts, one per phase. Its optional callback adjusts the boss during setup. Tests
 * hurt or kill parts directly and run time only where an effect needs it.
 */
namespace Vantorix.Tests;

public class BossPartTests : GameTest
{
    [Theory]
    [InlineData(BattleModeId.Campaign)]
    [InlineData(BattleModeId.Match)]
    public void Shielded_boss_takes_no_damage_until_both_generators_are_destroyed_and_is_then_stunned(BattleModeId mode)
    {
        BossController boss = TestBoss.Meet(25, mode);
        BossPart armour = boss.Phases[0].Parts[2];
        // Loops over a copy, as destroying a generator may change the list. The armour is hit
        // before each kill, so it is tested with two generators and again with one.
        foreach (BossPart generator in boss.Get<BossShield>()!.Generators.ToArray())
        {
            armour.ChangeHealth(-1, DamageType.None);
            Assert.Equal(armour.MaxHealth, armour.Health);
            generator.KillOrWeaken(false);
        }
        armour.ChangeHealth(-1, DamageType.None);
        Assert.True(armour.Health < armour.MaxHealth && boss.Stun.SecondsLeft > 1);
    }

    [Fact]
    public void Some_destroyed_arms_revive_in_the_next_phase_with_a_third_of_their_health()
    {
        BossController boss = TestBoss.Meet(31);
        boss.KillCurrentPhaseParts(false);
        Run(6);
        // The arms belong to the first phase although the boss is already in its second, so they
        // are looked up in Phases[0] and not in the current phase.
        BossPart[] back = [.. boss.Phases[0].Parts.Where(static arm => !arm.IsDead)];
        Assert.Equal((1, 2), (boss.PhaseIndex, back.Length));
        Assert.All(back, static arm => Assert.InRange(arm.HealthFraction, 0.3f, 0.4f));
        // Losing one revived arm must not end the second phase.
        back[0].KillOrWeaken(false);
        Assert.Equal(1, boss.PhaseIndex);
        boss.KillCurrentPhaseParts(false);
        // Only the arm that is still alive keeps its hit box when the third phase begins.
        Assert.Equal((2, false, true), (boss.PhaseIndex, back[0].HitBox!.Enabled, back[1].HitBox!.Enabled));
    }

    [Fact]
    public void Guns_of_a_destroyed_part_stop_firing_unless_another_part_goes_on_using_them()
    {
        TinyBoss tiny = new(
            [2],
            boss =>
            {
                foreach (BossPart part in boss.Phases[0].Parts)
                    new GameObject("Gun" + part.Name, parent: part.Transform).Add<CircleShot>();
            }
        );
        tiny.GetPart(0, 1).KeepsSpriteAndGuns = true;
        // Inactive children are included in the search, or a gun that was switched off would not
        // be found and the test would fail on null.
        bool[] Armed() =>
            [
                .. tiny
                    .Boss.Phases[0]
                    .Parts.Select(static part => part.GetInChildren<BaseShot>(inactive: true)!.GameObject.IsActiveSelf),
            ];
        tiny.GetPart(0).KillOrWeaken(false);
        Assert.Equal([false, true], Armed());
        tiny.GetPart(0, 1).KillOrWeaken(false);
        // The second part keeps its gun even after its own death, because of KeepsSpriteAndGuns.
        Assert.Equal([false, true], Armed());
    }

    [Fact]
    public void Cloaked_boss_cannot_be_hit_and_gets_back_only_the_hit_boxes_it_had_before()
    {
        TinyBoss tiny = new([3]);
        // Parts 0 and 1 can be hit before cloaking and part 2 cannot, so restoring every hit box
        // blindly would show up on part 2.
        foreach (int part in new[] { 0, 1 })
            tiny.GetPart(0, part).SetHittable(true);
        BossCloak cloak = new GameObject("Cloak", parent: tiny.Boss.Transform).Add<BossCloak>();
        cloak.MaxCloakSeconds = 1;
        bool[] Open() => [.. tiny.Boss.Phases[0].Parts.Select(static part => part.HitBox!.Enabled)];
        cloak.Cloak();
        Assert.Equal([false, false, false], Open());
        // This part dies while cloaked, so its hit box must stay off when the cloak ends after 1
        // second. Only part 1 gets its own back.
        tiny.GetPart(0).KillOrWeaken(false);
        Run(1.1f);
        Assert.Equal([false, true, false], Open());
        cloak.Cloak();
        // Switching the cloak off in mid-use must end it at once, without waiting for its timer,
        // or the boss would stay impossible to hit.
        cloak.GameObject.SetActive(false);
        Assert.Equal((false, true), (cloak.IsCloaked, Open()[1]));
    }

    [Fact]
    public void Cloaking_hides_the_boss_but_not_its_HUD_elements()
    {
        TinyBoss tiny = new([1]);
        SpriteRenderer[] pictures =
        [
            .. ((string[])["Enemies", "Hud"]).Select(layer =>
            {
                SpriteRenderer picture = new GameObject(layer, parent: tiny.Boss.Transform).Add<SpriteRenderer>();
                picture.SortingLayer = layer;
                return picture;
            }),
        ];
        BossCloak cloak = new GameObject("Cloak", parent: tiny.Boss.Transform).Add<BossCloak>();
        cloak.Cloak();
        // Waits just past the fade so that the dissolve has taken effect on the enemy layer. The
        // picture on the Hud layer must not dissolve at all.
        Run(cloak.FadeSeconds + 0.1f);
        Assert.Equal([true, false], pictures.Select(static picture => picture.Effects.Dissolve > 0));
    }

    [Fact]
    public void Excess_damage_to_a_part_costs_the_boss_no_more_than_the_health_of_that_part()
    {
        TinyBoss tiny = new([2, 2]);
        tiny.GetPart(0).ChangeHealth(-5000, DamageType.Fixed);
        Run(0.1f);
        // The boss has 1000 health in four parts of 250. The hit of 5000 takes only the 250 of
        // this part, which leaves 750.
        Assert.Equal((0, 750), (tiny.GetPart(0).Health, tiny.Boss.Health));
    }

    /// <summary>Faster flashes on something as large as a boss can trigger photosensitive seizures.</summary>
    [Fact]
    public void A_boss_under_steady_fire_flashes_three_times_a_second_at_most()
    {
        BossPart part = new TinyBoss([1]).GetPart(0);
        part.FlashingSprite = part.GameObject.Add<SpriteRenderer>();
        int flashes = 0;
        for (int frame = 0; frame < 60; frame++)
        {
            float before = part.FlashingSprite.Effects.Flash;
            part.ChangeHealth(-1, DamageType.None);
            World.RunFrame();
            // Counts the frames in which the flash gets brighter, so one flash that fades over
            // many frames counts once. The lower limit of 1 in the assert makes sure that the part
            // flashes at all.
            flashes += part.FlashingSprite.Effects.Flash > before ? 1 : 0;
        }
        Assert.InRange(flashes, 1, 3);
    }

    [Fact]
    public void Boss_whose_parts_cannot_die_is_killed_by_damage_to_any_of_them()
    {
        TinyBoss tiny = new([2], static boss => boss.CanPartsDie = false);
        // Up to 22 hits of 50 give 1100 damage, all on one part, so the boss must die although no
        // part can. The loop stops with the wave, so a removed boss is not hit again.
        for (int hit = 0; hit < 22 && tiny.Wave.Exists(); hit++)
        {
            tiny.GetPart(0).ChangeHealth(-50, DamageType.Fixed);
            Run(0.05f);
        }
        Assert.False(tiny.Wave.Exists());
    }
}
