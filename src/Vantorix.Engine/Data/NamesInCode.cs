using System.Reflection;
using System.Reflection.Emit;

namespace Vantorix.Engine;

/// <summary>
/// Finds the names of data files that are used in code, such as Pools.Spawn("Spark"), and reports those that do not
/// exist.
/// <para>
/// For this it reads the compiled code (IL), in which each instruction takes values from a stack and puts its result
/// there. It follows which strings are on that stack when a method is called. Where a method passes a parameter on as a
/// name, its own callers are checked, too. Names in tables are found if they contain a folder, as in "icons/gold".
/// </para>
/// </summary>
public static class NamesInCode
{
    /// <summary>What a name stands for.</summary>
    /// <param name="Label">What the report calls it, such as "template".</param>
    sealed record NameKind(string Label, Func<string, bool> Exists);

    /// <summary>The kind of name that each method expects, by its type and its own name.</summary>
    static readonly Dictionary<(Type Type, string Method), NameKind> KindsByMethod = [];

    /// <summary>The kind of name that a method passes on, by its token and the position of the parameter.</summary>
    static readonly Dictionary<(Module Module, int Method, int Parameter), NameKind> KindsByParameter = [];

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
            typeof(AudioSource),
            "sound",
            Audio.HasClip,
            nameof(AudioSource.PlayOneShot),
            "set_" + nameof(AudioSource.Clip)
        );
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
        string[] folders = ["", "Sprites", "Effects", "Animations"];
        string[] paths = [.. Templates.RegisteredPaths, .. folders.SelectMany(f => Assets.ListNames(f, ""))];
        ILookup<string, string> pathsByFolder = paths.Where(static p => p.Contains('/')).ToLookup(GetFolder);
        string[] missing;
        int knownParameters;
        do
        {
            // Each search finds methods that pass a name on to those found before.
            knownParameters = KindsByParameter.Count;
            missing = [.. methods.SelectMany(method => FindMissingIn(method, pathsByFolder))];
        } while (KindsByParameter.Count > knownParameters);
        return missing.Concat(lostMethods).Distinct().Order(StringComparer.Ordinal);
    }

    static bool IsGameAssembly(Assembly assembly) =>
        assembly.GetName().Name is { } name && name.StartsWith("vantorix", StringComparison.OrdinalIgnoreCase);

    static string GetFolder(string path) => path.Split('/')[0];

    /// <summary>
    /// Whether a string begins with a folder of the data, but no path begins with the string. The code may add the rest,
    /// as in "icons/skill-" + name.
    /// </summary>
    static bool IsLostPath(string text, ILookup<string, string> pathsByFolder)
    {
        bool isPath = text.Contains('/') && !text.Contains(' ') && !text.Contains(':');
        string path = Path.ChangeExtension(text.Split('@')[0], null);
        return isPath
            && pathsByFolder.Contains(GetFolder(path))
            && !pathsByFolder[GetFolder(path)].Any(known => known.StartsWith(path, StringComparison.Ordinal));
    }

    /// <summary>Returns the mistakes in one method.</summary>
    static IEnumerable<string> FindMissingIn(MethodBase method, ILookup<string, string> pathsByFolder)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } code)
            yield break;
        // For each value what it can be: strings, such as two after "?:", and parameters. Empty for any other value.
        List<object[]> stack = [];
        Dictionary<int, object[][]> stacksByJumpTarget = [];
        foreach ((int offset, OpCode op, int operand) in ReadInstructions(code))
        {
            if (stacksByJumpTarget.TryGetValue(offset, out object[][]? stackAtJump))
                stack = [.. Unite(stackAtJump, stack)];
            if (op.OperandType == OperandType.InlineString)
            {
                string text = method.Module.ResolveString(operand);
                stack.Add([text]);
                if (IsLostPath(text, pathsByFolder))
                    yield return $"{GetSourceName(method)} uses the path \"{text}\", which does not exist";
            }
            else if (FindParameter(method, op, operand) is { } parameter)
            {
                stack.Add([parameter]);
            }
            else if (op.FlowControl == FlowControl.Call)
            {
                if (FindCalledMethod(method, operand) is not { } called)
                {
                    stack.Clear();
                    continue;
                }
                int firstArgument = stack.Count - called.GetParameters().Length;
                foreach (
                    string name in FindMissingNames(called, index => stack.ElementAtOrDefault(firstArgument + index))
                )
                    yield return $"{GetSourceName(method)} uses the {name}, which does not exist";
                bool isCreation = op == OpCodes.Newobj;
                Resize(stack, firstArgument - (called.IsStatic || isCreation ? 0 : 1));
                if (isCreation || called is MethodInfo function && function.ReturnType != typeof(void))
                    stack.Add([]);
            }
            else
            {
                Resize(stack, stack.Count - CountValues(op.StackBehaviourPop));
                Resize(stack, stack.Count + CountValues(op.StackBehaviourPush));
            }
            if (op.OperandType is OperandType.InlineBrTarget or OperandType.ShortInlineBrTarget)
                stacksByJumpTarget[operand] = Unite([.. stack], stacksByJumpTarget.GetValueOrDefault(operand) ?? []);
        }
    }

    /// <summary>Returns the stack of a place that can be reached in two ways, with the values of both.</summary>
    static object[][] Unite(object[][] stack, IReadOnlyList<object[]> other) =>
        [.. stack.Select((values, i) => i < other.Count ? [.. values.Union(other[i])] : values)];

    static void Resize(List<object[]> stack, int size)
    {
        size = Math.Max(0, size);
        if (size < stack.Count)
            stack.RemoveRange(size, stack.Count - size);
        while (stack.Count < size)
            stack.Add([]);
    }

    /// <summary>Returns how many values an instruction takes or puts there, such as 2 for Popref_popi.</summary>
    static int CountValues(StackBehaviour behaviour) =>
        behaviour is StackBehaviour.Pop0 or StackBehaviour.Push0 or StackBehaviour.Varpop or StackBehaviour.Varpush
            ? 0
            : behaviour.ToString().Split('_').Length;

    /// <summary>Returns the kind and the name of everything that a call asks for and that does not exist.</summary>
    /// <param name="getValues">Returns what an argument can be, by its index.</param>
    static IEnumerable<string> FindMissingNames(MethodBase called, Func<int, object[]?> getValues)
    {
        int[] textIndexes =
        [
            .. called
                .GetParameters()
                .Where(static p => p.ParameterType == typeof(string))
                .Select(static p => p.Position),
        ];
        foreach (int index in textIndexes)
        {
            NameKind? kind =
                index == textIndexes[0] ? KindsByMethod.GetValueOrDefault((called.DeclaringType!, called.Name)) : null;
            kind ??= KindsByParameter.GetValueOrDefault((called.Module, called.MetadataToken, index));
            if (kind == null)
                continue;
            object[] values = getValues(index) ?? [];
            foreach (ParameterInfo passed in values.OfType<ParameterInfo>())
                KindsByParameter.TryAdd((passed.Member.Module, passed.Member.MetadataToken, passed.Position), kind);
            foreach (string name in values.OfType<string>().Where(name => name != "" && !kind.Exists(name)))
                yield return $"{kind.Label} \"{name}\"";
        }
    }

    /// <summary>Returns the parameter that an instruction reads, or null if it does something else.</summary>
    static ParameterInfo? FindParameter(MethodBase method, OpCode op, int operand)
    {
        int number = -1;
        if (op == OpCodes.Ldarg || op == OpCodes.Ldarg_S)
            number = operand;
        else if (op.Value >= OpCodes.Ldarg_0.Value && op.Value <= OpCodes.Ldarg_3.Value)
            number = op.Value - OpCodes.Ldarg_0.Value;
        // Unless the method is static, number 0 is its object.
        return method.GetParameters().ElementAtOrDefault(method.IsStatic ? number : number - 1);
    }

    /// <summary>
    /// Returns the instructions of compiled code. The operand is the token of a string or method, the number of a
    /// parameter, the offset to which the instruction jumps, or 0.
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
                OperandType.InlineVar => BitConverter.ToUInt16(code, operandOffset),
                OperandType.ShortInlineVar => code[operandOffset],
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
