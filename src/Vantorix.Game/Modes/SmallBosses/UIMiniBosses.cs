/*
 * Lets the player browse the mini-boss stages and start one. Start builds a step for each stage of
 * MiniBossLadder and selects the newest open one. Arrows and steps then go through SlideToStage,
 * which calls Select for the contents, ScrollToStage for the row, and a tween for the picture.
 * They share the selected stage as a field, so Select must run before ScrollToStage.
 */
namespace Vantorix.Game;

/// <summary>
/// Popup of the mini-boss mode: one stage at a time, with its newest boss, above the row of all prizes.
/// </summary>
public sealed class UIMiniBosses : SingletonPopup<UIMiniBosses>
{
    const float SlideSeconds = 0.3f;
    const float SlideDistance = 520;

    static readonly Color LockedColour = new(0.05f, 0.06f, 0.12f, 1);

    public Image picture = null!;
    public Text txtProgress = null!;
    public Text txtStage = null!;
    public Text txtName = null!;
    public Text txtBosses = null!;
    public Text txtStars = null!;
    public GameObject locked = null!;
    public GameObject stars = null!;
    public Button btnBack = null!;
    public Button btnNext = null!;
    public Button btnPlay = null!;
    public Button btnClose = null!;
    public Transform track = null!;
    public ScrollRect scroll = null!;

    readonly List<UIItemRewardMiniBoss> steps = [];

    /// <summary>
    /// Counts from 1, and is 0 until Start selects a stage.
    /// </summary>
    int stage;
    bool isLeaving;

    public void Show() => ShowOnTop();

    protected override void Start()
    {
        ItemManager.isBackMiniBoss = false;
        btnClose.OnClick.Set(Hide);
        btnBack.OnClick.Set(() => SlideToStage(stage - 1));
        btnNext.OnClick.Set(() => SlideToStage(stage + 1));
        btnPlay.OnClick.Set(StartStage);
        txtProgress.Value =
            $"{Math.Min(MiniBossLadder.ClearedStages, MiniBossLadder.StageCount)}/{MiniBossLadder.StageCount}";
        for (int number = 1; number <= MiniBossLadder.StageCount; number++)
        {
            UIItemRewardMiniBoss step = Templates.Create("UI/MiniBossStep", parent: track).Get<UIItemRewardMiniBoss>()!;
            step.Show(number);
            // Each listener captures the step of its own pass. Capturing the loop variable instead
            // would give every step the value after the loop, 21.
            step.button.OnClick.Set(() => SlideToStage(step.numStage));
            steps.Add(step);
        }
        // Comes after the loop because Select marks one of the finished steps. With all 20 stages
        // cleared, the minimum selects 20 instead of 21.
        Select(Math.Min(MiniBossLadder.ClearedStages + 1, MiniBossLadder.StageCount));
        StartRoutine(ScrollAfterLayout());
    }

    /// <summary>Waits until the steps have been laid out.</summary>
    System.Collections.IEnumerator ScrollAfterLayout()
    {
        yield return null;
        ScrollToStage();
    }

    void SlideToStage(int target)
    {
        if (target == stage)
            return;
        SoundManager.PlayClick();
        // Needs the old stage, so it is computed before Select overwrites it. A later stage gives
        // 1, and the picture starts at 520 and moves left to 0.
        int direction = Math.Sign(target - stage);
        Select(target);
        ScrollToStage();
        // A slide that is still running would otherwise set X in competition with the new one.
        Tweens.KillAll(picture.GameObject);
        Tween
            .Value(
                SlideDistance * direction,
                0,
                SlideSeconds,
                x => picture.Rect.AnchoredPosition = picture.Rect.AnchoredPosition with { X = x },
                picture.GameObject
            )
            .Ease(Ease.OutCubic);
    }

    /// <summary>Scrolls the selected stage to the middle, as far as possible.</summary>
    void ScrollToStage()
    {
        const int Visible = 5;
        int before = stage - 1 - Visible / 2;
        // The cast prevents an integer division. With 20 stages, stage 10 gives 7 / 15, about
        // 0.47, while stage 1 gives -2 / 15 and stage 20 gives 17 / 15, which are clamped to 0 and
        // 1.
        float position = before / (float)(MiniBossLadder.StageCount - Visible);
        scroll.NormalizedPosition = new Vector2(Math.Clamp(position, 0, 1), 0);
    }

    void Select(int newStage)
    {
        stage = newStage;
        bool isOpen = stage <= MiniBossLadder.ClearedStages + 1;
        bool hasStars = ItemManager.GetAllCurrentStar() >= MiniBossLadder.StarsFor(stage);
        picture.Sprite = BossBook.PortraitOfMiniBoss(stage);
        picture.Color = isOpen ? Color.White : LockedColour;
        locked.SetActive(!isOpen);
        txtStage.Value = Localize("stage_number", stage);
        txtName.Value = isOpen ? NameBossView.listNameNews[stage - 1] : "???";
        txtBosses.Value = $"{stage}";
        stars.SetActive(!hasStars);
        txtStars.Value = $"{ItemManager.GetAllCurrentStar()}/{MiniBossLadder.StarsFor(stage)}";
        btnBack.GameObject.SetActive(stage > 1);
        btnNext.GameObject.SetActive(stage < MiniBossLadder.StageCount);
        btnPlay.Dim(!isOpen || !hasStars);
        foreach (UIItemRewardMiniBoss step in steps)
            step.currentObj.SetActive(step.numStage == stage);
    }

    /// <summary>Starts the selected stage, or tells the player what is missing.</summary>
    void StartStage()
    {
        SoundManager.PlayClick();
        // The flag is tested first, because a successful TryPayEnergy takes energy, and a second
        // click during hiding would pay again.
        if (isLeaving || !MiniBossLadder.TryPayEnergy(stage))
            return;
        isLeaving = true;
        Hide(MiniBossLadder.StartBattle);
    }
}
