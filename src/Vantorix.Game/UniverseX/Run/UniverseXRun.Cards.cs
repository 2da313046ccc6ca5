namespace Vantorix.Game;

// The choice of cards. Three cards with skills are shown, and the player takes one of them. If the player can take more
// than one, new cards appear each time.
public sealed partial class UniverseXRun
{
    const int ShownCardCount = 3;
    const int MaxActiveSkills = 5;
    const int RerollCount = 3;

    /// <summary>Before this wave, the first card is never a passive skill.</summary>
    const int FirstUnrestrictedWave = 25;

    // Weights of skills in the draw.
    const int ActiveWeight = 10;
    const int ActiveWeightPerLevel = 20;
    const int PassiveWeightPerLevel = 14;
    static readonly Curve PassiveWeightByWave = Curve.Parse("0:0 4:4~Step 9:8~Step 17:12~Step 25:16~Step 33:20~Step");

    readonly List<UniverseXSkill> availableActiveSkills = [];
    readonly List<UniverseXSkill> availablePassiveSkills = [];
    readonly List<float> weights = [];
    readonly List<LearnedSkillView.LearnedSkill> learnedSkills = [];

    /// <summary>Number of cards that the player can take in the next choice beyond the usual ones.</summary>
    int extraCardsToTake;
    int rerollsLeft;

    /// <summary>The skills on the cards that are shown.</summary>
    public List<UniverseXSkill> OfferedSkills { get; } = [];

    /// <summary>Number of cards that the player can still take.</summary>
    public int CardsToTake { get; private set; }

    /// <summary>Lets the player take one more card in the next choice.</summary>
    public void AddExtraCard() => extraCardsToTake++;

    void StartChoice(int lastWave)
    {
        Ship.ReachedWave = lastWave;
        CardsToTake = Ship.GetCardCount(lastWave) + extraCardsToTake;
        extraCardsToTake = 0;
        DealCards();
    }

    /// <summary>Shows three new cards. If there is no skill left to learn, the run goes on.</summary>
    void DealCards()
    {
        FillPools();
        PickCards();
        if (OfferedSkills.Count == 0)
        {
            Resume();
            return;
        }
        SetStep(RunStep.ChoosingCards);
        UniverseXRunState.IsPausedForCards = true;
        RunScreen?.ShowCards(OfferedSkills);
        PlayerBot.Instance?.OnCardsOffered();
    }

    /// <summary>Collects the skills that can be drawn.</summary>
    void FillPools()
    {
        UniverseXSkillManager skills = UniverseXSkillManager.Instance!;
        availablePassiveSkills.Clear();
        availablePassiveSkills.AddRange(skills.OfferablePassiveSkills.Where(CanLevelUp));
        availableActiveSkills.Clear();
        // When the ship has its maximum of active skills, only those can be upgraded.
        bool isFull = skills.PlayerActiveSkills.Count >= MaxActiveSkills;
        availableActiveSkills.AddRange(
            (isFull ? skills.PlayerActiveSkills : skills.OfferableActiveSkills).Where(CanLevelUp)
        );
        // The weapon does not count towards the maximum.
        if (CanLevelUp(skills.Weapon))
            availableActiveSkills.Add(skills.Weapon);
    }

    static bool CanLevelUp(UniverseXSkill skill) => skill.SkillLevel < UniverseXSkill.MaxLevel;

    void PickCards()
    {
        OfferedSkills.Clear();
        while (OfferedSkills.Count < ShownCardCount && availableActiveSkills.Count + availablePassiveSkills.Count > 0)
        {
            List<UniverseXSkill> pool = ShouldNextCardBeActive() ? availableActiveSkills : availablePassiveSkills;
            weights.Clear();
            weights.AddRange(pool.Select(GetWeight));
            UniverseXSkill pickedSkill = pool[UniverseXRandom.PickWeightedIndex(weights)];
            pool.Remove(pickedSkill);
            OfferedSkills.Add(pickedSkill);
        }
    }

    bool ShouldNextCardBeActive()
    {
        if (availableActiveSkills.Count == 0)
            return false;
        if (availablePassiveSkills.Count == 0)
            return true;
        bool isFirstCard = OfferedSkills.Count == 0;
        if (isFirstCard && Ship.ReachedWave < FirstUnrestrictedWave)
            return true;
        float activeWeight = availableActiveSkills.Sum(GetWeight);
        float passiveWeight = availablePassiveSkills.Sum(GetWeight);
        return GameRandom.Fraction * (activeWeight + passiveWeight) < activeWeight;
    }

    /// <summary>Returns the weight of a skill in the draw. Skills that the ship already has are more likely.</summary>
    static float GetWeight(UniverseXSkill skill) =>
        skill.Category == UniverseXSkill.SkillCategory.Passive
            ? PassiveWeightByWave.Evaluate(Ship.ReachedWave) + PassiveWeightPerLevel * skill.SkillLevel
            : ActiveWeight + ActiveWeightPerLevel * skill.SkillLevel;

    /// <summary>
    /// Learns or upgrades the skill of a card. After the last one, the run goes on; otherwise, there are new cards.
    /// </summary>
    public void TakeCard(UniverseXSkill skill)
    {
        if (Step != RunStep.ChoosingCards)
            return;
        CardsToTake--;
        RecordLearned(skill);
        UniverseXSkillManager.Instance!.LearnOrUpgradeSkill(skill);
        if (CardsToTake > 0)
            DealCards();
        else
            Resume();
    }

    /// <summary>Replaces the cards by new ones. A talent allows this a few times in a run.</summary>
    public void Reroll()
    {
        if (Step != RunStep.ChoosingCards || rerollsLeft == 0)
            return;
        rerollsLeft--;
        RunScreen?.ShowRerollsLeft(rerollsLeft);
        DealCards();
    }

    /// <summary>
    /// Remembers the skill, because the screen shows everything learned at the end of the choice. A skill that has
    /// risen by several levels is shown once.
    /// </summary>
    void RecordLearned(UniverseXSkill skill)
    {
        Sprite icon = skill.CardData.Icon;
        int index = learnedSkills.FindIndex(item => item.Icon == icon);
        if (index >= 0)
            learnedSkills[index] = learnedSkills[index] with { NewLevel = learnedSkills[index].NewLevel + 1 };
        else
            learnedSkills.Add(new(skill.Category, icon, skill.SkillLevel, skill.SkillLevel + 1));
    }

    void Resume()
    {
        RunScreen?.ShowLevelUps(learnedSkills);
        RunScreen?.SetPauseBlocked(false);
        learnedSkills.Clear();
        SetStep(RunStep.Resuming, SecondsFromCardsToWave);
        UniverseXRunState.IsPausedForCards = false;
    }
}
