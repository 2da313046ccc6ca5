namespace Vantorix.Game;

/// <summary>
/// Tests roguelite skills at their highest level: a run without waves, but with a few targets that have a lot of
/// health.
/// </summary>
public sealed class RogueliteRoom : Component
{
    const float Health = 1e7f;

    static readonly Vector2[] Places =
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

    public static void Register()
    {
        Scenes.Register(
            "RogueliteRoom",
            static () =>
            {
                GameObject room = new("Room");
                room.Persist();
                room.Add<RogueliteRoom>();
                Scenes.Load("UniverseX");
            }
        );
        Scenes.Register("RichRoguelite", EnterRich);
    }

    /// <summary>Opens the roguelite hub as a player in the middle of a season.</summary>
    static void EnterRich()
    {
        UniverseXManager mode = UniverseXManager.Instance;
        mode.CheckingCurrentSeason();
        foreach ((int chapter, int wave) in new[] { 32, 32, 17 }.Index())
        {
            mode.SetHighestWave(wave, chapter);
            mode.SetBestTime(560 + 20 * wave, chapter);
        }
        Rewards.Grant(TypeRewardAll.X_COIN, 7000, TransactionSource.UniX_Test, null);
        Rewards.Grant(TypeRewardAll.X_SAPPHIRE, 60, TransactionSource.UniX_Test, null);
        foreach (UniverseXTalentSO talent in UniverseXTalent.All.Where(static talent => talent.Row < 18).ToArray())
            UniverseXTalent.TryBuy(talent);
        Scenes.Load("UniverseXHome");
    }

    /// <summary>
    /// Activates only the given skills, by class names without "Skill" or "Weapon". Join several with "+" to test their
    /// combination.
    /// </summary>
    public void UseOnlySkills(string names)
    {
        if (UniverseXCallSkill.Instance is not { } skills)
            return;
        LevelManager.Instance.GameObject.SetActive(false);
        ShipStatsManager.Instance.IsUndying = true;
        foreach (Enemy enemy in GameManager.aliveEnemies.ToArray())
            Pools.Despawn(enemy.GameObject);
        foreach (Vector2 place in Places)
            Pools.Spawn<Enemy>("EnemyNew", place).SetHp(Health);
        foreach (UniverseXSkill skill in skills.PlayerSkills.ToArray())
            skills.SetSkill(skill, 0);
        skills.ActivateWeapon(this, false);
        foreach (string name in names.Split('+'))
            Show(skills, name);
    }

    void Show(UniverseXCallSkill skills, string name)
    {
        int weapon = skills.weaponSkills.FindIndex(IsWanted);
        if (weapon >= 0)
        {
            skills.SetWeapon(weapon + 1, UniverseXSkill.MAX_LEVEL);
            skills.ActivateWeapon(this, true);
            return;
        }
        UniverseXSkill? active = skills.activeSkills.Concat(skills.strikes).FirstOrDefault(IsWanted);
        if (active != null)
            skills.SetSkill(active, UniverseXSkill.MAX_LEVEL);

        bool IsWanted(UniverseXSkill skill) => UniverseXSkill.NameOf(skill.GetType()) == name;
    }
}
