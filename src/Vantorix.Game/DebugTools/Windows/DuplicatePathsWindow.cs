namespace Vantorix.Game;

/// <summary>Lists duplicate paths and formations, so that level designers can delete the spare ones.</summary>
sealed class DuplicatePathsWindow : DevTextWindow
{
    protected override string Title => "Duplicate paths and formations";

    protected override IEnumerable<(string Line, Color Color)> Lines =>
        LevelWriter
            .FindDuplicates(LevelLibrary.Paths.Values, LevelLibrary.Formations.Values)
            .DefaultIfEmpty("There are none")
            .Select(static line => (line, Color.White));
}
