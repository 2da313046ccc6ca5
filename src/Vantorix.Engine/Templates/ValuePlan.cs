using System.Collections;

namespace Vantorix.Engine;

/// <summary>The objects and components of a template that is being created.</summary>
readonly record struct CreatedParts(GameObject[] Objects, Component[] Components);

/// <summary>Provides the value of a field each time an object is created.</summary>
abstract class ValuePlan
{
    public abstract object? Make(CreatedParts parts);
}

/// <summary>
/// A value that stands in the template, such as 3 or "1,5,12". Each object gets its own copy of a list.
/// </summary>
sealed class WrittenValuePlan(object? value) : ValuePlan
{
    public override object? Make(CreatedParts parts) =>
        value switch
        {
            Array array => array.Clone(),
            IList { IsReadOnly: false } list => Activator.CreateInstance(list.GetType(), list),
            _ => value,
        };
}

/// <summary>A record from a file that all objects share, with the lists in it.</summary>
sealed class SharedRecordPlan(object record) : ValuePlan
{
    public override object Make(CreatedParts parts) => record;
}

/// <summary>A record from a file, of which each object gets its own copy.</summary>
sealed class RecordCopyPlan(Func<object?> loadCopy) : ValuePlan
{
    public override object? Make(CreatedParts parts) => loadCopy();
}

sealed class ListPlan(Type type, Type element, ValuePlan[] items) : ValuePlan
{
    public override object Make(CreatedParts parts) =>
        TemplateTypes.CreateList(type, element, [.. items.Select(item => item.Make(parts))]);
}

sealed class DictionaryPlan(Type type, (object Key, ValuePlan Value)[] entries) : ValuePlan
{
    public override object Make(CreatedParts parts)
    {
        IDictionary table = (IDictionary)Activator.CreateInstance(type)!;
        foreach ((object key, ValuePlan value) in entries)
            table[key] = value.Make(parts);
        return table;
    }
}

/// <summary>
/// A new record for each object. Its values are in the template: &lt;Aim Speed="3" Target="../Gun"/&gt;.
/// </summary>
sealed class NewRecordPlan(Type type, (TemplateMember Member, ValuePlan Value)[] fields) : ValuePlan
{
    public override object Make(CreatedParts parts)
    {
        object record = Activator.CreateInstance(type)!;
        foreach ((TemplateMember member, ValuePlan value) in fields)
            member.Set(record, value.Make(parts));
        return record;
    }
}

/// <summary>
/// Values for the fields of an object that a component has created itself; see <see cref="TemplateMember"/>.
/// </summary>
sealed record OwnedFieldValues((TemplateMember Member, object? Value)[] Fields)
{
    public void SetIn(object target)
    {
        foreach ((TemplateMember member, object? value) in Fields)
            member.Set(target, value);
    }
}

/// <summary>Makes the <see cref="OwnedFieldValues"/> for an object that a component has created itself.</summary>
sealed class OwnedFieldValuesPlan((TemplateMember Member, ValuePlan Value)[] fields) : ValuePlan
{
    public override object Make(CreatedParts parts) =>
        new OwnedFieldValues([.. fields.Select(field => (field.Member, field.Value.Make(parts)))]);
}

/// <summary>Another object of the template, or its transform.</summary>
sealed class ObjectReferencePlan(ObjectPlan target, bool asTransform) : ValuePlan
{
    public override object Make(CreatedParts parts) =>
        asTransform ? parts.Objects[target.Index].Transform : parts.Objects[target.Index];
}

/// <summary>Another component of the template.</summary>
sealed class ComponentReferencePlan(ComponentPlan target) : ValuePlan
{
    public override object Make(CreatedParts parts) => parts.Components[target.Index];
}

/// <summary>
/// An object or component that is not part of the template, but is there when the template is created. It is either
/// outside, such as "../../Panel" in the root, or inside an object whose parts are added by code.
/// </summary>
sealed class PathReferencePlan(ObjectPlan owner, TemplateAttribute path, Type type) : ValuePlan
{
    public override object? Make(CreatedParts parts)
    {
        GameObject root = parts.Objects[0];
        GameObject start = path.Text.StartsWith('/') ? root : parts.Objects[owner.Index];
        GameObject? target = start.Transform.Find(path.Text)?.GameObject;
        object? found;
        if (type == typeof(GameObject))
            found = target;
        else if (type == typeof(Transform))
            found = target?.Transform;
        else
            found = target?.Components.FirstOrDefault(type.IsInstanceOfType);
        if (found == null)
            path.ReportError($"there is no {type.Name} at this path");
        return found;
    }
}

/// <summary>All components of a type below an object, some of which are only created by code.</summary>
sealed class PathReferenceListPlan(ObjectPlan owner, string path, Type type, Type element) : ValuePlan
{
    public override object Make(CreatedParts parts)
    {
        GameObject? root = parts.Objects[owner.Index].Transform.Find(path)?.GameObject;
        List<Component> components = root?.GetAllInChildren<Component>(inactive: true) ?? [];
        return TemplateTypes.CreateList(type, element, [.. components.Where(element.IsInstanceOfType)]);
    }
}
