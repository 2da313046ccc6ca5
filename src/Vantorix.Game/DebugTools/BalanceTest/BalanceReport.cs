/*
 * Turns BalanceTest.Report into coloured lines for the window, last line first, so that the totals
 * at its end come out on top.
 */
namespace Vantorix.Game;

/// <summary>Shows the results of the balance test so far.</summary>
sealed class BalanceReport : DevTextWindow
{
    static readonly Color HeadingColor = Color.FromHex("#FFD75A");

    protected override string Title => "Balance test";

    protected override IEnumerable<(string Line, Color Color)> Lines =>
        BalanceTest.Report.Split('\n').Reverse().Select(static line => (line, GetColor(line)));

    static Color GetColor(string line)
    {
        // Lines such as "Gun 1: 12.50" have no indent and count as headings.
        bool isIndented = line.StartsWith(' ');
        return isIndented ? DevForm.TextColor : HeadingColor;
    }
}
