using System.Linq.Expressions;
using System.Numerics;
using System.Reflection;

namespace Vantorix.Engine;

/// <summary>Sets a member of a component from the value or the text of a keyframe.</summary>
delegate void MemberSetter(Component component, Vector4 value, object? text);

/// <summary>A track bound to the object that it animates.</summary>
/// <param name="set">Gives the animated property a value: the numbers or the text of a keyframe.</param>
/// <param name="canInterpolate">Whether the property can take values between two keyframes.</param>
sealed class BoundTrack(Track track, Action<Vector4, object?> set, bool canInterpolate)
{
    /// <summary>
    /// The compiled setters, by the type of the component and the name of the member. Null if it cannot be animated.
    /// </summary>
    static readonly Dictionary<(Type, string), MemberSetter?> Setters = [];

    /// <summary>Returns null and reports an error if there is no such object or property.</summary>
    /// <param name="location">
    /// Where the error message says that the mistake is. By default the name of the root.
    /// </param>
    public static BoundTrack? Bind(Transform root, Track track, string? location = null)
    {
        location ??= root.GameObject.Name;
        Transform? target = root.Find(track.Path);
        if (target == null)
        {
            DataErrors.Add($"{location}: the animation moves the object \"{track.Path}\", which does not exist");
            return null;
        }
        switch (track.Property)
        {
            case "position":
                return new(track, (v, _) => target.LocalPosition = new Vector2(v.X, v.Y), canInterpolate: true);
            case "rotation":
                return new(track, (v, _) => target.LocalRotation = v.X, canInterpolate: true);
            case "scale":
                return new(track, (v, _) => target.LocalScale = new Vector2(v.X, v.Y), canInterpolate: true);
            case "active":
                return new(track, (v, _) => target.GameObject.SetActive(v.X != 0), canInterpolate: false);
        }
        // All other properties are members of components: "Component.member".
        string[] names = track.Property.Split('.');
        Component? component = target.GameObject.Components.FirstOrDefault(c => c.GetType().Name == names[0]);
        if (component == null || names.Length != 2 || FindSetter(component.GetType(), names[1]) is not { } setter)
        {
            DataErrors.Add(
                $"{location}: the animation changes {track.Property} of \"{track.Path}\", which does not exist"
            );
            return null;
        }
        bool canInterpolate = CanInterpolate(track, component.GetType(), names[1]);
        return new(track, (v, text) => setter(component, v, text), canInterpolate);
    }

    /// <summary>Whether a member can take values between two keyframes. Texts, integers and booleans cannot.</summary>
    static bool CanInterpolate(Track track, Type type, string member)
    {
        if (track.Keys.Any(k => k.Text != null))
            return false;
        Type valueType = TemplateTypes.GetMember(type, member)!.Type;
        return valueType != typeof(bool) && valueType != typeof(int);
    }

    public void Apply(float time)
    {
        Keyframe[] keys = track.Keys;
        int next = 0;
        while (next < keys.Length && keys[next].Time <= time)
            next++;
        if (next == 0)
            set(keys[0].Value, keys[0].Text);
        else if (next == keys.Length || !canInterpolate)
            set(keys[next - 1].Value, keys[next - 1].Text);
        else
        {
            Keyframe from = keys[next - 1];
            Keyframe to = keys[next];
            float t = Easing.Evaluate(to.Ease, (time - from.Time) / (to.Time - from.Time));
            set(from.Value + (to.Value - from.Value) * t, null);
        }
    }

    /// <summary>Compiles each setter once per type, so that a playing animation allocates no memory.</summary>
    static MemberSetter? FindSetter(Type type, string name)
    {
        if (Setters.TryGetValue((type, name), out MemberSetter? cached))
            return cached;
        const BindingFlags PublicMembers = BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase;
        MemberInfo? member = (MemberInfo?)type.GetField(name, PublicMembers) ?? type.GetProperty(name, PublicMembers);
        MemberSetter? setter = member == null ? null : CompileSetter(type, member);
        Setters[(type, name)] = setter;
        return setter;
    }

    /// <summary>Compiles one setter in advance, because the first takes as long as twenty others.</summary>
    public static void Precompile() =>
        CompileSetter(typeof(Component), typeof(Component).GetProperty(nameof(Component.Enabled))!);

    /// <summary>
    /// Compiles a function that converts the value of a keyframe to the type of the member, and assigns it. Returns
    /// null if members of this type cannot be animated.
    /// </summary>
    static MemberSetter? CompileSetter(Type type, MemberInfo member)
    {
        ParameterExpression component = Expression.Parameter(typeof(Component));
        ParameterExpression value = Expression.Parameter(typeof(Vector4));
        ParameterExpression text = Expression.Parameter(typeof(object));
        MemberExpression target = Expression.MakeMemberAccess(Expression.Convert(component, type), member);
        Expression x = Expression.Field(value, nameof(Vector4.X));
        Expression? converted = target.Type switch
        {
            var t when t == typeof(float) => x,
            var t when t == typeof(int) => Expression.Convert(x, typeof(int)),
            var t when t == typeof(bool) => Expression.NotEqual(x, Expression.Constant(0f)),
            var t when t == typeof(Color) => Expression.Call(typeof(Color), nameof(Color.FromVector), null, value),
            var t when t == typeof(Vector2) => Expression.New(
                typeof(Vector2).GetConstructor([typeof(float), typeof(float)])!,
                x,
                Expression.Field(value, nameof(Vector4.Y))
            ),
            var t when t == typeof(string) => Expression.Convert(text, typeof(string)),
            var t when t == typeof(Sprite) => Expression.Call(typeof(BoundTrack), nameof(LoadSprite), null, text),
            _ => null,
        };
        if (converted == null)
            return null;
        Expression assignment = Expression.Assign(target, converted);
        return Expression.Lambda<MemberSetter>(assignment, component, value, text).Compile();
    }

    static Sprite? LoadSprite(object? name) => name is string text ? Sprite.Load(text) : null;
}
