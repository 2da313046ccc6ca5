namespace Vantorix.Game;

/// <summary>Shows the chance of every slot of a wheel.</summary>
public sealed class WheelOddsView : Component
{
    public Button CloseButton = null!;
    public List<WheelOddsRow> Rows = [];

    protected override void Start() => CloseButton.OnClick.SetOnlyListener(Close);

    public void Show(WheelTable table)
    {
        SoundManager.PlayClick();
        GameObject.SetActive(true);
        for (int i = 0; i < Rows.Count; i++)
        {
            Rows[i].GameObject.SetActive(i < table.Slots.Count);
            if (i >= table.Slots.Count)
                continue;
            Rows[i].Show(table.Slots[i].DisplayedGood.Icon, table.Slots[i].AmountText, table.ChanceText(i));
            TooltipTarget.Attach(Rows[i].GameObject, table.Slots[i].DisplayedGood);
        }
    }

    public void Close()
    {
        SoundManager.PlayClick();
        GameObject.SetActive(false);
    }
}

/// <summary>A row with an item, its amount and its chance.</summary>
public sealed class WheelOddsRow : Component
{
    public Image Picture = null!;
    public Text AmountText = null!;
    public Text ChanceText = null!;

    public void Show(Sprite? icon, string count, string chance)
    {
        Picture.Sprite = icon;
        AmountText.Value = count;
        ChanceText.Value = chance;
    }
}
