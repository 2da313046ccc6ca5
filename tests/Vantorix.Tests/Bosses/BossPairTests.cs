/*
 * Checks what becomes of two linked bosses when one dies. A real pair is met on hard difficulty,
 * where one death brings in a single stronger boss and the second death ends the wave. Enraging is
 * tested separately on a tiny boss linked to itself.
 */
namespace Vantorix.Tests;

public class BossPairTests : GameTest
{
    [Fact]
    public void Survivor_of_a_boss_pair_is_replaced_by_one_stronger_boss_whose_death_ends_the_wave()
    {
        BossController boss = TestBoss.Meet(43, difficulty: Difficulties.Hard);
        GameObject wave = boss.GetInParent<BossVariant>()!.GameObject;
        // Queries the live list on each call and leaves out dying bosses, so it can be used before
        // and after a death.
        BossController[] Fighting() =>
            [.. BossController.AllBosses.Where(static one => one.IsActiveAndEnabled && !one.IsDying)];
        Assert.Equal(2, Fighting().Length);
        BossController other = boss.Get<BossPair>()!.Other;
        Assert.NotEqual(
            boss.Phases[0].Parts[0].FlashingSprite!.Effects.Hue,
            other.Phases[0].Parts[0].FlashingSprite!.Effects.Hue
        );
        boss.Defeat();
        Run(5);
        BossController greater = Assert.Single(Fighting());
        Assert.NotEqual(other, greater);
        Assert.Equal(other.Speed.BulletFactor, greater.Speed.BulletFactor);
        Assert.Equal(other.Attacks.MainAttackRoundsRange, greater.Attacks.MainAttackRoundsRange);
        Run(60);
        // Nothing attacks the new boss, so after a minute its health must still be full.
        Assert.Equal(greater.MaxHealth, greater.Health);
        greater.Defeat();
        Run(6);
        Assert.False(wave.Exists());
    }

    [Fact]
    public void Survivor_of_a_boss_pair_is_enraged_only_once()
    {
        TinyBoss tiny = new([1]);
        // Linked to itself and without a stronger clone, the boss is its own survivor. The second
        // OnDeath must change nothing: with a growth of 1.2 the scale would otherwise reach 1.44.
        BossPair.Link(tiny.Boss, tiny.Boss, strongerClone: null);
        tiny.Boss.Get<BossPair>()!.OnDeath();
        tiny.Boss.Get<BossPair>()!.OnDeath();
        Assert.Equal(new Vector2(tiny.Boss.Get<BossGrief>()!.Growth), tiny.Boss.Transform.LocalScale);
    }
}
