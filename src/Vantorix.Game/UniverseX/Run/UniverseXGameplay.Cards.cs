namespace Vantorix.Game;

// Choice of cards: draws three skills that can be learned or upgraded, and applies the chosen one.
public sealed partial class UniverseXGameplay
{
    const int Cards = 3;
    const int MaxActiveSkills = 5;
    const int RerollCount = 3;

    /// <summary>Before this wave, the first card is never a passive skill.</summary>
    const int FirstFreeDrawWave = 25;

    /// <summary>Base weight of passive skills in the draw, by wave.</summary>
    static readonly Curve PassiveRate = Curve.Parse("0:0 4:4~Step 9:8~Step 17:12~Step 25:16~Step 33:20~Step");

    const int PassiveRatePerLevel = 14;
    const int ActiveRate = 10;
    const int ActiveRatePerLevel = 20;

    readonly List<UniverseXSkill> active = [];
    readonly List<UniverseXSkill> passive = [];
    readonly List<float> rates = [];
    readonly List<UISkillItem.Data> learned = [];

    /// <summary>The cards that the player can choose from.</summary>
    public List<UniverseXSkill> ShowSkills { get; } = [];

    /// <summary>Number of cards that the player can still take.</summary>
    public int SkillPoint { get; private set; }

    int addSkillPoint;
    int rerollPoint;

    /// <summary>Adds one card to the next choice.</summary>
    public void AddSkillPoint() => addSkillPoint++;

    void Deal(int wave)
    {
        if (Step != STEP.Opening)
            return;
        SkillPoint = Ship.GetWaveSkillPoint(wave) + addSkillPoint;
        addSkillPoint = 0;
        Redeal();
    }

    void Redeal()
    {
        FillPools();
        DrawCards();
        if (ShowSkills.Count == 0)
        {
            Resume();
            return;
        }
        SetStep(STEP.Choosing);
        Mode.SetGameState(CONSTANTS.GAMESTATE.CARD_CHOOSING);
        UI?.SetCards(ShowSkills);
        MGPlayerAI.instance?.OnUniXSetCard();
    }

    /// <summary>
    /// Collects the skills that can be drawn. Besides its weapon, the ship can have at most five active skills.
    /// </summary>
    void FillPools()
    {
        UniverseXCallSkill skills = UniverseXCallSkill.Instance!;
        passive.Clear();
        passive.AddRange(skills.currentPassiveSkills.Where(CanLevelUp));
        active.Clear();
        bool isFull = skills.PlayerActiveSkills.Count >= MaxActiveSkills;
        active.AddRange((isFull ? skills.PlayerActiveSkills : skills.currentActiveSkills).Where(CanLevelUp));
        if (CanLevelUp(skills.Weapon))
            active.Add(skills.Weapon);
    }

    static bool CanLevelUp(UniverseXSkill skill) => skill.SkillLevel < UniverseXSkill.MAX_LEVEL;

    void DrawCards()
    {
        ShowSkills.Clear();
        while (ShowSkills.Count < Cards && active.Count + passive.Count > 0)
        {
            bool mustBeActive = ShowSkills.Count == 0 && Ship.Level < FirstFreeDrawWave && active.Count > 0;
            float activeWeight = active.Sum(WeightOf);
            float passiveWeight = passive.Sum(WeightOf);
            bool isActive =
                mustBeActive
                || passive.Count == 0
                || (active.Count > 0 && Rng.Value * (activeWeight + passiveWeight) < activeWeight);
            List<UniverseXSkill> pool = isActive ? active : passive;
            rates.Clear();
            rates.AddRange(pool.Select(WeightOf));
            UniverseXSkill drawn = pool[Utilities.WheelRandom(rates)];
            pool.Remove(drawn);
            ShowSkills.Add(drawn);
        }
    }

    /// <summary>Returns the weight of a skill in the draw. Skills that the ship already has are more likely.</summary>
    static float WeightOf(UniverseXSkill skill) =>
        skill.SkillType == UniverseXSkill.TYPE.PASSIVE
            ? PassiveRate.At(Ship.Level) + PassiveRatePerLevel * skill.SkillLevel
            : ActiveRate + ActiveRatePerLevel * skill.SkillLevel;

    /// <summary>Takes a card. Null draws new cards instead.</summary>
    public void OnChooseCard(UniverseXSkill? skill)
    {
        if (Step != STEP.Choosing || (skill == null && rerollPoint < 1))
            return;
        if (skill == null)
        {
            rerollPoint--;
            UI?.ShowReroll(rerollPoint);
        }
        else
        {
            SkillPoint--;
            RecordLearned(skill);
            UniverseXCallSkill.Instance!.AddSkill(skill);
        }
        if (SkillPoint > 0)
            Redeal();
        else
            Resume();
    }

    void RecordLearned(UniverseXSkill skill)
    {
        Sprite icon = skill.CardData.Icon;
        int index = learned.FindIndex(item => item.Icon == icon);
        if (index >= 0)
            learned[index] = learned[index] with { NextLevel = learned[index].NextLevel + 1 };
        else
            learned.Add(new UISkillItem.Data(skill.SkillType, icon, skill.SkillLevel, skill.SkillLevel + 1));
    }

    void Resume()
    {
        UI?.LevelUpSkill(learned);
        UI?.SetCardChoosing(false);
        learned.Clear();
        SetStep(STEP.Resuming, CardsToWave);
        Mode.SetGameState(CONSTANTS.GAMESTATE.PLAYING);
    }
}
