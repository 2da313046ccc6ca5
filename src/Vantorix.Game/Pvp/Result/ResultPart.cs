namespace Vantorix.Game;

/// <summary>
/// A section of the match result: a UI template that is placed below the players and reads <see
/// cref="MatchFlow.Current"/>. It is declared as a field of <see cref="ResultParts"/>, in a file next to the feature.
/// </summary>
public sealed class ResultPart(string template, int order)
{
    public string Template => template;

    /// <summary>Sections with lower numbers come first.</summary>
    public int Order => order;

    /// <summary>Whether to show the section. Called when the result opens.</summary>
    public Func<MatchFlow, bool> ShouldShow { get; init; } = static _ => true;
}

/// <summary>All sections of the match result, one static field each.</summary>
public static partial class ResultParts
{
    public static IEnumerable<ResultPart> GetShownParts(MatchFlow match) =>
        NamedRows
            .Read<ResultPart>(typeof(ResultParts))
            .Select(static row => row.Row)
            .Where(part => part.ShouldShow(match))
            .OrderBy(static part => part.Order);
}
