namespace Vantorix.Game;

// The choice of cards. It is animated in unscaled time, because the game is paused.
public sealed partial class UniverseXRunScreen
{
    const float PanelSeconds = 0.3f;

    public GameObject CardPanel = null!;
    public ControlGroup CardFadeGroup = null!;
    public List<UniverseXSkillCard> Cards = [];

    /// <summary>Icons of the active skills that the ship has.</summary>
    public List<Image> ActiveSkillSlots = [];

    /// <summary>Icons of the passive skills that the ship has.</summary>
    public List<Image> PassiveSkillSlots = [];
    public Button RerollButton = null!;
    public Text RerollText = null!;
    public List<LearnedSkillView> LearnedSkillViews = [];

    /// <summary>Keys for the three cards and for the button that draws new ones.</summary>
    static readonly Key[] CardKeys = [Key.D1, Key.D2, Key.D3, Key.D4];

    bool isClosingCards;

    public bool IsShowingCards => CardPanel.IsActive && !isClosingCards;

    public void ShowRerollsLeft(int left)
    {
        RerollButton.GameObject.SetActive(left > 0);
        RerollText.Value = Localize("universe_x_reroll", left);
    }

    public void ShowCards(List<UniverseXSkill> skills)
    {
        isClosingCards = false;
        Tweens.StopAll(CardPanel);
        CardPanel.SetActive(true);
        CardFadeGroup.TweenAlpha(1, PanelSeconds).From(0).RunWhilePaused();
        UpdateSkillSlots();
        for (int i = 0; i < Cards.Count; i++)
        {
            Cards[i].GameObject.SetActive(i < skills.Count);
            if (i < skills.Count)
                Cards[i].Deal(skills[i], this);
        }
        SoundManager.Instance.PlayInterfaceSound("spin");
    }

    void UpdateSkillSlots()
    {
        if (UniverseXSkillManager.Instance is not { } skills)
            return;
        ShowSkillIcons(ActiveSkillSlots, skills.PlayerActiveSkills);
        ShowSkillIcons(PassiveSkillSlots, skills.PlayerPassiveSkills);
    }

    static void ShowSkillIcons(List<Image> slots, IReadOnlyList<UniverseXSkill> skills)
    {
        for (int i = 0; i < slots.Count; i++)
        {
            slots[i].GameObject.SetActive(i < skills.Count);
            if (i < skills.Count)
                slots[i].Sprite = skills[i].CardData.Icon;
        }
    }

    public void TakeCard(UniverseXSkill skill) => CloseCardsThen(run => run.TakeCard(skill));

    public void ClickReroll()
    {
        // Until the cards have stopped spinning, the player cannot reject them.
        if (Cards[0].Button.Interactable)
            CloseCardsThen(static run => run.Reroll());
    }

    /// <summary>Closes the panel, which ignores further clicks, and then carries out the player's choice.</summary>
    void CloseCardsThen(Action<UniverseXRun> applyChoice)
    {
        if (!IsShowingCards)
            return;
        isClosingCards = true;
        SoundManager.PlayClick();
        CardFadeGroup
            .TweenAlpha(0, PanelSeconds)
            .RunWhilePaused()
            .OnComplete(() =>
            {
                CardPanel.SetActive(false);
                if (UniverseXRun.Instance is { } run)
                    applyChoice(run);
            });
    }

    /// <summary>Players who steer with the keyboard can choose cards without the mouse.</summary>
    void ListenToKeys()
    {
        for (int i = 0; i < CardKeys.Length; i++)
        {
            Button button = i < Cards.Count ? Cards[i].Button : RerollButton;
            if (Input.WasKeyPressed(CardKeys[i]) && button.CanBeClicked(seconds: 0))
                button.Click();
        }
    }

    public void ShowLevelUps(List<LearnedSkillView.LearnedSkill> learned)
    {
        if (learned.Count > 0)
            SoundManager.Instance.PlayEffect("level-up");
        for (int i = 0; i < learned.Count && i < LearnedSkillViews.Count; i++)
            LearnedSkillViews[i].ShowLevelUp(learned[i]);
    }
}
