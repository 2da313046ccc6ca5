/*
 * Presents one skill for the player to choose. Deal stores the skill, collects the card data to
 * spin through, locks the button and shows a first random skill. Update then counts the steps in
 * unscaled time, and after the last one RevealSkill puts in the real skill, unlocks the button and
 * calls ShowStates for the effect icon, the reactions and the text layout. Both phases draw
 * through Show, and spinCount tells which phase the card is in.
 */
namespace Vantorix.Game;

/// <summary>
/// A card. When it is dealt, it spins through other skills like a slot machine, and stops at its own.
/// </summary>
public sealed class UIUniverseXCard : Component
{
    const float GrowSeconds = 0.2f;
    const float randomTime = 0.8f;
    const int randomCount = 20;
    const float TextTop = -27;
    const float TextHeight = 206;
    const float TextHeightWithOne = 162;
    const float TextHeightWithTwo = 122;

    static readonly Color ACTIVE_SKILL_COLOR = Color.Hex("#FFAA61");
    static readonly Color PASSIVE_SKILL_COLOR = Color.Hex("#7CA5FF");

    public Text nameCardTxt = null!;
    public Text descriptionTxt = null!;
    public Text kindTxt = null!;
    public Text key = null!;
    public Image itemImage = null!;
    public Image frame = null!;
    public Image state = null!;
    public List<Image> starImages = [];

    /// <summary>Reactions with skills that the ship already has.</summary>
    public List<UICardReaction> reactions = [];
    public Button button = null!;

    readonly List<CardData> others = [];
    UniverseXSkill skill = null!;
    float passed;
    /// <summary>
    /// Equal to randomCount when no spin is running; Deal sets it to 0 to start one.
    /// </summary>
    int spinCount = randomCount;
    int shown = -1;

    public void Deal(UniverseXSkill skill, UIUniverseXGameplay screen)
    {
        this.skill = skill;
        passed = 0;
        spinCount = 0;
        others.Clear();
        others.AddRange(UniverseXCallSkill.Instance!.AllCurrent.Select(static other => other.CardData));
        button.Interactable = false;
        state.GameObject.SetActive(false);
        reactions.ForEach(static row => row.GameObject.SetActive(false));
        button.OnClick.Set(() => screen.OnChooseCard(skill));
        Transform.TweenScale(1, GrowSeconds).From(new Vector2(1, 0)).Unscaled();
        ShowOther();
    }

    protected override void Update()
    {
        passed += Time.UnscaledDelta;
        // A step takes 0.8 / 20 = 0.04 seconds and the spin waits for the card to grow, so the
        // first step comes at 0.24 seconds and the last at 1. At most one step is made per frame,
        // so after a long frame the spin catches up over the next ones.
        if (spinCount < randomCount && passed - GrowSeconds >= randomTime / randomCount * (spinCount + 1))
        {
            if (++spinCount < randomCount)
                ShowOther();
            else
                RevealSkill();
        }
        // Pulses the star that this card would add. Stars count from 0, so a skill at level 2
        // pulses the third star; a level beyond the list has no star to pulse.
        if (spinCount == randomCount && skill.SkillLevel < starImages.Count)
            starImages[skill.SkillLevel].Color = Color.White.WithAlpha(0.55f + 0.45f * MathF.Cos(passed * 6));
    }

    /// <summary>Shows a random skill, but never the same one twice in a row.</summary>
    void ShowOther()
    {
        int next = Rng.Range(0, others.Count);
        // A repeated draw moves on by one and wraps around: with 5 skills, drawing 4 when 4 is
        // shown gives 0.
        shown = next == shown ? (next + 1) % others.Count : next;
        Show(others[shown], UniverseXSkill.MAX_LEVEL);
        descriptionTxt.Value = "";
    }

    void RevealSkill()
    {
        CardData card = skill.CardData;
        Show(card, skill.SkillLevel);
        // A skill that the ship already has describes the level it would reach: level 2 asks for
        // the texts of level 3.
        descriptionTxt.Value =
            skill.SkillLevel == 0 ? card.LocalizeDescription : card.GetLocalizeStatDescriptions(skill.SkillLevel + 1);
        // The screen also reads this flag on the first card to decide whether new cards may be
        // drawn, so it must stay false until the spin is over.
        button.Interactable = true;
        ShowStates();
        Transform.PunchScale(new Vector2(0.05f), 0.25f).Unscaled();
    }

    void ShowStates()
    {
        state.GameObject.SetActive(skill.Data.States.Length > 0);
        if (skill.Data.States.Length > 0)
            state.Sprite = UIEffectIndicator.IconOf(skill.Data.States[0]);
        UniverseXCallSkill skills = UniverseXCallSkill.Instance!;
        int reactionCount = 0;
        // The weapon comes last, so it gets a row only if the active skills have left one free.
        foreach (UniverseXSkill other in skills.PlayerActiveSkills.Append(skills.Weapon))
        {
            // The card may offer an upgrade of a skill that the ship has, which must not be
            // compared with itself. A pair without a reaction gives null and uses no row.
            if (
                reactionCount < reactions.Count
                && other != skill
                && EffectReaction.Of(skill.Data, other.Data) is { } reaction
            )
                reactions[reactionCount++].Show(other, reaction);
        }
        // The description uses the space of reactions that are not shown.
        float height = reactionCount switch
        {
            0 => TextHeight,
            1 => TextHeightWithOne,
            _ => TextHeightWithTwo,
        };
        UIRect words = descriptionTxt.Rect;
        // Half the height is subtracted so that the upper edge stays at TextTop while the lower
        // one moves: a height of 206 gives -130, and 122 gives -88.
        words.AnchoredPosition = words.AnchoredPosition with { Y = TextTop - height / 2 };
        words.SizeDelta = words.SizeDelta with { Y = height };
    }

    void Show(CardData card, int level)
    {
        Color color = card.type == UniverseXSkill.TYPE.PASSIVE ? PASSIVE_SKILL_COLOR : ACTIVE_SKILL_COLOR;
        nameCardTxt.Value = card.Name;
        nameCardTxt.Color = color;
        kindTxt.Key = card.type switch
        {
            UniverseXSkill.TYPE.WEAPON => "unix_kind_weapon",
            UniverseXSkill.TYPE.PASSIVE => "unix_kind_passive",
            _ => "unix_kind_active",
        };
        frame.Color = color;
        itemImage.Sprite = card.Icon;
        // Lights one star more than the level, so level 0 shows one. The colour is reset as well,
        // because the pulse in Update may have left a star half transparent.
        for (int i = 0; i < starImages.Count; i++)
        {
            starImages[i].Sprite = Sprite.Load(i <= level ? "ui/star-on" : "ui/star-off");
            starImages[i].Color = Color.White;
        }
    }
}
