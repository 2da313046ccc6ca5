namespace Vantorix.Game;

/// <summary>Shows the results of the balance test so far.</summary>
sealed class BalanceReport : DevTextWindow
{
    protected override string Title => "Balance test";

    protected override IEnumerable<(string Line, Color Color)> Lines =>
        BalanceTest
            .Report.Split('\n')
            .Reverse()
            .Select(static line => (line, line.StartsWith(' ') ? DevForm.TextColor : Color.FromHex("#FFD75A")));
}
