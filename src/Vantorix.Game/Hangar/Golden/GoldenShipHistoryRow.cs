using System.Globalization;

namespace Vantorix.Game;

/// <summary>An entry of the history: what was done, when, and with which parts.</summary>
public sealed class GoldenShipHistoryRow : Component
{
    static readonly string[] ActionTextKeys = ["golden_history_chest", "golden_history_ship", "golden_history_merge"];

    /// <summary>Maximum number of parts to show. More would be too small to read, so a tap shows them all.</summary>
    const int MaxShownParts = 4;

    const string Separator = "   ";

    public Text TimeText = null!;
    public Text ActionText = null!;
    public Text PartsText = null!;
    public Button Button = null!;

    public void Show(GoldenShipHistory.Entry entry)
    {
        TimeText.Value = entry.Time.ToLocalTime().ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
        ActionText.Value = Localize(ActionTextKeys[(int)entry.Type]);
        string[] parts =
        [
            .. entry.Parts.GroupBy(static part => part).Select(static group => DescribePart(group.Key, group.Count())),
        ];
        string shownParts = string.Join(Separator, parts.Take(MaxShownParts));
        int hiddenCount = parts.Length - MaxShownParts;
        if (hiddenCount > 0)
            shownParts += $"{Separator}<color=#FFE08A>+{hiddenCount} …</color>";
        PartsText.Value = shownParts;
        Button.Interactable = hiddenCount > 0;
        Button.Clicked.SetOnlyListener(() =>
            ItemInfoPopup.Show(
                new(ActionText.Value, TimeText.Value, string.Join(Separator, parts)),
                Sprite.Load("icons/golden-part")
            )
        );
    }

    /// <summary>Returns how many of a part were gained, or used up if its id is negative.</summary>
    static string DescribePart(int id, int count)
    {
        RewardType reward = (RewardType)Math.Abs(id);
        if (!GoldenShipStock.TryFindPart(reward, out int ship, out int part))
            return "";
        string name = $"{HangarDetailsPanel.GetShipName(ship, 0)} {part.ToRoman()}";
        string change = id < 0 ? $"<color=#FF9C8C>−{count}</color>" : $"<color=#8CF0A0>+{count}</color>";
        // Non-breaking spaces keep the number and the name together.
        return $"{change} {name}".Replace(' ', '\u00A0');
    }
}
