namespace Vantorix.Game;

/// <summary>The ladder of small bosses, the next stage in view.</summary>
public sealed class UIMiniBosses : SingletonPopup<UIMiniBosses>
{
    const float StageHeight = 118;

    public Transform rows = null!;
    public ScrollRect scroll = null!;
    public Text txtProgress = null!;
    public Button btnClose = null!;

    bool isLeaving;

    public void Show() => Show(null, true, null);

    protected override void Start()
    {
        ItemManager.isBackMiniBoss = false;
        btnClose.OnClick.Set(Hide);
        txtProgress.Value = $"{Math.Min(MiniBossLadder.Cleared, MiniBossLadder.Stages)}/{MiniBossLadder.Stages}";
        for (int stage = 1; stage <= MiniBossLadder.Stages; stage++)
            Templates.Create("UI/MiniBossStage", parent: rows).Get<MiniBossStage>()!.Show(stage, Fly);
        StartRoutine(Reveal());
    }

    /// <summary>Once the rows have their places.</summary>
    System.Collections.IEnumerator Reveal()
    {
        yield return null;
        float hidden = MiniBossLadder.Stages * StageHeight - scroll.GameObject.Get<UIRect>()!.Size.Y;
        scroll.Normalized = new Vector2(0, 1 - Math.Clamp((MiniBossLadder.Cleared - 1) * StageHeight / hidden, 0, 1));
    }

    void Fly(int stage)
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (isLeaving || !MiniBossLadder.TryPay(stage))
            return;
        isLeaving = true;
        Hide(MiniBossLadder.Fly);
    }
}

/// <summary>A stage of the ladder: won, next, or still locked. Its newest boss stays dark until then.</summary>
public sealed class MiniBossStage : Component
{
    static readonly Color Unknown = new(0.05f, 0.06f, 0.12f, 1);

    public Image picture = null!;
    public Text txtStage = null!, txtStars = null!;
    public PrizeTag prize = null!;
    public GameObject done = null!, locked = null!, stars = null!, next = null!;
    public Button btnPlay = null!;

    internal void Show(int stage, Action<int> fly)
    {
        int cleared = MiniBossLadder.Cleared;
        picture.Sprite = BossBook.PortraitOfMini(stage);
        picture.Color = stage <= cleared + 1 ? Color.White : Unknown;
        txtStage.Value = LocalizationManager.Instance.GetLocalizedValue("small_bosses_stage", stage);
        prize.Show(MiniBossLadder.PrizeOf(stage));
        done.SetActive(stage <= cleared);
        next.SetActive(stage == cleared + 1);
        locked.SetActive(stage > cleared + 1);
        txtStars.Value = $"{MiniBossLadder.StarsFor(stage)}";
        stars.SetActive(stage > cleared && ItemManager.GetAllCurrentStar() < MiniBossLadder.StarsFor(stage));
        btnPlay.GameObject.SetActive(stage <= cleared + 1);
        btnPlay.OnClick.Set(() => fly(stage));
    }
}
