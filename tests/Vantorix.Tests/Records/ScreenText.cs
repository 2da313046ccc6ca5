using System.Text.RegularExpressions;

namespace Vantorix.Tests;

/// <summary>Describes what a player reads on the screen, and which buttons he can use.</summary>
static class ScreenText
{
    public const int MaxRowLength = 110;

    static readonly ILookup<Sprite?, RewardType> ItemsByIcon = Enum.GetValues<RewardType>()
        .Where(static id => id != RewardType.None)
        .ToLookup(Rewards.FindIcon);

    /// <summary>Pictures that tell the player something without a text.</summary>
    static readonly Dictionary<string, string> NamesOfMarks = new()
    {
        ["ui/badge"] = "!",
        ["ui/badge-wide"] = "!",
        ["ui/lock"] = "locked",
        ["ui/select-frame"] = "selected",
        ["ui/star-on"] = "star",
        ["ui/crown"] = "crown",
        ["icons/check"] = "done",
    };

    /// <summary>
    /// Returns the open popup, or the screen if there is none, row by row. A button is in brackets, with "off" if it
    /// cannot be clicked or is grey. "!" is a red dot. What stands together on the screen also does so here. The bar with
    /// the player's gold and crystals is left out.
    /// </summary>
    public static string[] Read() => [.. FindPage().SelectMany(ReadRows)];

    static IEnumerable<Transform> FindPage()
    {
        if (PopupManager.Instance.OpenPopups.LastOrDefault() is { } popup)
            return [popup.Transform];
        return GameObject
            .FindAll<Canvas>()
            .Select(static canvas => canvas.Transform)
            .Where(static place => place.Parent?.GameObject.GetInParent<Canvas>() == null)
            .Where(static place => place != ToastManager.Instance.Transform);
    }

    /// <summary>Returns the number of pictures, their middle, and a checksum of their looks.</summary>
    public static string DescribePictures()
    {
        Image[] pictures = FindVisible<Image>();
        if (pictures is [])
            return "no pictures";
        Vector2[] places =
        [
            .. pictures.Select(static image => Canvas.ToView(image.Transform, image.Rect.WorldBounds.Center)),
        ];
        return $"{pictures.Length} pictures at {places.Average(static place => place.X):0},{places.Average(static place => place.Y):0} ({ComputeChecksum(pictures.Select(DescribeLook))})";
    }

    /// <summary>Returns a checksum of the looks of all pictures and texts, in brackets. Their places do not matter.</summary>
    public static string ComputeLook() => $"({ComputeChecksum(FindVisible<UIGraphic>().Select(DescribeLook))})";

    static T[] FindVisible<T>()
        where T : UIGraphic =>
        [
            .. FindPage()
                .SelectMany(static place => place.GameObject.GetAllInChildren<T>())
                .Where(static shown => shown is { IsActiveAndEnabled: true, Color.A: > 0 }),
        ];

    /// <summary>
    /// Names the sprite, and says how much of it is filled, whether it is grey, and which colours are bright. Of a text,
    /// it only says whether it is white, because a price that is too high is not.
    /// </summary>
    static string DescribeLook(UIGraphic shown)
    {
        const float HalfBright = 0.52f;
        if (shown is not Image image)
            return $"{shown.Color.WithAlpha(1) == Color.White}";
        string colors = $"{image.Color.R > HalfBright} {image.Color.G > HalfBright} {image.Color.B > HalfBright}";
        return $"{image.Sprite?.Name} {(int)(image.Fill * 10 + 0.37f)} {image.Effects.Grey > 0} {colors}";
    }

    /// <summary>Returns four digits that depend on the values, but not on their order.</summary>
    public static string ComputeChecksum(IEnumerable<string?> values)
    {
        uint sum = 0;
        foreach (string value in values.OfType<string>())
            sum += value.Aggregate(17u, static (hash, letter) => hash * 31 + letter);
        return $"{sum ^ (sum >> 16):x8}"[4..];
    }

    public static List<string> ReadRows(Transform place)
    {
        if (!place.GameObject.IsActive || place.GameObject.Get<ControlGroup>() is { Alpha: 0 })
            return [];
        List<string> rows = [.. place.GameObject.GetAll<UIGraphic>().Select(Describe).Where(static row => row != "")];
        foreach (Transform child in place.Children.Where(static child => child.GameObject.Get<TopBar>() == null))
            rows.AddRange(ReadRows(child));
        if (place.GameObject.Get<Button>() is { } button)
            return rows.Count > 0 ? [$"[{string.Join(' ', rows.Distinct())}{(IsOn(button) ? "" : " off")}]"] : [];
        return rows.Sum(static row => row.Length + Record.Separator.Length) <= MaxRowLength
            ? [.. rows.Take(1).Select(_ => string.Join(Record.Separator, rows))]
            : PackSingleValues(rows);
    }

    /// <summary>Fills lines with values that stand alone, such as the items of a grid.</summary>
    public static List<string> PackSingleValues(IEnumerable<string> rows)
    {
        List<string> lines = [];
        bool isOpen = false;
        foreach (string row in rows)
        {
            bool isSingle = !row.Contains(Record.Separator);
            if (isOpen && isSingle && lines[^1].Length + row.Length < MaxRowLength)
                lines[^1] += Record.Separator + row;
            else
                lines.Add(row);
            isOpen = isSingle;
        }
        return lines;
    }

    static bool IsOn(Button button) => button.IsUsable && button.GameObject.Get<Image>() is not { Effects.Grey: > 0 };

    static string Describe(UIGraphic shown) =>
        shown switch
        {
            _ when !shown.Enabled || shown.Color.A == 0 => "",
            // Clocks go on while a screen is read, and each player gets a new ID.
            Text text => Regex.Replace(text.Value, @"\s+|<[^>]*>|\d+(:\d\d)+|[\da-f]{32}", " ").Trim(),
            Image { Sprite: { } sprite } => NamesOfMarks.GetValueOrDefault(sprite.Name) ?? GetNameOfIcon(sprite),
            _ => "",
        };

    /// <summary>
    /// Returns what an icon stands for. If there are several things, it is the one with the shortest name.
    /// </summary>
    static string GetNameOfIcon(Sprite icon) =>
        ItemsByIcon[icon].Select(static id => ItemInfo.Of(id).Name).MinBy(static name => name.Length) ?? "";
}
