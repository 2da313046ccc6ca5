using System.Reflection;

namespace Vantorix.Game;

/// <summary>
/// Reads tables whose rows are spread over many folders, each next to its feature: the public static fields of one
/// partial class.
/// </summary>
static class NamedRows
{
    public static IEnumerable<(string Name, T Row)> Read<T>(Type table)
        where T : class
    {
        foreach (FieldInfo field in table.GetFields(BindingFlags.Static | BindingFlags.Public))
        {
            if (field.GetValue(null) is T row)
                yield return (field.Name, row);
        }
    }
}
