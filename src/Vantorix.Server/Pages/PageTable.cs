using System.Globalization;
using System.Net;
using System.Text;

namespace Vantorix.Server;

/// <summary>A table cell: a text, perhaps with a bar behind it or a small chart above it.</summary>
/// <param name="Share">How full the cell's bar is, from 0 to 1. Null for no bar.</param>
/// <param name="Link">Address that a click opens.</param>
sealed record Cell(string Text, double? Share = null, string Link = "")
{
    /// <summary>In the year 9892, safely within the range of <see cref="DateTime"/>.</summary>
    const long LatestTimestamp = 250_000_000_000_000;

    /// <summary>Longer texts are wrapped, even within a word that does not fit on a line.</summary>
    const int WrapLength = 40;

    /// <summary>Height in percent that every column has, so that the smallest ones can still be seen.</summary>
    const double MinColumnHeight = 4;

    /// <summary>
    /// Columns of a small chart: heights from 0 to 1, each with its tooltip. A cell with a chart has no bar.
    /// </summary>
    public (double Height, string Hint)[] Columns { get; init; } = [];

    public static implicit operator Cell(string text) => new(text);

    /// <summary>Shows 0 as a dot, so that the other numbers stand out.</summary>
    public static implicit operator Cell(int number) =>
        new(number == 0 ? "·" : number.ToString("N0", CultureInfo.InvariantCulture));

    /// <summary>Converts a timestamp from a game, which may be any number.</summary>
    public static DateTime ToTime(long milliseconds) =>
        DateTime.UnixEpoch.AddMilliseconds(Math.Clamp(milliseconds, 0, LatestTimestamp));

    public static Cell FromShare(double share) => new($"{Math.Round(100 * share)} %", share);

    public string ToHtml()
    {
        string text = WebUtility.HtmlEncode(Text);
        if (Link != "")
            text = $"<a href=\"{WebUtility.HtmlEncode(Link)}\">{text}</a>";
        return Columns.Length > 0 ? RenderChart(text) : RenderText(text);
    }

    string RenderChart(string htmlText) =>
        $"<td><div class=columns>{string.Concat(Columns.Select(RenderColumn))}</div><small>{htmlText}</small></td>";

    string RenderText(string htmlText)
    {
        string attributes = "";
        if (Share is { } share)
            attributes = string.Create(CultureInfo.InvariantCulture, $" style=\"--full:{100 * share:0.#}%\" class=bar");
        else if (Text.Length > WrapLength)
            attributes = " class=words";
        return $"<td{attributes}>{htmlText}</td>";
    }

    static string RenderColumn((double Height, string Hint) column) =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"<i style=\"height:{Math.Max(MinColumnHeight, 100 * column.Height):0}%\" title=\"{WebUtility.HtmlEncode(column.Hint)}\"></i>"
        );
}

/// <summary>A table for the operator, shown as HTML in a browser and as plain text elsewhere.</summary>
sealed record PageTable(string Title, string Description, string[] Headings, IReadOnlyList<Cell[]> Rows)
{
    public const string EmptyText = "Nothing yet.";

    public string ToHtml()
    {
        string heading = Title == "" ? "" : $"<h2>{WebUtility.HtmlEncode(Title)}</h2>";
        string about = Description == "" ? "" : $"<p>{WebUtility.HtmlEncode(Description)}</p>";
        if (Rows.Count == 0)
            return $"<section>{heading}{about}<p class=empty>{EmptyText}</p></section>";
        string heads = string.Concat(Headings.Select(static head => $"<th>{WebUtility.HtmlEncode(head)}</th>"));
        string rows = string.Concat(
            Rows.Select(static row => $"<tr>{string.Concat(row.Select(static cell => cell.ToHtml()))}</tr>")
        );
        return $"<section>{heading}{about}<div class=wide><table><thead><tr>{heads}</tr></thead><tbody>{rows}</tbody></table></div></section>";
    }

    /// <summary>Removes control characters, which a terminal could take for commands.</summary>
    static string RemoveControlCharacters(string text) =>
        string.Concat(text.ReplaceLineEndings(" / ").Where(static character => !char.IsControl(character)));

    public string ToText()
    {
        StringBuilder text = new();
        foreach (string line in new[] { Title, Description }.Where(static line => line != ""))
            text.Append(line).Append('\n');
        if (Rows.Count == 0)
            return text.Append(EmptyText).Append('\n').ToString();
        string[][] lines =
        [
            Headings,
            .. Rows.Select(static row => row.Select(static cell => RemoveControlCharacters(cell.Text)).ToArray()),
        ];
        int[] widths = [.. Headings.Select((_, column) => lines.Max(line => line[column].Length))];
        foreach (string[] line in lines)
        {
            IEnumerable<string> padded = line.Select((cell, column) => cell.PadRight(widths[column]));
            text.Append(string.Join("  ", padded).TrimEnd()).Append('\n');
        }
        return text.ToString();
    }
}
