/*
 * Fills a panel's existing rows from a wheel table, row i for slot i, and hides the rows left
 * over.
 */
namespace Vantorix.Game;

/// <summary>Shows the chance of every slot of a wheel.</summary>
public sealed class WheelOddsView : Component
{
    public Button CloseButton = null!;
    public List<WheelOddsRow> Rows = [];

    protected override void Start() => CloseButton.Clicked.SetOnlyListener(Close);

    public void Show(WheelTable table)
    {
        SoundManager.PlayClick();
        GameObject.SetActive(true);
        // Runs over the rows and creates none, so the panel needs at least as many rows as the
        // table has slots; a further slot would not be listed.
        for (int i = 0; i < Rows.Count; i++)
        {
            bool isUsed = i < table.Slots.Count;
            Rows[i].GameObject.SetActive(isUsed);
            if (!isUsed)
                continue;
            WheelSlot slot = table.Slots[i];
            // The chance is the slot's share of the total weight: weight 1 in a total of 8 reads
            // 12.5%.
            Rows[i].Show(slot.DisplayedItem.Icon, slot.AmountText, table.FormatChance(i));
            TooltipTarget.Attach(Rows[i].GameObject, slot.DisplayedItem);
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

    public void Show(Sprite? icon, string amount, string chance)
    {
        Picture.Sprite = icon;
        AmountText.Value = amount;
        ChanceText.Value = chance;
    }
}
