namespace Vantorix.Game;

/// <summary>
/// Stats of a skill by level, and the data of its card. A list with fewer values than levels repeats its last one. An
/// empty list means 0. The properties return the value for the current level. It already includes the ship's bonuses,
/// so skills must not add them again.
/// </summary>
public sealed class UniverseXSkillData
{
    /// <summary>Name of the skill's class without its suffix. The keys of its texts contain it.</summary>
    public string Name = "";
    public string IconName = "";

    /// <summary>Index into the lists below: the skill's level minus 1.</summary>
    public int LevelIndex;

    public Sprite[] SkillSprites = [];
    public float[] Damages = [];
    public float[] Speeds = [];
    public float[] EffectDurations = [];
    public float[] EffectChances = [];
    public float[] Cooldowns = [];
    public float[] EffectRanges = [];
    public float[] Lifetimes = [];
    public float[] HitIntervals = [];
    public float[] WaitTimes = [];

    /// <summary>Status effects that the skill can cause from level 1 on.</summary>
    public StatusEffectType[] StatusEffects = [];

    /// <summary>Sounds played at each activation.</summary>
    public string[] Sounds = [];

    static UniverseXShipStats Ship => UniverseXShipStats.Instance;

    float GetValueAtLevel(float[] values) =>
        values.Length == 0 ? 0 : values[Math.Clamp(LevelIndex, 0, values.Length - 1)];

    /// <summary>Converts a bonus in percent to a factor.</summary>
    static float PercentToFactor(float percent) => 1 + percent / 100;

    public float Damage =>
        GetValueAtLevel(Damages)
        * PercentToFactor(Ship.RunDamageBonusPercent + ExcessChanceDamagePercent)
        * Ship.TotalDamage;

    /// <summary>
    /// Additional damage in percent: a quarter of the effect chance beyond 100 %. A chance of 140 % adds 10 % of
    /// damage.
    /// </summary>
    public float ExcessChanceDamagePercent =>
        EffectChances.Length == 0 ? 0 : Math.Clamp(EffectChancePercent - 100, 0, 100) * 0.25f;

    public float Cooldown => GetValueAtLevel(Cooldowns) * (1 - Ship.RunCooldownReductionPercent / 100);

    public float Speed =>
        GetValueAtLevel(Speeds)
        * PercentToFactor(Ship.RunSpeedBonusPercent)
        * PercentToFactor(Ship.WeaponSpeedBonusPercent);

    public float EffectDuration =>
        GetValueAtLevel(EffectDurations) * PercentToFactor(Ship.RunEffectDurationBonusPercent);

    /// <summary>Chance of status effects in percent. It can exceed 100.</summary>
    public float EffectChancePercent => GetValueAtLevel(EffectChances) + Ship.TotalEffectChancePercent;

    public float EffectRange =>
        GetValueAtLevel(EffectRanges)
        * PercentToFactor(Ship.RunRangeBonusPercent)
        * PercentToFactor(Ship.WeaponAreaBonusPercent);

    public float Lifetime => GetValueAtLevel(Lifetimes);
    public float HitInterval => GetValueAtLevel(HitIntervals);
    public float WaitTime => GetValueAtLevel(WaitTimes);

    public Sprite? SkillSprite =>
        SkillSprites.Length == 0 ? null : SkillSprites[Math.Clamp(LevelIndex, 0, SkillSprites.Length - 1)];
}

/// <summary>All skills by name.</summary>
public sealed class SkillBook
{
    public List<UniverseXSkillData> Skills = [];

    static SkillBook Book => Assets.LoadShared<SkillBook>("UniverseX/Skills") ?? new SkillBook();

    /// <summary>Returns what the skills lack, for the data check.</summary>
    public static IEnumerable<string> FindErrors()
    {
        string[] names =
        [
            .. UniverseXSkillManager.WeaponNames,
            .. UniverseXSkillManager.ActiveNames,
            .. UniverseXSkillManager.UnofferedNames,
            .. UniverseXSkillManager.PassiveNames,
        ];
        foreach (string name in names)
        {
            if (Book.Skills.Find(skill => skill.Name == name) is not { } data)
                yield return $"UniverseX/Skills.xml: there is no skill \"{name}\"";
            else if (!Sprite.Exists(CardData.GetIconPath(data)))
                yield return $"UniverseX/Skills.xml: {name}: there is no sprite \"{CardData.GetIconPath(data)}\"";
        }
    }

    /// <summary>
    /// Returns the data of a skill. All callers share it, including the skill's level in the current run.
    /// </summary>
    public static UniverseXSkillData Find(string name)
    {
        if (Book.Skills.Find(skill => skill.Name == name) is { } data)
            return data;
        Log.Error($"There is no skill \"{name}\"");
        return new UniverseXSkillData { Name = name };
    }
}
