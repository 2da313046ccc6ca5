namespace Vantorix.Game;

/// <summary>Shows one <see cref="TaskEntry"/>.</summary>
public sealed class TaskRow : Component
{
    const float PrizeWidth = 68;
    const float ButtonWidth = 134;

    /// <summary>Gap between the rewards and the button, or the edge of the row if there is no button.</summary>
    const float GapAfterPrizes = 22;

    /// <summary>All gaps in a row together, from its left edge to its right edge.</summary>
    const float TotalGaps = 54;

    /// <summary>How much narrower the title is if there are stars beside it.</summary>
    const float StarsWidth = 156;
    const float TitleYWithBar = -6;
    const float TitleYWithoutBar = -27;
    const float ClaimedAlpha = 0.55f;
    const float LockedAlpha = 0.8f;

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
        ShowTitleAndProgress(entry);
        Background.Sprite = Sprite.Load(
            entry.State == TaskState.Claimable ? "ui/panel-card-selected" : "ui/panel-card"
        );
        GameObject.GetOrAdd<ControlGroup>().Alpha = entry.State switch
        {
            TaskState.Claimed => ClaimedAlpha,
            TaskState.Locked => LockedAlpha,
            _ => 1,
        };
        ShowPrizes(entry, hasButtons ? ButtonWidth : 0);
        ShowStars(entry.LitStarCount);
        ShowButton(entry);
    }

    void ShowTitleAndProgress(TaskEntry entry)
    {
        bool hasBar = entry.Target > 0;
        TitleText.Value = entry.Title;
        TitleText.Rect.AnchoredPosition = TitleText.Rect.AnchoredPosition with
        {
            Y = hasBar ? TitleYWithBar : TitleYWithoutBar,
        };
        int progress = Math.Clamp(entry.Progress, 0, entry.Target);
        ProgressBar.GameObject.SetActive(hasBar);
        ProgressBar.Show(
            hasBar ? progress / (float)entry.Target : 1,
            $"{FormatNumber(progress)}/{FormatNumber(entry.Target)}",
            progress >= entry.Target ? "green" : "blue"
        );
    }

    /// <summary>Shows the rewards left of the button. The title gets the remaining width.</summary>
    void ShowPrizes(TaskEntry entry, float buttonWidth)
    {
        List<Prize> prizes = [.. entry.Prizes];
        if (entry.PassPrize != null)
            prizes.Add(entry.PassPrize);
        int firstLocked = entry.Prizes.Count;
        for (int i = 0; i < Prizes.Length; i++)
            Prizes[i].Show(prizes.ElementAtOrDefault(i), isLocked: i >= firstLocked);
        float prizesWidth = PrizeWidth * Math.Min(Prizes.Length, prizes.Count);
        // The template ties the rewards to the right edge of the row, and the width of the title to that of the row.
        PrizeRow.AnchoredPosition = PrizeRow.AnchoredPosition with
        {
            X = -GapAfterPrizes - buttonWidth,
        };
        TitleArea.SizeDelta = TitleArea.SizeDelta with { X = -TotalGaps - buttonWidth - prizesWidth };
    }

    void ShowStars(int lit)
    {
        Stars.SetActive(lit >= 0);
        TitleText.Rect.SizeDelta = TitleText.Rect.SizeDelta with { X = lit >= 0 ? -StarsWidth : 0 };
        for (int i = 0; i < Stars.Transform.ChildCount; i++)
            Stars.Transform.GetChild(i).GameObject.Get<Image>()!.Sprite = Sprite.Load(
                i < lit ? "ui/star-on" : "ui/star-off"
            );
    }

    void ShowButton(TaskEntry entry)
    {
        bool isClaimable = entry.State == TaskState.Claimable;
        DoneMark.SetActive(entry.State == TaskState.Claimed);
        Button.GameObject.SetActive(entry.OnClick != null && entry.State != TaskState.Claimed);
        Button.Get<Image>()!.Sprite = Sprite.Load(isClaimable ? "ui/button-success" : "ui/button-secondary");
        Button.GameObject.GetOrAdd<Pulsing>().Enabled = isClaimable;
        Button.Get<ContinueKeyTarget>()!.Enabled = isClaimable && entry.ButtonPrice == null;
        ShowButtonTextOrPrice(entry);
        if (entry.State == TaskState.Locked)
            Button.Dim(true);
        Button.Clicked.SetOnlyListener(() =>
        {
            SoundManager.Instance.PlayInterfaceSound(isClaimable ? Sounds.RewardClaim : Sounds.Click);
            entry.OnClick?.Invoke();
        });
    }

    /// <summary>Shows a price in money or another currency, or else a text.</summary>
    void ShowButtonTextOrPrice(TaskEntry entry)
    {
        PlainPrice.Show(ButtonText, entry.Product);
        string usualTextKey = entry.State == TaskState.Claimable ? "btn_claim" : "msg_go";
        if (entry.Product == null)
            ButtonText.Value = entry.ButtonText ?? Localize(usualTextKey);
        ButtonPriceTag.Show(entry.ButtonPrice);
        if (entry.ButtonPrice is { } price)
            PlainPrice.Show(ButtonPriceTag.AmountText, price.Id, price.Amount);
    }
}
