/*
 * Runs each clip event against a tiny boss and checks its effect on an arm, the boss or the
 * player. Every row of Events pairs an event text with a predicate, and the theory puts that text
 * into a clip. AddArm supplies the components that the events act on, so a new event may need
 * another component there.
 */
namespace Vantorix.Tests;

public class BossEventTests : GameTest
{
    /// <summary>Events that designers can use in the clips of a boss, with what each of them has to change.</summary>
    public static TheoryData<string, Func<GameObject, BossController, bool>> Events =>
        new()
        {
            { "OnDisableObject Arm", static (arm, _) => !arm.IsActiveSelf },
            { "OnSetColliderEnabled Arm|0", static (arm, _) => !arm.Get<CircleCollider>()!.Enabled },
            { "OnSetSortingOrder Arm|7", static (arm, _) => arm.Get<SpriteRenderer>()!.Order == 7 },
            { "OnSetAnimatorEnabled Arm|false", static (arm, _) => !arm.Get<Animator>()!.Enabled },
            { "OnPlayStateAtPath Arm|Wave", static (arm, _) => arm.Get<Animator>()!.State == "Wave" },
            { "OnPlayStateOnParts Wave|rnd", static (arm, _) => arm.Get<Animator>()!.State == "Wave" },
            { "OnFirePath Arm", static (_, _) => PatternField.Count > 0 },
            { "OnBlowAway Arm", static (arm, _) => arm.Transform.Parent == null },
            { "OnSlideToShip 1", static (arm, _) => arm.Transform.Position.X > 0.5f },
            { "OnSetDamageTakenFactor 2", static (_, boss) => boss.ChildParts[0].DamageTakenFactor == 2 },
            { "OnSetShipCanFire 0", static (_, _) => PlayerController.Instance.FiringBan.IsDisabledByBoss },
        };

    [Theory, MemberData(nameof(Events))]
    public void Clips_control_parts_of_the_boss_by_events(
        string clipEvent,
        Func<GameObject, BossController, bool> hasHappened
    )
    {
        GameObject arm = null!;
        // The event is written into the boss's first clip at 0.5 s, so the run of 1.2 s passes it
        // once.
        TinyBoss tiny = new([1], boss => arm = AddArm(boss), $"state P0_S0 once 9\n at 0.5 {clipEvent}");
        // The ship stands at x = 2, so a slide towards it carries the arm past the 0.5 that its
        // row expects.
        tiny.Ship.Controller.Transform.Position = new Vector2(2, -5);
        // The predicate must be false first; otherwise a row could pass without its event doing
        // anything.
        Assert.False(hasHappened(arm, tiny.Boss));
        Run(1.2f);
        Assert.True(hasHappened(arm, tiny.Boss));
    }

    static GameObject AddArm(BossController boss)
    {
        Transform look = boss.Transform.Find("Look")!;
        GameObject arm = new("Arm", parent: look);
        arm.Add<CircleCollider>();
        arm.Add<SpriteRenderer>();
        CircleShot shot = arm.Add<CircleShot>();
        (shot.BulletTemplate, shot.BulletCount) = ("orb", 1);
        Animator animator = arm.Add<Animator>();
        animator.Data = AnimationData.Read("state Rest loop 1\nstate Wave loop 1", "test");
        // These links tell the event receivers which animator and which transform to control; the
        // events for all parts and for sliding name no path.
        look.GameObject.Get<BossPartEvents>()!.PartAnimators = [animator];
        look.GameObject.Get<BossMoveEvents>()!.SlidingPart = arm.Transform;
        return arm;
    }
}
