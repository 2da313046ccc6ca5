namespace Vantorix.Tests;

/// <summary>A minimal boss with a given number of parts in each phase, and a ship that does nothing.</summary>
sealed class TinyBoss
{
    public readonly TestShip Ship = new();
    public readonly GameObject Wave = new("Wave");
    public readonly MGBossController Boss;

    public TinyBoss(int[] parts, Action<MGBossController>? set = null, string? clips = null)
    {
        GameStart.Register();
        Ship.Battle.Mode = BattleMode.Campaign;
        Ship.Controller.Enabled = false;
        GameObject thing = new("Boss", active: false, Wave.Transform);
        Boss = thing.Add<MGBossController>();
        Boss.hp = 1000;
        Boss.noExtraHpMult = true;
        Boss.phaseShots = [.. parts.Select(static _ => 1)];
        for (int phase = 0; phase < parts.Length; phase++)
        {
            for (int i = 0; i < parts[phase]; i++)
            {
                GameObject part = new($"P{phase}-{i}", parent: thing.Transform);
                part.Add<CircleCollider>().Enabled = false;
                MGBaseModule module = part.Add<MGBaseModule>();
                (module.boss, module.burnOnDes, module.parentHealthShare) = (true, false, 1f / parts.Sum());
                Boss.phaseObjects[phase].Add(module);
            }
        }
        GameObject look = new("Look", parent: thing.Transform);
        look.Add<Animator>().Data = AnimationData.Read(clips ?? "state P0_S0 loop 100", "test");
        look.Add<MGAnimEvent>();
        set?.Invoke(Boss);
        thing.SetActive(true);
        TestShip.Run(0.1f);
    }

    public MGBaseModule Part(int phase, int number = 0) => Boss.phaseObjects[phase][number];
}
