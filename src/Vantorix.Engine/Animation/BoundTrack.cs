using System.Linq.Expressions;
using System.Numerics;
using System.Reflection;

namespace Vantorix.Engine;

/// <summary>Sets a member of a component from the numbers or the text of a keyframe.</summary>
delegate void MemberSetter(Component component, Vector4 numbers, string? text);

/// <summary>A track bound to the object that it animates.</summary>
/// <param name="set">Gives the animated property a value: the numbers or the text of a keyframe.</param>
/// <param name="canInterpolate">Whether the property can take values between two keyframes.</param>
sealed class BoundTrack(Track track, Action<Vector4, string?> set, bool canInterpolate)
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
        BoundTrack? bound = BindToObject(target, track) ?? BindToComponent(target, track);
        if (bound == null)
            DataErrors.Add(
                $"{location}: the animation changes {track.Property} of \"{track.Path}\", which does not exist"
            );
        return bound;
    }

    /// <summary>Returns null if the property does not belong to the object itself.</summary>
    static BoundTrack? BindToObject(Transform target, Track track) =>
        track.Property switch
        {
            "position" => new(track, (v, _) => target.LocalPosition = new Vector2(v.X, v.Y), canInterpolate: true),
            "rotation" => new(track, (v, _) => target.LocalRotation = v.X, canInterpolate: true),
            "scale" => new(track, (v, _) => target.LocalScale = new Vector2(v.X, v.Y), canInterpolate: true),
            "active" => new(track, (v, _) => target.GameObject.SetActive(v.X != 0), canInterpolate: false),
            _ => null,
        };

    /// <summary>
    /// Binds a property such as "SpriteRenderer.Color". Returns null if the object has no such component or member.
    /// </summary>
    static BoundTrack? BindToComponent(Transform target, Track track)
    {
        string[] names = track.Property.Split('.');
        Component? component = target.GameObject.Components.FirstOrDefault(c => c.GetType().Name == names[0]);
        if (component == null || names.Length != 2 || FindSetter(component.GetType(), names[1]) is not { } setter)
            return null;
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
    /// Compiles a function that assigns a keyframe to a member, such as (component, numbers, text) =>
    /// ((SpriteRenderer)component).Color = Color.FromVector(numbers). Returns null if members of this type cannot be
    /// animated.
    /// </summary>
    static MemberSetter? CompileSetter(Type type, MemberInfo member)
    {
        ParameterExpression component = Expression.Parameter(typeof(Component));
        ParameterExpression numbers = Expression.Parameter(typeof(Vector4));
        ParameterExpression text = Expression.Parameter(typeof(string));
        MemberExpression target = Expression.MakeMemberAccess(Expression.Convert(component, type), member);
        if (ConvertKeyframe(target.Type, numbers, text) is not { } value)
            return null;
        Expression assignment = Expression.Assign(target, value);
        return Expression.Lambda<MemberSetter>(assignment, component, numbers, text).Compile();
    }

    /// <summary>
    /// Returns the expression that makes a value of this type from a keyframe, or null if there is none.
    /// </summary>
    static Expression? ConvertKeyframe(Type type, Expression numbers, Expression text)
    {
        Expression x = Expression.Field(numbers, nameof(Vector4.X));
        if (type == typeof(float))
            return x;
        if (type == typeof(int))
            return Expression.Convert(x, typeof(int));
        if (type == typeof(bool))
            return Expression.NotEqual(x, Expression.Constant(0f));
        if (type == typeof(Color))
            return Expression.Call(typeof(Color), nameof(Color.FromVector), null, numbers);
        if (type == typeof(Vector2))
        {
            Expression y = Expression.Field(numbers, nameof(Vector4.Y));
            return Expression.New(typeof(Vector2).GetConstructor([typeof(float), typeof(float)])!, x, y);
        }
        if (type == typeof(string))
            return text;
        return type == typeof(Sprite) ? Expression.Call(typeof(BoundTrack), nameof(LoadSprite), null, text) : null;
    }

    static Sprite? LoadSprite(string? name) => name == null ? null : Sprite.Load(name);
}
