using System.Globalization;
using System.Reflection;
using System.Text;

namespace Vantorix.Game;

/// <summary>Reads and sets fields by their names, and values of enums by their positions.</summary>
public static class FieldsByName
{
    /// <summary>Sets a public field by name. Does nothing if there is no such field.</summary>
    public static void Set(object instance, string fieldName, object? value) =>
        instance
            .GetType()
            .GetField(fieldName, BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static)
            ?.SetValue(instance, value);

    /// <summary>Like <see cref="Set"/>, but converts the value to the field's type.</summary>
    public static void SetConverted<T>(T instance, string fieldName, object? value)
    {
        if (typeof(T).GetField(fieldName, BindingFlags.Public | BindingFlags.Instance) is { } field)
            field.SetValue(instance, Convert.ChangeType(value, field.FieldType, CultureInfo.InvariantCulture));
    }

    public static T GetEnumValueByIndex<T>(int index)
        where T : struct, Enum => Enum.GetValues<T>()[index];

    public static int GetEnumIndexByValue<T>(T value)
        where T : struct, Enum => Array.IndexOf(Enum.GetValues<T>(), value);

    /// <summary>Lists the public fields of an object, for logging.</summary>
    public static string ToText(object source, bool valuesOnly = false)
    {
        StringBuilder text = new();
        foreach (FieldInfo field in source.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            object? value = field.GetValue(source);
            string valueText = value is float or double
                ? Convert.ToDouble(value, CultureInfo.InvariantCulture).ToString("F2", CultureInfo.InvariantCulture)
                : Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
            text.Append(valuesOnly ? "" : field.Name + ": ").Append(valueText).Append(", ");
        }
        return text.ToString().TrimEnd(',', ' ');
    }
}
