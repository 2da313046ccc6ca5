using System.Collections;
using System.Reflection;

namespace Vantorix.Engine;

/// <summary>
/// Copies a live object with its children. References within the tree point to the copies. Of the listeners, only those
/// bound by a template are copied.
/// </summary>
static class ObjectCopy
{
    public static GameObject Of(GameObject live, Transform? parent)
    {
        Dictionary<object, object> twins = [];
        GameObject copy = CopyTree(live, parent, twins);
        foreach ((object original, object twin) in twins.ToArray())
        {
            if (original is Component)
                CopyMembers(original, twin, twins);
        }
        copy.SetActive(live.ActiveSelf);
        return copy;
    }

    static GameObject CopyTree(GameObject from, Transform? parent, Dictionary<object, object> twins)
    {
        GameObject copy = new(from.Name, active: false, parent) { Tag = from.Tag, Layer = from.Layer };
        copy.Transform.LocalPosition = from.Transform.LocalPosition;
        copy.Transform.LocalRotation = from.Transform.LocalRotation;
        copy.Transform.LocalScale = from.Transform.LocalScale;
        twins[from] = copy;
        twins[from.Transform] = copy.Transform;
        foreach (Component component in from.Components)
            twins[component] = copy.Add(component.GetType());
        foreach (Transform child in from.Transform.Children.ToArray())
        {
            GameObject twin = CopyTree(child.GameObject, copy.Transform, twins);
            twin.SetActive(child.GameObject.ActiveSelf);
        }
        return copy;
    }

    static void CopyMembers(object from, object to, Dictionary<object, object> twins)
    {
        const BindingFlags Public = BindingFlags.Public | BindingFlags.Instance;
        foreach (FieldInfo field in from.GetType().GetFields(Public))
        {
            if (!field.IsInitOnly && !TemplateTypes.IsSignal(field.FieldType))
                field.SetValue(to, CopyValue(field.GetValue(from), twins));
        }
        foreach (PropertyInfo property in from.GetType().GetProperties(Public))
        {
            if (
                property.DeclaringType != typeof(Component)
                && !TemplateTypes.IsSignal(property.PropertyType)
                && property is { CanRead: true, SetMethod.IsPublic: true }
                && property.GetIndexParameters().Length == 0
            )
                property.SetValue(to, CopyValue(property.GetValue(from), twins));
        }
        ((Component)to).Enabled = ((Component)from).Enabled;
        foreach (BoundEvent bound in ((Component)from).BoundEvents ?? [])
            (bound with { Target = CopyValue(bound.Target, twins)! }).On((Component)to);
    }

    static object? CopyValue(object? value, Dictionary<object, object> twins)
    {
        if (value == null || value is string)
            return value;
        if (twins.TryGetValue(value, out object? twin))
            return twin;
        if (value is IDictionary table)
            return CopyTable(table, twins);
        if (value is not IList list || TemplateTypes.ElementOf(value.GetType()) is not { } element)
            return value;
        return TemplateTypes.ListOf(
            value.GetType(),
            element,
            [.. list.Cast<object?>().Select(item => CopyValue(item, twins))]
        );
    }

    static object CopyTable(IDictionary table, Dictionary<object, object> twins)
    {
        IDictionary copy = (IDictionary)Activator.CreateInstance(table.GetType())!;
        foreach (DictionaryEntry entry in table)
            copy[entry.Key] = CopyValue(entry.Value, twins);
        return copy;
    }
}
