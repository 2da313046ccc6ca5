using System.Globalization;
using Vantorix.Game;

/// <summary>
/// What a skill is worth by itself: ./bench roguelite RUNS CHAPTER BOT worth [Skill+Skill…]. A ship that cannot die flies twelve waves with its
/// weapon and that skill, and no cards. It tells how often the ship was hit, with the skill at levels 1, 3 and 5.
/// </summary>
static class SkillWorth
{
    const int FirstWave = 5, LastWave = 16, Longest = 20 * 60 * 60, Endless = 100000;

    /// <summary>They are hit points themselves, which a ship that cannot die does not need.</summary>
    static readonly string[] Immeasurable = ["EnergyRecipe", "RegenModule", "SpectrePlate", "GoldCollector", "PerfectionistTalent", "BattleFury"];

    public static void Print(TextWriter output, int runs, int chapter, BotSkill bot, string[] wanted)
    {
        string Hits(int level, params string[] skills) => Fly(runs, chapter, bot, level, skills).ToString("0.0", CultureInfo.InvariantCulture).PadLeft(7);
        void Row(string name, params string[] skills) => output.WriteLine($"{name,-50}{Hits(1, skills)}{Hits(3, skills)}{Hits(5, skills)}");

        if (wanted.Length > 0)
        {
            foreach (string skills in wanted)
                Row(skills, skills.Split('+'));
            return;
        }
        Row("the weapon alone");
        foreach (string name in UniverseXCallSkill.ActiveNames.Concat(UniverseXCallSkill.PassiveNames).Except(Immeasurable))
            Row(name, name);
    }

    static double Fly(int runs, int chapter, BotSkill bot, int level, string[] skills)
    {
        int hits = 0;
        RogueliteBench.Quietly(Console.Out, () =>
        {
            for (int seed = 1; seed <= runs; seed++)
                hits += FlyOnce(chapter, bot, seed, level, skills);
        });
        return (double)hits / runs;
    }

    /// <summary>The weapon has the level too when it is alone, otherwise the third.</summary>
    static int FlyOnce(int chapter, BotSkill bot, int seed, int level, string[] skills)
    {
        RogueliteBench.Begin(chapter, bot, seed);
        UniverseXAutoTestConfig.Instance.cfg.spawnSkill = false;
        ShipStatsManager ship = ShipStatsManager.Instance;
        UniverseXManager mode = UniverseXManager.Instance;
        int hits = 0, last = 0;
        ship._OnHpChange += hp =>
        {
            if (hp < last && mode.CurrentWave >= FirstWave)
                hits++;
            last = hp;
        };
        for (int frame = 0; frame < Longest && mode.CurrentWave <= LastWave; frame++)
        {
            World.Tick();
            if (frame != 120)
                continue;
            ship.BonusMaxHp = Endless;
            ship.Hp = Endless;
            UniverseXCallSkill host = UniverseXCallSkill.Instance!;
            host.Weapon.SetLevel(skills.Length == 0 ? level : 3);
            foreach (UniverseXSkill skill in host.activeSkills.Concat(host.passiveSkills).Where(skill => skills.Contains(UniverseXSkill.NameOf(skill.GetType()))))
                host.SetSkill(skill, level);
        }
        UniverseXAutoTestConfig.Instance.cfg.spawnSkill = true;
        return hits;
    }
}
