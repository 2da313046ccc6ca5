using System.Reflection;

namespace Vantorix.Engine;

/// <summary>
/// A template that is read once and can then be created many times. All objects and components are created before their
/// fields are set, so that a field can refer to any of them.
/// </summary>
sealed class TemplatePlan
{
    /// <summary>A field to set.</summary>
    /// <param name="Node">The XML element that contains the value, for error messages.</param>
    readonly record struct Setting(int ComponentIndex, TemplateMember Member, ValuePlan Value, TemplateNode Node);

    readonly ObjectPlan[] objects;

    /// <summary>All components, each with the index of its object.</summary>
    readonly (ComponentPlan Plan, int Owner)[] components;

    readonly List<Setting> settings = [];
    readonly List<ListenerPlan> listeners = [];

    TemplatePlan(ObjectPlan root)
    {
        objects = [.. root.GetSelfAndDescendants()];
        for (int i = 0; i < objects.Length; i++)
            objects[i].Index = i;
        components = [.. objects.SelectMany(o => o.Components.Select(c => (c, o.Index)))];
        for (int i = 0; i < components.Length; i++)
            components[i].Plan.Index = i;
        foreach ((ComponentPlan plan, int owner) in components)
            ReadElements(plan, objects[owner]);
    }

    /// <summary>Reads the fields and the listeners (elements called "On") of a component.</summary>
    void ReadElements(ComponentPlan component, ObjectPlan owner)
    {
        ValueReader reader = new(owner);
        int firstSetting = settings.Count;
        foreach (TemplateNode element in component.Elements)
        {
            foreach (var (member, value, node) in reader.ReadFields(component.Type, element))
                AddSetting(new Setting(component.Index, member, value, node), firstSetting);
            foreach (TemplateNode child in element.Children)
            {
                if (child.Name == "On" && ListenerPlan.Read(owner, component, child) is { } listener)
                    listeners.Add(listener);
            }
        }
    }

    public static TemplatePlan? Read(string path) =>
        new TemplateReader().Read(path) is { } root ? new TemplatePlan(root) : null;

    public ObjectPlan Root => objects[0];

    /// <summary>
    /// If a variant changes a field, its value replaces the earlier one. So each field is set only once, and in the
    /// original order.
    /// </summary>
    /// <param name="firstSetting">Index of the component's first setting.</param>
    void AddSetting(Setting setting, int firstSetting)
    {
        int earlier = settings.FindIndex(firstSetting, other => ReferenceEquals(other.Member, setting.Member));
        if (earlier >= 0)
            settings[earlier] = setting;
        else
            settings.Add(setting);
    }

    /// <summary>
    /// Makes an object the root of the template, with all its components and children. The object must be inactive, so
    /// that no component wakes before its fields are set.
    /// </summary>
    public void CreateIn(GameObject root)
    {
        CreatedParts parts = new(new GameObject[objects.Length], new Component[components.Length]);
        CreateObjects(parts, root);
        CreateComponents(parts);
        foreach (Setting setting in settings)
            SetField(setting, parts);
        foreach (ListenerPlan listener in listeners)
            listener.AddTo(parts);
    }

    void CreateObjects(CreatedParts parts, GameObject root)
    {
        parts.Objects[0] = SetUpObject(Root, root);
        for (int i = 1; i < objects.Length; i++)
        {
            ObjectPlan plan = objects[i];
            Transform parent = parts.Objects[plan.Parent!.Index].Transform;
            parts.Objects[i] = SetUpObject(plan, new GameObject(plan.Name, plan.IsActive, parent));
        }
    }

    void CreateComponents(CreatedParts parts)
    {
        for (int i = 0; i < components.Length; i++)
        {
            (ComponentPlan plan, int owner) = components[i];
            GameObject gameObject = parts.Objects[owner];
            Component? existing = null;
            if (plan.MayAlreadyExist)
                existing = gameObject.Components.FirstOrDefault(c => c.GetType() == plan.Type);
            parts.Components[i] = existing ?? gameObject.Add(plan.Type);
        }
    }

    static GameObject SetUpObject(ObjectPlan plan, GameObject gameObject)
    {
        gameObject.Name = plan.Name;
        gameObject.Tag = plan.Tag;
        gameObject.Layer = plan.Layer;
        gameObject.Transform.LocalPosition = plan.Position;
        gameObject.Transform.LocalRotation = plan.Rotation;
        gameObject.Transform.LocalScale = plan.Scale;
        if (plan.BuilderPath != null)
            Templates.RunBuilder(plan.BuilderPath, gameObject);
        return gameObject;
    }

    static void SetField(Setting setting, CreatedParts parts)
    {
        try
        {
            setting.Member.Set(parts.Components[setting.ComponentIndex], setting.Value.Make(parts));
        }
        catch (Exception error)
        {
            string component = parts.Components[setting.ComponentIndex].GetType().Name;
            string message = (error as TargetInvocationException)?.InnerException?.Message ?? error.Message;
            setting.Node.ReportError($"{component}: {message}");
        }
    }
}
