namespace Vantorix.Game;

/// <summary>
/// Counts the items of the weekly hunt during a battle. It is visible only for a moment after each item, so that it
/// does not hide enemies.
/// </summary>
public sealed class HuntProgressView : Component
{
    const float VisibleSeconds = 2.5f;

    public static HuntProgressView? Instance;

    public Image ItemImage = null!;
    public Text ProgressText = null!;
    public ControlGroup Group = null!;

    protected override void Wake() => Instance = this;

    protected override void OnEnable()
    {
        ItemImage.Sprite = WeeklyHunt.ItemSprite;
        UpdateText();
        ShowBriefly();
    }

    void ShowBriefly()
    {
        Tweens.StopAll(GameObject);
        Group.Alpha = 1;
        Group.TweenAlpha(0, 0.5f).Delay(VisibleSeconds);
    }

    public void UpdateText()
    {
        int target = WeeklyHunt.CurrentStep.TargetItems;
        ProgressText.Value = $"{WeeklyHunt.CollectedItems}/{target}";
        ProgressText.Color = Color.FromHex(WeeklyHunt.CollectedItems >= target ? "#8CF5A4" : "#FFFFFF");
    }

    /// <summary>Updates the count after another item was picked up.</summary>
    public void ShowAddedItem()
    {
        UpdateText();
        ShowBriefly();
        Tweens.StopAll(ItemImage.GameObject);
        ItemImage.Transform.LocalScale = new Vector2(1.5f);
        ItemImage.Transform.TweenScale(1, 0.35f).Ease(Ease.OutBack);
    }
}
