namespace Vantorix.Game;

/// <summary>
/// Counts the items of the weekly hunt during a battle. It is visible only for a moment after each item, so that it
/// does not hide enemies.
/// </summary>
public sealed class UIQuestProgress : Component
{
    const float VisibleSeconds = 2.5f;

    public static UIQuestProgress? instance;

    public Image imgQuest = null!;
    public Text txtProgress = null!;
    public CanvasGroup view = null!;

    protected override void Wake() => instance = this;

    protected override void OnEnable()
    {
        imgQuest.Sprite = WeeklyQuestManager.ItemPicture;
        UpdateText();
        ShowBriefly();
    }

    void ShowBriefly()
    {
        Tweens.KillAll(GameObject);
        view.Alpha = 1;
        view.TweenAlpha(0, 0.5f).Delay(VisibleSeconds);
    }

    public void UpdateText()
    {
        int target = WeeklyQuestManager.Current.target;
        txtProgress.Value = $"{WeeklyQuestManager.Items}/{target}";
        txtProgress.Color = Color.Hex(WeeklyQuestManager.Items >= target ? "#8CF5A4" : "#FFFFFF");
    }

    /// <summary>Updates the count after another item was picked up.</summary>
    public void Add()
    {
        UpdateText();
        ShowBriefly();
        Tweens.KillAll(imgQuest.GameObject);
        imgQuest.Transform.LocalScale = new Vector2(1.5f);
        imgQuest.Transform.TweenScale(1, 0.35f).Ease(Ease.OutBack);
    }
}
