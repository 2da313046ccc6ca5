/*
 * Builds a boss under a wave object, with its phases and parts and a child that carries the
 * animator and the receivers of animation events. The boss stays inactive until the callback has
 * run, so a test can still change it before its components wake up. After that it is activated and
 * runs for a tenth of a second before the constructor returns.
 */
namespace Vantorix.Tests;

/// <summary>A minimal boss with a given number of parts in each phase, and a ship that does nothing.</summary>
sealed class TinyBoss
{
    public readonly TestShip Ship = TestShip.CreateIdle();
    public readonly GameObject Wave = new("Wave");
    public readonly BossController Boss;

    public TinyBoss(int[] parts, Action<BossController>? set = null, string? clips = null)
    {
        GameObject thing = new("Boss", active: false, Wave.Transform);
        Boss = thing.Add<BossController>();
        Boss.Health = 1000;
        Boss.IsHealthUnscaled = true;
        for (int phase = 0; phase < parts.Length; phase++)
        {
            Boss.Phases.Add(new BossPhase());
            for (int i = 0; i < parts[phase]; i++)
            {
                GameObject part = new($"P{phase}-{i}", parent: thing.Transform);
                part.Add<CircleCollider>().Enabled = false;
                // The shares add up to 1 over all phases, not within each: parts of [2, 1] get a
                // third each.
                BossPart module = part.Add<BossPart>();
                (module.ShouldBurnWhenDead, module.HealthShare) = (false, 1f / parts.Sum());
                Boss.Phases[phase].Parts.Add(module);
            }
        }
        GameObject look = new("Look", parent: thing.Transform);
        look.Add<Animator>().Data = AnimationData.Read(clips ?? "state P0_S0 loop 100", "test");
        look.Add<BossEventReceiver>();
        look.Add<BossMoveEvents>();
        look.Add<BossPartEvents>();
        look.Add<BossEffectEvents>();
        set?.Invoke(Boss);
        thing.SetActive(true);
        GameTest.Run(0.1f);
    }

    public BossPart GetPart(int phase, int number = 0) => Boss.Phases[phase].Parts[number];
}
