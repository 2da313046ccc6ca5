using System.Collections;
using System.Reflection;

namespace Vantorix.Game;

/// <summary>
/// Marks a table that has a row for each ship. The data check reports tables without the rows of a new ship.
/// </summary>
/// <param name="from">The ship of the first row.</param>
/// <param name="rows">The number of rows per ship.</param>
/// <param name="isAcross">Whether each row has a column for every ship instead.</param>
[AttributeUsage(AttributeTargets.Field)]
sealed class ByShipAttribute(int from = 1, int rows = 1, bool isAcross = false) : Attribute
{
    const BindingFlags TableFlags =
        BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static IEnumerable<string> FindMissingRows()
    {
        Type[] types = typeof(ByShipAttribute).Assembly.GetTypes();
        foreach (FieldInfo field in types.SelectMany(static type => type.GetFields(TableFlags)))
        {
            if (field.GetCustomAttribute<ByShipAttribute>() is not { } mark)
                continue;
            int rowCount = mark.CountRows(field.GetValue(null)!);
            if (rowCount >= mark.RequiredRows)
                continue;
            string table = $"{field.DeclaringType!.Name}.{field.Name}";
            yield return $"{table} has {rowCount} rows, but {GameNumbers.ShipCount} ships need {mark.RequiredRows}";
        }
    }

    int RequiredRows => rows * (GameNumbers.ShipCount - from + 1);

    int CountRows(object table) =>
        isAcross ? ((IEnumerable)table).Cast<object>().Min(CountElements) : CountElements(table);

    static int CountElements(object list) => ((IEnumerable)list).Cast<object>().Count();
}
