using System.Globalization;

namespace Vantorix.Game;

/// <summary>What was done with parts at one time.</summary>
public sealed class UIHextechHistoryCell : Component
{
    static readonly string[] Titles = ["golden_history_chest", "golden_history_ship", "golden_history_merge"];

    public Text txtTime = null!, txtWhat = null!, txtParts = null!;

    public void Show(HextechHistory.Entry entry)
    {
        txtTime.Value = entry.Time.ToLocalTime().ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
        txtWhat.Value = Say(Titles[(int)entry.Type]);
        txtParts.Value = string.Join("   ", entry.Parts.GroupBy(static part => part).Take(4).Select(static same => Line(same.Key, same.Count())))
            + (entry.Parts.Distinct().Count() > 4 ? " …" : "");
    }

    static string Line(int id, int count)
    {
        if (!HextechManager.GetShipPartIndex((TypeRewardAll)Math.Abs(id), TypeHextechShip.GOLDEN, out int ship, out int part))
            return "";
        string name = $"{UIUpgradeShip.NameOf(ship + 1, 0)} {ItemRewardAll.Numerals[part]}";
        return $"<color={(id < 0 ? "#FF9C8C" : "#8CF0A0")}>{(id < 0 ? "−" : "+")}{count}</color> {name}";
    }
}
