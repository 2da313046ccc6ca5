namespace Vantorix.Game;

/// <summary>Counts the items of the weekly hunt during a battle: it is there when one comes, and never for long over the enemies.</summary>
public sealed class UIQuestProgress : Component
{
    const float SecondsSeen = 2.5f;

    public static UIQuestProgress? instance;

    public Image imgQuest = null!;
    public Text txtProgress = null!;
    public CanvasGroup view = null!;

    protected override void Wake() => instance = this;

    protected override void OnEnable()
    {
        imgQuest.Sprite = WeeklyQuestManager.ItemPicture;
        UpdateText();
        Glimpse();
    }

    void Glimpse()
    {
        Tweens.KillAll(GameObject);
        view.Alpha = 1;
        view.TweenAlpha(0, 0.5f).Delay(SecondsSeen);
    }

    public void UpdateText()
    {
        int target = WeeklyQuestManager.Current.target;
        txtProgress.Value = $"{WeeklyQuestManager.Items}/{target}";
        txtProgress.Color = Color.Hex(WeeklyQuestManager.Items >= target ? "#8CF5A4" : "#FFFFFF");
    }

    /// <summary>One more was picked up.</summary>
    public void Add()
    {
        UpdateText();
        Glimpse();
        Tweens.KillAll(imgQuest.GameObject);
        imgQuest.Transform.LocalScale = new Vector2(1.5f);
        imgQuest.Transform.TweenScale(1, 0.35f).Ease(Ease.OutBack);
    }
}
