using System.Reflection;

namespace Vantorix.Engine;

/// <summary>
/// A template that is read once and can then be created many times. All objects and components are created before their
/// fields are set, so that a field can refer to any of them.
/// </summary>
sealed class TemplatePlan
{
    readonly record struct Setting(int Component, TemplateMember Member, ValuePlan Value, TemplateNode Node);

    readonly ObjectPlan[] objects;
    readonly (ComponentPlan Plan, int Owner)[] components;
    readonly List<Setting> settings = [];
    readonly List<EventPlan> events = [];

    TemplatePlan(ObjectPlan root)
    {
        objects = [.. root.All()];
        for (int i = 0; i < objects.Length; i++)
            objects[i].Index = i;
        components = [.. objects.SelectMany(o => o.Components.Select(c => (c, o.Index)))];
        for (int i = 0; i < components.Length; i++)
            components[i].Plan.Index = i;
        foreach ((ComponentPlan plan, int owner) in components)
        {
            ValueReader values = new(objects[owner]);
            int first = settings.Count;
            foreach (TemplateNode element in plan.Elements)
            {
                foreach (
                    (TemplateMember member, ValuePlan value, TemplateNode node) in values.Fields(plan.Type, element)
                )
                    AddSetting(new Setting(plan.Index, member, value, node), first);
                IEnumerable<TemplateNode> bindings = element.Children.Where(c => c.Name == "On");
                events.AddRange(bindings.Select(b => EventPlan.Read(objects[owner], plan, b)).OfType<EventPlan>());
            }
        }
    }

    public static TemplatePlan? Read(string path) =>
        new TemplateReader().Read(path) is { } root ? new TemplatePlan(root) : null;

    public ObjectPlan Root => objects[0];

    /// <summary>
    /// If a variant changes a field, its value replaces the earlier one, so that each field is set only once and in the
    /// original order.
    /// </summary>
    void AddSetting(Setting setting, int first)
    {
        int index = settings.FindIndex(first, s => ReferenceEquals(s.Member, setting.Member));
        if (index >= 0)
            settings[index] = setting;
        else
            settings.Add(setting);
    }

    /// <summary>
    /// Creates the template in this object, which must be inactive so that no component wakes before its fields are
    /// set.
    /// </summary>
    public void CreateIn(GameObject root)
    {
        CreatedParts parts = new(new GameObject[objects.Length], new Component[components.Length]);
        parts.Objects[0] = SetUpObject(Root, root);
        for (int i = 1; i < objects.Length; i++)
        {
            ObjectPlan plan = objects[i];
            Transform parent = parts.Objects[plan.Parent!.Index].Transform;
            parts.Objects[i] = SetUpObject(plan, new GameObject(plan.Name, plan.IsActive, parent));
        }
        for (int i = 0; i < components.Length; i++)
        {
            (ComponentPlan plan, int owner) = components[i];
            GameObject gameObject = parts.Objects[owner];
            Component? existing = null;
            if (plan.MayExist)
                existing = gameObject.Components.FirstOrDefault(c => c.GetType() == plan.Type);
            parts.Components[i] = existing ?? gameObject.Add(plan.Type);
        }
        foreach (Setting setting in settings)
            Apply(setting, parts);
        foreach (EventPlan eventPlan in events)
            eventPlan.Bind(parts);
    }

    static GameObject SetUpObject(ObjectPlan plan, GameObject gameObject)
    {
        gameObject.Name = plan.Name;
        gameObject.Tag = plan.Tag;
        gameObject.Layer = plan.Layer;
        gameObject.Transform.LocalPosition = plan.Position;
        gameObject.Transform.LocalRotation = plan.Rotation;
        gameObject.Transform.LocalScale = plan.Scale;
        if (plan.BuiltBy != null)
            Templates.Build(plan.BuiltBy, gameObject);
        return gameObject;
    }

    static void Apply(Setting setting, CreatedParts parts)
    {
        try
        {
            setting.Member.Set(parts.Components[setting.Component], setting.Value.Make(parts));
        }
        catch (Exception error)
        {
            string component = parts.Components[setting.Component].GetType().Name;
            string message = (error as TargetInvocationException)?.InnerException?.Message ?? error.Message;
            setting.Node.ReportError($"{component}: {message}");
        }
    }
}
