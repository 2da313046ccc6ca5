/*
 * Runs one card from the deal to the player's click. Deal stores the skill, locks the button and
 * starts the clock; Update then advances the spin step by step, and the last step calls
 * RevealSkill, which shows the real skill and unlocks the button. Both the random cards and the
 * final one are drawn by ShowCard. The animation uses unscaled time, so it also runs while the
 * game is paused. A card can be dealt again, since Deal resets the spin and what the last reveal
 * had switched on.
 */
namespace Vantorix.Game;

/// <summary>
/// A card that offers a skill. When it is dealt, it spins through other skills like a slot machine, and stops at its
/// own.
/// </summary>
public sealed class UniverseXSkillCard : Component
{
    const float GrowSeconds = 0.2f;
    const float SpinSeconds = 0.8f;
    const int SpinSteps = 20;
    const float TextTop = -27;

    // The description is shorter if reactions are shown below it.
    const float TextHeight = 206;
    const float TextHeightWithOneReaction = 162;
    const float TextHeightWithTwoReactions = 122;

    static readonly Color ActiveSkillColor = Color.FromHex("#FFAA61");
    static readonly Color PassiveSkillColor = Color.FromHex("#7CA5FF");

    public Text NameText = null!;
    public Text DescriptionText = null!;
    public Text CategoryText = null!;
    public Text KeyText = null!;
    public Image IconImage = null!;
    public Image FrameImage = null!;
    public Image StatusEffectImage = null!;
    public List<Image> StarImages = [];

    /// <summary>Reactions with skills that the ship already has.</summary>
    public List<CardReactionRow> ReactionRows = [];
    public Button Button = null!;

    readonly List<CardData> spinCards = [];
    UniverseXSkill skill = null!;
    float elapsedSeconds;
    /// <summary>
    /// Equal to SpinSteps when no spin is running; Deal sets it to 0 to start one.
    /// </summary>
    int spinStep = SpinSteps;
    int shownIndex = -1;

    public void Deal(UniverseXSkill skill, UniverseXRunScreen screen)
    {
        this.skill = skill;
        elapsedSeconds = 0;
        spinStep = 0;
        spinCards.Clear();
        spinCards.AddRange(UniverseXSkillManager.Instance!.AllOfferableSkills.Select(static other => other.CardData));
        // Locked until RevealSkill, so a spinning card cannot be taken.
        // UniverseXRunScreen.ClickReroll also reads this state on the first card.
        Button.Interactable = false;
        StatusEffectImage.GameObject.SetActive(false);
        ReactionRows.ForEach(static row => row.GameObject.SetActive(false));
        // Replaces the listener of an earlier deal; otherwise one click would also take the skill
        // offered before.
        Button.Clicked.SetOnlyListener(() => screen.TakeCard(skill));
        Transform.TweenScale(1, GrowSeconds).From(new Vector2(1, 0)).RunWhilePaused();
        ShowRandomCard();
    }

    /// <summary>
    /// Once the spin is over, SkillLevel serves as the index of the star to be gained: at level 2
    /// the third star blinks, its alpha moving between 0.1 and 1. A level beyond the last star
    /// makes none blink.
    /// </summary>
    protected override void Update()
    {
        elapsedSeconds += Time.UnscaledDelta;
        // Steps begin after the card has grown and are 0.8 / 20 = 0.04 seconds apart: the first is
        // due at 0.24 seconds, the last at 1.0. At most one is taken per frame, so after a slow
        // frame the spin catches up over the next ones.
        bool isStepOver = elapsedSeconds - GrowSeconds >= SpinSeconds / SpinSteps * (spinStep + 1);
        if (spinStep < SpinSteps && isStepOver)
            SpinOn();
        // The star of the level that the card brings blinks.
        if (spinStep == SpinSteps && skill.SkillLevel < StarImages.Count)
            StarImages[skill.SkillLevel].Color = Color.White.WithAlpha(0.55f + 0.45f * MathF.Cos(elapsedSeconds * 6));
    }

    void SpinOn()
    {
        spinStep++;
        if (spinStep < SpinSteps)
            ShowRandomCard();
        else
            RevealSkill();
    }

    /// <summary>Shows a random skill, but never the same one twice in a row.</summary>
    void ShowRandomCard()
    {
        int next = GameRandom.Range(0, spinCards.Count);
        // A repeated draw moves on to the next card, and the modulo wraps the end: with 5 cards, a
        // second 4 becomes 0.
        shownIndex = next == shownIndex ? (next + 1) % spinCards.Count : next;
        ShowCard(spinCards[shownIndex], UniverseXSkill.MaxLevel);
        DescriptionText.Value = "";
    }

    void RevealSkill()
    {
        CardData card = skill.CardData;
        ShowCard(card, skill.SkillLevel);
        bool isNewSkill = skill.SkillLevel == 0;
        // A new skill gets its general description, a known one the text for the level it would
        // reach: at level 2, that for level 3.
        DescriptionText.Value = isNewSkill ? card.Description : card.GetUpgradeDescription(skill.SkillLevel + 1);
        Button.Interactable = true;
        ShowStatusEffect();
        ShowReactions();
        Transform.BounceScale(new Vector2(0.05f), 0.25f).RunWhilePaused();
    }

    void ShowStatusEffect()
    {
        StatusEffectImage.GameObject.SetActive(skill.Data.StatusEffects.Length > 0);
        // Only the first status effect has room on the card, even if the skill has several.
        if (skill.Data.StatusEffects.Length > 0)
            StatusEffectImage.Sprite = StatusEffectIcon.GetIcon(skill.Data.StatusEffects[0]);
    }

    /// <summary>Shows how the skill reacts with those of the ship. The description gets the remaining height.</summary>
    void ShowReactions()
    {
        UniverseXSkillManager skills = UniverseXSkillManager.Instance!;
        int reactionCount = 0;
        foreach (UniverseXSkill other in skills.PlayerActiveSkills.Append(skills.Weapon))
        {
            // Checked before a row is used, so the index stays within ReactionRows. The weapon
            // comes last in the sequence and is left out if active skills have filled the rows.
            if (reactionCount == ReactionRows.Count)
                break;
            // The offered skill may already be among those of the ship, and is not compared with
            // itself.
            if (other == skill || EffectReaction.Find(skill.Data, other.Data) is not { } reaction)
                continue;
            ReactionRows[reactionCount].Show(other, reaction);
            reactionCount++;
        }
        SetDescriptionHeight(
            reactionCount switch
            {
                0 => TextHeight,
                1 => TextHeightWithOneReaction,
                _ => TextHeightWithTwoReactions,
            }
        );
    }

    void SetDescriptionHeight(float height)
    {
        UIRect rect = DescriptionText.Rect;
        // Moves the text along with its height so that its top edge stays at TextTop: -27 - 206 /
        // 2 = -130 without reactions, -27 - 122 / 2 = -88 with two.
        rect.AnchoredPosition = rect.AnchoredPosition with { Y = TextTop - height / 2 };
        rect.SizeDelta = rect.SizeDelta with { Y = height };
    }

    /// <param name="currentLevel">The level before the card is taken. The star for the next level is lit, too.</param>
    void ShowCard(CardData card, int currentLevel)
    {
        Color color = card.Category == UniverseXSkill.SkillCategory.Passive ? PassiveSkillColor : ActiveSkillColor;
        NameText.Value = card.Name;
        NameText.Color = color;
        CategoryText.Key = card.Category switch
        {
            UniverseXSkill.SkillCategory.Weapon => "universe_x_kind_weapon",
            UniverseXSkill.SkillCategory.Passive => "universe_x_kind_passive",
            _ => "universe_x_kind_active",
        };
        FrameImage.Color = color;
        IconImage.Sprite = card.Icon;
        for (int i = 0; i < StarImages.Count; i++)
        {
            // The comparison includes the current level, so level 0 lights one star and level 2
            // lights three.
            StarImages[i].Sprite = Sprite.Load(i <= currentLevel ? "ui/star-on" : "ui/star-off");
            // Restores full opacity, because the blinking in Update may have left a star faded.
            StarImages[i].Color = Color.White;
        }
    }
}
