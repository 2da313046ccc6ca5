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
}
