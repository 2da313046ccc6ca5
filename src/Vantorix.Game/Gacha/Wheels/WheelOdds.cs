/*
 * Lists a wheel's odds in a panel whose existing rows are refilled by each Show; the battle popups
 * open it from their about button, and while it is active their Hide closes it instead of skipping
 * the turn.
 */
namespace Vantorix.Game;

/// <summary>Shows the chance of every slot of a wheel.</summary>
public sealed class WheelOdds : Component
{
    public Button btnClose = null!;
    public List<WheelOddsRow> rows = [];

    protected override void Start() => btnClose.OnClick.Set(Close);

    public void Show(WheelTable table)
    {
        SoundManager.PlayClick();
        GameObject.SetActive(true);
        for (int i = 0; i < rows.Count; i++)
        {
            // Set for both cases, because an earlier table may have left this row hidden or
            // visible. With six slots, rows 0 to 5 appear and later ones are hidden.
            rows[i].GameObject.SetActive(i < table.Slots.Count);
            if (i >= table.Slots.Count)
                continue;
            rows[i].Show(table.Slots[i].DisplayedGood.Icon, table.Slots[i].AmountText, table.ChanceText(i));
            TooltipTarget.Attach(rows[i].GameObject, table.Slots[i].DisplayedGood);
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
    public Image picture = null!;
    public Text amount = null!;
    public Text odds = null!;

    public void Show(Sprite? icon, string count, string chance)
    {
        picture.Sprite = icon;
        amount.Value = count;
        odds.Value = chance;
    }
}
