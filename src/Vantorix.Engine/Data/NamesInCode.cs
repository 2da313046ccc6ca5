using System.Reflection;
using System.Reflection.Emit;

namespace Vantorix.Engine;

/// <summary>
/// Finds the names of data files that are used in code, such as Pools.Spawn("Spark"), and reports those that do not
/// exist.
/// <para>
/// For this it reads the compiled code (IL), in which each instruction takes values from a stack and puts its result
/// there. It follows which strings are on that stack when a method is called.
/// </para>
/// </summary>
public static class NamesInCode
{
    /// <summary>What a name stands for.</summary>
    /// <param name="Label">What the report calls it, such as "template".</param>
    sealed record NameKind(string Label, Func<string, bool> Exists);

    /// <summary>The kind of name that each method expects, by its type and its own name.</summary>
    static readonly Dictionary<(Type Type, string Method), NameKind> KindsByMethod = [];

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
        IEnumerable<string> lostMethods = KindsByMethod
            .Keys.Where(key => key.Type.GetMember(key.Method, AllDeclared).Length == 0)
            .Select(key => $"{nameof(NamesInCode)} should check {key.Type.Name}.{key.Method}, which does not exist");
        return methods.SelectMany(FindMissingIn).Concat(lostMethods).Distinct().Order(StringComparer.Ordinal);
    }

    static bool IsGameAssembly(Assembly assembly) =>
        assembly.GetName().Name is { } name && name.StartsWith("vantorix", StringComparison.OrdinalIgnoreCase);

    /// <summary>Returns the mistakes in one method.</summary>
    static IEnumerable<string> FindMissingIn(MethodBase method)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } code)
            yield break;
        // Strings, and null for any other value.
        List<string?> stack = [];
        Dictionary<int, int> stackSizesByJumpTarget = [];
        foreach ((int offset, OpCode op, int operand) in ReadInstructions(code))
        {
            if (stackSizesByJumpTarget.TryGetValue(offset, out int size))
                Resize(stack, size);
            if (op.OperandType == OperandType.InlineString)
            {
                stack.Add(method.Module.ResolveString(operand));
            }
            else if (op.FlowControl == FlowControl.Call)
            {
                if (FindCalledMethod(method, operand) is not { } called)
                {
                    stack.Clear();
                    continue;
                }
                int firstArgument = stack.Count - called.GetParameters().Length;
                if (FindMissingName(called, index => stack.ElementAtOrDefault(firstArgument + index)) is { } name)
                    yield return $"{GetSourceName(method)} uses the {name}, which does not exist";
                bool isCreation = op == OpCodes.Newobj;
                Resize(stack, firstArgument - (called.IsStatic || isCreation ? 0 : 1));
                if (isCreation || called is MethodInfo function && function.ReturnType != typeof(void))
                    stack.Add(null);
            }
            else
            {
                Resize(stack, stack.Count - CountValues(op.StackBehaviourPop));
                Resize(stack, stack.Count + CountValues(op.StackBehaviourPush));
            }
            if (op.OperandType is OperandType.InlineBrTarget or OperandType.ShortInlineBrTarget)
                stackSizesByJumpTarget[operand] = stack.Count;
        }
    }

    static void Resize(List<string?> stack, int size)
    {
        size = Math.Max(0, size);
        if (size < stack.Count)
            stack.RemoveRange(size, stack.Count - size);
        while (stack.Count < size)
            stack.Add(null);
    }

    /// <summary>Returns how many values an instruction takes or puts there, such as 2 for Popref_popi.</summary>
    static int CountValues(StackBehaviour behaviour) =>
        behaviour is StackBehaviour.Pop0 or StackBehaviour.Push0 or StackBehaviour.Varpop or StackBehaviour.Varpush
            ? 0
            : behaviour.ToString().Split('_').Length;

    /// <summary>Returns the kind and the name of what a call asks for, or null if that exists.</summary>
    /// <param name="getText">Returns an argument by its index, or null if it is no string in the code.</param>
    static string? FindMissingName(MethodBase called, Func<int, string?> getText)
    {
        if (called.DeclaringType is not { } type || !KindsByMethod.TryGetValue((type, called.Name), out NameKind? kind))
            return null;
        int nameIndex = Array.FindIndex(called.GetParameters(), static p => p.ParameterType == typeof(string));
        return nameIndex >= 0 && getText(nameIndex) is { } name && !kind.Exists(name)
            ? $"{kind.Label} \"{name}\""
            : null;
    }

    /// <summary>
    /// Returns the instructions of compiled code. The operand is the token of a string or method, the offset to which
    /// the instruction jumps, or 0.
    /// </summary>
    static IEnumerable<(int Offset, OpCode Op, int Operand)> ReadInstructions(byte[] code)
    {
        for (int offset = 0; offset < code.Length; )
        {
            int start = offset;
            OpCode op = ReadOpCode(code, offset);
            offset += op.Size;
            int operandOffset = offset;
            offset += GetOperandSize(op, code, offset);
            int operand = op.OperandType switch
            {
                OperandType.InlineString or OperandType.InlineMethod => BitConverter.ToInt32(code, operandOffset),
                OperandType.InlineBrTarget => offset + BitConverter.ToInt32(code, operandOffset),
                OperandType.ShortInlineBrTarget => offset + (sbyte)code[operandOffset],
                _ => 0,
            };
            yield return (start, op, operand);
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
