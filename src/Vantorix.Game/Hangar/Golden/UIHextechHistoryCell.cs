using System.Globalization;

namespace Vantorix.Game;

/// <summary>An entry of the history: what was done, when, and with which parts.</summary>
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
            .. entry.Parts.GroupBy(static part => part).Select(static group => Line(group.Key, group.Count())),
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
        TypeRewardAll reward = (TypeRewardAll)Math.Abs(id);
        if (!HextechManager.GetShipPartIndex(reward, TypeHextechShip.GOLDEN, out int ship, out int part))
            return "";
        string name = $"{UIUpgradeShip.NameOf(ship + 1, 0)} {ItemRewardAll.Numerals[part]}";
        string change = id < 0 ? $"<color=#FF9C8C>−{count}</color>" : $"<color=#8CF0A0>+{count}</color>";
        // Non-breaking spaces keep the number and the name together.
        return $"{change} {name}".Replace(' ', '\u00A0');
    }
}
