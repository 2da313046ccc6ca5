/*
 * Checks the tutorial of the first battle: its lessons on steering and pickups, the farewell, and
 * the boss that follows. A lesson is created from its template, given a pickup with
 * PreparePickupLesson and closed with EndLesson, which also leads on to the farewell and then
 * releases the boss. The boss must stay invulnerable until its time has come.
 */
using System.Numerics;
using Vantorix.Desktop;

namespace Vantorix.Tests;

public class FirstFlightTests : GameTest
{
    [Theory]
    [InlineData(3, 0.625f)]
    [InlineData(8, 1)]
    public void Tutorial_boss_starts_after_the_better_ship_and_has_less_health_for_a_weak_one(int power, float health)
    {
        BossController boss = new TinyBoss([1]).Boss;
        // Holds the boss back with both switches. The end of the tutorial has to release them, as
        // the last assertions check.
        boss.CanPartsTakeDamage = false;
        boss.Attacks.CanSwitch = false;
        // Read before the lesson begins, because the tutorial may lower MaxHealth. Power 3 leaves
        // 62.5 percent of it and power 8 all.
        float whole = boss.MaxHealth;
        PlayerController.Instance.Power.Level = power;
        Pickup ship = Pools.Spawn<Pickup>("Pickup", Vector2.Zero);
        ship.SetType(Pickup.GetTypeForShip(7));
        BattleTutorial lesson = Templates.Create("Battle/BattleTutorial").Get<BattleTutorial>()!;
        lesson.PreparePickupLesson(ship);
        // The first call closes the pickup lesson and shows the farewell. Only the second call,
        // below, closes the farewell and lets the boss fight.
        lesson.EndLesson();
        Assert.Equal(
            (true, LocalizationManager.Instance.GetText("tutorial_farewell")),
            (lesson.FarewellText!.GameObject.IsActive, lesson.FarewellText.Value)
        );
        lesson.EndLesson();
        Assert.Equal(
            (true, true),
            (boss.ChildParts.TrueForAll(static part => part.IsVulnerable), boss.Attacks.CanSwitch)
        );
        Assert.Equal(health, boss.MaxHealth / whole, 0.01f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void First_pickup_is_explained_even_if_the_player_starts_flying_before_the_first_lesson(bool fliesAtOnce)
    {
        _ = new TestShip();
        BattleTutorial lesson = Templates.Create("Battle/BattleTutorial").Get<BattleTutorial>()!;
        // False stands for a player who is already flying, for whom the steering lesson no longer
        // appears.
        lesson.IsWaitingForFirstSteering = !fliesAtOnce;
        Run(2);
        Assert.Equal(!fliesAtOnce, lesson.LessonText.GameObject.IsActive);
        // Called in both cases, even if no lesson is visible. The pickup must be explained
        // afterwards either way.
        lesson.EndLesson();
        Pickup power = Pools.Spawn<Pickup>("Pickup", new Vector2(0, -1));
        power.SetType(Pickup.PowerUp);
        lesson.PreparePickupLesson(power);
        RunFrames(2);
        Assert.Equal(
            (true, Localizer.Localize("tutorial_power")),
            (lesson.LessonText.GameObject.IsActive, lesson.LessonText.Value)
        );
    }

    [Fact]
    public void Lessons_on_pickups_stay_on_the_screen_in_all_languages()
    {
        _ = new TestShip();
        // The edges of a text depend on its font, so the fonts are set before the first lesson is
        // measured.
        Text.Fonts = new SystemFonts(static _ => default);
        // Collects every failing combination instead of stopping at the first, so one run names
        // each language, pickup and position that needs attention. The positions reach from near
        // the left edge to near the right one.
        string[] hidden =
        [
            .. from language in Enum.GetValues<LanguageSetting>()
            from ship in new[] { 0, BattleTutorial.BetterShip }
            from x in new[] { -3.4f, -2.2f, -1.7f, -0.5f, 0.9f, 1.5f, 3.4f }
            where !IsLessonVisible(language, ship, x)
            select $"{language}, {(ship == 0 ? "power" : "ship")} at {x}",
        ];
        Assert.Empty(hidden);

        static bool IsLessonVisible(LanguageSetting language, int ship, float x)
        {
            LocalizationManager.Instance.ChangeLanguage(language);
            BattleTutorial lesson = Templates.Create("Battle/BattleTutorial").Get<BattleTutorial>()!;
            Pickup pickup = Pools.Spawn<Pickup>("Pickup", new Vector2(x, -1));
            pickup.SetType(ship == 0 ? Pickup.PowerUp : Pickup.GetTypeForShip(ship));
            lesson.PreparePickupLesson(pickup);
            RunFrames(2);
            (float left, float right) = lesson.LessonText.HorizontalEdges;
            // Requiring right to be greater than left rejects a text without any width, which
            // would otherwise count as being on the screen.
            bool isVisible = right > left && left >= -Camera.ViewHalfWidth && right <= Camera.ViewHalfWidth;
            lesson.EndLesson();
            // Removes the lesson and the pickup, so that the next combination is not measured with
            // leftovers on the field.
            lesson.GameObject.Destroy();
            pickup.GameObject.Destroy();
            return isVisible;
        }
    }

    [Fact]
    public void Tutorial_boss_takes_no_damage_until_it_has_arrived()
    {
        BossController boss = new TinyBoss([1, 1], static _ => GameContext.Instance.IsTutorial = true).Boss;
        Assert.DoesNotContain(boss.ChildParts, static part => part.IsVulnerable);
        Run(4);
        // Both must hold after the arrival: the switch for the whole boss and the state of each
        // single part.
        Assert.True(boss.CanPartsTakeDamage && boss.ChildParts.TrueForAll(static part => part.IsVulnerable));
    }
}
