namespace Vantorix.Game;

/// <summary>
/// A run in Universe X, the roguelite mode, for testing skills at their highest level: --scene RogueliteRoom. Once a
/// script has chosen the skills with <see cref="UseOnlySkills"/>, there are no more waves, only a few targets with a
/// lot of health.
/// </summary>
public sealed class RogueliteRoom : Component
{
    const float TargetHealth = 1e7f;

    static readonly Vector2[] TargetPlaces =
    [
        new(-2.4f, 4.2f),
        new(0, 4.8f),
        new(2.4f, 4.2f),
        new(-1.2f, 2.6f),
        new(1.2f, 2.6f),
        new(-2.6f, 0.8f),
        new(2.6f, 0.8f),
        new(0, 1),
    ];

    public static void Register() =>
        Scenes.Register(
            "RogueliteRoom",
            static () =>
            {
                GameObject room = new("Room");
                room.KeepAcrossScenes();
                room.Add<RogueliteRoom>();
                Scenes.Load("UniverseX");
            }
        );

    /// <summary>
    /// Replaces the ship's skills by the given ones, and all enemies by the targets. A skill has the name of its class
    /// without "Skill" or "Weapon". Join several with "+" to test their combination.
    /// </summary>
    public void UseOnlySkills(string names)
    {
        if (UniverseXSkillManager.Instance is not { } skills)
            return;
        ReplaceEnemiesWithTargets();
        foreach (UniverseXSkill skill in skills.PlayerSkills.ToArray())
            skills.SetSkillLevel(skill, 0);
        // The first argument tells who pauses the weapon, because some skills do so, too.
        skills.SetWeaponActive(this, false);
        foreach (string name in names.Split('+'))
            ActivateSkill(skills, name);
    }

    static void ReplaceEnemiesWithTargets()
    {
        LevelManager.Instance.GameObject.SetActive(false);
        UniverseXShipStats.Instance.IsImmortal = true;
        foreach (Enemy enemy in Battlefield.Enemies.ToArray())
            Pools.Despawn(enemy.GameObject);
        foreach (Vector2 place in TargetPlaces)
            Pools.Spawn<Enemy>("Enemies/WaveEnemy", place).SetFullHealth(TargetHealth);
    }

    void ActivateSkill(UniverseXSkillManager skills, string name)
    {
        int weapon = skills.AllWeapons.FindIndex(IsWanted);
        if (weapon >= 0)
        {
            skills.SetWeapon(weapon + 1, UniverseXSkill.MaxLevel);
            skills.SetWeaponActive(this, true);
            return;
        }
        UniverseXSkill? active = skills.AllActiveSkills.Concat(skills.AllUnofferedSkills).FirstOrDefault(IsWanted);
        if (active != null)
            skills.SetSkillLevel(active, UniverseXSkill.MaxLevel);

        bool IsWanted(UniverseXSkill skill) => UniverseXSkill.GetDataName(skill.GetType()) == name;
    }
}
