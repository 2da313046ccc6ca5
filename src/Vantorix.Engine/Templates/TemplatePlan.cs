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
        foreach ((ComponentPlan plan, int at) in components)
        {
            ValueReader values = new(objects[at]);
            int first = settings.Count;
            foreach (TemplateNode element in plan.Elements)
            {
                foreach (
                    (TemplateMember member, ValuePlan value, TemplateNode node) in values.Fields(plan.Type, element)
                )
                    Set(new Setting(plan.Index, member, value, node), first);
                events.AddRange(
                    element
                        .Children.Where(c => c.Name == "On")
                        .Select(c => EventPlan.Read(objects[at], plan, c))
                        .OfType<EventPlan>()
                );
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
    void Set(Setting setting, int first)
    {
        int before = settings.FindIndex(first, s => ReferenceEquals(s.Member, setting.Member));
        if (before >= 0)
            settings[before] = setting;
        else
            settings.Add(setting);
    }

    /// <summary>
    /// Creates the template in this object, which must be inactive so that no component wakes before its fields are
    /// set.
    /// </summary>
    public void Fill(GameObject root)
    {
        Parts parts = new(new GameObject[objects.Length], new Component[components.Length]);
        for (int i = 0; i < objects.Length; i++)
            parts.Objects[i] = SetUpObject(
                objects[i],
                i == 0
                    ? root
                    : new GameObject(
                        objects[i].Name,
                        objects[i].IsActive,
                        parts.Objects[objects[i].Parent!.Index].Transform
                    )
            );
        for (int i = 0; i < components.Length; i++)
        {
            (ComponentPlan plan, int owner) = components[i];
            GameObject on = parts.Objects[owner];
            parts.Components[i] =
                (plan.MayExist ? on.Components.FirstOrDefault(c => c.GetType() == plan.Type) : null)
                ?? on.Add(plan.Type);
        }
        foreach (Setting setting in settings)
            Apply(setting, parts);
        foreach (EventPlan bound in events)
            bound.Bind(parts);
    }

    static GameObject SetUpObject(ObjectPlan plan, GameObject made)
    {
        made.Name = plan.Name;
        made.Tag = plan.Tag;
        made.Layer = plan.Layer;
        made.Transform.LocalPosition = plan.Position;
        made.Transform.LocalRotation = plan.Rotation;
        made.Transform.LocalScale = plan.Scale;
        if (plan.BuiltBy != null)
            Templates.Build(plan.BuiltBy, made);
        return made;
    }

    static void Apply(Setting setting, Parts parts)
    {
        try
        {
            setting.Member.Set(parts.Components[setting.Component], setting.Value.Make(parts));
        }
        catch (Exception error)
        {
            setting.Node.ReportError(
                $"{parts.Components[setting.Component].GetType().Name}: {(error as TargetInvocationException)?.InnerException?.Message ?? error.Message}"
            );
        }
    }
}
