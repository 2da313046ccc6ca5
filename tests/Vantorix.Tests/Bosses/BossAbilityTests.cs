namespace Vantorix.Tests;

public class BossAbilityTests
{
    public BossAbilityTests() => Rng.Seed(3);

    [Fact]
    public void Guns_of_a_destroyed_part_stop_firing_unless_another_part_goes_on_using_them()
    {
        TinyBoss tiny = new(
            [2],
            boss =>
            {
                foreach (MGBaseModule part in boss.phaseObjects[0])
                    new GameObject("Gun" + part.Name, parent: part.Transform).Add<SkarvelCircleShot>();
            }
        );
        tiny.Part(0, 1).keepsSpriteAndGuns = true;
        bool[] Armed() =>
            [
                .. tiny
                    .Boss.phaseObjects[0]
                    .Select(static part => part.GetInChildren<SkarvelBaseShot>(inactive: true)!.GameObject.ActiveSelf),
            ];
        tiny.Part(0).Kill(false);
        Assert.Equal([false, true], Armed());
        tiny.Part(0, 1).Kill(false);
        Assert.Equal([false, true], Armed());
    }

    [Fact]
    public void Cloaked_boss_cannot_be_hit_and_gets_back_only_the_hit_boxes_it_had_before()
    {
        TinyBoss tiny = new([3]);
        foreach (int part in new[] { 0, 1 })
            tiny.Part(0, part).ShowHitBox(true);
        MGCloaking cloak = new GameObject("Cloak", parent: tiny.Boss.Transform).Add<MGCloaking>();
        cloak.autoDisengage = 1;
        bool[] Open() => [.. tiny.Boss.phaseObjects[0].Select(static part => part.hitBox!.Enabled)];
        cloak.Engage();
        Assert.Equal([false, false, false], Open());
        tiny.Part(0).Kill(false);
        TestShip.Run(1.1f);
        Assert.Equal([false, true, false], Open());
        cloak.Engage();
        cloak.GameObject.SetActive(false);
        Assert.Equal((false, true), (cloak.isCloaked, Open()[1]));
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
        MGCloaking cloak = new GameObject("Cloak", parent: tiny.Boss.Transform).Add<MGCloaking>();
        cloak.Engage();
        TestShip.Run(cloak.duration + 0.1f);
        Assert.Equal([true, false], pictures.Select(static picture => picture.Effects.Dissolve > 0));
    }

    [Fact]
    public void Neighbouring_segments_of_a_damaged_snake_boss_fire_together()
    {
        _ = new TestShip();
        GameStart.Register();
        GameObject wave = Templates.Create(BossBook.WaveOf(4, 1));
        TestShip.Run(0.1f);
        MGSnake snake = wave.GetInChildren<MGSnake>()!;
        snake.nodes[3].Get<MGBaseModule>()!.Kill(false);
        snake.UseSkill_1();
        List<MGSnakeNode> body = [.. snake.nodes.Skip(1).SkipLast(1).Where(static node => !node.IsDead)];
        int first = body.IndexOf(snake.firingNodes[0]);
        Assert.Equal(body.GetRange(first, 2), snake.firingNodes);
        Assert.True(snake.firingNodes.TrueForAll(static node => node.firingMark!.Active));
        snake.UseSkill_Matrix();
        Assert.Empty(snake.firingNodes);
    }

    [Fact]
    public void Hits_on_the_port_of_the_carrier_boss_reduce_the_convoy_bar_but_never_destroy_it()
    {
        _ = new TestShip();
        GameStart.Register();
        GameObject wave = Templates.Create(BossBook.WaveOf(10, 1));
        MGBossController boss = wave.GetInChildren<MGBossController>(inactive: true)!;
        TestShip.Run(0.1f);
        boss.KillCurrentPhase(false);
        TestShip.Run(0.2f);
        MGCD_EnemyHit port = wave.GetInChildren<MGCD_EnemyHit>()!;
        MGMinigame_ConvoyDefense game = MGMinigame_ConvoyDefense.instance!;
        port.TakePureDamage(999999);
        port.AddHealth(-port.bossShare * boss.maxHp / 2, DamageType._NONE);
        Assert.Equal((0.5f, port.maxHp), (game.hpEnemy, port.hp), new ApproximateComparer());
        port.AddHealth(-boss.maxHp, DamageType._NONE);
        Assert.Equal((2, false), (boss.currentPhase, game.GameObject.Active));
    }

    sealed class ApproximateComparer : IEqualityComparer<(float, float)>
    {
        public bool Equals((float, float) a, (float, float) b) =>
            MathF.Abs(a.Item1 - b.Item1) < 0.001f && a.Item2 == b.Item2;

        public int GetHashCode((float, float) pair) => 0;
    }
}
