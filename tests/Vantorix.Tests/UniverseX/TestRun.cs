namespace Vantorix.Tests;

/// <summary>A run of the roguelite mode.</summary>
static class TestRun
{
    /// <summary>Begins a run without enemies, in which the ship has no skills.</summary>
    public static void BeginEmpty()
    {
        TestBattle.Begin(scene: "UniverseX");
        UniverseXSkillManager.Instance!.RemoveAllSkills();
        LevelManager.Instance.GameObject.SetActive(false);
        foreach (Enemy enemy in Battlefield.Enemies.ToArray())
            Pools.Despawn(enemy.GameObject);
        // Shots that are still on their way.
        GameTest.Run(1.5f);
    }

    /// <summary>Gives the ship a skill at its highest level, or at this one.</summary>
    public static T Learn<T>(int level = UniverseXSkill.MaxLevel)
        where T : UniverseXSkill
    {
        UniverseXSkillManager skills = UniverseXSkillManager.Instance!;
        T skill = skills.AllActiveSkills.Concat(skills.AllPassiveSkills).OfType<T>().Single();
        skills.SetSkillLevel(skill, level);
        return skill;
    }

    /// <summary>
    /// Runs the game until it reaches the step, killing every enemy and opening every box at once. Fails after the
    /// given number of seconds.
    /// </summary>
    public static void PlayUntil(UniverseXRun.RunStep step, float maxSeconds = 60)
    {
        for (int frame = 0; frame < maxSeconds * 60 && UniverseXRun.Instance!.Step != step; frame++)
            RunFrameAndKillAll();
        Assert.Equal(step, UniverseXRun.Instance!.Step);
    }

    public static void RunFrameAndKillAll()
    {
        World.RunFrame();
        foreach (Enemy enemy in Battlefield.Enemies.ToArray())
            enemy.Kill();
        foreach (UniverseXSkillBox box in GameObject.FindAll<UniverseXSkillBox>().ToArray())
            box.TakeDamage(1);
    }
}
