namespace Vantorix.Game;

/// <summary>
/// Manages all skills of a run: the weapon, the skills that the ship has learned, and those that it can still learn.
/// </summary>
public sealed partial class UniverseXCallSkill : Component
{
    /// <summary>What other parts of the mode can read and call.</summary>
    public sealed class Post(UniverseXCallSkill host) : Vantorix.Game.Post(0)
    {
        public IReadOnlyList<UniverseXSkill> PlayerSkills => host.PlayerSkills;
        public IReadOnlyList<UniverseXSkill> PlayerActiveSkills => host.PlayerActiveSkills;
        public IReadOnlyList<UniverseXSkill> PlayerPassiveSkills => host.PlayerPassiveSkills;
        public UniverseXSkill Weapon => host.Weapon;

        /// <summary>Makes all skills apply a changed cooldown.</summary>
        public void UpdateSkillCD() => host.UpdatePlayerSkillCooldown();

        /// <summary>
        /// Pauses or resumes the weapon. If several callers have paused it, it resumes after the last of them.
        /// </summary>
        public void ActivateMainWeapon(object caller, bool on) => host.ActivateWeapon(caller, on);
    }

    static UniverseXCallSkill? instance;

    public static UniverseXCallSkill? Instance => instance.IsAlive() ? instance : null;

    /// <summary>All skills by type, in the order of <see cref="Weapons"/> and the other static lists.</summary>
    public List<UniverseXSkill> weaponSkills { get; private set; } = [];
    public List<UniverseXSkill> activeSkills { get; private set; } = [];
    public List<UniverseXSkill> passiveSkills { get; private set; } = [];
    public List<UniverseXSkill> strikes { get; private set; } = [];

    /// <summary>Skills that cards can offer in this run.</summary>
    public List<UniverseXSkill> currentActiveSkills { get; private set; } = [];
    public List<UniverseXSkill> currentPassiveSkills { get; private set; } = [];

    public List<UniverseXSkill> PlayerSkills { get; } = [];
    public List<UniverseXSkill> PlayerActiveSkills { get; } = [];
    public List<UniverseXSkill> PlayerPassiveSkills { get; } = [];
    public UniverseXSkill Weapon { get; private set; } = null!;

    readonly HashSet<object> weaponPauses = [];
    Post post = null!;
    bool isRunning;

    public bool IsWeaponPaused => weaponPauses.Count > 0;

    static ShipStatsManager Ship => ShipStatsManager.Instance;

    /// <summary>All skills whose cards can appear in this run, including every weapon.</summary>
    public IEnumerable<UniverseXSkill> AllCurrent =>
        weaponSkills.Concat(currentActiveSkills).Concat(currentPassiveSkills);

    protected override void Wake()
    {
        instance = this;
        post = new Post(this);
        UniverseXEvent.PublishPost(post);
        weaponSkills = MakeAll(Weapons);
        activeSkills = MakeAll(Actives);
        passiveSkills = MakeAll(Passives);
        strikes = MakeAll(UnofferedSkills);
        currentActiveSkills = [.. activeSkills.Where(static skill => !TalentActives.Contains(skill.GetType()))];
        currentPassiveSkills = [.. passiveSkills.Where(static skill => skill.SkillType == UniverseXSkill.TYPE.PASSIVE)];
    }

    List<UniverseXSkill> MakeAll(Type[] kinds) => [.. kinds.Select(kind => (UniverseXSkill)GameObject.Add(kind))];

    protected override void Start()
    {
        Weapon = weaponSkills[(int)Ship.Weapon - 1];
        foreach (UniverseXSkill skill in activeSkills.Concat(passiveSkills).Concat(weaponSkills).Concat(strikes))
            skill.Initialize();
        ApplyTalents();
        isRunning = true;
        Weapon.SkillExecute();
    }

    void ApplyTalents()
    {
        List<UISkillItem.Data> gained = [];
        if (Ship.RemoveTalentSkill(CONSTANTS.TALENT_SKILL.WEAPON_KIT))
        {
            Weapon.SetLevel(2);
            gained.Add(new(UniverseXSkill.TYPE.WEAPON, Weapon.CardData.Icon, 1, 2));
        }
        if (Ship.RemoveTalentSkill(CONSTANTS.TALENT_SKILL.PERFECTIONIST))
        {
            UniverseXSkill talent = passiveSkills.Find(static skill => skill is PerfectionistTalentSkill)!;
            AddSkill(talent);
            gained.Add(new(UniverseXSkill.TYPE.TALENT, talent.CardData.Icon, 0, 1));
        }
        if (gained.Count > 0)
            Invoke(() => UniverseXEvent.ReadPost<UIUniverseXGameplay.Post>()?.LevelUpSkills?.Invoke(gained), 0.5f);
        foreach (int number in Ship.TalentActiveSkill)
        {
            if (number >= 0 && number < TalentActives.Length)
                currentActiveSkills.Add(activeSkills.Find(skill => skill.GetType() == TalentActives[number])!);
        }
    }

    /// <summary>
    /// Learns or upgrades the skill of a card that the player has taken. Any weapon card upgrades the weapon in use.
    /// </summary>
    public void AddSkill(UniverseXSkill skill)
    {
        if (skill.SkillType == UniverseXSkill.TYPE.WEAPON)
            skill = Weapon;
        if (skill == Weapon || PlayerSkills.Contains(skill))
        {
            skill.SetLevel(skill.SkillLevel + 1);
            return;
        }
        Own(skill);
        skill.SetLevel(1);
        skill.SkillExecute();
        skill.SkillActivation();
    }

    void Own(UniverseXSkill skill)
    {
        PlayerSkills.Add(skill);
        ListOf(skill)?.Add(skill);
    }

    List<UniverseXSkill>? ListOf(UniverseXSkill skill) =>
        skill.SkillType switch
        {
            UniverseXSkill.TYPE.ACTIVE => PlayerActiveSkills,
            UniverseXSkill.TYPE.PASSIVE => PlayerPassiveSkills,
            _ => null,
        };

    void UpdatePlayerSkillCooldown()
    {
        Weapon.IsCoolDownChange = true;
        foreach (UniverseXSkill skill in PlayerSkills)
            skill.IsCoolDownChange = true;
    }

    internal void ActivateWeapon(object caller, bool on)
    {
        bool wasPaused = weaponPauses.Count > 0;
        if (on)
            weaponPauses.Remove(caller);
        else
            weaponPauses.Add(caller);
        if (!isRunning || wasPaused == weaponPauses.Count > 0)
            return;
        if (wasPaused)
            Weapon.SkillExecute();
        else
            Weapon.Stop();
    }

    /// <summary>Sets a skill to a level, and learns it if necessary. Level 0 removes it.</summary>
    public void SetSkill(UniverseXSkill skill, int level)
    {
        bool isOwned = PlayerSkills.Contains(skill);
        if (isOwned)
            skill.Stop();
        if (level == 0)
        {
            PlayerSkills.Remove(skill);
            ListOf(skill)?.Remove(skill);
            skill.SetLevel(0);
            return;
        }
        if (!isOwned)
            Own(skill);
        skill.SetLevel(level);
        skill.SkillExecute();
        skill.SkillActivation();
    }

    public void SetWeapon(int number, int level)
    {
        Weapon.Stop();
        Weapon = weaponSkills[number - 1];
        Ship.Weapon = (CONSTANTS.WEAPON_NAME)number;
        Weapon.SetLevel(level);
        Weapon.SkillExecute();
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

    protected override void OnDestroy() => UniverseXEvent.RemovePost(post);
}
