namespace Vantorix.Game;

/// <summary>Shows one <see cref="TaskEntry"/>.</summary>
public sealed class TaskRow : Component
{
    const float PrizeWidth = 68;
    const float Margin = 54;
    const float ButtonWidth = 134;
    const float PrizesToEdge = 22;
    const float StarsWidth = 156;
    const float TitleOverBar = -6;
    const float TitleAlone = -27;

    public UIRect left = null!;
    public UIRect prizeRow = null!;
    public Image back = null!;
    public Meter bar = null!;
    public Text title = null!;
    public Text word = null!;
    public Button button = null!;
    public GameObject done = null!;
    public GameObject stars = null!;
    public PrizeTag[] prizes = [];
    public PrizeTag cost = null!;

    /// <param name="hasButtons">Whether any row of the list has a button. If not, the rewards take its place.</param>
    public void Show(TaskEntry entry, bool hasButtons)
    {
        float buttonWidth = hasButtons ? ButtonWidth : 0;
        title.Value = entry.Title;
        int progress = Math.Clamp(entry.Progress, 0, entry.Target);
        title.Rect.AnchoredPosition = title.Rect.AnchoredPosition with
        {
            Y = entry.Target > 0 ? TitleOverBar : TitleAlone,
        };
        bar.GameObject.SetActive(entry.Target > 0);
        bar.Show(
            entry.Target > 0 ? progress / (float)entry.Target : 1,
            $"{Number(progress)}/{Number(entry.Target)}",
            progress >= entry.Target ? "green" : "blue"
        );
        back.Sprite = Sprite.Load(entry.State == TaskState.Reached ? "ui/panel-card-selected" : "ui/panel-card");
        GameObject.GetOrAdd<CanvasGroup>().Alpha = entry.State switch
        {
            TaskState.Done => 0.55f,
            TaskState.Locked => 0.8f,
            _ => 1,
        };
        int count = entry.Prizes.Count + (entry.PassPrize == null ? 0 : 1);
        for (int i = 0; i < prizes.Length; i++)
            prizes[i]
                .Show(
                    i == entry.Prizes.Count ? entry.PassPrize : entry.Prizes.ElementAtOrDefault(i),
                    isLocked: i == entry.Prizes.Count
                );
        prizeRow.AnchoredPosition = prizeRow.AnchoredPosition with { X = -PrizesToEdge - buttonWidth };
        left.SizeDelta = left.SizeDelta with
        {
            X = -Margin - buttonWidth - PrizeWidth * Math.Min(prizes.Length, count),
        };
        ShowStars(entry.Stars);
        ShowButton(entry);
    }

    void ShowStars(int lit)
    {
        stars.SetActive(lit >= 0);
        title.Rect.SizeDelta = title.Rect.SizeDelta with { X = lit >= 0 ? -StarsWidth : 0 };
        for (int i = 0; i < stars.Transform.ChildCount; i++)
            stars.Transform.Child(i).GameObject.Get<Image>()!.Sprite = Sprite.Load(
                i < lit ? "ui/star-on" : "ui/star-off"
            );
    }

    void ShowButton(TaskEntry entry)
    {
        bool isReached = entry.State == TaskState.Reached;
        done.SetActive(entry.State == TaskState.Done);
        button.GameObject.SetActive(entry.Press != null && entry.State != TaskState.Done);
        button.Get<Image>()!.Sprite = Sprite.Load(isReached ? "ui/button-success" : "ui/button-secondary");
        button.GameObject.GetOrAdd<Pulse>().Enabled = isReached;
        button.Get<ContinueKeyTarget>()!.Enabled = isReached && entry.Cost == null;
        button.Transform.LocalScale = Vector2.One;
        PlainPrice.Show(word, entry.Product);
        if (entry.Product == null)
            word.Value = entry.ButtonText ?? Localize(isReached ? "btn_claim" : "msg_go");
        cost.Show(entry.Cost);
        if (entry.Cost is { } price)
            PlainPrice.Show(cost.amount, price.Id, price.Amount);
        if (entry.State == TaskState.Locked)
            button.Dim(true);
        button.OnClick.Set(() =>
        {
            SoundManager.instance.PlaySoundUI(isReached ? Sounds.SOUND_DAILY_SUCCESS : Sounds.SOUND_CLICK);
            entry.Press?.Invoke();
        });
    }
}
