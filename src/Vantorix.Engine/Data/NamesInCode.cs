using System.Reflection;
using System.Reflection.Emit;

namespace Vantorix.Engine;

/// <summary>
/// Finds the names of data files that are used in code, such as Pools.Spawn("Spark"), and reports those that do not
/// exist.
/// <para>
/// For this it reads the compiled code (IL). There, the arguments of a call are loaded before the call itself. So the
/// name is among the strings that were loaded last.
/// </para>
/// </summary>
public static class NamesInCode
{
    /// <summary>What a name stands for.</summary>
    /// <param name="Label">What the report calls it, such as "template".</param>
    sealed record NameKind(string Label, Func<string, bool> Exists);

    /// <summary>The kind of name that each method expects, by its type and its own name.</summary>
    static readonly Dictionary<(Type, string), NameKind> KindsByMethod = [];

    static readonly Dictionary<short, OpCode> OpCodesByValue = typeof(OpCodes)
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
            nameof(Pools.PreloadGradually)
        );
        Register(typeof(Sprite), "sprite", name => Sprite.Exists(name.Split('@')[0]), nameof(Sprite.Load));
        Register(
            typeof(ParticleEffect),
            "effect",
            name => Assets.Exists("Effects/" + name),
            nameof(ParticleEffect.Load)
        );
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
            name => Scenes.RegisteredNames.Contains(name) || Templates.Exists("Scenes/" + name),
            nameof(Scenes.Load),
            nameof(Scenes.LoadAsync)
        );
    }

    /// <summary>Registers methods whose first string argument is a name of that kind.</summary>
    public static void Register(Type type, string label, Func<string, bool> exists, params ReadOnlySpan<string> methods)
    {
        foreach (string method in methods)
            KindsByMethod[(type, method)] = new NameKind(label, exists);
    }

    /// <summary>Returns one line for each name that does not exist.</summary>
    public static IEnumerable<string> FindMissing()
    {
        const BindingFlags AllDeclared =
            BindingFlags.Public
            | BindingFlags.NonPublic
            | BindingFlags.Static
            | BindingFlags.Instance
            | BindingFlags.DeclaredOnly;
        IEnumerable<Type> types = AppDomain
            .CurrentDomain.GetAssemblies()
            .Where(IsGameAssembly)
            .SelectMany(a => a.GetTypes());
        IEnumerable<MethodBase> methods = types.SelectMany(t => t.GetMembers(AllDeclared)).OfType<MethodBase>();
        return methods.SelectMany(FindMissingIn).Distinct().Order(StringComparer.Ordinal);
    }

    static bool IsGameAssembly(Assembly assembly) =>
        assembly.GetName().Name is { } name && name.StartsWith("vantorix", StringComparison.OrdinalIgnoreCase);

    /// <summary>Returns the mistakes in one method.</summary>
    static IEnumerable<string> FindMissingIn(MethodBase method)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } code)
            yield break;
        // The strings loaded so far. Each is remembered until a call uses it or its statement ends.
        List<string> texts = [];
        OpCode previous = OpCodes.Nop;
        foreach ((OpCode op, int token) in ReadInstructions(code))
        {
            bool followsText = previous == OpCodes.Ldstr;
            bool storesValueInArray = op == OpCodes.Stelem_Ref && previous.FlowControl != FlowControl.Call;
            if (op.OperandType == OperandType.InlineString)
            {
                texts.Add(method.Module.ResolveString(token));
            }
            else if (
                op.OperandType == OperandType.InlineMethod
                && texts.Count > 0
                && FindCalledMethod(method, token) is { } called
            )
            {
                if (CheckCall(method, called, texts, followsText) is { } mistake)
                    yield return mistake;
                if (ConsumesTexts(called))
                    texts.Clear();
            }
            else if (storesValueInArray)
            {
                // Strings in an array are values that follow the name, and no names themselves.
                if (followsText)
                    texts.RemoveAt(texts.Count - 1);
            }
            else if (EndsStatement(op))
            {
                texts.Clear();
            }
            previous = op;
        }
    }

    /// <summary>
    /// Returns the instructions of compiled code. Those that load a string or call a method have its token, the others
    /// 0.
    /// </summary>
    static IEnumerable<(OpCode Op, int Token)> ReadInstructions(byte[] code)
    {
        for (int offset = 0; offset < code.Length; )
        {
            OpCode op = ReadOpCode(code, offset);
            offset += op.Size;
            bool hasToken = op.OperandType is OperandType.InlineString or OperandType.InlineMethod;
            yield return (op, hasToken ? BitConverter.ToInt32(code, offset) : 0);
            offset += GetOperandSize(op, code, offset);
        }
    }

    static OpCode ReadOpCode(byte[] code, int offset)
    {
        // Codes that begin with this byte have a second one.
        const byte Prefix = 0xFE;
        short value = code[offset];
        if (value == Prefix)
            value = (short)(Prefix << 8 | code[offset + 1]);
        return OpCodesByValue[value];
    }

    /// <summary>Returns the mistake if the called method expects a name and gets one that does not exist.</summary>
    /// <param name="endsInText">Whether the last argument is a string.</param>
    static string? CheckCall(MethodBase caller, MethodBase called, List<string> texts, bool endsInText)
    {
        if (called.DeclaringType is not { } type)
            return null;
        if (!KindsByMethod.TryGetValue((type, called.Name), out NameKind? kind) || !TakesText(called))
            return null;
        if (FindMissingName(texts, called, kind, endsInText) is not { } name)
            return null;
        return $"{GetSourceName(caller)} uses the {kind.Label} \"{name}\", which does not exist";
    }

    /// <summary>Whether an instruction jumps elsewhere, or stores a value without returning another one.</summary>
    static bool EndsStatement(OpCode op)
    {
        bool jumps = op.FlowControl is not (FlowControl.Next or FlowControl.Call);
        bool storesValue = op.StackBehaviourPush == StackBehaviour.Push0 && op.StackBehaviourPop != StackBehaviour.Pop0;
        return jumps || storesValue;
    }

    /// <summary>
    /// Returns the missing name, or null. Other strings in the call, and default values added by the compiler, are not
    /// names.
    /// </summary>
    static string? FindMissingName(List<string> texts, MethodBase called, NameKind kind, bool endsInText)
    {
        if (endsInText && called.GetParameters().Length > 1)
            texts.RemoveAt(texts.Count - 1);
        texts.RemoveAll(text => called.GetParameters().Any(p => p.HasDefaultValue && text.Equals(p.DefaultValue)));
        return texts.Exists(text => kind.Exists(text)) ? null : texts.FirstOrDefault();
    }

    /// <summary>Whether this overload takes a string. Others are not called with a name.</summary>
    static bool TakesText(MethodBase called) =>
        Array.Exists(called.GetParameters(), static parameter => parameter.ParameterType == typeof(string));

    /// <summary>
    /// Whether the strings collected so far are used up: the statement has ended, or they were only parts of a name.
    /// </summary>
    static bool ConsumesTexts(MethodBase called)
    {
        Type? result = (called as MethodInfo)?.ReturnType;
        return result == typeof(void)
            || result == typeof(string)
            || KindsByMethod.ContainsKey((called.DeclaringType!, called.Name));
    }

    /// <summary>Returns the method that a call refers to by its token, or null if that is unclear.</summary>
    static MethodBase? FindCalledMethod(MethodBase caller, int token)
    {
        try
        {
            return caller.Module.ResolveMethod(
                token,
                caller.DeclaringType?.GetGenericArguments(),
                caller.IsGenericMethod ? caller.GetGenericArguments() : null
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
    static string GetSourceName(MethodBase method)
    {
        Type type = method.DeclaringType!;
        string name = method.Name;
        while (type.Name.Contains('<') && type.DeclaringType is { } outer)
        {
            bool isNamedAfterMethod = type.Name[0] == '<' && type.Name[1] != '>';
            if (isNamedAfterMethod)
                name = type.Name;
            type = outer;
        }
        int end = name.IndexOf('>');
        if (name[0] == '<' && end > 1)
            name = name[1..end];
        return $"{type.Name}.{name}";
    }

    /// <summary>Returns the number of bytes that follow an instruction and belong to it.</summary>
    static int GetOperandSize(OpCode op, byte[] code, int offset) =>
        op.OperandType switch
        {
            OperandType.InlineNone => 0,
            OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
            OperandType.InlineVar => 2,
            OperandType.InlineI8 or OperandType.InlineR => 8,
            OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, offset),
            _ => 4,
        };
}
