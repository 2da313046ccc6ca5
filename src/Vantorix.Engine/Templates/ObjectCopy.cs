using System.Collections;
using System.Reflection;

namespace Vantorix.Engine;

/// <summary>
/// Copies a live object with its children. References within the tree point to the copies. Of the listeners, only those
/// bound by a template are copied.
/// </summary>
static class ObjectCopy
{
    public static GameObject Create(GameObject original, Transform? parent)
    {
        // Each object, transform and component of the original with its copy.
        Dictionary<object, object> copies = [];
        GameObject copy = CopyTree(original, parent, copies);
        foreach ((object from, object to) in copies.ToArray())
        {
            if (from is Component component)
                CopyMembers(component, (Component)to, copies);
        }
        copy.SetActive(original.IsActiveSelf);
        return copy;
    }

    static GameObject CopyTree(GameObject from, Transform? parent, Dictionary<object, object> copies)
    {
        GameObject copy = new(from.Name, active: false, parent) { Tag = from.Tag, Layer = from.Layer };
        copy.Transform.LocalPosition = from.Transform.LocalPosition;
        copy.Transform.LocalRotation = from.Transform.LocalRotation;
        copy.Transform.LocalScale = from.Transform.LocalScale;
        copies[from] = copy;
        copies[from.Transform] = copy.Transform;
        foreach (Component component in from.Components)
            copies[component] = copy.Add(component.GetType());
        foreach (Transform child in from.Transform.Children.ToArray())
        {
            GameObject childCopy = CopyTree(child.GameObject, copy.Transform, copies);
            childCopy.SetActive(child.GameObject.IsActiveSelf);
        }
        return copy;
    }

    /// <summary>
    /// Copies everything that a template can set: public fields and properties, and the listeners of signals, which are
    /// the events of a component.
    /// </summary>
    static void CopyMembers(Component from, Component to, Dictionary<object, object> copies)
    {
        const BindingFlags Public = BindingFlags.Public | BindingFlags.Instance;
        foreach (FieldInfo field in from.GetType().GetFields(Public))
        {
            if (!field.IsInitOnly && !TemplateTypes.IsSignal(field.FieldType))
                field.SetValue(to, CopyValue(field.GetValue(from), copies));
        }
        foreach (PropertyInfo property in from.GetType().GetProperties(Public))
        {
            if (IsCopied(property))
                property.SetValue(to, CopyValue(property.GetValue(from), copies));
        }
        to.Enabled = from.Enabled;
        foreach (BoundListener bound in from.BoundListeners ?? [])
        {
            BoundListener copy = bound with { Target = CopyValue(bound.Target, copies)! };
            copy.AttachTo(to);
        }
    }

    static bool IsCopied(PropertyInfo property) =>
        property.DeclaringType != typeof(Component)
        && !TemplateTypes.IsSignal(property.PropertyType)
        && property is { CanRead: true, SetMethod.IsPublic: true }
        && property.GetIndexParameters().Length == 0;

    /// <summary>Copies lists and tables, and replaces references within the tree. Other values stay the same.</summary>
    static object? CopyValue(object? value, Dictionary<object, object> copies)
    {
        if (value == null || value is string)
            return value;
        if (copies.TryGetValue(value, out object? copy))
            return copy;
        if (value is IDictionary table)
            return CopyTable(table, copies);
        if (value is not IList list || TemplateTypes.GetItemType(value.GetType()) is not { } itemType)
            return value;
        object?[] items = [.. list.Cast<object?>().Select(item => CopyValue(item, copies))];
        return TemplateTypes.CreateList(value.GetType(), itemType, items);
    }

    static object CopyTable(IDictionary table, Dictionary<object, object> copies)
    {
        IDictionary copy = (IDictionary)Activator.CreateInstance(table.GetType())!;
        foreach (DictionaryEntry entry in table)
            copy[entry.Key] = CopyValue(entry.Value, copies);
        return copy;
    }
}
