namespace Vantorix.Game;

/// <summary>Counts the items of the weekly hunt during a battle.</summary>
public sealed class UIQuestProgress : Component
{
    public static UIQuestProgress? instance;

    public Image imgQuest = null!;
    public Text txtProgress = null!;

    protected override void Wake() => instance = this;

    protected override void OnEnable()
    {
        imgQuest.Sprite = WeekyQuestManager.ItemPicture;
        UpdateText();
    }

    public void UpdateText()
    {
        int target = WeekyQuestManager.Current.target;
        txtProgress.Value = $"{WeekyQuestManager.Items}/{target}";
        txtProgress.Color = Color.Hex(WeekyQuestManager.Items >= target ? "#8CF5A4" : "#FFFFFF");
    }

    /// <summary>One more was picked up.</summary>
    public void Add()
    {
        UpdateText();
        Tweens.KillAll(imgQuest.GameObject);
        imgQuest.Transform.LocalScale = new Vector2(1.5f);
        imgQuest.Transform.TweenScale(1, 0.35f).Ease(Ease.OutBack);
    }
}
