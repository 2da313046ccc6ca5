namespace Vantorix.Game;

/// <summary>Shows one <see cref="TaskEntry"/>.</summary>
public sealed class TaskRow : Component
{
    const float PrizeWidth = 68;
    const float Margin = 54;
    const float ButtonWidth = 134;
    const float PrizesToEdge = 22;
    const float StarsWidth = 156;
    const float TitleYWithBar = -6;
    const float TitleYWithoutBar = -27;

    public UIRect TitleArea = null!;
    public UIRect PrizeRow = null!;
    public Image Background = null!;
    public Meter ProgressBar = null!;
    public Text TitleText = null!;
    public Text ButtonText = null!;
    public Button Button = null!;
    public GameObject DoneMark = null!;
    public GameObject Stars = null!;
    public PrizeTag[] Prizes = [];
    public PrizeTag ButtonPriceTag = null!;

    /// <param name="hasButtons">Whether any row of the list has a button. If not, the rewards take its place.</param>
    public void Show(TaskEntry entry, bool hasButtons)
    {
        float buttonWidth = hasButtons ? ButtonWidth : 0;
        TitleText.Value = entry.Title;
        int progress = Math.Clamp(entry.Progress, 0, entry.Target);
        TitleText.Rect.AnchoredPosition = TitleText.Rect.AnchoredPosition with
        {
            Y = entry.Target > 0 ? TitleYWithBar : TitleYWithoutBar,
        };
        ProgressBar.GameObject.SetActive(entry.Target > 0);
        ProgressBar.Show(
            entry.Target > 0 ? progress / (float)entry.Target : 1,
            $"{Number(progress)}/{Number(entry.Target)}",
            progress >= entry.Target ? "green" : "blue"
        );
        Background.Sprite = Sprite.Load(
            entry.State == TaskState.Claimable ? "ui/panel-card-selected" : "ui/panel-card"
        );
        GameObject.GetOrAdd<ControlGroup>().Alpha = entry.State switch
        {
            TaskState.Claimed => 0.55f,
            TaskState.Locked => 0.8f,
            _ => 1,
        };
        int count = entry.Prizes.Count + (entry.PassPrize == null ? 0 : 1);
        for (int i = 0; i < Prizes.Length; i++)
            Prizes[i]
                .Show(
                    i == entry.Prizes.Count ? entry.PassPrize : entry.Prizes.ElementAtOrDefault(i),
                    isLocked: i == entry.Prizes.Count
                );
        PrizeRow.AnchoredPosition = PrizeRow.AnchoredPosition with { X = -PrizesToEdge - buttonWidth };
        TitleArea.SizeDelta = TitleArea.SizeDelta with
        {
            X = -Margin - buttonWidth - PrizeWidth * Math.Min(Prizes.Length, count),
        };
        ShowStars(entry.LitStarCount);
        ShowButton(entry);
    }

    void ShowStars(int lit)
    {
        Stars.SetActive(lit >= 0);
        TitleText.Rect.SizeDelta = TitleText.Rect.SizeDelta with { X = lit >= 0 ? -StarsWidth : 0 };
        for (int i = 0; i < Stars.Transform.ChildCount; i++)
            Stars.Transform.Child(i).GameObject.Get<Image>()!.Sprite = Sprite.Load(
                i < lit ? "ui/star-on" : "ui/star-off"
            );
    }

    void ShowButton(TaskEntry entry)
    {
        bool isReached = entry.State == TaskState.Claimable;
        DoneMark.SetActive(entry.State == TaskState.Claimed);
        Button.GameObject.SetActive(entry.Press != null && entry.State != TaskState.Claimed);
        Button.Get<Image>()!.Sprite = Sprite.Load(isReached ? "ui/button-success" : "ui/button-secondary");
        Button.GameObject.GetOrAdd<Pulse>().Enabled = isReached;
        Button.Get<ContinueKeyTarget>()!.Enabled = isReached && entry.ButtonPrice == null;
        Button.Transform.LocalScale = Vector2.One;
        PlainPrice.Show(ButtonText, entry.Product);
        if (entry.Product == null)
            ButtonText.Value = entry.ButtonText ?? Localize(isReached ? "btn_claim" : "msg_go");
        ButtonPriceTag.Show(entry.ButtonPrice);
        if (entry.ButtonPrice is { } price)
            PlainPrice.Show(ButtonPriceTag.AmountText, price.Id, price.Amount);
        if (entry.State == TaskState.Locked)
            Button.Dim(true);
        Button.OnClick.SetOnlyListener(() =>
        {
            SoundManager.SharedInstance.PlayInterfaceSound(isReached ? Sounds.RewardClaim : Sounds.Click);
            entry.Press?.Invoke();
        });
    }
}
