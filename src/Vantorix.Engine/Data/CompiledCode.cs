using System.Reflection;
using System.Reflection.Emit;

namespace Vantorix.Engine;

/// <summary>
/// What a value can be, as far as the code of its method shows it: certain strings, such as both after "?:", and
/// parameters of the method.
/// </summary>
sealed record PossibleValues(string[] Texts, ParameterInfo[] Parameters)
{
    public static readonly PossibleValues Unknown = new([], []);

    public PossibleValues Union(PossibleValues other) =>
        new([.. Texts.Union(other.Texts)], [.. Parameters.Union(other.Parameters)]);
}

/// <summary>A call in the code of a method.</summary>
sealed record MethodCall(MethodBase Caller, MethodBase Called, PossibleValues[] Arguments);

/// <summary>
/// Finds strings and calls in compiled code (IL), in which each instruction takes values from a stack and puts its
/// result there. <c>Localize(isRich ? "yes" : "no")</c> becomes:
/// <code>
///       load isRich
///       jump to YES if true
///       load "no"
///       jump to CALL
/// YES:  load "yes"
/// CALL: call Localize
/// </code>
/// The call finds one of the two strings on the stack.
/// </summary>
static class CompiledCode
{
    static readonly Dictionary<short, OpCode> OpCodesByValue = typeof(OpCodes)
        .GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(f => (OpCode)f.GetValue(null)!)
        .ToDictionary(code => code.Value);

    public static IEnumerable<string> ReadTexts(MethodBase method) =>
        from instruction in ReadInstructions(method)
        where instruction.Op == OpCodes.Ldstr
        select method.Module.ResolveString(instruction.Operand);

    public static IEnumerable<MethodCall> ReadCalls(MethodBase caller)
    {
        List<PossibleValues> stack = [];
        // What is on the stack after a jump to an instruction, by its offset.
        Dictionary<int, PossibleValues[]> stacksByJumpTarget = [];
        foreach ((int offset, OpCode op, int operand) in ReadInstructions(caller))
        {
            if (stacksByJumpTarget.TryGetValue(offset, out PossibleValues[]? stackAtJump))
                stack = [.. Unite(stackAtJump, stack)];
            if (op == OpCodes.Ldstr)
            {
                stack.Add(new PossibleValues([caller.Module.ResolveString(operand)], []));
            }
            else if (FindParameter(caller, op, operand) is { } parameter)
            {
                stack.Add(new PossibleValues([], [parameter]));
            }
            else if (op.FlowControl == FlowControl.Call)
            {
                if (FindCalledMethod(caller, operand) is not { } called)
                {
                    stack.Clear();
                    continue;
                }
                yield return new MethodCall(caller, called, Take(stack, called.GetParameters().Length));
                bool isCreation = op == OpCodes.Newobj;
                if (!called.IsStatic && !isCreation)
                    Take(stack, 1);
                if (isCreation || called is MethodInfo function && function.ReturnType != typeof(void))
                    stack.Add(PossibleValues.Unknown);
            }
            else
            {
                Take(stack, CountValues(op.StackBehaviourPop));
                stack.AddRange(Enumerable.Repeat(PossibleValues.Unknown, CountValues(op.StackBehaviourPush)));
            }
            if (op.OperandType is OperandType.InlineBrTarget or OperandType.ShortInlineBrTarget)
                stacksByJumpTarget[operand] = Unite([.. stack], stacksByJumpTarget.GetValueOrDefault(operand) ?? []);
        }
    }

    /// <summary>Returns the stack of a place that can be reached in two ways, with the values of both.</summary>
    static PossibleValues[] Unite(PossibleValues[] stack, IReadOnlyList<PossibleValues> other) =>
        [.. stack.Select((values, i) => i < other.Count ? values.Union(other[i]) : values)];

    /// <summary>Removes the last values from the stack and returns them.</summary>
    static PossibleValues[] Take(List<PossibleValues> stack, int count)
    {
        // Values are missing after a call that is unclear.
        while (stack.Count < count)
            stack.Insert(0, PossibleValues.Unknown);
        PossibleValues[] taken = [.. stack[^count..]];
        stack.RemoveRange(stack.Count - count, count);
        return taken;
    }

    /// <summary>
    /// Returns how many values an instruction takes from the stack or puts there. .NET has no number for this, but the
    /// name lists the values: Popref_popi stands for a reference and an integer, so there are two.
    /// </summary>
    static int CountValues(StackBehaviour behaviour) =>
        behaviour is StackBehaviour.Pop0 or StackBehaviour.Push0 or StackBehaviour.Varpop or StackBehaviour.Varpush
            ? 0
            : behaviour.ToString().Split('_').Length;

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
    /// Returns the instructions of a method. The operand is the token of a string or method, the number of a parameter,
    /// the offset to which the instruction jumps, or 0.
    /// </summary>
    static IEnumerable<(int Offset, OpCode Op, int Operand)> ReadInstructions(MethodBase method)
    {
        byte[] code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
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

    /// <summary>
    /// Returns the type and method as written in the source. The compiler puts lambdas and iterators into nested
    /// classes of their own.
    /// </summary>
    public static string GetSourceName(MethodBase method)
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
}
