using System.Globalization;

namespace Vantorix.Desktop;

/// <summary>
/// A condition in a script, such as "Wallet.Gold == 100". On its left is a member of the running game, as described at
/// <see cref="MemberAccess"/>.
/// </summary>
static class ScriptCondition
{
    /// <summary>Throws an exception if the condition does not hold.</summary>
    /// <param name="words">The command and its condition, split at the spaces.</param>
    public static void Check(string[] words)
    {
        int comparisonIndex = Array.FindIndex(words, w => w is "==" or "!=" or "<" or ">");
        if (comparisonIndex < 2)
            throw new ScriptException($"expected: {words[0]} PATH.Component.member == VALUE");
        string actual = MemberAccess.Read(string.Join(' ', words[1..comparisonIndex]));
        string expected = string.Join(' ', words[(comparisonIndex + 1)..]);
        if (!Compare(actual, words[comparisonIndex], expected))
            throw new ScriptException($"it is {actual}");
    }

    static bool Compare(string left, string comparison, string right)
    {
        bool areNumbers =
            double.TryParse(left, CultureInfo.InvariantCulture, out double leftNumber)
            & double.TryParse(right, CultureInfo.InvariantCulture, out double rightNumber);
        return areNumbers
            ? CompareNumbers(leftNumber, comparison, rightNumber)
            : comparison switch
            {
                "==" => left == right,
                "!=" => left != right,
                _ => throw new ScriptException($"{comparison} compares only numbers, not \"{left}\" and \"{right}\""),
            };
    }

    static bool CompareNumbers(double left, string comparison, double right)
    {
        const double Tolerance = 1e-4;
        return comparison switch
        {
            "==" => Math.Abs(left - right) < Tolerance,
            "!=" => Math.Abs(left - right) >= Tolerance,
            "<" => left < right,
            ">" => left > right,
            _ => throw new ScriptException($"unknown operator \"{comparison}\"; use ==, !=, < or >"),
        };
    }
}
