using System.Collections;

namespace Vantorix.Engine;

/// <summary>The objects and components of a template that is being created.</summary>
readonly record struct CreatedParts(GameObject[] Objects, Component[] Components);

/// <summary>Provides the value of a field each time an object is created.</summary>
abstract class ValuePlan
{
    public abstract object? Make(CreatedParts parts);
}

/// <summary>The same value for all objects, except that each gets its own copy of a list.</summary>
sealed class ConstantPlan(object? value) : ValuePlan
{
    public override object? Make(CreatedParts parts) =>
        value switch
        {
            Array array => array.Clone(),
            IList { IsReadOnly: false } list => Activator.CreateInstance(list.GetType(), list),
            _ => value,
        };
}

/// <summary>A single value shared by all objects, including any lists in it.</summary>
sealed class SharedPlan(object value) : ValuePlan
{
    public override object Make(CreatedParts parts) => value;
}

/// <summary>A new value for each object, such as a copy of a record from a file.</summary>
sealed class FactoryPlan(Func<object?> make) : ValuePlan
{
    public override object? Make(CreatedParts parts) => make();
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

sealed class RecordPlan(Type type, (TemplateMember Member, ValuePlan Value)[] fields) : ValuePlan
{
    public override object Make(CreatedParts parts)
    {
        object record = Activator.CreateInstance(type)!;
        foreach ((TemplateMember member, ValuePlan value) in fields)
            member.Set(record, value.Make(parts));
        return record;
    }
}

/// <summary>Values for the fields of an object that already exists.</summary>
sealed record FieldValues((TemplateMember Member, object? Value)[] Fields)
{
    public void SetIn(object target)
    {
        foreach ((TemplateMember member, object? value) in Fields)
            member.Set(target, value);
    }
}

sealed class FieldValuesPlan((TemplateMember Member, ValuePlan Value)[] fields) : ValuePlan
{
    public override object Make(CreatedParts parts) =>
        new FieldValues([.. fields.Select(field => (field.Member, field.Value.Make(parts)))]);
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
/// A path that leads out of the template or into an object built by code. It can only be resolved when the object is
/// created.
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
