/*
 * Builds live objects from parsed template elements in two phases. The first walks the tree depth
 * first: Fill calls FillObject, which sets the object's attributes and hands each child element to
 * AddPart, which in turn adds child objects, included templates or components. Whatever has to
 * look up another object is queued in a shared list, and Fill runs that list in order once the
 * walk is done. Mistakes that the code reports go to TemplateErrors and building goes on, so one
 * pass can report several. An instance serves one Fill, because the queue is not cleared.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Fills an object from its template. An element is a component, its attributes are the component's fields;
/// Object is a child, Include another template, On binds an event. References are set last, when the whole tree stands.
/// </summary>
sealed class TemplateBuilder(string file)
{
    /// <summary>
    /// Fill enumerates this list while running it, so a queued action must not add another.
    /// </summary>
    readonly List<Action> afterwards = [];

    /// <summary>Returns whether the object is to be switched on.</summary>
    public bool Fill(GameObject into, TemplateNode node)
    {
        // The active state of the object itself is left to the caller; only the wish of the
        // template is returned.
        bool active = FillObject(into, node);
        foreach (Action action in afterwards)
            action();
        return active;
    }

    bool FillObject(GameObject into, TemplateNode node)
    {
        bool active = true;
        foreach ((string name, string value) in node.Attributes)
        {
            switch (name)
            {
                case "name": into.Name = value; break;
                case "tag": into.Tag = value; break;
                case "layer": into.Layer = Layers.Index(value); break;
                // Only the exact text "true" counts, so "True" or "1" makes the object inactive.
                // Without the attribute it is active.
                case "active": active = value == "true"; break;
                case "position": into.Transform.LocalPosition = Convert<Vector2>(node, name, value); break;
                case "rotation": into.Transform.LocalRotation = Convert<float>(node, name, value); break;
                // One number scales both axes: "2" becomes (2, 2). A comma selects the form with
                // two numbers.
                case "scale": into.Transform.LocalScale = value.Contains(',') ? Convert<Vector2>(node, name, value) : new Vector2(Convert<float>(node, name, value)); break;
                // AddPart and Include read these two; they are listed so that they are not
                // reported as unknown.
                case "repeat" or "template": break;
                default: Complain(node, $"an object has no {name}"); break;
            }
        }
        foreach (TemplateNode child in node.Children)
            AddPart(into, child);
        return active;
    }

    void AddPart(GameObject into, TemplateNode node)
    {
        switch (node.Name)
        {
            case "Object":
                // Zero or a negative number creates no child. The same node fills each copy.
                int times = node["repeat"] is { } repeat ? int.Parse(repeat, CultureInfo.InvariantCulture) : 1;
                for (int i = 0; i < times; i++)
                    AddChild(into, node, times > 1 ? $" ({i})" : "");
                break;
            case "Include":
                Include(into, node);
                break;
            default:
                // A component of exactly this type that is already there, for example from an
                // included template, is changed instead of added. An "again" attribute, whatever
                // its value, forces a new one.
                if (TemplateTypes.Component(node.Name) is not { } type)
                    Complain(node, $"there is no component {node.Name}");
                else
                    FillComponent(into, into.Components.FirstOrDefault(c => c.GetType() == type && node["again"] == null) ?? into.Add(type), node);
                break;
        }
    }

    void AddChild(GameObject into, TemplateNode node, string number)
    {
        GameObject child = new("Object", active: false, into.Transform);
        bool active = FillObject(child, node);
        // Comes after FillObject, since a name attribute would overwrite the number. With
        // name="Coin" and repeat="2", the children are "Coin (0)" and "Coin (1)".
        child.Name += number;
        child.SetActive(active);
    }

    void Include(GameObject into, TemplateNode node)
    {
        string path = node["template"] ?? "";
        if (!Templates.Exists(path))
        {
            Complain(node, $"there is no template \"{path}\"");
            return;
        }
        // The included template is created first, so that attributes and children of the Include
        // element can override it. Whether the child is active follows from the Include element
        // alone.
        GameObject child = Templates.Create(path, parent: into.Transform, active: false);
        child.SetActive(FillObject(child, node));
    }

    void FillComponent(GameObject owner, Component component, TemplateNode node)
    {
        foreach ((string name, string value) in node.Attributes)
        {
            if (name != "again")
                SetMember(owner, component, node, name, value);
        }
        foreach (TemplateNode child in node.Children)
        {
            if (child.Name == "On")
                Bind(owner, component, child);
            else
                SetNested(owner, component, child);
        }
    }

    void SetMember(GameObject owner, object target, TemplateNode node, string name, string value)
    {
        if (TemplateTypes.Member(target.GetType(), name) is not { } member)
        {
            Complain(node, $"{target.GetType().Name} has no {name}");
            return;
        }
        if (TemplateTypes.IsReference(member.Type))
        {
            // The path may lead to an object that comes later in the template. If it leads
            // nowhere, null is set.
            afterwards.Add(() => member.Set(target, Refer(owner, member.Type, node, name, value)));
            return;
        }
        // Parsed values are kept on the node, so repeated fills parse once. A failure is kept as
        // null too: it is reported once, and the member keeps the value it had.
        if (!node.Constants.TryGetValue(name, out object? constant))
        {
            constant = Constant(node, name, value, member.Type);
            node.Constants[name] = constant;
        }
        // A list that can grow is copied, or objects filled from the same node would change each
        // other's items. Arrays have a fixed size and are shared.
        if (constant != null)
            member.Set(target, constant is IList { IsFixedSize: false } list ? TemplateTypes.CopyOf(list) : constant);
    }

    /// <summary>A list of records, a list of references, or one record.</summary>
    void SetNested(GameObject owner, object target, TemplateNode node)
    {
        if (TemplateTypes.Member(target.GetType(), node.Name) is not { } member)
        {
            Complain(node, $"{target.GetType().Name} has no {node.Name}");
            return;
        }
        if (TemplateTypes.ElementOf(member.Type) is not { } element)
        {
            member.Set(target, Record(owner, member.Type, node));
            return;
        }
        // For references the nulls only fill the places; the queued action below builds the real
        // list from the "to" attribute of each child.
        List<object?> items = [.. node.Children.Select(child => TemplateTypes.IsReference(element) ? null : Record(owner, element, child))];
        if (!TemplateTypes.IsReference(element))
            member.Set(target, TemplateTypes.ListOf(member.Type, element, items));
        else
            afterwards.Add(() => member.Set(target, TemplateTypes.ListOf(member.Type, element, [.. node.Children.Select(c => Refer(owner, element, c, "to", c["to"] ?? ""))])));
    }

    object? Record(GameObject owner, Type type, TemplateNode node)
    {
        // A lone "value" attribute is the whole item: in a list of int, value="3" gives 3. Beside
        // other attributes, "value" is set as a member.
        if (node["value"] is { } value && node.Attributes.Count == 1)
            return Constant(node, "value", value, type);
        object record = Activator.CreateInstance(type)!;
        foreach ((string name, string text) in node.Attributes)
            SetMember(owner, record, node, name, text);
        foreach (TemplateNode child in node.Children)
            SetNested(owner, record, child);
        return record;
    }

    void Bind(GameObject owner, Component component, TemplateNode node)
    {
        string signal = node["event"] ?? "", method = node["call"] ?? "";
        string? argument = node["with"];
        // The signal must exist by now, because only the search for the listener waits. A missing
        // member and a null one are reported alike.
        if (TemplateTypes.Member(component.GetType(), signal)?.Get(component) is not Signal found)
        {
            Complain(node, $"{component.GetType().Name} has no event {signal}");
            return;
        }
        afterwards.Add(() =>
        {
            GameObject? target = owner.Transform.Find(node["on"] ?? ".")?.GameObject;
            Component? listener = target?.Components.FirstOrDefault(c => NamedCalls.Exists(c.GetType(), method));
            if (listener == null)
                Complain(node, $"nothing at \"{node["on"]}\" has a method {method}");
            else
                found.Add(() => listener.Call(method, argument));
        });
    }

    /// <summary>
    /// Resolves paths from the owner. "all:" plus a path collects fitting components below that
    /// object, inactive ones included; for other lists, "A; B" is split and each path resolved by
    /// itself, with null for one that fails. A single path yields the object, its transform or its
    /// first component that fits, where derived types count.
    /// </summary>
    object? Refer(GameObject owner, Type type, TemplateNode node, string name, string value)
    {
        if (value.StartsWith("all:", StringComparison.Ordinal) && TemplateTypes.ElementOf(type) is { } element)
        {
            GameObject? below = owner.Transform.Find(value[4..])?.GameObject;
            if (below != null)
                return TemplateTypes.ListOf(type, element, [.. below.GetAllInChildren<Component>(inactive: true).Where(element.IsInstanceOfType)]);
        }
        else if (TemplateTypes.ElementOf(type) is { } item)
        {
            return TemplateTypes.ListOf(type, item, [.. value.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(v => Refer(owner, item, node, name, v.Trim()))]);
        }
        else if (owner.Transform.Find(value)?.GameObject is { } target)
        {
            object? found = type == typeof(GameObject) ? target : type == typeof(Transform) ? target.Transform : target.Components.FirstOrDefault(type.IsInstanceOfType);
            if (found != null)
                return found;
        }
        Complain(node, $"{name}=\"{value}\" leads to no {type.Name}");
        return null;
    }

    /// <summary>
    /// Text that cannot be parsed gives the default of the type, so a bad position becomes (0, 0).
    /// </summary>
    T Convert<T>(TemplateNode node, string name, string value) => Constant(node, name, value, typeof(T)) is T result ? result : default!;

    object? Constant(TemplateNode node, string name, string value, Type type)
    {
        try
        {
            return TemplateValues.Parse(value, type);
        }
        catch (Exception error) when (error is FormatException or ArgumentException or OverflowException)
        {
            // These three exceptions count as mistakes in the template; others reach the caller.
            Complain(node, $"{name}=\"{value}\" is no {TemplateTypes.NameOf(type)}");
            return null;
        }
    }

    void Complain(TemplateNode node, string what) => TemplateErrors.Add($"{file}.xml:{node.Line}: {what}");
}
