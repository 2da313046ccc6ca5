namespace Vantorix.Game;

// The choice of cards. It is animated in unscaled time, because the game is paused.
public sealed partial class UIUniverseXGameplay
{
    const float PanelSeconds = 0.3f;

    public GameObject cardPanel = null!;
    public CanvasGroup cardFade = null!;
    public List<UIUniverseXCard> Cards = [];

    /// <summary>Icons of the skills that the ship has, on the left and on the right.</summary>
    public List<Image> activeSkillSlots = [];
    public List<Image> passiveSkillSlots = [];
    public Button RerollButton = null!;
    public Text rerollText = null!;
    public List<UISkillItem> UISkillItems = [];

    /// <summary>Keys for the three cards and for the button that draws new ones.</summary>
    static readonly Key[] Keys = [Key.D1, Key.D2, Key.D3, Key.D4];

    bool isHiding;

    public bool IsShowingCards => cardPanel.Active && !isHiding;

    public void SetCardChoosing(bool isChoosing)
    {
        if (UIGameplay.instance?.btnPause is { } pause)
            pause.Interactable = !isChoosing;
    }

    public void ShowReroll(int left)
    {
        RerollButton.GameObject.SetActive(left > 0);
        rerollText.Value = Localize("unix_reroll", left);
    }

    public void SetCards(List<UniverseXSkill> skills)
    {
        isHiding = false;
        Tweens.KillAll(cardPanel);
        cardPanel.SetActive(true);
        cardFade.TweenAlpha(1, PanelSeconds).From(0).Unscaled();
        UpdateSkillSlots();
        for (int i = 0; i < Cards.Count; i++)
        {
            Cards[i].GameObject.SetActive(i < skills.Count);
            if (i < skills.Count)
                Cards[i].Deal(skills[i], this);
        }
        SoundManager.Instance.PlaySoundUI("spin");
    }

    void UpdateSkillSlots()
    {
        if (UniverseXEvent.ReadPost<UniverseXCallSkill.Post>() is not { } skillHost)
            return;
        Fill(activeSkillSlots, skillHost.PlayerActiveSkills);
        Fill(passiveSkillSlots, skillHost.PlayerPassiveSkills);
    }

    static void Fill(List<Image> slots, IReadOnlyList<UniverseXSkill> skills)
    {
        for (int i = 0; i < slots.Count; i++)
        {
            slots[i].GameObject.SetActive(i < skills.Count);
            if (i < skills.Count)
                slots[i].Sprite = skills[i].CardData.Icon;
        }
    }

    /// <summary>
    /// Takes a card; null draws new cards instead. Further clicks are ignored while the panel closes.
    /// </summary>
    public void OnChooseCard(UniverseXSkill? skill)
    {
        if (!IsShowingCards)
            return;
        isHiding = true;
        SoundManager.PlayClick();
        cardFade
            .TweenAlpha(0, PanelSeconds)
            .Unscaled()
            .OnComplete(() =>
            {
                cardPanel.SetActive(false);
                UniverseXGameplay.instance?.OnChooseCard(skill);
            });
    }

    /// <summary>Ignored until the cards have stopped spinning, so that the player cannot reject them unseen.</summary>
    public void OnRerollButtonClick()
    {
        if (Cards[0].button.Interactable)
            OnChooseCard(null);
    }

    /// <summary>Players who steer with the keyboard can choose cards without the mouse.</summary>
    void ListenToKeys()
    {
        for (int i = 0; i < Keys.Length; i++)
        {
            Button button = i < Cards.Count ? Cards[i].button : RerollButton;
            if (Input.KeyDown(Keys[i]) && button.CanBeClicked(0))
                button.Click();
        }
    }

    public void LevelUpSkill(List<UISkillItem.Data> learned)
    {
        if (learned.Count > 0)
            SoundManager.Instance.PlaySoundFx("level-up");
        for (int i = 0; i < learned.Count && i < UISkillItems.Count; i++)
            UISkillItems[i].LevelUpSkill(learned[i]);
    }
}
