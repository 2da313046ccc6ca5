using System.Reflection;

namespace Vantorix.Engine;

/// <summary>
/// Turns attributes and elements into values for the fields of a component or record.
/// </summary>
/// <param name="owner">The object of the component. Without one, the values cannot refer to objects.</param>
sealed class ValueReader(ObjectPlan? owner)
{
    const string AllPrefix = "all:";
    const string CopyPrefix = "copy:";

    /// <summary>Returns attributes first, then nested elements. "On" binds an event and is not a field.</summary>
    /// <param name="skip">An attribute that is not a field either.</param>
    public IEnumerable<(TemplateMember Member, ValuePlan Value, TemplateNode Node)> Fields(
        Type type,
        TemplateNode node,
        string? skip = null
    )
    {
        foreach ((string name, string text) in node.Attributes)
        {
            if (
                name != skip
                && MemberOf(type, node, name) is { } member
                && FromText(member.Type, node, name, text) is { } value
            )
                yield return (member, value, node);
        }
        foreach (TemplateNode child in node.Children)
        {
            if (
                child.Name != "On"
                && MemberOf(type, child, child.Name) is { } member
                && FromElement(member.Type, child) is { } value
            )
                yield return (member, value, child);
        }
    }

    static TemplateMember? MemberOf(Type type, TemplateNode node, string name)
    {
        TemplateMember? member = TemplateTypes.Member(type, name);
        if (member == null)
            node.ReportError($"{type.Name} has no member {name}");
        return member;
    }

    ValuePlan? FromText(Type type, TemplateNode node, string name, string text)
    {
        Type? element = TemplateTypes.ElementOf(type);
        if (TemplateTypes.IsReference(element ?? type))
            return element == null
                ? ReadReference(type, node, name, text)
                : ReadReferences(type, element, node, name, text);
        bool isRecord =
            element == null
            && !TemplateValues.CanParse(type)
            && type.IsClass
            && !typeof(Delegate).IsAssignableFrom(type);
        if (isRecord)
            return FromAsset(type, node, name, text);
        return ParseValue(node, name, text, type) is { } value ? new ConstantPlan(value) : null;
    }

    /// <summary>Reads the path of a file with a record. All objects share the record, except after "copy:".</summary>
    static ValuePlan? FromAsset(Type type, TemplateNode node, string name, string text)
    {
        bool isCopy = text.StartsWith(CopyPrefix, StringComparison.Ordinal);
        string path = isCopy ? text[CopyPrefix.Length..] : text;
        if (DataRecords.LoadShared(path, type) is not { } shared)
        {
            node.ReportError($"{name}=\"{path}\": there is no {type.Name} with this name");
            return null;
        }
        return isCopy ? new FactoryPlan(() => DataRecords.LoadCopy(path, type)) : new SharedPlan(shared);
    }

    ValuePlan? FromElement(Type type, TemplateNode node)
    {
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>))
            return DictionaryOf(type, node);
        if (TemplateTypes.ElementOf(type) is not { } element)
            return RecordOf(type, node, skip: null);
        ValuePlan[] items = [.. node.Children.Select(child => ReadItem(element, child)).OfType<ValuePlan>()];
        return new ListPlan(type, element, items);
    }

    /// <summary>
    /// Reads an item of a list: to="path", value="…", or a record. The element may be named after a class derived from
    /// the record's type.
    /// </summary>
    ValuePlan? ReadItem(Type type, TemplateNode node, string? skip = null)
    {
        if (TemplateTypes.IsReference(type))
            return ReadReference(type, node, "to", node["to"] ?? ".");
        if (node["value"] is { } text && TemplateTypes.Member(type, "value") == null)
            return FromText(type, node, "value", text);
        return TemplateTypes.ElementOf(type) != null
            ? FromElement(type, node)
            : RecordOf(TemplateTypes.Find(node.Name, type) ?? type, node, skip);
    }

    ValuePlan DictionaryOf(Type type, TemplateNode node)
    {
        Type[] arguments = type.GetGenericArguments();
        Type keyType = arguments[0];
        Type valueType = arguments[1];
        List<(object, ValuePlan)> entries = [];
        foreach (TemplateNode child in node.Children)
        {
            object? key = ParseValue(child, "key", child["key"] ?? "", keyType);
            if (key != null && ReadItem(valueType, child, skip: "key") is { } value)
                entries.Add((key, value));
        }
        return new DictionaryPlan(type, [.. entries]);
    }

    public ValuePlan? RecordOf(Type type, TemplateNode node, string? skip)
    {
        bool canBeCreated = !type.IsAbstract && (type.IsValueType || type.GetConstructor(Type.EmptyTypes) != null);
        if (!canBeCreated)
        {
            node.ReportError($"{node.Name} is not a known type of {type.Name}");
            return null;
        }
        return new RecordPlan(type, [.. Fields(type, node, skip).Select(f => (f.Member, f.Value))]);
    }

    /// <summary>Reads a list of paths, or "all:PATH".</summary>
    ValuePlan? ReadReferences(Type type, Type element, TemplateNode node, string name, string text)
    {
        if (text.StartsWith(AllPrefix, StringComparison.Ordinal))
            return ReadAllBelow(type, element, node, name, text);
        string[] paths = text.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        ValuePlan[] items = [.. paths.Select(path => ReadReference(element, node, name, path)).OfType<ValuePlan>()];
        return new ListPlan(type, element, items);
    }

    /// <summary>
    /// Reads "all:PATH": the children of the object at this path, or all components of this type in it and below it.
    /// </summary>
    ValuePlan? ReadAllBelow(Type type, Type element, TemplateNode node, string name, string text)
    {
        string rootPath = text[AllPrefix.Length..];
        if (owner?.Find(rootPath) is not { } root)
        {
            node.ReportError($"{name}=\"{text}\": there is no object at this path");
            return null;
        }
        if (element == typeof(GameObject) || element == typeof(Transform))
            return new ListPlan(type, element, [.. root.Children.SelectMany(o => ReferencesTo(o, element))]);
        if (root.ContainsBuiltParts)
            return new PathReferenceListPlan(owner, rootPath, type, element);
        return new ListPlan(type, element, [.. root.All().SelectMany(o => ReferencesTo(o, element))]);
    }

    /// <summary>Returns the object itself, its transform or its components, whichever are of this type.</summary>
    static IEnumerable<ValuePlan> ReferencesTo(ObjectPlan target, Type type) =>
        type == typeof(GameObject) || type == typeof(Transform)
            ? [new ObjectReferencePlan(target, type == typeof(Transform))]
            : target.Components.Where(c => type.IsAssignableFrom(c.Type)).Select(c => new ComponentReferencePlan(c));

    ValuePlan? ReadReference(Type type, TemplateNode node, string name, string path)
    {
        ObjectPlan? target = owner?.Find(path);
        if (target != null && ReferencesTo(target, type).FirstOrDefault() is { } part)
            return part;
        // The target may be outside this template, or added by code. If so, it is found when the object is created.
        bool leavesTemplate = target == null && path.StartsWith("..", StringComparison.Ordinal);
        if (owner != null && (leavesTemplate || owner.Find("/")!.ContainsBuiltParts))
            return new PathReferencePlan(owner, node, name, path, type);
        node.ReportError($"{name}=\"{path}\": there is no {type.Name} at this path");
        return null;
    }

    public static object? ParseValue(TemplateNode node, string name, string text, Type type)
    {
        try
        {
            return TemplateValues.Parse(text, type);
        }
        catch (FileNotFoundException missing)
        {
            node.ReportError($"{name}: {missing.Message}");
        }
        catch (Exception error)
            when (error is FormatException or ArgumentException or OverflowException or TargetInvocationException)
        {
            node.ReportError($"{name}=\"{text}\" is invalid; expected: {TemplateTypes.DescribeFormat(type)}");
        }
        return null;
    }
}
