namespace Vantorix.Game;

/// <summary>
/// What a skill is worth at each of its levels, and its card. Every value comes out with the ship's bonuses of the run, so that
/// no skill scales its own numbers. A list with fewer values than levels keeps its last one; an empty one is 0.
/// </summary>
public sealed class UniverseXSkillSO
{
    /// <summary>The class of the skill without its ending; its texts are named by it.</summary>
    public string Name = "";
    public string Icon = "";

    /// <summary>The place in the lists below: the skill's level less one.</summary>
    public int Level;

    public Sprite[] SkillSprites = [];
    public float[] Damages = [], Speeds = [], EffectTimes = [], EffectHits = [], CoolDowns = [], AOERanges = [], ExistTimes = [], DamagingIntervals = [], WaitTimes = [];

    /// <summary>What it may leave on enemies, from its first level on.</summary>
    public AOEDamage.EFFECT[] States = [];

    /// <summary>Heard at each activation.</summary>
    public string[] Sounds = [];

    static ShipStatsManager Ship => ShipStatsManager.Instance;

    float At(float[] values) => values.Length == 0 ? 0 : values[Math.Clamp(Level, 0, values.Length - 1)];

    static float More(float percent) => 1 + percent / 100;

    public float Damage => At(Damages) * More(Ship.BonusDamage + HITBonusDamage) * Ship.TotalATK;

    /// <summary>Every percent of a chance beyond a hundred is a quarter percent of damage.</summary>
    public float HITBonusDamage => EffectHits.Length == 0 ? 0 : Math.Clamp(EffectHIT - 100, 0, 100) * 0.25f;

    public float CoolDown => At(CoolDowns) * (1 - Ship.BonusCoolDown / 100);
    public float Speed => At(Speeds) * More(Ship.BonusSpeed) * More(Ship.WeaponSPD);
    public float EffectTime => At(EffectTimes) * More(Ship.BonusEffectTime);

    /// <summary>In percent; may be more than a hundred.</summary>
    public float EffectHIT => At(EffectHits) + Ship.TotalHIT;

    public float AOERange => At(AOERanges) * More(Ship.BonusRange) * More(Ship.WeaponAOE);
    public float ExistTime => At(ExistTimes);
    public float DamagingInterval => At(DamagingIntervals);
    public float WaitTime => At(WaitTimes);
    public Sprite? SkillSprite => SkillSprites.Length == 0 ? null : SkillSprites[Math.Clamp(Level, 0, SkillSprites.Length - 1)];
}

/// <summary>All skills by name.</summary>
public sealed class SkillBook
{
    public List<UniverseXSkillSO> Skills = [];

    static SkillBook Book => Assets.Data<SkillBook>("UniverseX/Skills") ?? new SkillBook();

    /// <summary>One record for everybody who asks: its level is that of the skill in the run.</summary>
    public static UniverseXSkillSO Of(string name)
    {
        if (Book.Skills.Find(skill => skill.Name == name) is { } found)
            return found;
        Log.Error($"there is no skill \"{name}\"");
        return new UniverseXSkillSO { Name = name };
    }
}
