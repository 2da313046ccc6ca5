using System.Reflection;

namespace Vantorix.Engine;

/// <summary>
/// Reads the fields of a component or record from its XML element. Each attribute or nested element is named after a
/// field and becomes a plan, which provides the value whenever an object is created.
/// </summary>
/// <param name="owner">The object of the component. Without one, the values cannot refer to objects.</param>
sealed class ValueReader(ObjectPlan? owner)
{
    // Attributes are read by ReadText, and nested elements by ReadElement. These call other methods for some types:
    //
    // Speed="3"                                      ParseValue
    // Panel="../Panel"                               ReadReference
    // Tabs="Gold;Items" or Tabs="all:Tabs"           ReadReferences
    // Terms="Terms/Easy" or Terms="copy:Terms/Easy"  ReadAsset
    // <Aim Speed="3" />                              ReadRecord
    // <Shots><Shot Delay="3" /></Shots>              ReadItem for each item
    // <Prices><Item key="Gold" value="3" /></Prices> ReadDictionary

    const string AllPrefix = "all:";
    const string CopyPrefix = "copy:";

    /// <summary>Returns attributes first, then nested elements. "On" binds an event and is not a field.</summary>
    /// <param name="skip">An attribute that is not a field either.</param>
    public IEnumerable<(TemplateMember Member, ValuePlan Value, TemplateNode Node)> ReadFields(
        Type type,
        TemplateNode node,
        string? skip = null
    )
    {
        foreach ((string name, string text) in node.Attributes)
        {
            if (
                name != skip
                && FindMember(type, node, name) is { } member
                && ReadText(member.Type, new TemplateAttribute(node, name, text)) is { } value
            )
                yield return (member, value, node);
        }
        foreach (TemplateNode child in node.Children)
        {
            if (
                child.Name != "On"
                && FindMember(type, child, child.Name) is { } member
                && (member.IsOwned ? ReadOwned(member.Type, child) : ReadElement(member.Type, child)) is { } value
            )
                yield return (member, value, child);
        }
    }

    /// <summary>Reads the fields of an object that the component creates itself.</summary>
    OwnedFieldValuesPlan ReadOwned(Type type, TemplateNode node) =>
        new([.. ReadFields(type, node).Select(f => (f.Member, f.Value))]);

    static TemplateMember? FindMember(Type type, TemplateNode node, string name)
    {
        TemplateMember? member = TemplateTypes.GetMember(type, name);
        if (member == null)
            node.ReportError($"{type.Name} has no member {name}");
        return member;
    }

    ValuePlan? ReadText(Type type, TemplateAttribute attribute)
    {
        Type? itemType = TemplateTypes.GetItemType(type);
        if (itemType != null && TemplateTypes.IsReference(itemType))
            return ReadReferences(type, itemType, attribute);
        if (itemType == null && TemplateTypes.IsReference(type))
            return ReadReference(type, attribute);
        if (itemType == null && IsRecord(type))
            return ReadAsset(type, attribute);
        return ParseValue(attribute, type) is { } value ? new WrittenValuePlan(value) : null;
    }

    static bool IsRecord(Type type) =>
        type.IsClass && !TemplateValues.CanParse(type) && !typeof(Delegate).IsAssignableFrom(type);

    /// <summary>Reads the path of a file with a record. All objects share the record, except after "copy:".</summary>
    static ValuePlan? ReadAsset(Type type, TemplateAttribute attribute)
    {
        bool isCopy = attribute.Text.StartsWith(CopyPrefix, StringComparison.Ordinal);
        string path = isCopy ? attribute.Text[CopyPrefix.Length..] : attribute.Text;
        if (DataRecords.LoadShared(path, type) is not { } shared)
        {
            (attribute with { Text = path }).ReportError($"there is no {type.Name} with this name");
            return null;
        }
        return isCopy ? new RecordCopyPlan(() => DataRecords.LoadCopy(path, type)) : new SharedRecordPlan(shared);
    }

    ValuePlan? ReadElement(Type type, TemplateNode node)
    {
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>))
            return ReadDictionary(type, node);
        if (TemplateTypes.GetItemType(type) is not { } itemType)
            return ReadRecord(type, node, skip: null);
        ValuePlan[] items = [.. node.Children.Select(child => ReadItem(itemType, child)).OfType<ValuePlan>()];
        return new ListPlan(type, itemType, items);
    }

    /// <summary>
    /// Reads an item of a list: to="path", value="…", or a record. The element may be named after a class derived from
    /// the record's type.
    /// </summary>
    ValuePlan? ReadItem(Type type, TemplateNode node, string? skip = null)
    {
        if (TemplateTypes.IsReference(type))
            return ReadReference(type, new TemplateAttribute(node, "to", node["to"] ?? "."));
        if (node["value"] is { } text && TemplateTypes.GetMember(type, "value") == null)
            return ReadText(type, new TemplateAttribute(node, "value", text));
        return TemplateTypes.GetItemType(type) != null
            ? ReadElement(type, node)
            : ReadRecord(TemplateTypes.Find(node.Name, type) ?? type, node, skip);
    }

    /// <summary>Reads a table: one element per entry, with key="…" and the value as in a list.</summary>
    ValuePlan ReadDictionary(Type type, TemplateNode node)
    {
        Type[] arguments = type.GetGenericArguments();
        Type keyType = arguments[0];
        Type valueType = arguments[1];
        List<(object, ValuePlan)> entries = [];
        foreach (TemplateNode child in node.Children)
        {
            object? key = ParseValue(new TemplateAttribute(child, "key", child["key"] ?? ""), keyType);
            if (key != null && ReadItem(valueType, child, skip: "key") is { } value)
                entries.Add((key, value));
        }
        return new DictionaryPlan(type, [.. entries]);
    }

    public ValuePlan? ReadRecord(Type type, TemplateNode node, string? skip)
    {
        bool canBeCreated = !type.IsAbstract && (type.IsValueType || type.GetConstructor(Type.EmptyTypes) != null);
        if (!canBeCreated)
        {
            node.ReportError($"{node.Name} is not a known type of {type.Name}");
            return null;
        }
        return new NewRecordPlan(type, [.. ReadFields(type, node, skip).Select(f => (f.Member, f.Value))]);
    }

    /// <summary>Reads a list of paths, or "all:PATH".</summary>
    ValuePlan? ReadReferences(Type type, Type itemType, TemplateAttribute attribute)
    {
        if (attribute.Text.StartsWith(AllPrefix, StringComparison.Ordinal))
            return ReadAllBelow(type, itemType, attribute);
        string[] paths = attribute.Text.Split(
            ';',
            StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries
        );
        IEnumerable<ValuePlan?> items = paths.Select(path => ReadReference(itemType, attribute with { Text = path }));
        return new ListPlan(type, itemType, [.. items.OfType<ValuePlan>()]);
    }

    /// <summary>
    /// Reads "all:PATH": the children of the object at this path, or all components of this type in it and below it.
    /// </summary>
    ValuePlan? ReadAllBelow(Type type, Type itemType, TemplateAttribute attribute)
    {
        string rootPath = attribute.Text[AllPrefix.Length..];
        if (owner?.Find(rootPath) is not { } root)
        {
            attribute.ReportError("there is no object at this path");
            return null;
        }
        if (itemType == typeof(GameObject) || itemType == typeof(Transform))
            return new ListPlan(type, itemType, [.. root.Children.SelectMany(o => CreateReferences(o, itemType))]);
        if (root.HasPartsBuiltByCode)
            return new PathReferenceListPlan(owner, rootPath, type, itemType);
        return new ListPlan(
            type,
            itemType,
            [.. root.GetSelfAndDescendants().SelectMany(o => CreateReferences(o, itemType))]
        );
    }

    /// <summary>Returns the object itself, its transform or its components, whichever are of this type.</summary>
    static IEnumerable<ValuePlan> CreateReferences(ObjectPlan target, Type type) =>
        type == typeof(GameObject) || type == typeof(Transform)
            ? [new ObjectReferencePlan(target, type == typeof(Transform))]
            : target.Components.Where(c => type.IsAssignableFrom(c.Type)).Select(c => new ComponentReferencePlan(c));

    /// <summary>Reads the path of an object, which stands for the object or for one of its components.</summary>
    ValuePlan? ReadReference(Type type, TemplateAttribute path)
    {
        ObjectPlan? target = owner?.Find(path.Text);
        if (target != null && CreateReferences(target, type).FirstOrDefault() is { } part)
            return part;
        // The target may be outside this template, or added by code. If so, it is found when the object is created.
        bool leavesTemplate = target == null && path.Text.StartsWith("..", StringComparison.Ordinal);
        if (owner != null && (leavesTemplate || owner.Find("/")!.HasPartsBuiltByCode))
            return new PathReferencePlan(owner, path, type);
        path.ReportError($"there is no {type.Name} at this path");
        return null;
    }

    /// <summary>Converts the text of an attribute. Reports mistakes and then returns null.</summary>
    public static object? ParseValue(TemplateAttribute attribute, Type type)
    {
        try
        {
            return TemplateValues.Parse(attribute.Text, type);
        }
        catch (FileNotFoundException missing)
        {
            attribute.Node.ReportError($"{attribute.Name}: {missing.Message}");
        }
        catch (Exception error)
            when (error is FormatException or ArgumentException or OverflowException or TargetInvocationException)
        {
            string format = TemplateTypes.DescribeFormat(type);
            attribute.Node.ReportError($"{attribute.Name}=\"{attribute.Text}\" is invalid; expected: {format}");
        }
        return null;
    }
}
