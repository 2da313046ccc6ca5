using System.Reflection;
using System.Reflection.Emit;

namespace Vantorix.Tests;

/// <summary>Finds out what compiled code refers to.</summary>
static class MembersInCode
{
    /// <summary>The tables of a program in which types, fields, methods and generic calls are listed.</summary>
    static readonly byte[] Tables = [0x02, 0x04, 0x06, 0x2B];

    /// <summary>Returns everything to which the methods of a program refer.</summary>
    public static IEnumerable<CodeReference> Find(Assembly program) =>
        program
            .GetTypes()
            .SelectMany(static type =>
                type.GetMembers(
                    BindingFlags.DeclaredOnly
                        | BindingFlags.Instance
                        | BindingFlags.Static
                        | BindingFlags.Public
                        | BindingFlags.NonPublic
                )
            )
            .OfType<MethodBase>()
            .SelectMany(Find);

    static IEnumerable<CodeReference> Find(MethodBase method)
    {
        byte[] code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (int i = 1; i + 3 < code.Length; i++)
        {
            if (Tables.Contains(code[i + 3]) && Resolve(method, BitConverter.ToInt32(code, i)) is { } member)
                yield return new(method, code[i - 1], member);
        }
    }

    /// <summary>Returns null if the bytes do not stand for a member.</summary>
    static MemberInfo? Resolve(MethodBase method, int token)
    {
        try
        {
            return method.Module.ResolveMember(
                token,
                method.DeclaringType?.GetGenericArguments(),
                method.IsGenericMethod ? method.GetGenericArguments() : null
            );
        }
        catch (ArgumentException)
        {
            return null;
        }
    }
}

/// <param name="Instruction">The instruction that uses the member.</param>
readonly record struct CodeReference(MethodBase User, byte Instruction, MemberInfo Member)
{
    public bool IsRead =>
        Instruction == OpCodes.Ldsfld.Value
        || Instruction == OpCodes.Ldsflda.Value
        || Instruction == OpCodes.Ldfld.Value
        || Instruction == OpCodes.Ldflda.Value;

    /// <summary>Whether the code names a type with typeof.</summary>
    public bool IsTypeOf => Instruction == OpCodes.Ldtoken.Value && Member is Type;
}
