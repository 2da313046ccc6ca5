using System.Globalization;

namespace Vantorix.Game;

/// <summary>Writes paths, formations and waves in the format of the level files.</summary>
static class LevelWriter
{
    const string DefaultPath = "drop";

    /// <summary>
    /// Writes an entry path and the formation to which it leads. In the formation, a minus before the path means that
    /// it is mirrored: <c>-new-way</c> comes from the right if <c>new-way</c> comes from the left.
    /// </summary>
    /// <param name="bothSides">
    /// Whether enemies with a place on the other side enter from there, on the mirrored path.
    /// </param>
    public static string FormatFormation(
        string name,
        IReadOnlyList<Vector2> path,
        float seconds,
        IReadOnlyList<Vector2> places,
        bool bothSides
    )
    {
        Vector2[] placesOnOtherSide = [.. places.Where(IsOnOtherSide)];
        Vector2[] placesOnPathSide = [.. places.Where(place => !IsOnOtherSide(place))];
        List<string> lines =
        [
            $"path {name}-way curve {FormatNumber(seconds)} : {FormatPoints(path)}",
            "",
            $"formation {name}",
        ];
        if (placesOnPathSide.Length > 0)
            lines.Add($"  {name}-way gap=0.16 : at {FormatPoints(placesOnPathSide)}");
        if (placesOnOtherSide.Length > 0)
            lines.Add($"  -{name}-way gap=0.16 : at {FormatPoints(placesOnOtherSide)}");
        return string.Join('\n', lines);

        // The signs differ if the place is not on the side where the path begins.
        bool IsOnOtherSide(Vector2 place) => bothSides && place.X * path[0].X < 0;
    }

    /// <summary>
    /// Writes the current enemies as a formation with its wave, and the current rocks as a wave without places.
    /// </summary>
    public static string FormatCurrentWave(IReadOnlyList<Enemy> enemies, IReadOnlyList<Rock> rocks, float strength)
    {
        List<string> lines = [];
        if (enemies.Count > 0)
        {
            string places = FormatPoints(enemies.Select(static enemy => enemy.Transform.Position));
            string kinds = string.Join(',', enemies.Select(static enemy => enemy.Kind));
            float toughness = enemies.Average(static enemy => enemy.MaxHealth) / strength;
            float fire = GetPercent(static enemy => enemy.Fire.IsShooter);
            float shield = GetPercent(static enemy => enemy.Shield.HasCycle);
            lines.Add("formation seen");
            lines.Add($"  {DefaultPath} gap=0.1 : at {places}");
            lines.Add("");
            lines.Add($"wave seen kind={kinds} tough={FormatNumber(toughness)} fire={fire:0} shield={shield:0}");
        }
        if (rocks.Count > 0)
        {
            float speed = rocks.Average(static rock => rock.Speed);
            float toughness = rocks.Average(static rock => rock.MaxHealth) / strength;
            lines.Add($"wave rocks={rocks.Count} speed={FormatNumber(speed)} tough={FormatNumber(toughness)}");
        }
        return string.Join('\n', lines);

        float GetPercent(Func<Enemy, bool> condition) => 100f * enemies.Count(condition) / enemies.Count;
    }

    /// <summary>
    /// Finds paths with the same points and formations with the same content. Each line lists the names of one such
    /// set.
    /// </summary>
    public static IEnumerable<string> FindDuplicates(IEnumerable<EntryPath> paths, IEnumerable<Formation> formations)
    {
        IEnumerable<string> equalPaths = FindEqual(
            paths,
            static path => path.Name,
            static path => $"{path.IsCurve} {path.IsLoop} {path.IsOrbit} {path.Seconds} {string.Join(' ', path.Points)}"
        );
        IEnumerable<string> equalFormations = FindEqual(
            formations,
            static formation => formation.Name,
            static formation => string.Join('/', formation.Groups.Select(GetContent))
        );
        return equalPaths.Concat(equalFormations);
    }

    /// <summary>The text of a record contains all its values but those of an array, so the slots are added.</summary>
    static string GetContent(FormationGroup group) => $"{group with { Slots = [] }} {string.Join(' ', group.Slots)}";

    static IEnumerable<string> FindEqual<T>(IEnumerable<T> all, Func<T, string> name, Func<T, string> content) =>
        all.GroupBy(content)
            .Where(static group => group.Count() > 1)
            .Select(group => string.Join(" = ", group.Select(name)));

    static string FormatPoints(IEnumerable<Vector2> points) =>
        string.Join(' ', points.Select(static point => $"{FormatNumber(point.X)},{FormatNumber(point.Y)}"));

    static string FormatNumber(float number) => MathF.Round(number, 1).ToString(CultureInfo.InvariantCulture);
}
