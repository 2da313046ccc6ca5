using System.Numerics;

namespace Vantorix.Tests;

public class FirstFlightTests
{
    [Theory]
    [InlineData(3, 0.625f)]
    [InlineData(8, 1)]
    public void Tutorial_boss_starts_after_the_better_ship_and_has_less_health_for_a_weak_one(int power, float health)
    {
        MGBossController boss = new TinyBoss([1]).Boss;
        boss.canTakeDamage = false;
        boss.actionsEnabled = false;
        float whole = boss.maxHp;
        PlayerController.Instance.levelBull = power;
        BonusController ship = Pools.Spawn<BonusController>("Bonus", Vector2.Zero);
        ship.SetType(BonusController.TypeOfShip(7));
        TutorialManager lesson = Templates.Create("MG/Tutorial").Get<TutorialManager>()!;
        lesson.CheckShowTutorialWithItem(ship);
        lesson.HideTutorial();
        Assert.Equal(
            (true, LocalizationManager.Instance.GetLocalizedValue("tut_farewell")),
            (lesson.farewellText!.GameObject.Active, lesson.farewellText.Value)
        );
        lesson.HideTutorial();
        Assert.Equal(
            (true, true),
            (boss.childModules.TrueForAll(static part => part.enableDamage), boss.actionsEnabled)
        );
        Assert.Equal(health, boss.maxHp / whole, 0.01f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void First_pickup_is_explained_even_if_the_player_starts_flying_before_the_first_lesson(bool fliesAtOnce)
    {
        _ = new TestShip();
        GameStart.Register();
        TutorialManager lesson = Templates.Create("MG/Tutorial").Get<TutorialManager>()!;
        lesson.checkFirstTouch = !fliesAtOnce;
        TestShip.Run(2);
        Assert.Equal(!fliesAtOnce, lesson.tutorialTextMesh.GameObject.Active);
        lesson.HideTutorial();
        BonusController power = Pools.Spawn<BonusController>("Bonus", new Vector2(0, -1));
        power.SetType(BonusController.BULLET_ITEM_INDEX);
        lesson.CheckShowTutorialWithItem(power);
        World.Tick();
        World.Tick();
        Assert.Equal(
            (true, Localizer.Localize("tut_power")),
            (lesson.tutorialTextMesh.GameObject.Active, lesson.tutorialTextMesh.Value)
        );
    }

    [Fact]
    public void Tutorial_boss_takes_no_damage_until_it_has_arrived()
    {
        MGBossController boss = new TinyBoss([1, 1], static _ => GameContext.Instance.isTutorial = true).Boss;
        Assert.DoesNotContain(boss.childModules, static part => part.enableDamage);
        TestShip.Run(4);
        Assert.True(boss.canTakeDamage && boss.childModules.TrueForAll(static part => part.enableDamage));
    }
}
