namespace Vantorix.Game;

/// <summary>
/// Manages all skills of a run: the weapon, the skills that the ship has learned, and those that it can still learn.
/// </summary>
public sealed partial class UniverseXSkillManager : Component
{
    static UniverseXSkillManager? instance;

    public static UniverseXSkillManager? Instance => instance.Exists() ? instance : null;

    // All skills that exist, in the order of the lists of types.
    public List<UniverseXSkill> AllWeapons { get; private set; } = [];
    public List<UniverseXSkill> AllActiveSkills { get; private set; } = [];
    public List<UniverseXSkill> AllPassiveSkills { get; private set; } = [];

    /// <summary>Skills that no card offers. Only the developers' panel can give them to the ship.</summary>
    public List<UniverseXSkill> AllUnofferedSkills { get; private set; } = [];

    // Skills that cards can offer in this run.
    public List<UniverseXSkill> OfferableActiveSkills { get; private set; } = [];
    public List<UniverseXSkill> OfferablePassiveSkills { get; private set; } = [];

    // Skills that the ship has. Its weapon is not among them.
    public List<UniverseXSkill> PlayerSkills { get; } = [];
    public List<UniverseXSkill> PlayerActiveSkills { get; } = [];
    public List<UniverseXSkill> PlayerPassiveSkills { get; } = [];
    public UniverseXSkill Weapon { get; private set; } = null!;

    readonly HashSet<object> weaponPausers = [];
    bool isRunning;

    public bool IsWeaponPaused => weaponPausers.Count > 0;

    static UniverseXShipStats Ship => UniverseXShipStats.Instance;

    /// <summary>All skills whose cards can appear in this run, including every weapon.</summary>
    public IEnumerable<UniverseXSkill> AllOfferableSkills =>
        AllWeapons.Concat(OfferableActiveSkills).Concat(OfferablePassiveSkills);

    protected override void Wake()
    {
        instance = this;
        AllWeapons = CreateSkills(WeaponTypes);
        AllActiveSkills = CreateSkills(ActiveSkillTypes);
        AllPassiveSkills = CreateSkills(PassiveSkillTypes);
        AllUnofferedSkills = CreateSkills(UnofferedSkillTypes);
        OfferableActiveSkills =
        [
            .. AllActiveSkills.Where(static skill => !UnlockableSkillTypes.Contains(skill.GetType())),
        ];
        OfferablePassiveSkills =
        [
            .. AllPassiveSkills.Where(static skill => skill.Category == UniverseXSkill.SkillCategory.Passive),
        ];
    }

    List<UniverseXSkill> CreateSkills(Type[] types) => [.. types.Select(type => (UniverseXSkill)GameObject.Add(type))];

    protected override void Start()
    {
        Weapon = AllWeapons[(int)Ship.Weapon - 1];
        foreach (
            UniverseXSkill skill in AllActiveSkills
                .Concat(AllPassiveSkills)
                .Concat(AllWeapons)
                .Concat(AllUnofferedSkills)
        )
            skill.Initialize();
        ApplyTalents();
        isRunning = true;
        Weapon.StartSkill();
    }

    void ApplyTalents()
    {
        List<LearnedSkillView.LearnedSkill> learnedSkills = [];
        if (Ship.TryConsumeTalentSkill(UniverseXTypes.TalentSkillId.WeaponKit))
        {
            Weapon.SetLevel(2);
            learnedSkills.Add(new(UniverseXSkill.SkillCategory.Weapon, Weapon.CardData.Icon, OldLevel: 1, NewLevel: 2));
        }
        if (Ship.TryConsumeTalentSkill(UniverseXTypes.TalentSkillId.Perfectionist))
        {
            UniverseXSkill talent = AllPassiveSkills.Find(static skill => skill is PerfectionistTalentSkill)!;
            LearnOrUpgradeSkill(talent);
            learnedSkills.Add(new(UniverseXSkill.SkillCategory.Talent, talent.CardData.Icon, OldLevel: 0, NewLevel: 1));
        }
        if (learnedSkills.Count > 0)
            CallLater(() => UniverseXRunScreen.Instance?.ShowLevelUps(learnedSkills), 0.5f);
        // Other talents do not bring a skill at once, but the chance to find its card.
        OfferableActiveSkills.AddRange(Ship.UnlockedActiveSkills.Select(FindUnlockableSkill));
    }

    /// <param name="number">The index of the skill among those that talents unlock.</param>
    UniverseXSkill FindUnlockableSkill(int number) =>
        AllActiveSkills.Find(skill => skill.GetType() == UnlockableSkillTypes[number])!;

    /// <summary>
    /// Learns or upgrades the skill of a card that the player has taken. Any weapon card upgrades the weapon in use.
    /// </summary>
    public void LearnOrUpgradeSkill(UniverseXSkill skill)
    {
        if (skill.Category == UniverseXSkill.SkillCategory.Weapon)
            skill = Weapon;
        if (skill == Weapon || PlayerSkills.Contains(skill))
        {
            skill.SetLevel(skill.SkillLevel + 1);
            return;
        }
        AddToPlayerSkills(skill);
        skill.SetLevel(1);
        StartAndActivate(skill);
    }

    /// <summary>Starts the cooldown of a skill. The first time, the skill acts without waiting for its end.</summary>
    static void StartAndActivate(UniverseXSkill skill)
    {
        skill.StartSkill();
        skill.PlaySoundAndActivate();
    }

    void AddToPlayerSkills(UniverseXSkill skill)
    {
        PlayerSkills.Add(skill);
        FindSkillList(skill)?.Add(skill);
    }

    List<UniverseXSkill>? FindSkillList(UniverseXSkill skill) =>
        skill.Category switch
        {
            UniverseXSkill.SkillCategory.Active => PlayerActiveSkills,
            UniverseXSkill.SkillCategory.Passive => PlayerPassiveSkills,
            _ => null,
        };

    /// <summary>Makes all skills apply a changed cooldown the next time they act.</summary>
    internal void RefreshCooldowns()
    {
        Weapon.ShouldRestartCooldown = true;
        foreach (UniverseXSkill skill in PlayerSkills)
            skill.ShouldRestartCooldown = true;
    }

    /// <summary>
    /// Pauses or resumes the weapon. If several callers have paused it, it only resumes when all have resumed it.
    /// </summary>
    internal void SetWeaponActive(object caller, bool isActive)
    {
        bool wasPaused = IsWeaponPaused;
        if (isActive)
            weaponPausers.Remove(caller);
        else
            weaponPausers.Add(caller);
        if (!isRunning || IsWeaponPaused == wasPaused)
            return;
        if (IsWeaponPaused)
            Weapon.Stop();
        else
            Weapon.StartSkill();
    }

    /// <summary>Sets a skill to a level, and learns it if necessary. Level 0 removes it.</summary>
    public void SetSkillLevel(UniverseXSkill skill, int level)
    {
        bool isOwned = PlayerSkills.Contains(skill);
        if (isOwned)
            skill.Stop();
        if (level == 0)
        {
            PlayerSkills.Remove(skill);
            FindSkillList(skill)?.Remove(skill);
            skill.SetLevel(0);
            return;
        }
        if (!isOwned)
            AddToPlayerSkills(skill);
        skill.SetLevel(level);
        StartAndActivate(skill);
    }

    public void SetWeapon(int number, int level)
    {
        Weapon.Stop();
        Weapon = AllWeapons[number - 1];
        Ship.Weapon = (UniverseXTypes.WeaponId)number;
        Weapon.SetLevel(level);
        Weapon.StartSkill();
    }

    /// <summary>Called when the run is over.</summary>
    public void RemoveAllSkills()
    {
        isRunning = false;
        Weapon.Stop();
        PlayerSkills.ForEach(static skill => skill.Stop());
        PlayerSkills.Clear();
        PlayerActiveSkills.Clear();
        PlayerPassiveSkills.Clear();
    }
}
