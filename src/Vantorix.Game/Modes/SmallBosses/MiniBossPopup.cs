namespace Vantorix.Game;

/// <summary>
/// Popup of the mini-boss mode: one stage at a time, with its newest boss, above the row of all prizes.
/// </summary>
public sealed class MiniBossPopup : SingletonPopup<MiniBossPopup>
{
    const float SlideSeconds = 0.3f;
    const float SlideDistance = 520;

    static readonly Color LockedColor = new(0.05f, 0.06f, 0.12f, 1);

    public Image BossImage = null!;
    public Text ClearedStagesText = null!;
    public Text StageText = null!;
    public Text BossNameText = null!;
    public Text BossCountText = null!;
    public Text StarRequirementText = null!;
    public GameObject LockIcon = null!;
    public GameObject StarRequirement = null!;
    public Button PreviousStageButton = null!;
    public Button NextStageButton = null!;
    public Button PlayButton = null!;
    public Button CloseButton = null!;
    public Transform StageCardRow = null!;
    public ScrollRect Scroll = null!;

    readonly List<MiniBossStageCard> stageCards = [];

    int selectedStage;
    bool isLeaving;

    public void Show() => ShowOnTop();

    protected override void Start()
    {
        // After a battle, this has led the player back to this popup.
        NextScreen.ShouldReturnToMiniBosses = false;
        CloseButton.Clicked.SetOnlyListener(Hide);
        PreviousStageButton.Clicked.SetOnlyListener(() => SlideToStage(selectedStage - 1));
        NextStageButton.Clicked.SetOnlyListener(() => SlideToStage(selectedStage + 1));
        PlayButton.Clicked.SetOnlyListener(StartStage);
        ClearedStagesText.Value =
            $"{Math.Min(MiniBossStages.ClearedStages, MiniBossStages.StageCount)}/{MiniBossStages.StageCount}";
        for (int number = 1; number <= MiniBossStages.StageCount; number++)
        {
            MiniBossStageCard card = Templates
                .Create("UI/MiniBossStageCard", parent: StageCardRow)
                .Get<MiniBossStageCard>()!;
            card.Show(number);
            card.Button.Clicked.SetOnlyListener(() => SlideToStage(card.Stage));
            stageCards.Add(card);
        }
        ShowStage(Math.Min(MiniBossStages.ClearedStages + 1, MiniBossStages.StageCount));
        StartRoutine(CentreCardAfterLayout());
    }

    System.Collections.IEnumerator CentreCardAfterLayout()
    {
        // The layout arranges the cards at the end of the frame.
        yield return null;
        CentreSelectedCard();
    }

    /// <summary>Selects another stage. The picture of its boss slides in from the side of the stage.</summary>
    void SlideToStage(int stage)
    {
        if (stage == selectedStage)
            return;
        SoundManager.PlayClick();
        int direction = Math.Sign(stage - selectedStage);
        ShowStage(stage);
        CentreSelectedCard();
        Tweens.StopAll(BossImage.GameObject);
        Tween
            .Value(
                SlideDistance * direction,
                0,
                SlideSeconds,
                x => BossImage.Rect.AnchoredPosition = BossImage.Rect.AnchoredPosition with { X = x },
                BossImage.GameObject
            )
            .Ease(Ease.OutCubic);
    }

    /// <summary>Scrolls the selected stage to the middle, as far as possible.</summary>
    void CentreSelectedCard()
    {
        const int VisibleCards = 5;
        int hiddenCards = MiniBossStages.StageCount - VisibleCards;
        int hiddenOnTheLeft = selectedStage - 1 - VisibleCards / 2;
        float position = hiddenOnTheLeft / (float)hiddenCards;
        Scroll.ScrollPosition = new Vector2(Math.Clamp(position, 0, 1), 0);
    }

    /// <summary>Selects a stage, and shows its boss and what it requires.</summary>
    void ShowStage(int stage)
    {
        selectedStage = stage;
        bool isOpen = stage <= MiniBossStages.ClearedStages + 1;
        int stars = CampaignRecords.CountAllStars();
        int requiredStars = MiniBossStages.GetRequiredStars(stage);
        bool hasStars = stars >= requiredStars;
        BossImage.Sprite = MiniBossCatalog.GetPortrait(stage);
        BossImage.Color = isOpen ? Color.White : LockedColor;
        LockIcon.SetActive(!isOpen);
        StageText.Value = Localize("endless_stage", stage);
        BossNameText.Value = isOpen ? MiniBossCatalog.GetName(stage) : "???";
        // A stage has as many bosses as its number.
        BossCountText.Value = $"{stage}";
        StarRequirement.SetActive(!hasStars);
        StarRequirementText.Value = $"{stars}/{requiredStars}";
        PreviousStageButton.GameObject.SetActive(stage > 1);
        NextStageButton.GameObject.SetActive(stage < MiniBossStages.StageCount);
        PlayButton.Dim(!isOpen || !hasStars);
        foreach (MiniBossStageCard card in stageCards)
            card.SelectionMark.SetActive(card.Stage == stage);
    }

    /// <summary>Starts the selected stage, or tells the player what is missing.</summary>
    void StartStage()
    {
        SoundManager.PlayClick();
        if (isLeaving || !MiniBossStages.TryEnterStage(selectedStage))
            return;
        isLeaving = true;
        Hide(MiniBossStages.StartBattle);
    }
}
