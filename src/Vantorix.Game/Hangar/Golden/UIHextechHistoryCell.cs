using System.Globalization;

namespace Vantorix.Game;

public sealed class UIHextechHistoryCell : Component
{
    static readonly string[] Titles = ["golden_history_chest", "golden_history_ship", "golden_history_merge"];

    /// <summary>Maximum number of parts to show. More would be too small to read, so a tap shows them all.</summary>
    const int MaxShownParts = 4;

    public Text txtTime = null!;
    public Text txtWhat = null!;
    public Text txtParts = null!;
    public Button button = null!;

    public void Show(HextechHistory.Entry entry)
    {
        txtTime.Value = entry.Time.ToLocalTime().ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
        txtWhat.Value = Localize(Titles[(int)entry.Type]);
        string[] lines =
        [
            .. entry.Parts.GroupBy(static part => part).Select(static same => Line(same.Key, same.Count())),
        ];
        txtParts.Value =
            string.Join("   ", lines.Take(MaxShownParts))
            + (lines.Length > MaxShownParts ? $"   <color=#FFE08A>+{lines.Length - MaxShownParts} …</color>" : "");
        button.Interactable = lines.Length > MaxShownParts;
        button.OnClick.Set(() =>
            UIItemInfo.Show(
                new(txtWhat.Value, txtTime.Value, string.Join("   ", lines)),
                Sprite.Load("icons/golden-part")
            )
        );
    }

    static string Line(int id, int count)
    {
        if (
            !HextechManager.GetShipPartIndex(
                (TypeRewardAll)Math.Abs(id),
                TypeHextechShip.GOLDEN,
                out int ship,
                out int part
            )
        )
            return "";
        string name = $"{UIUpgradeShip.NameOf(ship + 1, 0)} {ItemRewardAll.Numerals[part]}";
        // Non-breaking spaces keep the number and the name together.
        return $"<color={(id < 0 ? "#FF9C8C" : "#8CF0A0")}>{(id < 0 ? "−" : "+")}{count}</color> {name}".Replace(
            ' ',
            '\u00A0'
        );
    }
}
