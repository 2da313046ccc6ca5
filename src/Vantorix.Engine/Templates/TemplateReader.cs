using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Turns the elements of a template into plans. An element named after a class is a component, with its fields as
/// attributes. There are three others:
/// <para>Object is a child object. repeat="N" creates N of them.</para>
/// <para>
/// Include is a child object made from another template. The components in it change those of that template; if it has
/// none of this class, they are added. A file whose root is an Include describes a variant of the other template.
/// </para>
/// <para>Change does the same with an object further down in an included template. Its path="…" leads there.</para>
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
            plan.BuilderPath = path;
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
        List<ComponentPlan> unchangedComponents = [.. plan.Components];
        foreach (TemplateNode child in node.Children)
        {
            if (child.Name is "Object" or "Include")
                AddChildren(plan, child);
            else if (child.Name == "Change")
                ChangeObject(plan, child);
            else
                ReadComponent(plan, child, unchangedComponents);
        }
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

    void AddChildren(ObjectPlan plan, TemplateNode node)
    {
        int count = node["repeat"] is { } repeat
            ? Convert(new TemplateAttribute(node, "repeat", repeat), fallback: 1)
            : 1;
        for (int i = 0; i < count; i++)
            AddChild(plan, node, nameSuffix: count > 1 ? $" ({i})" : "");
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

    void ChangeObject(ObjectPlan plan, TemplateNode node)
    {
        if (plan.Find(node["path"] ?? ".") is { } changed)
            Fill(changed, node);
        else
            node.ReportError($"path=\"{node["path"]}\": there is no object at this path");
    }

    /// <summary>
    /// Reads an element that is named after a component. If an included template has two components of this class, the
    /// first element changes the first one, and the second element the second one. A third element adds a component.
    /// </summary>
    /// <param name="unchangedComponents">Those of the included template that no element has changed yet.</param>
    static void ReadComponent(ObjectPlan plan, TemplateNode node, List<ComponentPlan> unchangedComponents)
    {
        if (TemplateTypes.Find(node.Name, typeof(Component)) is not { } type)
        {
            node.ReportError($"there is no component {node.Name}");
            return;
        }
        ComponentPlan? component = unchangedComponents.Find(c => c.Type == type);
        if (component != null)
        {
            unchangedComponents.Remove(component);
        }
        else
        {
            component = new ComponentPlan(type, mayExist: plan.IsBuiltByCode);
            plan.Components.Add(component);
        }
        component.Elements.Add(node);
    }

    /// <summary>Converts the text of an attribute. If it is invalid, reports this and returns the fallback.</summary>
    static T Convert<T>(TemplateAttribute attribute, T fallback) =>
        ValueReader.ParseValue(attribute, typeof(T)) is T result ? result : fallback;
}
