namespace Vantorix.Game;

/// <summary>
/// Popup of the mini-boss mode: one stage at a time, with its newest boss, above the row of all prizes.
/// </summary>
public sealed class MiniBossPopup : SingletonPopup<MiniBossPopup>
{
    const float SlideSeconds = 0.3f;
    const float SlideDistance = 520;

    static readonly Color LockedColour = new(0.05f, 0.06f, 0.12f, 1);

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
        PlayerState.ShouldReturnToMiniBosses = false;
        CloseButton.OnClick.SetOnlyListener(Hide);
        PreviousStageButton.OnClick.SetOnlyListener(() => SelectAndSlideTo(selectedStage - 1));
        NextStageButton.OnClick.SetOnlyListener(() => SelectAndSlideTo(selectedStage + 1));
        PlayButton.OnClick.SetOnlyListener(StartStage);
        ClearedStagesText.Value =
            $"{Math.Min(MiniBossLadder.ClearedStages, MiniBossLadder.StageCount)}/{MiniBossLadder.StageCount}";
        for (int number = 1; number <= MiniBossLadder.StageCount; number++)
        {
            MiniBossStageCard step = Templates
                .Create("UI/MiniBossStep", parent: StageCardRow)
                .Get<MiniBossStageCard>()!;
            step.Show(number);
            step.Button.OnClick.SetOnlyListener(() => SelectAndSlideTo(step.Stage));
            stageCards.Add(step);
        }
        Select(Math.Min(MiniBossLadder.ClearedStages + 1, MiniBossLadder.StageCount));
        StartRoutine(CentreCardAfterLayout());
    }

    /// <summary>Waits until the steps have been laid out.</summary>
    System.Collections.IEnumerator CentreCardAfterLayout()
    {
        yield return null;
        CentreSelectedCard();
    }

    void SelectAndSlideTo(int target)
    {
        if (target == selectedStage)
            return;
        SoundManager.PlayClick();
        int direction = Math.Sign(target - selectedStage);
        Select(target);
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
        const int Visible = 5;
        int before = selectedStage - 1 - Visible / 2;
        float position = before / (float)(MiniBossLadder.StageCount - Visible);
        Scroll.ScrollPosition = new Vector2(Math.Clamp(position, 0, 1), 0);
    }

    void Select(int newStage)
    {
        selectedStage = newStage;
        bool isOpen = selectedStage <= MiniBossLadder.ClearedStages + 1;
        bool hasStars = PlayerState.CountAllStars() >= MiniBossLadder.RequiredStarsOf(selectedStage);
        BossImage.Sprite = BossBook.PortraitOfMiniBoss(selectedStage);
        BossImage.Color = isOpen ? Color.White : LockedColour;
        LockIcon.SetActive(!isOpen);
        StageText.Value = Localize("stage_number", selectedStage);
        BossNameText.Value = isOpen ? BossNameView.NewerBossNames[selectedStage - 1] : "???";
        BossCountText.Value = $"{selectedStage}";
        StarRequirement.SetActive(!hasStars);
        StarRequirementText.Value = $"{PlayerState.CountAllStars()}/{MiniBossLadder.RequiredStarsOf(selectedStage)}";
        PreviousStageButton.GameObject.SetActive(selectedStage > 1);
        NextStageButton.GameObject.SetActive(selectedStage < MiniBossLadder.StageCount);
        PlayButton.Dim(!isOpen || !hasStars);
        foreach (MiniBossStageCard step in stageCards)
            step.SelectionMark.SetActive(step.Stage == selectedStage);
    }

    /// <summary>Starts the selected stage, or tells the player what is missing.</summary>
    void StartStage()
    {
        SoundManager.PlayClick();
        if (isLeaving || !MiniBossLadder.TryPayEnergy(selectedStage))
            return;
        isLeaving = true;
        Hide(MiniBossLadder.StartBattle);
    }
}
