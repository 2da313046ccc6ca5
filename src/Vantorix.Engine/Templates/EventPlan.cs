using System.Globalization;

namespace Vantorix.Engine;

/// <summary>
/// Lets an event of a component call a method by its name. In a template, this is an element such as
/// &lt;On event="Clicked" on="../Panel" call="Open" with="3"/&gt;. Without "with", the method gets the argument of the
/// event. SetActive works for every object.
/// </summary>
sealed class EventPlan(ComponentPlan source, TemplateMember signal, ValuePlan target, string method, string? argument)
{
    /// <summary>Reads an "On" element of a component. Reports mistakes and then returns null.</summary>
    public static EventPlan? Read(ObjectPlan owner, ComponentPlan source, TemplateNode node)
    {
        string name = node["event"] ?? "";
        string path = node["on"] ?? ".";
        string method = node["call"] ?? "";
        if (TemplateTypes.GetMember(source.Type, name) is not { } signal || !TemplateTypes.IsSignal(signal.Type))
        {
            node.ReportError($"{source.Type.Name} has no event {name}");
            return null;
        }
        if (owner.Find(path) is not { } target)
        {
            node.ReportError($"on=\"{path}\": there is no object at this path");
            return null;
        }
        if (FindListener(target, method) is not { } listener)
        {
            node.ReportError($"no component of \"{path}\" has the method {method}");
            return null;
        }
        return new EventPlan(source, signal, listener, method, node["with"]);
    }

    /// <summary>Returns the part of the object whose method is called: a component, or the object itself.</summary>
    static ValuePlan? FindListener(ObjectPlan target, string method)
    {
        if (target.Components.Find(c => NamedCalls.Exists(c.Type, method)) is { } component)
            return new ComponentReferencePlan(component);
        // The components of an object built by code are not known yet. The object looks for the right one when the
        // event is raised.
        bool isBuiltByCode = target.BuiltBy != null;
        return isBuiltByCode || method == nameof(GameObject.SetActive)
            ? new ObjectReferencePlan(target, asTransform: false)
            : null;
    }

    /// <summary>Adds the listener to an object that is being created.</summary>
    public void AddListener(CreatedParts parts)
    {
        BoundEvent bound = new(signal, target.Make(parts)!, method, argument);
        bound.AttachTo(parts.Components[source.Index]);
    }
}

/// <summary>
/// A listener bound by a template. The component keeps it, so that copies of the object get a listener of their own.
/// </summary>
sealed record BoundEvent(TemplateMember Signal, object Target, string Method, string? Argument)
{
    public void AttachTo(Component source)
    {
        (source.BoundEvents ??= []).Add(this);
        ((IBindable)Signal.Get(source)!).Bind(value => Call(Argument ?? value));
    }

    void Call(object? argument)
    {
        if (Target is Component component && component.Exists())
            component.Call(Method, argument);
        else if (Target is GameObject gameObject && gameObject.Exists())
            CallObject(gameObject, argument);
    }

    void CallObject(GameObject target, object? argument)
    {
        if (Method == nameof(GameObject.SetActive))
        {
            target.SetActive(argument is null || Convert.ToBoolean(argument, CultureInfo.InvariantCulture));
            return;
        }
        Component? listener = target.Components.FirstOrDefault(c => NamedCalls.Exists(c.GetType(), Method));
        listener?.Call(Method, argument);
    }
}
