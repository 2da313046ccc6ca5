using System.Reflection;
using System.Reflection.Emit;

namespace Vantorix.Engine;

/// <summary>
/// Finds the names of data files that are used in code, such as Pools.Spawn("Spark"), and reports those that do not
/// exist.
/// </summary>
public static class NamesInCode
{
    sealed record NameKind(string What, Func<string, bool> Exists);

    static readonly Dictionary<(Type, string), NameKind> KindsByMethod = [];
    static readonly Dictionary<short, OpCode> Codes = typeof(OpCodes)
        .GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(f => (OpCode)f.GetValue(null)!)
        .ToDictionary(code => code.Value);

    static NamesInCode()
    {
        Register(
            typeof(Templates),
            "template",
            Templates.Exists,
            nameof(Templates.Create),
            nameof(Templates.CreateVisuals)
        );
        Register(
            typeof(Pools),
            "template",
            Templates.Exists,
            nameof(Pools.Spawn),
            nameof(Pools.Preload),
            nameof(Pools.PreloadSoon)
        );
        Register(typeof(Sprite), "sprite", name => Sprite.Exists(name.Split('@')[0]), nameof(Sprite.Load));
        Register(typeof(ParticleData), "effect", name => Assets.Exists("Effects/" + name), nameof(ParticleData.Load));
        Register(
            typeof(AnimationData),
            "animation",
            name => Assets.Exists("Animations/" + name),
            nameof(AnimationData.Load)
        );
        Register(typeof(Audio), "sound", Audio.HasClip, nameof(Audio.Play), nameof(Audio.PlayMusic));
        Register(
            typeof(Scenes),
            "scene",
            name => Scenes.Registered.Contains(name) || Templates.Exists("Scenes/" + name),
            nameof(Scenes.Load),
            nameof(Scenes.LoadAsync)
        );
    }

    /// <summary>Registers methods whose first string argument is a name of that kind.</summary>
    public static void Register(Type type, string what, Func<string, bool> exists, params ReadOnlySpan<string> methods)
    {
        foreach (string method in methods)
            KindsByMethod[(type, method)] = new NameKind(what, exists);
    }

    public static IEnumerable<string> Missing() =>
        AppDomain
            .CurrentDomain.GetAssemblies()
            .Where(a => a.GetName().Name is { } name && name.StartsWith("vantorix", StringComparison.OrdinalIgnoreCase))
            .SelectMany(a => a.GetTypes())
            .SelectMany(t =>
                t.GetMembers(
                    BindingFlags.Public
                        | BindingFlags.NonPublic
                        | BindingFlags.Static
                        | BindingFlags.Instance
                        | BindingFlags.DeclaredOnly
                )
            )
            .OfType<MethodBase>()
            .SelectMany(MissingIn)
            .Distinct()
            .Order(StringComparer.Ordinal);

    static IEnumerable<string> MissingIn(MethodBase method)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } code)
            yield break;
        List<string> texts = [];
        OpCode before = OpCodes.Nop;
        for (int at = 0; at < code.Length; )
        {
            OpCode op = Codes[code[at] == 0xFE ? (short)(0xFE00 | code[at + 1]) : code[at]];
            at += op.Size;
            if (op.OperandType == OperandType.InlineString)
                texts.Add(method.Module.ResolveString(BitConverter.ToInt32(code, at)));
            else if (
                op.OperandType == OperandType.InlineMethod
                && texts.Count > 0
                && CalledMethod(method, BitConverter.ToInt32(code, at)) is { } called
            )
            {
                if (
                    called.DeclaringType is { } type
                    && KindsByMethod.TryGetValue((type, called.Name), out NameKind? asker)
                    && TakesText(called)
                    && MissingName(texts, called, asker, before == OpCodes.Ldstr) is { } name
                )
                    yield return $"{Place(method)} uses the {asker.What} \"{name}\", which does not exist";
                if (ConsumesTexts(called))
                    texts.Clear();
            }
            else if (op == OpCodes.Stelem_Ref && before.FlowControl != FlowControl.Call)
            {
                // Strings in an array are values that follow the name, and no names themselves.
                if (before == OpCodes.Ldstr)
                    texts.RemoveAt(texts.Count - 1);
            }
            else if (
                op.FlowControl != FlowControl.Next && op.FlowControl != FlowControl.Call
                || op.StackBehaviourPush == StackBehaviour.Push0 && op.StackBehaviourPop != StackBehaviour.Pop0
            )
                texts.Clear();
            at += OperandSize(op, code, at);
            before = op;
        }
    }

    /// <summary>
    /// Returns the missing name, or null. Other strings in the call, and default values added by the compiler, are not
    /// names.
    /// </summary>
    static string? MissingName(List<string> texts, MethodBase called, NameKind asker, bool endsInText)
    {
        if (endsInText && called.GetParameters().Length > 1)
            texts.RemoveAt(texts.Count - 1);
        texts.RemoveAll(text => called.GetParameters().Any(p => p.HasDefaultValue && text.Equals(p.DefaultValue)));
        return texts.Exists(text => asker.Exists(text)) ? null : texts.FirstOrDefault();
    }

    /// <summary>Whether this overload takes a string. Others are not called with a name.</summary>
    static bool TakesText(MethodBase called) =>
        Array.Exists(called.GetParameters(), static parameter => parameter.ParameterType == typeof(string));

    /// <summary>
    /// Whether the strings collected so far are used up: the statement has ended, or they were only parts of a name.
    /// </summary>
    static bool ConsumesTexts(MethodBase called) =>
        called is MethodInfo { ReturnType: var result } && (result == typeof(void) || result == typeof(string))
        || KindsByMethod.ContainsKey((called.DeclaringType!, called.Name));

    static MethodBase? CalledMethod(MethodBase by, int token)
    {
        try
        {
            return by.Module.ResolveMethod(
                token,
                by.DeclaringType?.GetGenericArguments(),
                by.IsGenericMethod ? by.GetGenericArguments() : null
            );
        }
        catch (Exception error) when (error is ArgumentException or BadImageFormatException)
        {
            return null;
        }
    }

    /// <summary>
    /// Returns the type and method as written in the source. The compiler puts lambdas and iterators into nested
    /// classes of their own.
    /// </summary>
    static string Place(MethodBase method)
    {
        Type type = method.DeclaringType!;
        string name = method.Name;
        while (type.Name.Contains('<') && type.DeclaringType is { } outer)
        {
            name = type.Name[0] == '<' && type.Name[1] != '>' ? type.Name : name;
            type = outer;
        }
        int end = name.IndexOf('>');
        return $"{type.Name}.{(name[0] == '<' && end > 1 ? name[1..end] : name)}";
    }

    static int OperandSize(OpCode op, byte[] code, int at) =>
        op.OperandType switch
        {
            OperandType.InlineNone => 0,
            OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
            OperandType.InlineVar => 2,
            OperandType.InlineI8 or OperandType.InlineR => 8,
            OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
            _ => 4,
        };
}
