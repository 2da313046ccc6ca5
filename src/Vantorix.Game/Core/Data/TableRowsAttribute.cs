using System.Collections;
using System.Reflection;

namespace Vantorix.Game;

/// <summary>
/// Marks a table that has a row for each thing of a kind. The data check reports tables without the rows of a new one.
/// </summary>
/// <param name="kind">What the things are called in the report.</param>
/// <param name="count">The number of the last thing.</param>
/// <param name="from">The number of the first row.</param>
/// <param name="rows">The number of rows for each thing.</param>
/// <param name="isAcross">Whether each row has a column for every thing instead.</param>
[AttributeUsage(AttributeTargets.Field)]
abstract class TableRowsAttribute(string kind, int count, int from, int rows, bool isAcross) : Attribute
{
    const BindingFlags TableFlags =
        BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static IEnumerable<string> FindMissingRows()
    {
        Type[] types = typeof(TableRowsAttribute).Assembly.GetTypes();
        foreach (FieldInfo field in types.SelectMany(static type => type.GetFields(TableFlags)))
        {
            if (field.GetCustomAttribute<TableRowsAttribute>() is not { } mark)
                continue;
            int rowCount = mark.CountRows(field.GetValue(null)!);
            if (rowCount >= mark.RequiredRows)
                continue;
            string table = $"{field.DeclaringType!.Name}.{field.Name}";
            yield return $"{table} has {rowCount} rows, but {mark.Count} {mark.Kind} need {mark.RequiredRows}";
        }
    }

    string Kind => kind;
    int Count => count;
    int RequiredRows => rows * (count - from + 1);

    int CountRows(object table) =>
        isAcross ? ((IEnumerable)table).Cast<object>().Min(CountElements) : CountElements(table);

    static int CountElements(object list) => ((IEnumerable)list).Cast<object>().Count();
}

/// <summary>Marks a table with a row for each ship.</summary>
/// <inheritdoc/>
sealed class ByShipAttribute(int from = 1, int rows = 1, bool isAcross = false)
    : TableRowsAttribute("ships", GameNumbers.ShipCount, from, rows, isAcross);

/// <summary>Marks a table with a column for each skin of a ship. Column 0 stands for the ship without one.</summary>
sealed class BySkinAttribute()
    : TableRowsAttribute("skins", GameNumbers.SkinsPerShip, from: 0, rows: 1, isAcross: true);
