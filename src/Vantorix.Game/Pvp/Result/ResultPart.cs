namespace Vantorix.Game;

/// <summary>
/// Something that the result of a match tells beside who has won: a template, put below the players. What stands in it asks
/// <see cref="MatchFlow.Current"/>. It is one row in a file of <see cref="ResultParts"/> that lies beside the feature.
/// </summary>
public sealed class ResultPart(string template, int order)
{
    public string Template => template;
    public int Order => order;

    /// <summary>Asked when the match is over.</summary>
    public Func<MatchFlow, bool> IsWanted { get; init; } = static _ => true;
}

/// <summary>All of them, a static field each.</summary>
public static partial class ResultParts
{
    public static IEnumerable<ResultPart> Of(MatchFlow match) =>
        NamedRows.Of<ResultPart>(typeof(ResultParts)).Select(static row => row.Row).Where(part => part.IsWanted(match)).OrderBy(static part => part.Order);
}
