using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Turns the elements of a template into plans. An element named after a class is a component, with its fields as
/// attributes. There are three others:
/// <para>Object is a child object. repeat="N" creates N of them.</para>
/// <para>
/// Include is a child object made from another template. What it contains changes the root of that template or adds to
/// it. As the root of a file, it makes a variant of the other template.
/// </para>
/// <para>Change changes an object of an included template, or adds to it. Its path="…" leads to the object.</para>
/// </summary>
sealed class TemplateReader
{
    /// <summary>Paths of the templates being read, each included by the one before.</summary>
    readonly Stack<string> openTemplates = [];

    /// <summary>Returns null if there is no such template.</summary>
    public ObjectPlan? Read(string path) => Read(path, parent: null);

    ObjectPlan? Read(string path, ObjectPlan? parent)
    {
        ObjectPlan plan = new(Templates.GetObjectName(path), parent);
        if (Templates.IsBuiltByCode(path))
        {
            plan.BuiltBy = path;
            return plan;
        }
        if (Templates.LoadFile(path) is not { } root)
            return null;
        openTemplates.Push(path);
        if (root.Name == "Include")
            plan = Include(root, parent) ?? plan;
        else
            Fill(plan, root);
        openTemplates.Pop();
        return plan;
    }

    ObjectPlan? Include(TemplateNode node, ObjectPlan? parent)
    {
        string path = node["template"] ?? "";
        if (openTemplates.Contains(path))
        {
            node.ReportError($"the template \"{path}\" includes itself");
            return null;
        }
        if (Read(path, parent) is not { } plan)
        {
            node.ReportError($"there is no template \"{path}\"");
            return null;
        }
        Fill(plan, node);
        return plan;
    }

    /// <summary>Adds to an object what its XML element contains.</summary>
    void Fill(ObjectPlan plan, TemplateNode node)
    {
        foreach ((string name, string text) in node.Attributes)
            SetAttribute(plan, new TemplateAttribute(node, name, text));
        ComponentPlan?[] included = [.. plan.Components];
        foreach (TemplateNode child in node.Children)
            AddPart(plan, child, included);
    }

    static void SetAttribute(ObjectPlan plan, TemplateAttribute attribute)
    {
        string text = attribute.Text;
        switch (attribute.Name)
        {
            case "name":
                plan.Name = text;
                break;
            case "tag":
                plan.Tag = text;
                break;
            case "layer" when CollisionLayers.Exists(text):
                plan.Layer = CollisionLayers.IndexOf(text);
                break;
            case "layer":
                attribute.Node.ReportError($"there is no layer \"{text}\"");
                break;
            case "active":
                plan.IsActive = Convert(attribute, plan.IsActive);
                break;
            case "position":
                plan.Position = Convert(attribute, plan.Position);
                break;
            case "rotation":
                plan.Rotation = Convert(attribute, plan.Rotation);
                break;
            case "scale" when text.Contains(','):
                plan.Scale = Convert(attribute, plan.Scale);
                break;
            case "scale":
                plan.Scale = new Vector2(Convert(attribute, fallback: 1f));
                break;
            case "repeat" or "template" or "path":
                // These are not about the object itself and are read elsewhere.
                break;
            default:
                attribute.Node.ReportError($"unknown attribute {attribute.Name} of an object");
                break;
        }
    }

    void AddPart(ObjectPlan plan, TemplateNode node, ComponentPlan?[] included)
    {
        switch (node.Name)
        {
            case "Object" or "Include":
                int count = node["repeat"] is { } repeat
                    ? Convert(new TemplateAttribute(node, "repeat", repeat), fallback: 1)
                    : 1;
                for (int i = 0; i < count; i++)
                    AddChild(plan, node, nameSuffix: count > 1 ? $" ({i})" : "");
                break;
            case "Change":
                if (plan.Find(node["path"] ?? ".") is { } changed)
                    Fill(changed, node);
                else
                    node.ReportError($"path=\"{node["path"]}\": there is no object at this path");
                break;
            default:
                if (TemplateTypes.Find(node.Name, typeof(Component)) is { } type)
                    FindOrAddComponent(plan, type, included).Elements.Add(node);
                else
                    node.ReportError($"there is no component {node.Name}");
                break;
        }
    }

    void AddChild(ObjectPlan plan, TemplateNode node, string nameSuffix)
    {
        ObjectPlan? child = node.Name == "Include" ? Include(node, plan) : new ObjectPlan("Object", plan);
        if (child == null)
            return;
        plan.Children.Add(child);
        if (node.Name == "Object")
            Fill(child, node);
        child.Name += nameSuffix;
    }

    /// <summary>
    /// Returns the component that the next element of this type describes. The first element changes the first such
    /// component of the included template, the second element the second one. Further elements add components.
    /// </summary>
    /// <param name="included">The components of the included template; null for those that had their turn.</param>
    static ComponentPlan FindOrAddComponent(ObjectPlan plan, Type type, ComponentPlan?[] included)
    {
        int index = Array.FindIndex(included, c => c?.Type == type);
        if (index >= 0)
        {
            ComponentPlan changed = included[index]!;
            included[index] = null;
            return changed;
        }
        ComponentPlan added = new(type, mayExist: plan.BuiltBy != null);
        plan.Components.Add(added);
        return added;
    }

    /// <summary>Converts the text of an attribute. If it is invalid, reports this and returns the fallback.</summary>
    static T Convert<T>(TemplateAttribute attribute, T fallback) =>
        ValueReader.ParseValue(attribute, typeof(T)) is T result ? result : fallback;
}
