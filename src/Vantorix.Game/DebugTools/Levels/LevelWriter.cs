using System.Globalization;

namespace Vantorix.Game;

/// <summary>Writes paths, formations and waves in the format of the level files.</summary>
static class LevelWriter
{
    const string DefaultPath = "drop";

    /// <summary>Writes an entry path and the formation to which it leads.</summary>
    /// <param name="bothSides">
    /// Whether enemies with a place on the other side enter from there, on the mirrored path.
    /// </param>
    public static string Formation(
        string name,
        IReadOnlyList<Vector2> way,
        float seconds,
        IReadOnlyList<Vector2> places,
        bool bothSides
    )
    {
        ILookup<bool, Vector2> halves = places.ToLookup(place => bothSides && place.X * way[0].X < 0);
        return string.Join(
            '\n',
            [
                $"path {name}-way curve {Number(seconds)} : {Points(way)}",
                "",
                $"formation {name}",
                .. halves
                    .OrderBy(static half => half.Key)
                    .Select(half => $"  {(half.Key ? "-" : "")}{name}-way gap=0.16 : at {Points(half)}"),
            ]
        );
    }

    /// <summary>
    /// Writes the current enemies as a formation with its wave, and the current rocks as a wave without places.
    /// </summary>
    public static string WriteCurrentWave(IReadOnlyList<Enemy> enemies, IReadOnlyList<Stone> rocks, float strength)
    {
        List<string> lines = [];
        if (enemies.Count > 0)
        {
            float Percent(Func<Enemy, bool> does) => 100f * enemies.Count(does) / enemies.Count;
            lines.AddRange([
                "formation seen",
                $"  {DefaultPath} gap=0.1 : at {Points(enemies.Select(static enemy => enemy.Transform.Position))}",
                "",
            ]);
            lines.Add(
                $"wave seen kind={string.Join(',', enemies.Select(static enemy => enemy.typeEnemy))} tough={Number(enemies.Average(static enemy => enemy.maxHp) / strength)}"
                    + $" fire={Percent(static enemy => enemy.isFire):0} shield={Percent(static enemy => enemy.isShield):0}"
            );
        }
        if (rocks.Count > 0)
            lines.Add(
                $"wave rocks={rocks.Count} speed={Number(rocks.Average(static rock => rock.speed))} tough={Number(rocks.Average(static rock => rock.maxHp) / strength)}"
            );
        return string.Join('\n', lines);
    }

    /// <summary>
    /// Finds paths with the same points and formations with the same content. Each line lists the names of one such
    /// set.
    /// </summary>
    public static IEnumerable<string> FindDuplicates(IEnumerable<EntryPath> ways, IEnumerable<Formation> formations) =>
        FindEqual(
                ways,
                static way => way.Name,
                static way => $"{way.IsCurve} {way.IsLoop} {way.IsOrbit} {way.Seconds} {string.Join(' ', way.Points)}"
            )
            .Concat(
                FindEqual(
                    formations,
                    static figure => figure.Name,
                    static figure =>
                        string.Join(
                            '/',
                            figure.Groups.Select(static group =>
                                $"{group with { Slots = [] }} {string.Join(' ', group.Slots)}"
                            )
                        )
                )
            );

    static IEnumerable<string> FindEqual<T>(IEnumerable<T> all, Func<T, string> name, Func<T, string> content) =>
        all.GroupBy(content)
            .Where(static same => same.Count() > 1)
            .Select(same => string.Join(" = ", same.Select(name)));

    static string Points(IEnumerable<Vector2> points) =>
        string.Join(' ', points.Select(static point => $"{Number(point.X)},{Number(point.Y)}"));

    static string Number(float number) => MathF.Round(number, 1).ToString(CultureInfo.InvariantCulture);
}

/// <summary>Lists duplicate paths and formations, so that level designers can delete the spare ones.</summary>
sealed class DuplicatePathsWindow : DevLines
{
    protected override string Title => "Equal ways and figures";

    protected override IEnumerable<(string Line, Color Color)> Lines =>
        LevelWriter
            .FindDuplicates(LevelLibrary.Paths.Values, LevelLibrary.Formations.Values)
            .DefaultIfEmpty("There are none")
            .Select(static line => (line, Color.White));
}
