namespace Vantorix.Game;

/// <summary>
/// Stats of a skill by level, and the data of its card. All values already include the ship's bonuses of the run, so
/// skills must not add them again. A list with fewer values than levels repeats its last one; an empty list means 0.
/// </summary>
public sealed class UniverseXSkillSO
{
    /// <summary>Name of the skill's class without its suffix. The keys of its texts contain it.</summary>
    public string Name = "";
    public string Icon = "";

    /// <summary>Index into the lists below: the skill's level minus 1.</summary>
    public int Level;

    public Sprite[] SkillSprites = [];
    public float[] Damages = [];
    public float[] Speeds = [];
    public float[] EffectTimes = [];
    public float[] EffectHits = [];
    public float[] CoolDowns = [];
    public float[] AOERanges = [];
    public float[] ExistTimes = [];
    public float[] DamagingIntervals = [];
    public float[] WaitTimes = [];

    /// <summary>Status effects that the skill can cause from level 1 on.</summary>
    public AOEDamage.EFFECT[] States = [];

    /// <summary>Sounds played at each activation.</summary>
    public string[] Sounds = [];

    static ShipStatsManager Ship => ShipStatsManager.Instance;

    /// <summary>Returns the value for the current level.</summary>
    float At(float[] values) => values.Length == 0 ? 0 : values[Math.Clamp(Level, 0, values.Length - 1)];

    /// <summary>Converts a bonus in percent to a factor.</summary>
    static float More(float percent) => 1 + percent / 100;

    public float Damage => At(Damages) * More(Ship.BonusDamage + HITBonusDamage) * Ship.TotalATK;

    /// <summary>Additional damage in percent: a quarter of the effect chance beyond 100 %.</summary>
    public float HITBonusDamage => EffectHits.Length == 0 ? 0 : Math.Clamp(EffectHIT - 100, 0, 100) * 0.25f;

    public float CoolDown => At(CoolDowns) * (1 - Ship.BonusCoolDown / 100);
    public float Speed => At(Speeds) * More(Ship.BonusSpeed) * More(Ship.WeaponSPD);
    public float EffectTime => At(EffectTimes) * More(Ship.BonusEffectTime);

    /// <summary>Chance of status effects in percent. It can exceed 100.</summary>
    public float EffectHIT => At(EffectHits) + Ship.TotalHIT;

    public float AOERange => At(AOERanges) * More(Ship.BonusRange) * More(Ship.WeaponAOE);
    public float ExistTime => At(ExistTimes);
    public float DamagingInterval => At(DamagingIntervals);
    public float WaitTime => At(WaitTimes);
    public Sprite? SkillSprite =>
        SkillSprites.Length == 0 ? null : SkillSprites[Math.Clamp(Level, 0, SkillSprites.Length - 1)];
}

/// <summary>All skills by name.</summary>
public sealed class SkillBook
{
    public List<UniverseXSkillSO> Skills = [];

    static SkillBook Book => Assets.Data<SkillBook>("UniverseX/Skills") ?? new SkillBook();

    /// <summary>Returns the shared data of a skill. Its level is that of the skill in the current run.</summary>
    public static UniverseXSkillSO Of(string name)
    {
        if (Book.Skills.Find(skill => skill.Name == name) is { } found)
            return found;
        Log.Error($"There is no skill \"{name}\"");
        return new UniverseXSkillSO { Name = name };
    }
}
