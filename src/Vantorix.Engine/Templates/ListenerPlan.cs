using System.Globalization;

namespace Vantorix.Engine;

/// <summary>
/// Adds a listener to a <see cref="Signal"/> of a component, which templates call an event. The listener is a method
/// that the template names: &lt;On event="Clicked" on="../Panel" call="Open" with="3"/&gt; calls Open(3) of the panel.
/// Without "with", the method gets the argument of the signal. SetActive works for every object.
/// </summary>
/// <param name="source">The component with the signal.</param>
/// <param name="listener">The component with the method, or its object.</param>
sealed class ListenerPlan(
    ComponentPlan source,
    TemplateMember signal,
    ValuePlan listener,
    string method,
    string? argument
)
{
    /// <summary>Reads an "On" element of a component. Reports mistakes and then returns null.</summary>
    public static ListenerPlan? Read(ObjectPlan owner, ComponentPlan source, TemplateNode node)
    {
        string name = node["event"] ?? "";
        string path = node["on"] ?? ".";
        string method = node["call"] ?? "";
        if (TemplateTypes.GetMember(source.Type, name) is not { } signal || !TemplateTypes.IsSignal(signal.Type))
        {
            node.ReportError($"{source.Type.Name} has no event {name}");
            return null;
        }
        if (owner.Find(path) is not { } listeningObject)
        {
            node.ReportError($"on=\"{path}\": there is no object at this path");
            return null;
        }
        if (FindListener(listeningObject, method) is not { } listener)
        {
            node.ReportError($"no component of \"{path}\" has the method {method}");
            return null;
        }
        return new ListenerPlan(source, signal, listener, method, node["with"]);
    }

    /// <summary>Returns the part of the object whose method is called: a component, or the object itself.</summary>
    static ValuePlan? FindListener(ObjectPlan listeningObject, string method)
    {
        if (listeningObject.Components.Find(c => NamedCalls.Exists(c.Type, method)) is { } component)
            return new ComponentReferencePlan(component);
        // The components of an object built by code are not known yet. The right one is looked for when the signal is
        // raised.
        return listeningObject.IsBuiltByCode || method == nameof(GameObject.SetActive)
            ? new ObjectReferencePlan(listeningObject, asTransform: false)
            : null;
    }

    /// <summary>Adds the listener to an object that is being created.</summary>
    public void AddTo(CreatedParts parts)
    {
        BoundListener bound = new(signal, listener.Make(parts)!, method, argument);
        bound.AttachTo(parts.Components[source.Index]);
    }
}

/// <summary>
/// A listener that a template has added to a signal. The component with the signal keeps it, so that copies of the
/// object get a listener of their own.
/// </summary>
/// <param name="Target">The component whose method is called, or its object.</param>
sealed record BoundListener(TemplateMember Signal, object Target, string Method, string? Argument)
{
    public void AttachTo(Component source)
    {
        (source.BoundListeners ??= []).Add(this);
        ((ISignal)Signal.Get(source)!).Bind(value => Call(Argument ?? value));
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
